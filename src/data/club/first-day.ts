/*
 * Reads a session with its club, works out the shifted weeks, and stores the club and the changed
 * sessions in one write. The plans are settled afterwards from what was stored.
 */
import { isTouchDevice } from '../../base/touch-device.ts';
import { withFirstDay } from '../../rules/club/sessions/first-day.ts';
import { stampDetails, stampPlan } from '../../rules/club/sessions/session-changes.ts';
import { getStore, type Store } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';
import { fetchTeachingRules } from './run-writes.ts';

/** Makes the session's week the club's week 1: date, weeks and plan change together or not at all. */
export async function makeWeekOne(sessionId: string, store: Store = getStore()): Promise<void> {
  // Fetched before anything is written: if this fails, the club is still as it was.
  const { settlePlans } = await fetchTeachingRules();
  const clubId = await store.inTurn(async () => {
    const first = await store.classSessions.get(sessionId);
    const club = first && (await store.cohorts.get(first.cohort_id));
    if (!club) throw new Error('This session is not on this device.');
    const { classSessions } = await loadClub(club.cohort_id, ['classSessions'], store);
    const begun = withFirstDay(club, classSessions, first);
    const [now, device_id, isLaptop] = [store.nowIso(), await store.deviceId(), !isTouchDevice()];
    // Sessions are matched with their earlier state by position, so `withFirstDay` has to keep
    // their order. One it hands back as the same object is unchanged and gets neither a new stamp
    // nor a write.
    const changed = begun.sessions.flatMap((session, i) => {
      const before = classSessions[i]!;
      if (session === before) return [];
      const planned = stampPlan(before, session, now, isLaptop);
      return [stampDetails(before, planned, now, isLaptop, device_id)];
    });
    await store.write([
      { table: 'cohorts', put: begun.club },
      ...changed.map(put => ({ table: 'classSessions' as const, put })),
    ]);
    return club.cohort_id;
  });
  // With the first child present a session has a plan.
  await settlePlans(clubId, store);
}
