import { classOfTeam } from '../../course/plan/lessons/block-lessons.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Team } from '../../model/team.ts';
import { withLevelsToCome } from '../classes/levels-to-come.ts';
import { type PlanRows, sessionPlanRows } from '../classes/plan-rows.ts';
import { levelsWithoutChildren } from '../classes/taught-levels.ts';
import { isOneAdultDay } from '../sessions/session-adults.ts';
import type { ClassesContext } from './class-model.ts';

/** What a class does in a session; null without a plan. */
export function planRowsAt(
  { lessons, seasons, data, teachers }: ClassesContext,
  team: Team,
  session: ClassSession | null,
): PlanRows | null {
  const plan = session?.club_plan;
  if (!plan) return null;
  const empty = levelsWithoutChildren(withLevelsToCome(data, session));
  const isAlone = isOneAdultDay(plan, plan.staff_mode, session, teachers);
  return sessionPlanRows(lessons, session, classOfTeam(team), seasons, { empty, isAlone });
}
