import { getStore, type Store } from '../../../store/store.ts';

/**
 * How many children this device has added or changed and not sent yet. A phone's Sync brings the
 * laptop's list and sends results only, so these wait for an export.
 */
export async function countUnsentChildren(store: Store = getStore()): Promise<number> {
  const [unexported, device] = await Promise.all([store.listUnexported(), store.deviceId()]);
  const ids = unexported.filter(({ table }) => table === 'students').map(({ id }) => id);
  const children = await Promise.all(ids.map(id => store.students.get(id)));
  // A later version from elsewhere may have taken the place of the one that waited.
  return children.filter(child => child?.updated_by_device === device).length;
}
