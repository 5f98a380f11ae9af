import { onScreenMessage } from './screen-channel.ts';
import { onSeenAgain } from './window-return.ts';

/** Calls back whenever another window may have changed the club record. */
export function followClubChanges(onChange: () => void): void {
  onSeenAgain(onChange);
  onScreenMessage(message => {
    if (message.kind === 'timeline') onChange();
  });
}
