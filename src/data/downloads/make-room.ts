import { storageShortfall } from '../../base/storage-shortfall.ts';
import { getStore } from '../../store/store.ts';
import { isStorageProtected, protectStorage } from '../this-device.ts';

/** Before files of this size are stored: what is lacking, or null after asking the browser to keep them. */
export async function makeRoomFor(bytes: number): Promise<{ need: number; free: number } | null> {
  const space = await getStore()
    .storageEstimate()
    .catch(() => null);
  const shortfall = space && storageShortfall(space.usage, space.quota, bytes);
  if (shortfall) return shortfall;
  if (!(await isStorageProtected())) await protectStorage();
  return null;
}
