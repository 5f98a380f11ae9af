import type { LearntSounds } from '../../rules/assessment/skill/review-sounds.ts';
import { keepSealed, keptValue } from '../../store/secrets.ts';
import type { Store } from '../../store/store.ts';

const LEARNT_SOUNDS = 'learnt_sounds';

/** Keeps what a children's list tells of the skill checks that stay on the other device. */
export function keepLearntSounds(learnt: readonly LearntSounds[], store: Store): Promise<void> {
  return keepSealed(store, LEARNT_SOUNDS, learnt);
}

export async function loadLearntSounds(store: Store): Promise<readonly LearntSounds[]> {
  try {
    return ((await keptValue(store, LEARNT_SOUNDS)) as LearntSounds[] | undefined) ?? [];
  } catch (error) {
    // A class can run with a sound card too many.
    console.error('Could not read which sounds the children have learnt', error);
    return [];
  }
}
