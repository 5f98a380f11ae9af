import { sleep } from '../../base/sleep.ts';
import { anyDialogOpen } from '../../ui/dialogs/any-dialog-open.ts';
import { FOCUS_ROUTES } from '../frame/layout.ts';
import { router } from '../routing/router.ts';
import { session } from '../session/session.ts';

const TEXT_FIELDS = 'input, textarea, select, [contenteditable]';
const LOOK_AGAIN_MS = 1000;

/** Whether a dialog is open or a field has the focus: a reload or redraw would lose that input. */
export const isBusy = (): boolean =>
  anyDialogOpen() || document.activeElement?.matches(TEXT_FIELDS) === true;

const isAssessing = (): boolean => session.status === 'unlocked' && FOCUS_ROUTES.has(router.path);

/** Settles when nobody types here and no child is being assessed. */
export async function whenIdle(): Promise<void> {
  while (isBusy() || isAssessing()) {
    await sleep(LOOK_AGAIN_MS);
  }
}
