/*
 * Draws the lessons and seasons from the context of the classes, turns the team into the class
 * that plans know, and leaves the rows to sessionPlanRows.
 */
import { classOfTeam } from '../../course/plan/lessons/block-lessons.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Team } from '../../model/team.ts';
import { type PlanRows, sessionPlanRows } from '../classes/plan-rows.ts';
import type { ClassesContext } from './class-model.ts';

/** What a class does in a session; null without a plan. */
export function planRowsAt(
  { lessons, seasons }: ClassesContext,
  team: Team,
  session: ClassSession | null,
): PlanRows | null {
  if (!session?.club_plan) return null;
  return sessionPlanRows(lessons, session, classOfTeam(team), seasons);
}
