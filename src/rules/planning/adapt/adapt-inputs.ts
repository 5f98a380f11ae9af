import { compareCodeUnits } from '../../../base/compare.ts';
import { type LessonScript, screenOf } from '../../course/lesson/lesson-script.ts';
import { LEFT_GROUP_SCREENS } from '../../course/plan/block-types/block-catalogue.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import { hasBegun } from '../../model/begun.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { AdaptInputs } from './adapt-suggestions.ts';

/* What the suggestions for a session look at. */

const FOUR_WEEKS_MS = 28 * 24 * 60 * 60 * 1000;

/** The sessions of the last day before this one: two devices may each have made one, and hold some of its notes. */
export function previousSessionIds(
  sessions: readonly ClassSession[],
  { session_date }: ClassSession,
): ReadonlySet<string> {
  // A Saturday on which nobody came has no notes.
  const held = sessions.filter(hasBegun);
  const earlier = held.map(other => other.session_date).filter(date => date < session_date);
  const last = earlier.sort().at(-1);
  const ofDay = sessions.filter(other => other.session_date === last);
  return new Set(ofDay.map(({ class_session_id }) => class_session_id));
}

/** Counted from midnight UTC, so that every device sees the same plans. */
export function plansSince(sessionDate: string): string {
  return new Date(Date.parse(`${sessionDate}T00:00:00Z`) - FOUR_WEEKS_MS).toISOString();
}

export function dismissedThisWeek(
  sessions: readonly ClassSession[],
  session: ClassSession,
  plan: LessonPlan,
): string[] {
  const otherPlans = sessions
    .filter(other => other.class_session_id !== session.class_session_id)
    .filter(other => other.week_number === session.week_number)
    .map(other => other.club_plan);
  const ids = [plan, ...otherPlans]
    .flatMap(ofWeek => ofWeek?.adapt ?? [])
    .filter(({ decision }) => decision === 'DISMISSED')
    .map(({ id }) => id);
  return [...new Set(ids)].sort(compareCodeUnits);
}

export function splitStationTools(lesson: LessonScript | null): AdaptInputs['toolsIn'] {
  return ({ content }) => {
    if (!lesson || !content?.left_group) return null;
    const screen = screenOf(lesson, LEFT_GROUP_SCREENS[content.left_group]);
    return screen?.big_screen_ui.left.widgets.map(widget => widget.type) ?? null;
  };
}
