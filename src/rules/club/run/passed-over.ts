import { SESSIONS_PER_SEASON } from '../../course/calendar/club-cycles.ts';
import { isShowDay } from '../../course/lesson/lesson-stages.ts';
import type { PlanClass } from '../../course/plan/classes/plan-classes.ts';
import type { LessonPlan, PlanBlock } from '../../course/plan/lesson-plan.ts';
import {
  endsWithFirstLesson,
  isSoonAfter,
  isTakenClass,
  type LessonRef,
  newestBefore,
  nextLessonRef,
  planLessonsOfClass,
  sameLessonRef,
} from '../../course/plan/lessons/block-lessons.ts';
import { sharedLessons } from '../../course/plan/lessons/lesson-entries.ts';
import {
  isWithoutTurn,
  lastPlanWithRounds,
  teachingRounds,
} from '../../course/plan/screen-turns.ts';
import { isFirstLessonBlock } from '../../course/plan/session-presets.ts';
import { sessionTemplates } from '../../course/plan/template-pacings.ts';
import { isBlockDone, isBlockDoneForClass } from '../../course/run/finished-blocks.ts';
import { runPacing } from '../../course/run/pacing.ts';
import { runUnderTypes } from '../../course/run/plan-run.ts';
import { isStoryBlock, libraryStoryId } from '../../course/story/story-sequence.ts';
import { hasFallenOut, isCheckedIn } from '../../model/check-in.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { lessonCode } from '../../model/lesson-codes.ts';
import { countsAsHeld, heldDays } from '../../model/used-session.ts';
import { hadNoLessonOnDay } from '../classes/session-lessons.ts';
import { readyMadePlan } from './ready-made-plan.ts';
import { hasRunOnItsDay } from './rehearsal.ts';

/*
 * A session that is over counts as taught. Where rain, a power cut or the clock has cut it short, only the adults know
 * what was left out: these say when to ask them.
 */

type Blocks = Pick<LessonPlan, 'blocks'>;

interface Facts {
  readonly config: ClubConfig;
  readonly sessions: readonly ClassSession[];
}

/** What lasts much longer was only passed on the way to a later part. A picture book may have four short pages. */
const IN_PASSING_MS = { groups: 5 * 60_000, book: 60_000 };

interface Parts {
  readonly in: (plan: Blocks) => readonly PlanBlock[];
  readonly isDone: (instanceId: string) => boolean;
  readonly passingMs: number;
}

/** Whether the day's lessons can still be taught again: until the next ones have begun. */
function isOpen(session: ClassSession, sessions: readonly ClassSession[], today: string): boolean {
  const hasMetSince = sessions.some(other => {
    if (other.session_date <= session.session_date) return false;
    // Today's check-in comes first, and its lessons still follow from what is said of the last ones.
    const hasBegun = Boolean(other.ended_at) || hasRunOnItsDay(other);
    return hasBegun || (isCheckedIn(other) && other.session_date !== today);
  });
  return session.session_date <= today && !hasMetSince && !hasFallenOut(session);
}

/** Whether the tests of a first day may have taken the time of its lesson. The big screen shows no more than a card. */
export function mayLackFirstLesson(session: ClassSession, facts: Facts, today: string): boolean {
  if (!isOpen(session, facts.sessions, today)) return false;
  const plan = session.club_plan ?? readyMadePlan(facts, session);
  const lesson = plan.blocks.find(block => block.enabled && isFirstLessonBlock(plan, block));
  return !!lesson && !isBlockDone(session, lesson.instance_id);
}

/** Whether the lesson's picture book counts as told, though the big screen never showed it. */
export function isStoryPassedOver(session: ClassSession, facts: Facts, today: string): boolean {
  const { config, sessions } = facts;
  const plan: Pick<LessonPlan, 'blocks' | 'lessons'> = session.club_plan ?? { blocks: [] };
  const storiesIn = (plan: Blocks) =>
    plan.blocks.filter(block => block.enabled && !block.only && isStoryBlock(config, block));
  // One from the shelf has no turn that it could lose.
  if (storiesIn(plan).every(block => libraryStoryId(block, config))) return false;
  // The show has its own story, and after it comes another season: hidden now, this one wouldn't come next.
  const taken = sharedLessons(plan).flatMap(ref => [ref, nextLessonRef(ref)]);
  if (taken.some(({ lesson }) => isShowDay(lesson))) return false;
  if (!isOpen(session, sessions, today)) return false;
  const isDone = (id: string) => isBlockDone(session, id);
  const parts = { in: storiesIn, isDone, passingMs: IN_PASSING_MS.book };
  return isLeftOutOnScreen(session, parts, facts);
}

/**
 * Whether a class goes on with its next lesson, though it may not have had this one. `isLeftOut` is what the parts tell
 * that were ticked off for it; else the run of the big screen tells.
 */
export function isPassedOver(
  session: ClassSession,
  cls: Pick<PlanClass, 'key' | 'level'>,
  facts: Facts,
  today: string,
  isLeftOut?: boolean,
): boolean {
  const { club_plan: plan, ended_at, session_date } = session;
  const isOver = ended_at || session_date < today;
  if (!isOver || !isOpen(session, facts.sessions, today)) return false;
  if (!plan || endsWithFirstLesson(plan)) return false;
  const groups: Parts = {
    in: blocks => teachingRounds(blocks, cls, facts.config),
    isDone: id => isBlockDoneForClass(session, id, cls.key, cls.level),
    passingMs: IN_PASSING_MS.groups,
  };
  if (!(isLeftOut ?? isLeftOutOnScreen(session, groups, facts))) return false;
  const last = lastPlanWithRounds(facts.sessions, session);
  return !isWithoutTurn(plan, cls, facts.config, last) && !hadNoLessonOnDay(facts, cls, session);
}

/** What an earlier day was to teach, and this plan doesn't: if the club didn't meet then, nobody has had it. */
export function lessonsOnlyIn(
  earlier: ClassSession,
  plan: LessonPlan,
  classes: readonly PlanClass[],
): string[] {
  return codesOf(classes, cls => {
    // Among tests alone there is no place for it.
    if (teachingRounds(plan, cls).length === 0) return [];
    const lessons = groupLessons(plan, cls);
    return groupLessons(earlier.club_plan, cls).filter(
      ref => !lessons.some(own => sameLessonRef(own, ref)),
    );
  });
}

/**
 * What nobody has had once a day is deleted on which the club didn't meet: a phone that held the next one alone took its
 * lessons as taught, and went on from there.
 */
export function lessonsLeftOut(
  deleted: ClassSession,
  classes: readonly PlanClass[],
  sessions: readonly ClassSession[],
  today: string,
): string[] {
  // Each lesson comes again after some seasons.
  const near = sessions.filter(
    day =>
      day.session_date <= today &&
      Math.abs(day.week_number - deleted.week_number) < SESSIONS_PER_SEASON &&
      countsAsHeld(day),
  );
  return codesOf(classes, cls => {
    const taught = near.flatMap(day => groupLessons(day.club_plan, cls));
    return groupLessons(deleted.club_plan, cls).filter(
      ref =>
        taught.some(other => isSoonAfter(other, ref)) &&
        !taught.some(other => sameLessonRef(other, ref)),
    );
  });
}

const groupLessons = (plan: ClassSession['club_plan'], { key, level }: PlanClass) =>
  plan ? planLessonsOfClass(plan, key, level).in_groups : [];

function codesOf(
  classes: readonly PlanClass[],
  lessonsOf: (cls: PlanClass) => readonly LessonRef[],
): string[] {
  const codes = classes
    .filter(isTakenClass)
    .flatMap(cls => lessonsOf(cls).map(({ pack, lesson }) => lessonCode(pack, cls.level, lesson)));
  return [...new Set(codes)];
}

/** Whether the big screen never stood at any of these parts. A phone hears of that with the end. */
function isLeftOutOnScreen(
  session: ClassSession,
  { in: partsIn, isDone, passingMs }: Parts,
  { config, sessions }: Facts,
): boolean {
  if (!session.ended_at) return false;
  if (!session.timeline_run || !hasRunOnItsDay(session)) return wasNeverBegun(session, sessions);
  const run = runUnderTypes(config, session.timeline_run);
  const segments = runPacing(sessionTemplates(), run)?.segments ?? [];
  const parts = partsIn(run.pacing ?? { blocks: [] });
  const moves = run.events.filter(event => event.kind === 'GOTO');
  if (parts.length === 0 || moves.length === 0) return false;
  // A battery was empty: part of the day went by another device, and the run of this one doesn't say what that showed.
  if (session.taken_over && run.started_at < session.taken_over) return false;
  const shown = moves.flatMap(({ at, block, instance_id }, i) => {
    const until = moves[i + 1]?.at ?? session.ended_at;
    const isInPassing = until && Date.parse(until) - Date.parse(at) < passingMs;
    return isInPassing ? [] : (instance_id ?? segments[block]?.club_instance);
  });
  return !parts.some(({ instance_id: id }) => shown.includes(id) || isDone(id));
}

/**
 * Whether a checked-in day ended without the big screen, though it ran the last one. Some clubs always teach without, but
 * on an assessment day all their adults test, and may have no time for the check-in either.
 */
function wasNeverBegun(session: ClassSession, sessions: readonly ClassSession[]): boolean {
  if (session.blocks_done || session.taken_over) return false;
  if (session.assessment_day) return true;
  if (!isCheckedIn(session)) return false;
  const last = newestBefore(heldDays(sessions), session.session_date).find(
    ({ day_kind }) => day_kind === session.day_kind,
  );
  return last?.timeline_run?.from_laptop === true && hasRunOnItsDay(last);
}
