import { withFormSequence } from '../../rules/assessment/big/form-rotation.ts';
import type { WaveFormId } from '../../rules/model/club-constants.ts';
import { getStore, type Store } from '../../store/store.ts';
import { updateDerivedFields } from '../club/students.ts';

/** Keeps the order in which a child meets the big forms, before the first of them. */
export async function saveWaveFormSequence(
  studentId: string,
  sequence: readonly WaveFormId[],
  store: Store = getStore(),
): Promise<void> {
  await updateDerivedFields(studentId, child => withFormSequence(child, sequence), store);
}
