import { isTouchDevice } from '../../shell/device.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import type { OpenRun } from './open-run.ts';

/** Beside the moves of a run that another device leads, whose battery may be empty in the middle of the class. */
export function TakeOver({ open }: { open: OpenRun }) {
  async function takeOver() {
    await open.takeOver();
    focusIfLost(document.querySelector<HTMLElement>('[aria-current="step"]'));
  }
  return (
    <>
      <p class="muted">Buttons here move only this {isTouchDevice() ? 'phone' : 'laptop'}.</p>
      <Button
        size="small"
        disabled={open.isSaving}
        data-testid="timeline-take-over"
        onClick={takeOver}
      >
        Take over
      </Button>
    </>
  );
}
