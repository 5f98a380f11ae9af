/** How the signs of the paper get onto the grid. */
export function MarkingHelp({ rightWrongOnly = false }: { rightWrongOnly?: boolean }) {
  return (
    <p class="muted">
      Tap each word or letter with <b>/</b> on the paper.{' '}
      {rightWrongOnly ? (
        'Tap again to undo.'
      ) : (
        <>
          Tap again for <b>⊘</b>. Long-press for the tag written under it (and <b>3s</b>).
        </>
      )}{' '}
      Use <b>skip</b> for a line marked L.
    </p>
  );
}
