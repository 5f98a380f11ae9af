import { onScreenMessage } from './screen-channel.ts';

/** Calls back whenever another window may have changed the club record. */
export function followClubChanges(onChange: () => void): void {
  document.addEventListener('visibilitychange', () => {
    if (document.visibilityState === 'visible') onChange();
  });
  onScreenMessage(message => {
    if (message.kind === 'timeline') onChange();
  });
}
