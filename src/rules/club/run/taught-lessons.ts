import { localDateOf } from '../../../base/dates.ts';
import { convertRemovedTypes } from '../../course/plan/block-types/block-type-effects.ts';
import type { PlanClass } from '../../course/plan/classes/plan-classes.ts';
import type { LessonPlan, PlanLessons, PlannedLesson } from '../../course/plan/lesson-plan.ts';
import {
  blockShowsLesson,
  isSoonAfter,
  newestBefore,
  sameLessonRef,
} from '../../course/plan/lessons/block-lessons.ts';
import { asSuggested, pickedLessons } from '../../course/plan/lessons/lesson-entries.ts';
import { parseStoredPlan } from '../../course/plan/plan-file.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import { lastStartClock, withPacingSnapshot } from '../../course/plan/plan-timing.ts';
import {
  CLUB_TEMPLATE_PRESETS,
  isClubTemplate,
  templateForSession,
} from '../../course/plan/session-templates.ts';
import { isTimeDrivenClubRun } from '../../course/run/plan-run.ts';
import { hasAnybodyCome } from '../../model/check-in.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { StaffMode } from '../../model/club-constants.ts';
import { isToldLater } from '../../model/paper-days.ts';
import { countsAsHeld } from '../../model/used-session.ts';
import {
  type LessonFacts,
  lessonChooser,
  lessonOfPlan,
  withComingLessons,
  withSessionLessons,
} from '../classes/session-lessons.ts';
import { withSeatsLeftEmpty } from '../sessions/session-adults.ts';
import { teachSame } from '../sessions/session-changes.ts';
import { nextOpenSession } from '../sessions/session-days.ts';
import { isAheadOfPaper } from './lessons-on-paper.ts';
import { readyMadePlan } from './ready-made-plan.ts';
import { hasRunOnItsDay, withoutRehearsal } from './rehearsal.ts';

/*
 * A class goes on after the last lesson that a plan says it was taught. So a session that runs or ends
 * must say it, also when nobody planned it and when it was taught without the big screen.
 */

/** So many days a phone may have kept to itself. */
const MOST_DAYS_UNHEARD = 6;

export interface TeachingFacts extends LessonFacts {
  readonly classes: readonly PlanClass[];
  readonly today: string;
  readonly now: Date;
  /** For how many adults a session without a plan was run. */
  readonly staffMode?: StaffMode | undefined;
}

/** Whether the plan may still lack lessons when the session starts or goes on. */
export function mayLackLessons({ ended_at, club_plan, timeline_run }: ClassSession): boolean {
  if (ended_at) return false;
  if (!club_plan || isTimeDrivenClubRun(timeline_run)) return true;
  return !club_plan.lessons && club_plan.blocks.some(blockShowsLesson);
}

/** The running or just ended session with the lessons that it teaches in its plan. */
export function withTaughtLessons(session: ClassSession, facts: TeachingFacts): ClassSession {
  const { classes, sessions, today } = facts;
  // A look at a later session must not fix its lessons: others may be taught before it.
  const due = nextOpenSession(sessions, today)?.session_date ?? today;
  if (session.session_date > due) return session;
  const plan = planOfRun(session, facts);
  if (!plan) return session;

  const choose = lessonChooser(facts, classes, session);
  // Before the course starts there is nothing to count.
  if (!classes.some(cls => choose(cls))) return session;
  const isOver = session.session_date < today;
  const club_plan = withSessionLessons(plan, facts, classes, session, { isOver });
  return club_plan === session.club_plan ? session : { ...session, club_plan };
}

/** A day that was only checked in, with the plan that "End session" would have stored. */
export function withPlanOfCheckedInDay(session: ClassSession, facts: TeachingFacts): ClassSession {
  const { club_plan } = withTaughtLessons({ ...session, ended_at: session.updated_at }, facts);
  return club_plan ? { ...session, club_plan } : session;
}

/**
 * Without a screen the class went by its papers. Where a phone told of the days before only afterwards, these had the last
 * lesson once more, and the next one is still to come. `teach` gives the session its lessons.
 */
export function withLessonsAsPrinted(
  session: ClassSession,
  papers: PlanLessons | undefined,
  facts: TeachingFacts,
  teach: (session: ClassSession, facts: TeachingFacts) => ClassSession,
): ClassSession {
  const given = session.club_plan ? session : teach(session, facts);
  // A phone that lacks the session from here holds the day in one of its own.
  const ofDay = facts.sessions.filter(other => other.session_date === session.session_date);
  const held = hasAnybodyCome(session) || session.ended_at ? session : ofDay.find(hasAnybodyCome);
  if (!papers || !held || !mayFollowPapers(session)) return given;
  if (!isAheadOfPaper(papers, facts, facts.classes, given)) return given;
  const days = newestBefore(facts.sessions, session.session_date).filter(countsAsHeld);
  const known = days.findIndex(day => day.on_laptop || day.timeline_run?.from_laptop);
  // With no day left out at first: a phone that hasn't heard of a rained-off one names a lesson too many.
  const unheard = [held, ...days.slice(0, known < 0 ? MOST_DAYS_UNHEARD : known)];
  for (const [i, { session_date: first }] of unheard.entries()) {
    // Registers typed in later follow rules of their own.
    if (!unheard.slice(0, i + 1).some(isToldOnDay)) continue;
    const sessions = facts.sessions.filter(({ session_date }) => session_date < first);
    const taught = teach(session, { ...facts, sessions });
    if (!isAheadOfPaper(papers, { ...facts, sessions }, facts.classes, taught)) return taught;
  }
  return given;
}

const isToldOnDay = (day: ClassSession) => hasAnybodyCome(day) && !isToldLater(day);

/** A plan made on the day or after it says what was taught. */
function mayFollowPapers(session: ClassSession): boolean {
  const { session_date, planned_at } = session;
  return !hasRunOnItsDay(session) && (localDateOf(planned_at ?? '') ?? '') < session_date;
}

/** A day typed in from paper, whose lessons follow from an earlier one that was typed in after it. */
export function withLessonsAnew(session: ClassSession, facts: TeachingFacts): ClassSession {
  const plan = session.club_plan;
  if (!plan?.lessons || !parseStoredPlan(plan, facts.config).ok) return session;
  const earlier = facts.sessions.filter(other => other.session_date < session.session_date);
  const club_plan = withSessionLessons(
    { ...plan, lessons: pickedLessons(plan) },
    { ...facts, sessions: earlier },
    facts.classes,
    session,
    { isOver: true },
  );
  return teachSame(session, { club_plan }) ? session : { ...session, club_plan };
}

/**
 * A session that a phone has ended, which may have heard neither of every class nor of the sessions before.
 * What ran on the big screen was taught, and the classes that the phone left out were taught, too.
 */
export function withLessonsOfAll(
  session: ClassSession,
  before: ClassSession,
  facts: TeachingFacts,
): ClassSession {
  const shown = before.timeline_run ? before.club_plan : undefined;
  const isOther = Object.entries(shown?.lessons ?? {}).some(
    ([key, lesson]) => !sameLessonRef(lesson, session.club_plan?.lessons?.[key]),
  );
  const plan = isOther ? shown : session.club_plan;
  if (!plan?.lessons || !parseStoredPlan(plan, facts.config).ok) return session;
  const club_plan = withSessionLessons(plan, facts, facts.classes, session, { isOver: true });
  return club_plan === session.club_plan ? session : { ...session, club_plan };
}

/**
 * The same where a phone ended a day without any screen: the class went by papers from here, and they follow from days of
 * which the phone may not have heard. Where it knows of more days than are left here, its lessons stay.
 */
export function withLessonsOfPapers(
  session: ClassSession,
  before: ClassSession,
  facts: TeachingFacts,
  papers: PlanLessons | undefined,
): ClassSession {
  if (before.timeline_run || session.timeline_run) return session;
  const printed = withLessonsAnew(session, facts);
  if (papers && isAheadOfPaper(papers, facts, facts.classes, printed)) return session;
  const lessons = Object.entries(session.club_plan?.lessons ?? {});
  const isBehind = lessons.some(([key, lesson]) => {
    const next = printed.club_plan?.lessons?.[key];
    return lesson && next && isSoonAfter(next, lesson);
  });
  return isBehind ? printed : session;
}

/**
 * A plan holds the lessons that came next on the day it was made. When an earlier session is planned anew,
 * ended late or deleted, others come next, and a class would repeat a lesson or miss one. What an adult has
 * picked instead stays.
 */
export function withNextLessons(
  session: ClassSession,
  { config, sessions, classes, today, now }: TeachingFacts,
): ClassSession {
  const plan = planToCome(session, { config, today, now });
  if (!plan) return session;
  const earlier = sessions.filter(other => other.session_date < session.session_date);
  const facts = withComingLessons({ config, sessions: earlier }, classes, today);
  const lesson = lessonOfPlan(config, session);
  const picked = { ...plan, lesson, lessons: pickedLessons(plan) };
  const club_plan = withSessionLessons(picked, facts, classes, session);
  // Also where only the classes have changed: one made since the plan takes its place in it.
  const next = club_plan.lessons ?? {};
  const isSame = Object.keys({ ...plan.lessons, ...next }).every(
    key =>
      sameLessonRef(plan.lessons[key], next[key]) && plan.lessons[key]?.waits === next[key]?.waits,
  );
  return isSame ? session : { ...session, club_plan };
}

/**
 * Earlier versions marked no lesson as suggested. In a plan of theirs, what comes next anyway counts as such:
 * else it would stay for ever as if it had been picked.
 */
export function withOlderMarks(session: ClassSession, facts: TeachingFacts): ClassSession {
  const plan = planToCome(session, facts);
  const given = Object.entries(plan?.lessons ?? {});
  if (!plan || given.some(([, ref]) => ref?.suggested)) return session;
  const suggested = Object.fromEntries(given.map(([key, ref]) => [key, asSuggested(ref)]));
  const open = { ...session, club_plan: { ...plan, lessons: suggested } };
  const { lessons: next = {} } = withNextLessons(open, facts).club_plan!;
  const isNext = (key: string, ref: PlannedLesson | null) => ref && sameLessonRef(ref, next[key]);
  if (!given.some(([key, ref]) => isNext(key, ref))) return session;
  const lessons = given.map(([key, ref]) => [key, isNext(key, ref) ? suggested[key]! : ref]);
  return { ...session, club_plan: { ...plan, lessons: Object.fromEntries(lessons) } };
}

/** Null for one without lessons, and for one that can't be read. */
function planToCome(
  session: ClassSession,
  { config, today, now }: Pick<TeachingFacts, 'config' | 'today' | 'now'>,
) {
  const {
    club_plan: plan,
    session_date: date,
    ended_at,
    timeline_run: run,
  } = withoutRehearsal(session, now);
  const isToCome = !ended_at && (date > today || (date === today && !run));
  return isToCome && plan?.lessons && parseStoredPlan(plan, config).ok
    ? { ...plan, lessons: plan.lessons }
    : null;
}

/** Null for a run that is no club session's, and for a plan that can't be read: it must not be lost. */
function planOfRun(session: ClassSession, facts: TeachingFacts): LessonPlan | null {
  const { config, sessions, staffMode } = facts;
  const { club_plan, session_date, ended_at } = session;
  // What was only tried out before the day tells nothing of how it was taught.
  const run = ended_at && !hasRunOnItsDay(session) ? undefined : session.timeline_run;
  const isOfSeason = run ? run.of_week === false : ended_at;
  const template = isOfSeason ? templateForSession(session) : run?.template;
  if (!template || !isClubTemplate(template)) return null;
  if (club_plan) {
    return parseStoredPlan(club_plan, config).ok ? convertRemovedTypes(config, club_plan) : null;
  }
  if (!run) return readyMadePlan(facts, session, staffMode);
  const preset = CLUB_TEMPLATE_PRESETS[template];
  const startClock = lastStartClock(sessions, session_date);
  const plan = planFromPreset(preset, null, startClock, staffMode);
  return withSeatsLeftEmpty(
    run.pacing ? withPacingSnapshot(plan, run.pacing) : plan,
    session,
    sessions,
  );
}
