import { groupedBy } from '../../../base/grouped-by.ts';
import { knownUpTo } from '../../course/calendar/course-outline.ts';
import { normaliseSoundId } from '../../course/words/phonemes.ts';
import { LESSON_IDS, type LessonId, lessonNumber } from '../../model/lesson-ids.ts';
import type { Student } from '../../model/student.ts';
import { lessonTrackOf } from '../../model/tiers.ts';
import { TRACKS, type Track } from '../../model/tracks.ts';
import type { LessonsByTrack } from './catch-up-groups.ts';
import type { SoundMatrix } from './sound-matrix.ts';

/** Igbo speakers say these two their own way, and that is no gap to close. */
export const CATCH_UP_SKIP_SOUNDS: readonly string[] = ['th', 'er'];

/** Tells whether these children have had a sound: one child, or a class by what most of it was taught. */
export type HaveHad = (sound: string, children: readonly string[]) => boolean;

/**
 * What children of a level have had by a lesson. Every season begins the level's sounds anew, so for those who stay
 * in it, what they were taught before counts as well.
 */
export function soundsHadBy(
  level: Track,
  lesson: LessonId,
  { taughtSince }: Pick<SoundMatrix, 'taughtSince'>,
): HaveHad {
  const now = soundsOf(level, lesson);
  const later = soundsOf(level, LESSON_IDS.at(-1));
  return (sound, children) => {
    if (now.has(sound)) return true;
    if (!taughtSince || !later.has(sound)) return false;
    return children.filter(id => taughtSince(id, sound)).length * 2 > children.length;
  };
}

/**
 * Tells whether a child has had a sound by the lesson of its track: it or most of its class was taught it. Where a
 * track has no lesson, every sound counts.
 */
export function soundsHadByChild(
  children: readonly Student[],
  lessonOf: (track: Track) => LessonId | null | undefined,
  matrix: Pick<SoundMatrix, 'taughtSince'>,
): (child: Student, sound: string) => boolean {
  const byClass = groupedBy(children, ({ team_id }) => team_id);
  const hadByTrack = new Map(
    TRACKS.map(track => {
      const lesson = lessonOf(track);
      return [track, lesson && soundsHadBy(track, lesson, matrix)];
    }),
  );
  const hadByClass = new Map<string, boolean>();
  return (child, sound) => {
    const { student_id, team_id } = child;
    const track = lessonTrackOf(child);
    const haveHad = track && hadByTrack.get(track);
    if (!haveHad || haveHad(sound, [student_id])) return true;
    if (!team_id) return false;
    const key = `${track} ${team_id} ${sound}`;
    if (!hadByClass.has(key)) {
      const ids = (byClass.get(team_id) ?? []).map(classmate => classmate.student_id);
      hadByClass.set(key, haveHad(sound, ids));
    }
    return hadByClass.get(key) ?? false;
  };
}

/**
 * The lessons by which the words for a group are chosen. It practises only what it has had, so where a sound is still
 * to come in this season, the lesson that brings it counts.
 */
export function lessonsWithSounds(
  lessons: LessonsByTrack,
  sounds: readonly string[],
): LessonsByTrack {
  const withSounds = (track: Track, had: LessonId) =>
    LESSON_IDS.slice(lessonNumber(had) - 1).find(lesson => {
      const known = soundsOf(track, lesson);
      return sounds.every(sound => known.has(sound));
    }) ?? had;
  return Object.fromEntries(
    TRACKS.map(track => [track, lessons[track] && withSounds(track, lessons[track])]),
  );
}

function soundsOf(level: Track, lesson: LessonId | undefined): ReadonlySet<string> {
  return new Set(knownUpTo(level, lesson).sounds.map(normaliseSoundId));
}
