import { isValidFormSequence } from '../../rules/assessment/big/form-rotation.ts';
import type { WaveFormId } from '../../rules/model/club-constants.ts';
import { getStore, type Store } from '../../store/store.ts';
import { updateDerivedFields } from '../club/students.ts';

/** Keeps the order in which a child meets the big forms. One that has begun is never replaced. */
export async function saveWaveFormSequence(
  studentId: string,
  sequence: readonly WaveFormId[],
  store: Store = getStore(),
): Promise<void> {
  await updateDerivedFields(
    studentId,
    child =>
      isValidFormSequence(child.wave_form_sequence)
        ? child
        : { ...child, wave_form_sequence: [...sequence] },
    store,
  );
}
