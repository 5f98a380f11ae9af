import { useEffect } from 'preact/hooks';
import { messageOf } from '../../base/message-of.ts';
import { observable } from '../observable.ts';
import { checkForUpdate, installUpdate, type UpdateOffer } from './updates.ts';

/** The check reads two lists of all files: the lock screen or the first page comes before it. */
const PAGE_FIRST_MS = 1000;

interface UpdateState {
  offer: UpdateOffer | null;
  isInstalling: boolean;
  /** Why the offered version could not be installed. */
  failure: string | null;
  /** Only another version opens the data on this device, so nobody types a PIN before the update. */
  isNeeded: boolean;
}

/** The new version that waits for an adult's word; its banner moves about and keeps nothing itself. */
export const updateState = observable<UpdateState>({
  offer: null,
  isInstalling: false,
  failure: null,
  isNeeded: false,
});

/** Looks for a new version soon after the start and whenever the device is online again. */
export function useUpdateChecks(isActive: boolean): void {
  useEffect(() => {
    if (!isActive) return;
    let isWanted = true;
    const check = async () => {
      if (updateState.isInstalling) return;
      const found = await checkForUpdate();
      if (isWanted && !updateState.isInstalling) offer(found);
    };
    const firstCheck = setTimeout(check, PAGE_FIRST_MS);
    addEventListener('online', check);
    // Another window has installed the version that this one still offers.
    const worker = navigator.serviceWorker;
    worker?.addEventListener('controllerchange', check);
    return () => {
      isWanted = false;
      clearTimeout(firstCheck);
      removeEventListener('online', check);
      worker?.removeEventListener('controllerchange', check);
    };
  }, [isActive]);
}

export async function acceptUpdate(accepted: UpdateOffer): Promise<void> {
  updateState.isInstalling = true;
  updateState.failure = null;
  try {
    await installUpdate(accepted);
  } catch (failure) {
    updateState.failure = messageOf(failure);
    updateState.isInstalling = false;
    // The host may hold a still newer version, and this one would fail for ever.
    const found = await checkForUpdate();
    if (found && !updateState.isInstalling) offer(found);
  }
}

export function postponeUpdate(): void {
  offer(null);
}

/** A failure belongs to the version that failed. */
function offer(found: UpdateOffer | null): void {
  if (found?.version !== updateState.offer?.version) updateState.failure = null;
  updateState.offer = found;
}
