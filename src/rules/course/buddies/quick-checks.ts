import type { ClassSession } from '../../model/class-session.ts';
import { firstNameOf } from '../../model/first-name.ts';
import { publicNameOf } from '../../model/public-name.ts';
import type { Student } from '../../model/student.ts';
import type { LessonPlan } from '../plan/lesson-plan.ts';

/** What the adults A1 and A2 each have on their list while the buddies read. */
export interface QuickCheckSeats<Entry> {
  readonly A1: readonly Entry[];
  readonly A2: readonly Entry[];
}

/**
 * The names of the children to check; null when there are no checks today. Nobody calls a child who was
 * queued this morning and has been paused or marked as alumni since.
 */
export function buddyQuickChecks(
  session: Pick<ClassSession, 'mode' | 'scheduled_assessment_queue'>,
  plan: Pick<LessonPlan, 'staff_mode' | 'blocks'> | null | undefined,
  roster: readonly Pick<Student, 'student_id' | 'display_name' | 'active'>[],
): QuickCheckSeats<string> | null {
  if (session.mode === 'WEEK1_BASELINE' || !hasQuietCorner(plan)) return null;
  const names = shortNames(roster.filter(child => child.active));
  const queued = [...new Set(session.scheduled_assessment_queue)].flatMap(
    id => names.get(id) ?? [],
  );
  return queued.length > 0 ? splitQuickCheckSeats(queued) : null;
}

/** By turns, so that nobody is on both lists. */
export function splitQuickCheckSeats<Entry>(list: readonly Entry[]): QuickCheckSeats<Entry> {
  return {
    A1: list.filter((_, place) => place % 2 === 0),
    A2: list.filter((_, place) => place % 2 === 1),
  };
}

/** First names; whole names where two active children share the first one. */
export function shortNames(
  children: readonly Pick<Student, 'student_id' | 'display_name' | 'active'>[],
): Map<string, string> {
  const bearers = new Map<string, number>();
  for (const child of children) {
    const first = firstNameOf(child).toLowerCase();
    if (child.active) bearers.set(first, (bearers.get(first) ?? 0) + 1);
  }
  return new Map(
    children.map(child => {
      const first = firstNameOf(child);
      const isShared = (bearers.get(first.toLowerCase()) ?? 0) > 1;
      return [child.student_id, isShared ? publicNameOf(child) : first];
    }),
  );
}

/** The corner needs a third adult, who watches the room meanwhile. */
function hasQuietCorner(plan: Pick<LessonPlan, 'staff_mode' | 'blocks'> | null | undefined) {
  if (!plan) return true;
  const buddyReading = plan.blocks.find(({ block_type }) => block_type === 'buddy_reading');
  return plan.staff_mode !== '2_ADULTS' && buddyReading?.content?.quiet_corner !== false;
}
