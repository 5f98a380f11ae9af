import type { LiveObservation } from '../../rules/assessment/notes/observations.ts';
import { hasTrigger, isCalledOff } from '../../rules/assessment/notes/triggers.ts';
import type { Store } from '../../store/store.ts';

interface Asking {
  /** Null before they are read, and once notes were stored since. */
  ids: Promise<readonly string[]> | null;
}

const askingIn = new WeakMap<Store, Asking>();

/**
 * The class notes whose check nobody has stored as done, however old, and those that were called off since a day. A club
 * has a year of notes: they are all read again only once this window has stored any.
 */
export async function loadAskingNotes(
  clubId: string,
  since: string,
  store: Store,
): Promise<LiveObservation[]> {
  const asking = askingIn.get(store) ?? followNotes(store);
  asking.ids ??= readAsking(since, store, asking);
  const notes = await Promise.all((await asking.ids).map(id => store.liveObservations.get(id)));
  return notes.filter(note => note !== undefined).filter(note => note.cohort_id === clubId);
}

function followNotes(store: Store): Asking {
  const asking: Asking = { ids: null };
  askingIn.set(store, asking);
  store.onStored(tables => {
    if (tables.has('liveObservations')) asking.ids = null;
  });
  return asking;
}

async function readAsking(since: string, store: Store, asking: Asking): Promise<string[]> {
  try {
    const notes = await store.liveObservations.list();
    return notes
      .filter(note =>
        isCalledOff(note)
          ? note.updated_at >= since
          : hasTrigger(note) && note.trigger.status === 'QUEUED',
      )
      .map(({ id }) => id);
  } catch (error) {
    if (!store.isUnlocked()) {
      asking.ids = null;
      throw error;
    }
    // A damaged note must not keep the children's list from the phones.
    console.error('Could not read which checks earlier notes ask for', error);
    return [];
  }
}
