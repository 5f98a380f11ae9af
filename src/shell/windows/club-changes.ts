import { isFields, isListOf, isText } from '../../base/fields.ts';
import { getStore } from '../../store/store.ts';
import { windowChannel } from './window-channel.ts';
import { onSeenAgain } from './window-return.ts';

type ClubChange = 'stored' | 'classes' | { readonly deleted: readonly string[] };

const { post, listen } = windowChannel('quorvel-club', parseChange);

function parseChange(data: unknown): ClubChange | null {
  if (data === 'stored' || data === 'classes') return data;
  const deleted = isFields(data) && data['deleted'];
  return isListOf(deleted, isText) ? { deleted } : null;
}

/**
 * Tells the other windows of every club record that this one stores, by whichever way: a projector that
 * stays in view would else go on with the old settings and story reviews. Calls back when another window
 * has stored one. Children that are deleted here are told of, too.
 */
export function followClubChanges(onChange: () => void): void {
  getStore().onStored(tables => {
    if (tables.has('cohorts')) post('stored');
    if (tables.has('students') || tables.has('teams')) post('classes');
  });
  getStore().onChildrenDeleted(deleted => post({ deleted }));
  listen(change => change === 'stored' && onChange());
  // For a browser without such channels.
  onSeenAgain(onChange);
}

/** For the projector, which nobody comes back to: another window has stored children or classes. */
export function onClassesStored(callback: () => void): () => void {
  return listen(change => change === 'classes' && callback());
}

/** For a page that shows children without reading them again: hears who is deleted, in any window. */
export function onChildrenDeleted(callback: (studentIds: readonly string[]) => void): () => void {
  const stopHere = getStore().onChildrenDeleted(callback);
  const stopElsewhere = listen(change => typeof change === 'object' && callback(change.deleted));
  return () => {
    stopHere();
    stopElsewhere();
  };
}
