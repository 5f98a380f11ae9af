/*
 * Finds the little book for each of the two Fundamental tracks in a session. The classes and their
 * lessons, coming ones included, are brought down to one lesson reference a track, and bookOf
 * turns that into a title and a code.
 */
import { type LessonScript, screenOf } from '../../course/lesson/lesson-script.ts';
import type { SeasonRegistry } from '../../course/lesson/season-registry.ts';
import type { BuddyGroup, ClassSession } from '../../model/class-session.ts';
import { lessonCode } from '../../model/lesson-codes.ts';
import type { Team } from '../../model/team.ts';
import { planClasses } from '../classes/band-rows.ts';
import {
  type LessonFacts,
  lessonsOfTracks,
  withComingLessons,
} from '../classes/session-lessons.ts';

type BookTrack = BuddyGroup['book'];

/** The little book that a Fundamental class reads with its buddies. */
export interface BuddyBook {
  readonly title: string;
  /** Of the lesson that it belongs to; null before the course starts. */
  readonly code: string | null;
}

export type BuddyBooks = Readonly<Record<BookTrack, BuddyBook>>;

/**
 * Titles for when the lesson has no reading for the track. The code can still name the lesson
 * then.
 */
const UNNAMED_BOOKS = { B1: 'F1 little book', B2: 'F2 little book' };

export function buddyBooks(
  facts: LessonFacts,
  teams: readonly Team[],
  session: ClassSession,
  today: string,
  seasons: Pick<SeasonRegistry, 'lessonOf'>,
  sampleLesson: LessonScript,
): BuddyBooks {
  const classes = planClasses(teams);
  const taught = lessonsOfTracks(withComingLessons(facts, classes, today), classes, session);
  const bookOf = (track: BookTrack): BuddyBook => {
    const ref = taught[track];
    // With no lesson reference the title comes from the sample lesson, while the code stays null.
    const lesson = ref ? seasons.lessonOf(ref.pack, ref.lesson) : sampleLesson;
    // A lesson that is not found, or one without a P5 screen, leaves this empty instead of
    // failing.
    const reading = lesson && screenOf(lesson, 'P5')?.big_screen_ui.reading;
    return {
      title: reading?.[track] ?? UNNAMED_BOOKS[track],
      code: ref && lessonCode(ref.pack, track, ref.lesson),
    };
  };
  return { B1: bookOf('B1'), B2: bookOf('B2') };
}
