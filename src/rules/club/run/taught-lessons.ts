import { convertRemovedTypes } from '../../course/plan/block-types/block-type-effects.ts';
import type { PlanClass } from '../../course/plan/classes/plan-classes.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import { blockShowsLesson } from '../../course/plan/lessons/block-lessons.ts';
import { pickedLessons } from '../../course/plan/lessons/lesson-entries.ts';
import { parseStoredPlan } from '../../course/plan/plan-file.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import { lastStartClock, withPacingSnapshot } from '../../course/plan/plan-timing.ts';
import { CLUB_TEMPLATE_PRESETS, isClubTemplate } from '../../course/plan/session-templates.ts';
import { hasBegun, hasRunOnItsDay } from '../../model/begun.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { StaffMode } from '../../model/club-constants.ts';
import { type LessonFacts, withSessionLessons } from '../classes/session-lessons.ts';
import { type Adult, withSeatedAdults } from '../sessions/session-adults.ts';
import { readyMadePlan } from './ready-made-plan.ts';

/*
 * Until a session has begun, its plan stores only what somebody picked, so that all else follows whatever is held,
 * picked or deleted before that day. From then on it stores the lesson of every class, and the classes go on from there.
 * The session also names those who have its seats on that day.
 */

export interface TeachingFacts extends LessonFacts {
  readonly classes: readonly PlanClass[];
  /** For how many adults a session without a plan was run. */
  readonly staffMode?: StaffMode | undefined;
  /** Only the laptop knows all adults of the club. */
  readonly teachers?: readonly Adult[] | undefined;
}

/** Whether a session that has begun doesn't say yet what it teaches. */
export function lacksLessons(session: ClassSession): boolean {
  const { club_plan: plan } = session;
  if (!hasBegun(session)) return false;
  if (!plan) return true;
  const entries = Object.values(plan.lessons ?? {});
  return plan.blocks.some(blockShowsLesson) && !entries.some(lesson => lesson?.suggested);
}

/** The session as it is to be stored. */
export function withTaughtLessons(session: ClassSession, facts: TeachingFacts): ClassSession {
  if (!hasBegun(session)) return withPicksAlone(session);
  if (!lacksLessons(session)) return session;
  const plan = planOfDay(session, facts);
  if (!plan) return session;
  const club_plan = withSessionLessons(plan, facts, facts.classes, session);
  return club_plan === session.club_plan ? session : { ...session, club_plan };
}

/** Whether a change is the first child present, or the first start of the big screen. */
export function isBeginning(before: ClassSession, after: ClassSession): boolean {
  return (!hasBegun(before) && hasBegun(after)) || isFirstRun(before, after);
}

/**
 * The same for a change that may begin the session. The first start of the big screen works out once more what nobody
 * picked: the phone that checked the first child in may not have heard of last time.
 */
export function withBeginning(
  before: ClassSession,
  after: ClassSession,
  facts: TeachingFacts,
): ClassSession {
  const taught = withTaughtLessons(
    isFirstRun(before, after) ? withPicksAlone(after) : after,
    facts,
  );
  const { teachers } = facts;
  return teachers && isBeginning(before, after) ? withSeatedAdults(taught, teachers) : taught;
}

function isFirstRun(before: ClassSession, after: ClassSession): boolean {
  return !hasRunOnItsDay(before) && hasRunOnItsDay(after);
}

export function withPicksAlone(session: ClassSession): ClassSession {
  const { club_plan: plan } = session;
  const isPicked = !Object.values(plan?.lessons ?? {}).some(lesson => lesson?.suggested);
  if (!plan || isPicked) return session;
  return { ...session, club_plan: { ...plan, lessons: pickedLessons(plan) } };
}

/** Null for a plan that can't be read: it must not be lost. */
function planOfDay(session: ClassSession, facts: TeachingFacts): LessonPlan | null {
  const { config, sessions, staffMode } = facts;
  const { club_plan, session_date, timeline_run: run } = session;
  if (club_plan) {
    return parseStoredPlan(club_plan, config).ok ? convertRemovedTypes(config, club_plan) : null;
  }
  if (!run || !isClubTemplate(run.template)) return readyMadePlan(facts, session, staffMode);
  const preset = CLUB_TEMPLATE_PRESETS[run.template];
  const plan = planFromPreset(preset, null, lastStartClock(sessions, session_date), staffMode);
  return run.pacing ? withPacingSnapshot(plan, run.pacing) : plan;
}
