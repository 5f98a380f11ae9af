import { localDateOf } from '../../../base/dates.ts';
import { isOneOf } from '../../../base/fields.ts';
import type { PlanClass } from '../../course/plan/classes/plan-classes.ts';
import type { PlanLessons } from '../../course/plan/lesson-plan.ts';
import {
  isSoonAfter,
  isTakenClass,
  sameLessonRef,
} from '../../course/plan/lessons/block-lessons.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { lessonCode } from '../../model/lesson-codes.ts';
import { lessonTrackOfTier } from '../../model/tiers.ts';
import { TRACKS } from '../../model/tracks.ts';
import { type LessonFacts, lessonsOfTracks } from '../classes/session-lessons.ts';

interface Lessons {
  readonly lessons: PlanLessons;
  /** The last day that ended with other lessons than the day before: older papers are wrong. */
  readonly changed_on: string | null;
}

/** What a session to come teaches, and what it taught before the day on which that changed. */
export interface LessonsOnPaper extends Lessons {
  readonly before?: Lessons;
  /** Once its script cards are printed here: the session of which they say to use first what is left over, if any. */
  readonly printed_after?: string | null | undefined;
  /** Whether the cards of that session are printed, too. */
  readonly after_leftovers?: boolean | undefined;
}

/**
 * Of each class and part, and of each level that somebody is in, though it may have no class yet: cards for all of it go
 * by its first class.
 */
export function lessonsToPrint(
  facts: LessonFacts,
  classes: readonly PlanClass[],
  session: ClassSession,
  taughtLevels: ReadonlySet<string> = new Set(),
): PlanLessons {
  const ofLevels = lessonsOfTracks(facts, classes, session);
  const isTaken = (cls: PlanClass) => isTakenClass(cls) || taughtLevels.has(cls.key);
  const levels = classes.filter(isTaken).map(({ level }) => lessonTrackOfTier(level));
  return {
    ...session.club_plan?.lessons,
    ...Object.fromEntries(levels.map(level => [level, ofLevels[level]])),
  };
}

/**
 * Nothing notes what is printed, so papers may be from the end of any day since the session was made. Lessons that
 * change and come back on one day, as when a Saturday is moved, are on all of them.
 */
export function lessonsOnPaper(
  known: LessonsOnPaper | undefined,
  lessons: PlanLessons,
  { created_at }: Pick<ClassSession, 'created_at'>,
  today: string,
): LessonsOnPaper {
  if (!known || localDateOf(created_at) === today) return { lessons, changed_on: null };
  const before = (known.changed_on === today && known.before) || known;
  const { changed_on } = before;
  return areSame(before.lessons, lessons)
    ? { lessons, changed_on }
    : { lessons, changed_on: today, before: { lessons: before.lessons, changed_on } };
}

/**
 * A class or a part that only one of them knows has no lesson that could have changed. But for a level that nobody was
 * in the papers have nothing, unless nobody was in any: before the first day they are for all levels.
 */
function areSame(before: PlanLessons, now: PlanLessons): boolean {
  const hadLevels = TRACKS.some(level => Object.hasOwn(before, level));
  return Object.entries(now).every(([key, lesson]) =>
    Object.hasOwn(before, key)
      ? sameLessonRef(before[key], lesson)
      : !(hadLevels && isOneOf(TRACKS, key)),
  );
}

/** Whatever changes on the day itself comes too late for its papers. */
export function papersBefore(
  date: string,
  { lessons, changed_on, before }: LessonsOnPaper,
): PlanLessons {
  return changed_on === date && before ? before.lessons : lessons;
}

/** Whether a level has a later lesson than its papers. */
export function isAheadOfPaper(
  papers: PlanLessons,
  ...taught: Parameters<typeof lessonsToPrint>
): boolean {
  return lessonsOutrun(papers, lessonsToPrint(...taught)).length > 0;
}

/** The lessons on paper of the levels that have a later one now. */
export function lessonsOutrun(papers: PlanLessons, lessons: PlanLessons): string[] {
  return TRACKS.flatMap(level => {
    const [printed, lesson] = [papers[level], lessons[level]];
    const isOutrun = printed && lesson && isSoonAfter(lesson, printed);
    return isOutrun ? lessonCode(printed.pack, level, printed.lesson) : [];
  });
}
