/*
 * Plans one day for tests by running the real planner on a sample club with the built-in seasons
 * and stories. The current day is fixed, so results do not change with the clock.
 */
import { lessonStoryOf } from '../../content/seasons/lesson-stories.ts';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { ClubConfig } from '../../rules/model/club-config.ts';
import type { Student } from '../../rules/model/student.ts';
import type { Team } from '../../rules/model/team.ts';
import { type PlanDay, planDay } from '../../rules/planning/builder/plan-day.ts';
import { aClub } from '../club/club.ts';

interface DayOptions {
  earlier?: readonly ClassSession[];
  teams?: readonly Team[];
  students?: readonly Student[];
  config?: Partial<ClubConfig>;
}

/** The day of a session of `aClub`; without a session, a template's. */
export function aPlanDay(
  session: ClassSession | null,
  { earlier = [], teams = [], students = [], config }: DayOptions = {},
): PlanDay {
  // The session goes last, after the earlier ones, and a null session adds nothing. Config fields
  // replace single settings of the sample club.
  return planDay({
    storyOf: lessonStoryOf,
    seasons: seasonRegistry,
    club: aClub({ config: { ...aClub().config, ...config } }),
    session,
    sessions: session ? [...earlier, session] : earlier,
    teams,
    students,
    today: '2026-01-27',
  });
}
