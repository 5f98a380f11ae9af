import { isTouchDevice } from '../../base/touch-device.ts';
import { withPauseNoted } from '../../rules/club/classes/note-classes-away.ts';
import type { Student } from '../../rules/model/student.ts';
import { getStore, type Store } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';
import { followTaughtDays } from './run-writes.ts';

/**
 * Once a child is active again: the lessons that passed while nobody else was in its class come next. `child` is as it was
 * while paused.
 */
export async function bringMissedLessons(child: Student, store: Store = getStore()): Promise<void> {
  const { cohort_id } = child;
  try {
    const before = await store.inTurn(async () => {
      const { classSessions: sessions, ...club } = await loadClub(
        cohort_id,
        ['classSessions', 'students', 'teams'],
        store,
      );
      const noted = withPauseNoted(child, { ...club, sessions }, store.nowIso());
      await store.write(noted.map(put => ({ table: 'classSessions' as const, put })));
      return noted.length > 0 ? sessions : null;
    });
    // A phone may not have heard what the classes were taught last.
    if (before && !isTouchDevice()) await followTaughtDays(cohort_id, { before }, store);
  } catch (error) {
    // The child is active all the same, and the planner can give its class any lesson.
    console.error('Could not note the lessons of a pause', error);
  }
}
