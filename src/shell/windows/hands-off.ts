import { anyDialogOpen } from '../../ui/any-dialog-open.ts';
import { FOCUS_ROUTES } from '../frame/layout.ts';
import { router } from '../routing/router.ts';
import { session } from '../session/session.ts';

const TEXT_FIELDS = 'input, textarea, select, [contenteditable]';
const LOOK_AGAIN_MS = 1000;

/** Whether somebody is in the middle of something that a fresh page would take out of their hands. */
export const isBusy = (): boolean =>
  anyDialogOpen() || document.activeElement?.matches(TEXT_FIELDS) === true;

const isAssessing = (): boolean => session.status === 'unlocked' && FOCUS_ROUTES.has(router.path);

/** Settles when nobody types here and no child is being assessed. */
export async function handsOff(): Promise<void> {
  while (isBusy() || isAssessing()) {
    await new Promise(resolve => setTimeout(resolve, LOOK_AGAIN_MS));
  }
}
