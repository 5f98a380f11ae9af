import type { WaveForm as WaveFormId } from '../../base/club-constants.ts';
import { getStore, type Store } from '../../store/store.ts';
import { isValidFormSequence } from '../engine/big/form-rotation.ts';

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
