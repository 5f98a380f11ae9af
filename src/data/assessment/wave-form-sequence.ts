import { isValidFormSequence } from '../../rules/assessment/big/form-rotation.ts';
import type { WaveForm as WaveFormId } from '../../rules/model/club-constants.ts';
import { getStore, type Store } from '../../store/store.ts';

/** Keeps the order in which a child meets the big forms. One that has begun is never replaced. */
export function saveWaveFormSequence(
  studentId: string,
  sequence: readonly WaveFormId[],
  store: Store = getStore(),
): Promise<void> {
  return store.inTurn(async () => {
    const child = await store.students.get(studentId);
    if (!child || isValidFormSequence(child.wave_form_sequence)) return;
    await store.students.put({ ...child, wave_form_sequence: [...sequence] });
  });
}
