import type { WeekSkills } from '../../assessment/sounds/week-skills.ts';
import { IGBO_BAND_TRACKS } from '../../club/classes/band-rows.ts';
import { type LessonFacts, lessonsOfTracks } from '../../club/classes/session-lessons.ts';
import {
  type ClubChildren,
  levelsWithoutChildren,
  planClassesOf,
} from '../../club/classes/taught-levels.ts';
import { knownUpTo, lessonOutline } from '../../course/calendar/course-outline.ts';
import type { OutlineEntry } from '../../course/calendar/outline-content.ts';
import { isLeftOut, type LessonRef } from '../../course/plan/lessons/block-lessons.ts';
import { isOnLessonScreen } from '../../course/plan/session-templates.ts';
import { phonemeSkillId, trickySkillId } from '../../course/weekly/lesson-skills.ts';
import { PHONEMES } from '../../course/words/phonemes.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { PhonicsTeam } from '../../model/club-constants.ts';
import { LESSON_IDS, type LessonId, lessonNumber } from '../../model/lesson-ids.ts';
import type { Track } from '../../model/tracks.ts';

/** The lesson that a level takes in a session. */
export interface LevelLesson extends LessonRef {
  readonly level: Track;
}

/**
 * What a session teaches the levels of a phonics team that have children. Null where the session
 * is a lesson of the lesson screen: that teaches the week's sounds to all of them.
 */
export function lessonsOfLevels(
  session: ClassSession,
  team: PhonicsTeam,
  club: LessonFacts & ClubChildren,
): LevelLesson[] | null {
  if (isOnLessonScreen(session)) return null;
  const classes = planClassesOf(club);
  const ofDay = lessonsOfTracks(club, classes, session);
  const empty = levelsWithoutChildren(club);
  const { club_plan: plan } = session;
  const hasLesson = (level: Track) =>
    !plan || classes.some(cls => cls.level === level && !isLeftOut(plan, cls));
  return IGBO_BAND_TRACKS[team].flatMap(level => {
    const lesson = ofDay[level];
    return lesson && !empty.includes(level) && hasLesson(level) ? [{ level, ...lesson }] : [];
  });
}

/** What is new in these lessons, and what was in those before. The youngest blend short words in every one. */
export function skillsOfLessons(levels: readonly LevelLesson[]): WeekSkills {
  const skillsOf = (back: 0 | 1) =>
    levels.flatMap(({ level, lesson }) => {
      const outline = lessonOutline(level, LESSON_IDS[lessonNumber(lesson) - 1 - back] as unknown);
      return outline ? skillsOfOutline(outline) : [];
    });
  const isYoung = levels.some(({ level }) => level === 'B1' || level === 'B2');
  return {
    taught: [...new Set([...skillsOf(0), ...(isYoung ? ['BLEND_CVC'] : [])])],
    reviewed: [...new Set(skillsOf(1))],
  };
}

/** What a level is taken to know before a lesson. */
export function skillsKnownBefore(level: Track, lesson: LessonId): string[] {
  const before = LESSON_IDS[lessonNumber(lesson) - 2] as unknown;
  const skills = skillsOfOutline(knownUpTo(level, before));
  return skills.length > 0 ? ['BLEND_CVC', ...skills] : [];
}

/** Other spellings of a known sound are no skill of their own. */
function skillsOfOutline({
  sounds = [],
  patterns = [],
  tricky = [],
}: Omit<OutlineEntry, 'focus'>): string[] {
  const blends = patterns.flatMap(pattern => {
    const [, start, end] = /^(?:([^aeiouy]{2,})-|-([^aeiouy]{2,}))$/.exec(pattern) ?? [];
    if (start) return 'BLEND_CCVC';
    return end ? `CODA_${end.toUpperCase()}` : [];
  });
  return [...sounds.map(phonemeSkillId), ...blends, ...tricky.map(trickySkillId)];
}

/** All the sounds that children of these levels know by their lessons, in teaching order. */
export function soundsOfLevels(levels: readonly LevelLesson[]): string[] {
  const known = new Set(levels.flatMap(({ level, lesson }) => knownUpTo(level, lesson).sounds));
  return PHONEMES.map(({ id }) => id).filter(id => known.has(id));
}
