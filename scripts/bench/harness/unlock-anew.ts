import type { Store } from '../../../src/store/store.ts';

/** As right after the PIN: the store decrypts every record again. */
export async function unlockAnew(store: Store): Promise<void> {
  const { teacher_id } = store.currentTeacher()!;
  await store.adoptUnlock(structuredClone(store.currentDek()!), teacher_id);
}
