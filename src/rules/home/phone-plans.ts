import { dayNumberOf } from '../../base/dates.ts';
import type { LessonId } from '../model/lesson-ids.ts';
import type { HomePlan } from './home-payload.ts';
import { isOldPractice } from './practice-days.ts';

/** Two links of a class stayed unopened while another class's came: its child has moved on. */
const LEFT_CLASS_DAYS = 14;

/** As many links of each class does a phone remember. */
export const WEEKS_KEPT = 8;

const issueDay = ({ payload }: HomePlan) => dayNumberOf(payload.issued_on);

const isLeft = (plan: HomePlan, plans: readonly HomePlan[]) =>
  Math.max(...plans.map(issueDay)) - issueDay(plan) >= LEFT_CLASS_DAYS;

/** Among whom a phone asks who is practising. A class that the child has left comes only by "Switch". */
export function plansInUse(plans: readonly HomePlan[], current: HomePlan): HomePlan[] {
  return plans.filter(plan => plan.level === current.level || !isLeft(plan, plans));
}

/**
 * Whether the link opened last is older than one opened before, of its class or of the child's next one: the teacher's
 * messages look alike. In a new club year the weeks begin again, but not with an old link.
 */
export function isEarlierPractice(
  plan: HomePlan,
  plans: readonly HomePlan[],
  today: string,
): boolean {
  const { weeks, payload } = plan;
  const isOfThisYear = (week: number) => week - payload.week <= WEEKS_KEPT;
  const isReplaced = weeks.some(week => week > payload.week && isOfThisYear(week));
  return isLeft(plan, plans) || (isReplaced && isOldPractice(payload.issued_on, today));
}

/**
 * Whether a family lacks the practice of the lesson before this week's. After a week without a club it
 * has it already, and a child who comes from another class practised there.
 */
export function missedLesson(
  plan: HomePlan,
  lessonBefore: LessonId,
  plans: readonly HomePlan[],
): boolean {
  const { weeks, lessons, payload } = plan;
  // Further back the same lesson is another season's.
  if (weeks.includes(payload.week - 1) || lessons?.at(-2) === lessonBefore) return false;
  const hasLeftAnother = plans.some(other => issueDay(other) < issueDay(plan));
  return weeks.length > 1 || !hasLeftAnother;
}
