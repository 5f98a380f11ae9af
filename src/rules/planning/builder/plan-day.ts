/*
 * Collects in one object what the plan builder needs to know about a day: the season and week, the
 * classes, the lessons and the next story. What depends on the calendar and the children is worked
 * out first and is there for a template too. With a session, the past sessions are then read to
 * find its lessons, the chooser and the story. Nothing is stored between calls, so a change in
 * sessions, teams or students needs a new call.
 */
import { mayHaveBookCircle } from '../../club/classes/book-circle.ts';
import { withLevelsToCome } from '../../club/classes/levels-to-come.ts';
import { planLessonSet } from '../../club/classes/session-lesson-set.ts';
import {
  lessonChooser,
  storyOfSession,
  withComingLessons,
} from '../../club/classes/session-lessons.ts';
import { levelsWithoutChildren, planClassesOf } from '../../club/classes/taught-levels.ts';
import type { LessonSet } from '../../course/calendar/lesson-sets.ts';
import type { WrittenPack } from '../../course/lesson/season-pack.ts';
import type { SeasonRegistry } from '../../course/lesson/season-registry.ts';
import type { TimelineOptions } from '../../course/plan/classes/class-timelines.ts';
import type { PlanClass } from '../../course/plan/classes/plan-classes.ts';
import type { LessonRef } from '../../course/plan/lessons/block-lessons.ts';
import type { LessonChooser } from '../../course/plan/lessons/lesson-entries.ts';
import { everySlot, type LessonsBySlot } from '../../course/plan/lessons/lessons-by-slot.ts';
import { nextStoryLine } from '../../course/story/story-sequence.ts';
import { hasBegun } from '../../model/begun.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Cohort } from '../../model/club-config.ts';
import type { ThemePackId } from '../../model/club-constants.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import type { Student } from '../../model/student.ts';
import type { Team } from '../../model/team.ts';
import type { ClubTier } from '../../model/tiers.ts';

/** The day that a plan is made for: a session, or any day of this week for a template. */
export interface PlanDay {
  readonly config: Cohort['config'];
  /**
   * Null for a template, and then lessonFor and nextStory are null as well.
   */
  readonly session: ClassSession | null;
  /** Its plan says what is taught, and changes no more by itself. */
  readonly hasBegun: boolean;
  /**
   * The season of the week by the calendar. A class that is behind may have a lesson from another
   * one, which seasonOfLesson finds.
   */
  readonly season: WrittenPack;
  readonly seasonOfLesson: SeasonRegistry['seasonOfLesson'];
  readonly classes: readonly PlanClass[];
  /** The calendar's lessons of the week. */
  readonly week: LessonSet;
  /** The lessons that the session teaches; a template has none. */
  readonly lessons: LessonsBySlot;
  /**
   * Required, so that readers such as the notes on hidden parts can use the list of empty levels
   * without a check.
   */
  readonly options: Required<TimelineOptions>;
  /** Gives a block its lesson until somebody picks one; null for a template. */
  readonly lessonFor: LessonChooser | null;
  /** The story that the session tells until somebody picks another one, and why. */
  readonly nextStory: { readonly lesson: LessonRef; readonly note: string } | null;
}

export interface PlanDayInputs {
  readonly seasons: SeasonRegistry;
  /**
   * Null where the lesson has no story to give; the note is then written without a title.
   */
  readonly storyOf: (pack: ThemePackId, lesson: LessonId) => { story: { title: string } } | null;
  readonly club: Cohort;
  readonly session: ClassSession | null;
  readonly sessions: readonly ClassSession[];
  readonly teams: readonly Team[];
  /**
   * Left out, it counts as an empty list.
   */
  readonly students?: readonly Student[];
  readonly today: string;
}

export function planDay(inputs: PlanDayInputs): PlanDay {
  const { seasons, storyOf, club, session, teams, students = [], today } = inputs;
  const { config } = club;
  const { lessonOf } = seasons;
  // The session's own week number goes first, so a session opened in a later week keeps the season
  // and lessons of its week. Today's date decides for a template.
  const weekNumber = session?.week_number ?? weekNumberOf(today, club.start_date);
  const week = seasons.lessonSetForWeek(config, weekNumber);
  // The classes and the empty levels both come from these children, so the two agree on who is in
  // which level.
  const children = withLevelsToCome({ students, teams }, session);
  const classes = planClassesOf(children);
  // MENTOR is added when the book circle can't be held.
  const empty: readonly ClubTier[] = [
    ...levelsWithoutChildren(children),
    ...(mayHaveBookCircle(students, session) ? [] : ['MENTOR' as const]),
  ];
  const day = {
    config,
    session,
    hasBegun: session !== null && hasBegun(session),
    season: seasons.seasonForWeek(config, weekNumber),
    seasonOfLesson: seasons.seasonOfLesson,
    classes,
    week,
    options: {
      classes,
      pack: week.pack,
      lessonOf,
      blockTypes: config,
      empty,
    },
  };
  // A template belongs to no session, so there is no history to read: each slot is null, and
  // nothing is suggested.
  if (!session) {
    return { ...day, lessons: everySlot(null), lessonFor: null, nextStory: null };
  }

  // The same facts feed the story, the lesson set and the chooser. Built separately, they could
  // disagree about what a class is taught next.
  const facts = withComingLessons({ config, sessions: inputs.sessions }, classes, today);
  // The flag is split off because it only shapes the note; what remains is the lesson reference
  // handed on as the story.
  const { isAfterLast, ...story } = storyOfSession(facts, session);
  const title = storyOf(story.pack, story.lesson)?.story.title;
  return {
    ...day,
    lessons: planLessonSet({ ...facts, week, session, classes, lessonOf }).lessons,
    lessonFor: lessonChooser(facts, session),
    nextStory: { lesson: story, note: nextStoryLine(story, title, isAfterLast) },
  };
}
