import { getStore } from '../../store/store.ts';
import { windowChannel } from './window-channel.ts';
import { onSeenAgain } from './window-return.ts';

const { post, listen } = windowChannel('quorvel-club', data => (data === 'stored' ? data : null));

/**
 * Tells the other windows of every club record that this one stores, by whichever way: a projector that
 * stays in view would else go on with the old settings and story reviews. Calls back when another window
 * has stored one.
 */
export function followClubChanges(onChange: () => void): void {
  getStore().onClubStored(() => post('stored'));
  listen(onChange);
  // For a browser without such channels.
  onSeenAgain(onChange);
}
