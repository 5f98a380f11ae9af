import { sleep } from '../../base/sleep.ts';
import { anyDialogOpen } from '../../ui/dialogs/any-dialog-open.ts';
import { isBigScreenRoute, isChromeless, isFamilyRoute, isHandsOnPage } from '../frame/layout.ts';
import { router } from '../routing/router.ts';
import { session } from '../session/session.ts';
import { hasUnsavedInput } from '../session/use-kept.ts';

const TEXT_FIELDS = 'input, textarea, select, [contenteditable]';
const LOOK_AGAIN_MS = 1000;

/** Whether a dialog is open or a field has the focus: a reload or redraw would lose that input. */
export const isBusy = (): boolean =>
  anyDialogOpen() || document.activeElement?.matches(TEXT_FIELDS) === true;

/** A family's phone has no lock screen; its parent view is the only place to approve an update. */
function isHandsOn(): boolean {
  const { path } = router;
  if (isFamilyRoute(path)) return path !== '/home/parent';
  // Children look at these, also while the device is locked.
  if (isBigScreenRoute(path) || isChromeless(path)) return true;
  return session.status === 'unlocked' && isHandsOnPage(path);
}

/**
 * Whether somebody types here or has left typed work unsaved, a child is being assessed or practises, or a
 * class is under way.
 */
const isInUse = (): boolean => isBusy() || isHandsOn() || hasUnsavedInput();

export async function whenIdle(): Promise<void> {
  while (isInUse()) await sleep(LOOK_AGAIN_MS);
}
