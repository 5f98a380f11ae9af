/*
 * Pairs the children who are checked in as reading buddies, and makes sure that in a session for
 * two adults somebody is told to keep the youngest. buddiesOf builds the plan; withLittleOnes asks
 * hasLittleOnes whether there is anyone to keep, and then adds one sentence to one adult's P5
 * task.
 */
import { withGroupsOfToday } from '../../club/classes/team-members.ts';
import { isWithA3Age } from '../../course/buddies/buddy-pairing.ts';
import { todaysBuddyPlan } from '../../course/buddies/todays-buddy-plan.ts';
import {
  type LessonScript,
  SCRIPT_ADULTS,
  type ScriptAdult,
  screenOf,
} from '../../course/lesson/lesson-script.ts';
import type { BuddyPlan } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import { type ClubDay, type ClubView, childrenOfDay } from './club-day.ts';
import { withTasks } from './view-tasks.ts';

const STAY_WITH_YOU = 'The youngest and any child without a buddy stay with you.';

interface BuddiesOfDay {
  readonly children: readonly Student[];
  readonly plan: BuddyPlan;
}

/** Who reads with whom; null until somebody is checked in. */
export function buddiesOf(day: ClubDay): BuddiesOfDay | null {
  const { session, records } = day;
  const children = withGroupsOfToday(childrenOfDay(day), records.teams);
  if (children.length === 0) return null;
  return { children, plan: todaysBuddyPlan(session, children, records.sessions) };
}

/** The lessons give the youngest to A3. Without one, whoever takes those tasks has to be told. */
export function withLittleOnes(day: ClubDay, shown: ClubView, lesson: LessonScript): LessonScript {
  const { view, block } = shown;
  const isForFewer = day.run.staff_mode === '2_ADULTS';
  // Notes of the block itself win: where it has any, the lesson comes back as it was.
  if (view !== 'P5' || !isForFewer || block?.staff_notes || !hasLittleOnes(day)) return lesson;
  const tasks = screenOf(lesson, view)?.teacher_actions;
  // The last adult in SCRIPT_ADULTS order who has a task gets the sentence, so it is said once.
  // With tasks for A1 and A2 only, that is A2.
  const last = SCRIPT_ADULTS.findLast(adult => tasks?.[adult]);
  const taskOf = (text: string, adult: ScriptAdult) =>
    adult === last ? `${text} ${STAY_WITH_YOU}` : text;
  return withTasks(lesson, view, taskOf);
}

function hasLittleOnes(day: ClubDay): boolean {
  const plan = buddiesOf(day)?.plan;
  // Once a child is checked in the plan decides, and an empty with_a3 means no. Before that, the
  // active students' ages stand in for it.
  if (plan) return plan.with_a3.length > 0;
  return day.records.students.some(child => child.active && isWithA3Age(child));
}
