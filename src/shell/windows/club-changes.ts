import { isFields, isListOf, isText } from '../../base/fields.ts';
import { getStore } from '../../store/store.ts';
import { windowChannel } from './window-channel.ts';
import { onSeenAgain } from './window-return.ts';

type ClubChange = 'stored' | { readonly deleted: readonly string[] };

const { post, listen } = windowChannel('quorvel-club', parseChange);

function parseChange(data: unknown): ClubChange | null {
  if (data === 'stored') return data;
  const deleted = isFields(data) && data['deleted'];
  return isListOf(deleted, isText) ? { deleted } : null;
}

/**
 * Tells the other windows of every club record that this one stores, by whichever way: a projector that
 * stays in view would else go on with the old settings and story reviews. Calls back when another window
 * has stored one. Children that are deleted here are told of, too.
 */
export function followClubChanges(onChange: () => void): void {
  getStore().onClubStored(() => post('stored'));
  getStore().onChildrenDeleted(deleted => post({ deleted }));
  listen(change => change === 'stored' && onChange());
  // For a browser without such channels.
  onSeenAgain(onChange);
}

/** For a page that shows children without reading them again: hears who is deleted, in any window. */
export function onChildrenDeleted(callback: (studentIds: readonly string[]) => void): () => void {
  const stopHere = getStore().onChildrenDeleted(callback);
  const stopElsewhere = listen(change => change !== 'stored' && callback(change.deleted));
  return () => {
    stopHere();
    stopElsewhere();
  };
}
