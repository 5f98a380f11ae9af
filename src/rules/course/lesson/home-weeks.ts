import { compareCodeUnits } from '../../../base/compare.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import type { Track } from '../../model/tracks.ts';
import { knownUpTo, lessonOutline } from '../calendar/course-outline.ts';

const SOUNDS_AT_HOME = 6;

/** The sounds that a child says at home: the lesson's new ones, then the latest that it knows. */
export function homeWeekSounds(track: Track, lesson: LessonId): string[] {
  const newSounds = lessonOutline(track, lesson).sounds ?? [];
  const older = knownUpTo(track, lesson)
    .sounds.filter(sound => !newSounds.includes(sound))
    .reverse();
  return [...newSounds, ...older].slice(0, SOUNDS_AT_HOME);
}

/** What this file reads of a next-step plan. */
interface DecidedPlan {
  readonly id: string;
  readonly student_id: string;
  readonly decision: string;
  readonly created_at: string;
  readonly decided_at?: string;
}

/** The plan that an adult decided last for a child; plans that wait for a review don't count. */
export function latestApprovedPlan<Plan extends DecidedPlan>(
  plans: readonly Plan[],
  studentId: string,
): Plan | null {
  const decidedAt = (plan: Plan) => plan.decided_at ?? plan.created_at;
  const [latest] = plans
    .filter(
      ({ student_id, decision }) =>
        student_id === studentId && (decision === 'APPROVED' || decision === 'OVERRIDDEN'),
    )
    .sort(
      (a, b) =>
        compareCodeUnits(decidedAt(b), decidedAt(a)) ||
        compareCodeUnits(b.created_at, a.created_at) ||
        compareCodeUnits(b.id, a.id),
    );
  return latest ?? null;
}
