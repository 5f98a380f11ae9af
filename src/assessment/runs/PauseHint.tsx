/** Under the question whether to stop: whoever only pauses would lose what the child has read. */
export function PauseHint() {
  return (
    <p class="muted small">
      Only a pause? Just leave this page, but not while a clock runs. Start the child again on this
      device, and it goes on from here.
    </p>
  );
}
