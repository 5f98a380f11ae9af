import type { LiveObservation } from '../../rules/assessment/notes/observations.ts';
import type { TriggeredObservation } from '../../rules/assessment/notes/triggers.ts';
import { keepSealed, keptValue } from '../../store/secrets.ts';
import type { Store } from '../../store/store.ts';

const ASKED_ELSEWHERE = 'asked_checks';

/**
 * Keeps which checks the class notes on the other device ask for, in place of what the list before told. They are no
 * notes of this device: it neither lists nor sends them.
 */
export function keepAskedElsewhere(
  asked: readonly TriggeredObservation[],
  store: Store,
): Promise<void> {
  return keepSealed(store, ASKED_ELSEWHERE, asked);
}

/** The notes, and those on other devices that ask for a check. What this device holds itself it knows better. */
export async function withAskedElsewhere(
  notes: readonly LiveObservation[],
  clubId: string,
  store: Store,
): Promise<LiveObservation[]> {
  try {
    const kept = (await keptValue(store, ASKED_ELSEWHERE)) as TriggeredObservation[] | undefined;
    const asked = (kept ?? []).filter(({ cohort_id }) => cohort_id === clubId);
    const held = await Promise.all(asked.map(({ id }) => store.liveObservations.get(id)));
    return [...notes, ...asked.filter((_, i) => !held[i])];
  } catch (error) {
    // The lists to assess are of use without them.
    console.error('Could not read which checks other devices ask for', error);
    return [...notes];
  }
}
