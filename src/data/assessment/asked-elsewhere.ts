import { localDateOf } from '../../base/dates.ts';
import type { LiveObservation } from '../../rules/assessment/notes/observations.ts';
import type { TriggeredObservation } from '../../rules/assessment/notes/triggers.ts';
import type { SyncBundle } from '../../rules/sync/bundle/sync-bundle.ts';
import { keepSealed, keptValue } from '../../store/secrets.ts';
import type { Store } from '../../store/store.ts';

const ASKED_ELSEWHERE = 'asked_checks';

/** What a children's list told. */
interface AskedElsewhere extends Pick<SyncBundle, 'from_device' | 'created_at'> {
  readonly asked: readonly TriggeredObservation[];
}

/**
 * Keeps which checks the class notes on the other device ask for, in place of what the list before told. They are no
 * notes of this device: it neither lists nor sends them, but for a phone in the laptop's place, in its own list.
 */
export async function keepAskedElsewhere(
  { from_device, created_at, asked_checks = [] }: SyncBundle,
  store: Store,
): Promise<void> {
  const before = await keptAsked(store);
  // An older list was picked by mistake. After more than a day the device's clock may have been wrong.
  const isOlder =
    before?.from_device === from_device &&
    created_at < before.created_at &&
    localDateOf(created_at) === localDateOf(before.created_at);
  if (isOlder) return;
  const kept: AskedElsewhere = { from_device, created_at, asked: asked_checks };
  await keepSealed(store, ASKED_ELSEWHERE, kept);
}

/** An older version kept the requests alone. */
async function keptAsked(store: Store): Promise<AskedElsewhere | undefined> {
  const kept = (await keptValue(store, ASKED_ELSEWHERE)) as
    | AskedElsewhere
    | readonly TriggeredObservation[]
    | undefined;
  return kept && 'asked' in kept ? kept : kept && { from_device: '', created_at: '', asked: kept };
}

/** The notes, and those on other devices that ask for a check. What this device holds itself it knows better. */
export async function withAskedElsewhere(
  notes: readonly LiveObservation[],
  clubId: string,
  store: Store,
): Promise<LiveObservation[]> {
  try {
    const kept = await keptAsked(store);
    const asked = (kept?.asked ?? []).filter(({ cohort_id }) => cohort_id === clubId);
    const held = await Promise.all(asked.map(({ id }) => store.liveObservations.get(id)));
    return [...notes, ...asked.filter((_, i) => !held[i])];
  } catch (error) {
    // The lists to assess are of use without them.
    console.error('Could not read which checks other devices ask for', error);
    return [...notes];
  }
}
