/*
 * Finds what an adult's note tags can draw on: the sounds and button words of the lessons their
 * children are at, and whether older children are among them. The seat's focus is first turned
 * into tracks. The lesson that each track takes then leads to the sounds, while the loaded lesson
 * texts lead to the words. The two paths are separate, so without texts the words are empty and
 * the sounds remain.
 */
import type { SeatFocus } from '../../assessment/notes/seat-focus.ts';
import { lessonSoundsForTracks, type TagContext } from '../../assessment/notes/tag-suggestions.ts';
import { sessionLessonSet } from '../../club/classes/session-lesson-set.ts';
import { lessonsOfTracks } from '../../club/classes/session-lessons.ts';
import { planClassesOf } from '../../club/classes/taught-levels.ts';
import type { SeasonRegistry } from '../../course/lesson/season-registry.ts';
import { KNOWN_ALIEN_WORDS } from '../../home/alien-words.ts';
import { lessonSoundButtonWords } from '../../home/home-words.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { Student } from '../../model/student.ts';
import type { Team } from '../../model/team.ts';
import type { Track } from '../../model/tracks.ts';

interface Setting {
  /** Until the lesson texts are loaded there are no words. */
  readonly seasons: SeasonRegistry | undefined;
  readonly config: ClubConfig;
  readonly session: ClassSession;
  readonly sessions: readonly ClassSession[];
  readonly students: readonly Student[];
  readonly teams: readonly Team[];
}

/** The sounds and words that an adult's children are working on in a session. */
export function lessonInFocus(
  focus: SeatFocus,
  { seasons, config, session, sessions, students, teams }: Setting,
): Omit<TagContext, 'block'> {
  const tracks = tracksOf(focus);
  const classes = planClassesOf({ students, teams });
  const facts = { config, sessions };
  const taken = lessonsOfTracks(facts, classes, session);
  const texts =
    seasons && sessionLessonSet(seasons, facts, session.week_number, classes, session).lessons;
  const words = tracks
    .filter(track => !isOlder(track))
    .flatMap(track => {
      // A track without a lesson text adds no words instead of failing; with no seasons loaded
      // that holds for each track.
      const lesson = texts?.[track];
      return lesson ? lessonSoundButtonWords(lesson, track, KNOWN_ALIEN_WORDS) : [];
    });
  const ids = Object.fromEntries(tracks.map(track => [track, taken[track]?.lesson]));
  // Words are lowercased before the set drops repeats, so "Sat" and "sat" count once. A focus on
  // everybody has only B1 and B2 as its tracks, so its `older` has to come from the kind.
  return {
    ...lessonSoundsForTracks(tracks, null, ids),
    words: [...new Set(words.map(({ word }) => word.toLowerCase()))],
    older: focus.kind === 'TRACKS' ? tracks.some(isOlder) : focus.kind !== 'LITTLE',
  };
}

function tracksOf(focus: SeatFocus): readonly Track[] {
  if (focus.kind === 'TRACKS') return focus.tracks;
  return focus.kind === 'LITTLE' ? ['B1'] : ['B1', 'B2'];
}

function isOlder(track: Track): boolean {
  return track === 'INT' || track === 'ADV';
}
