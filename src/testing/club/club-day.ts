/*
 * Builds the state of the club screen for one session out of plan blocks and a few overrides. The
 * session is made first, with its plan already running. The records then hold that session, the
 * run is worked out from the same session and config, and all of it goes to `clubDayOf` with the
 * sample lesson.
 */
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { SAMPLE_LESSON } from '../../content/seasons/sample-lesson.ts';
import type { PlanBlock } from '../../rules/course/plan/lesson-plan.ts';
import { startPlanRunAtSegment } from '../../rules/course/run/plan-run.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { ClubConfig } from '../../rules/model/club-config.ts';
import type { Band } from '../../rules/model/levels.ts';
import {
  type ClubDay,
  type ClubScreenRecords,
  clubDayOf,
} from '../../rules/screen/club/club-day.ts';
import { clubRunOf } from '../../rules/screen/club/club-run.ts';
import { aPlan } from '../course/plans.ts';
import { aClub, aSession } from './club.ts';

/**
 * Each part is spread one level deep over the defaults: a `timeline_run` in `session` replaces the
 * run made from the blocks, and `sessions` in `records` replaces the list that holds the session.
 */
export interface ClubDayParts {
  config?: Partial<ClubConfig>;
  session?: Partial<ClassSession>;
  records?: Partial<ClubScreenRecords>;
  chosenClass?: Band;
}

/** A session of week 2 that runs a plan of these blocks, as the club screen sees it. */
export function aClubDay(blocks: readonly PlanBlock[], parts: ClubDayParts = {}): ClubDay {
  const config = { ...aClub().config, ...parts.config };
  // The run starts and is read at this same moment, so no time has passed in it. It's on the
  // default date of `aSession`; a test that sets another `session_date` moves `today` but not
  // this.
  const now = '2026-01-17T10:00:00.000Z';
  const session = aSession({
    timeline_run: startPlanRunAtSegment(aPlan(blocks), 0, now, null),
    ...parts.session,
  });
  const records = {
    sessions: [session],
    students: [],
    observations: [],
    plans: [],
    teams: [],
    homeCap: undefined,
    ...parts.records,
  };
  const run = clubRunOf(session, config, null, now);
  return clubDayOf(
    {
      seasons: seasonRegistry,
      config,
      records,
      session,
      today: session.session_date,
      run,
      chosenClass: parts.chosenClass ?? null,
    },
    SAMPLE_LESSON,
  );
}
