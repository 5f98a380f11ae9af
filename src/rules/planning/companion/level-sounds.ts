import { planClasses } from '../../club/classes/band-rows.ts';
import { type LessonFacts, lessonsOfTracks } from '../../club/classes/session-lessons.ts';
import { type ClubChildren, levelsWithoutChildren } from '../../club/classes/taught-levels.ts';
import { knownUpTo, lessonOutline } from '../../course/calendar/course-outline.ts';
import { sessionTemplates } from '../../course/plan/template-pacings.ts';
import { runPacing } from '../../course/run/pacing.ts';
import { PHONEMES } from '../../course/words/phonemes.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { PhonicsTeam } from '../../model/club-constants.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import type { Track } from '../../model/tracks.ts';

/** The lesson of a level in a session, and the sounds that are new in it. */
export interface LevelSounds {
  readonly level: Track;
  readonly lesson: LessonId;
  readonly sounds: readonly string[];
}

/**
 * What a session's plan teaches the levels of a phonics team. Empty where the session is a lesson of
 * the lesson screen: that teaches the week's sounds to all of them. The older levels know all sounds
 * and go over those of the week.
 */
export function newSoundsOfLevels(
  session: ClassSession,
  team: PhonicsTeam,
  club: LessonFacts & ClubChildren,
): LevelSounds[] {
  if (team !== 'UGO') return [];
  const { timeline_run: run } = session;
  const pacing = run && runPacing(sessionTemplates(), run);
  if (pacing?.segments.some(({ lesson_scene }) => lesson_scene)) return [];
  const lessons = lessonsOfTracks(club, planClasses(club.teams), session);
  const empty = levelsWithoutChildren(club);
  return (['B1', 'B2'] as const).flatMap(level => {
    const lesson = lessons[level]?.lesson;
    if (!lesson || empty.includes(level)) return [];
    return [{ level, lesson, sounds: lessonOutline(level, lesson).sounds ?? [] }];
  });
}

/** What children of these levels can be called on for: today's new sounds, and those before. */
export function soundsOfLevels(levels: readonly LevelSounds[]) {
  const known = new Set(levels.flatMap(({ level, lesson }) => knownUpTo(level, lesson).sounds));
  return {
    today: [...new Set(levels.flatMap(({ sounds }) => sounds))],
    earlier: PHONEMES.map(({ id }) => id).filter(id => known.has(id)),
  };
}
