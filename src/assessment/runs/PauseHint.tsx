/** Under the question whether to stop: whoever only pauses would lose what the child has read. */
export function PauseHint() {
  return (
    <p class="muted small">
      Only a pause? Leave this page (not while a clock runs): the child goes on from here.
    </p>
  );
}
