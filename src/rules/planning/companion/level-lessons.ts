import type {
  SessionSkillsOf,
  WeekSkills,
  WeekSkillsOf,
} from '../../assessment/sounds/week-skills.ts';
import { IGBO_BAND_TRACKS, planClasses } from '../../club/classes/band-rows.ts';
import { type LessonFacts, lessonsOfTracks } from '../../club/classes/session-lessons.ts';
import { type ClubChildren, levelsWithoutChildren } from '../../club/classes/taught-levels.ts';
import { trackOfStudent } from '../../club/classes/team-members.ts';
import { knownUpTo, lessonOutline } from '../../course/calendar/course-outline.ts';
import type { OutlineEntry } from '../../course/calendar/outline-content.ts';
import type { LessonRef } from '../../course/plan/lessons/block-lessons.ts';
import { sessionTemplates } from '../../course/plan/template-pacings.ts';
import { runPacing } from '../../course/run/pacing.ts';
import { phonemeSkillId, trickySkillId } from '../../course/weekly/lesson-skills.ts';
import { PHONEMES } from '../../course/words/phonemes.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { type PhonicsTeam, phonicsTeamOf } from '../../model/club-constants.ts';
import { LESSON_IDS, lessonNumber } from '../../model/lesson-ids.ts';
import type { Student } from '../../model/student.ts';
import { teamsInSession } from '../../model/team.ts';
import { GROUP_CODE_OF_TRACK, type Track } from '../../model/tracks.ts';

/** The lesson that a level takes in a session. */
export interface LevelLesson extends LessonRef {
  readonly level: Track;
}

/** Whether the session is a lesson of the lesson screen. */
export function isLessonOfWeek({ timeline_run: run }: ClassSession): boolean {
  const pacing = run && runPacing(sessionTemplates(), run);
  return pacing?.segments.some(({ lesson_scene }) => lesson_scene) ?? false;
}

/**
 * What a session's plan teaches the levels of a phonics team that have children. Null where the session
 * is a lesson of the lesson screen: that teaches the week's sounds to all of them.
 */
export function lessonsOfLevels(
  session: ClassSession,
  team: PhonicsTeam,
  club: LessonFacts & ClubChildren,
): LevelLesson[] | null {
  if (isLessonOfWeek(session)) return null;
  const teams = teamsInSession(club.teams, session);
  const lessons = lessonsOfTracks(club, planClasses(teams), session);
  const empty = levelsWithoutChildren({ ...club, teams });
  return IGBO_BAND_TRACKS[team].flatMap(level => {
    const lesson = lessons[level];
    return lesson && !empty.includes(level) ? [{ level, ...lesson }] : [];
  });
}

/**
 * What children of these levels can be called on for: what is new today, what was new in the lesson
 * before, and all the sounds that they know. How the youngest blend goes by the week.
 */
export function skillsOfLevels(levels: readonly LevelLesson[], ofWeek: WeekSkills | null) {
  const skillsOf = (back: 0 | 1) =>
    levels.flatMap(({ level, lesson }) => {
      const outline = lessonOutline(level, LESSON_IDS[lessonNumber(lesson) - 1 - back] as unknown);
      return outline ? skillsOfOutline(outline) : [];
    });
  const isYoung = levels.some(({ level }) => level === 'B1' || level === 'B2');
  const blends = isYoung ? (ofWeek?.taught.filter(id => /^(BLEND|CODA)_/.test(id)) ?? []) : [];
  const known = new Set(levels.flatMap(({ level, lesson }) => knownUpTo(level, lesson).sounds));
  return {
    week: {
      taught: [...new Set([...skillsOf(0), ...blends])],
      reviewed: [...new Set(skillsOf(1))],
    },
    earlier: PHONEMES.map(({ id }) => id).filter(id => known.has(id)),
  };
}

/** What a session taught the child's level: its lesson then, which may be behind the week's. */
export function skillsTaughtTo(
  child: Student,
  club: LessonFacts & ClubChildren,
  ofWeek: WeekSkillsOf,
): SessionSkillsOf {
  const own = trackOfStudent(child, club.teams);
  if (!own) return ofWeek;
  // After an approved move the child has its new group at once, but learns in its class until Monday.
  const team = phonicsTeamOf(GROUP_CODE_OF_TRACK[own]);
  return (_, week, session) => {
    const levels = lessonsOfLevels(session, team, club)?.filter(({ level }) => level === own);
    return levels ? skillsOfLevels(levels, ofWeek(team, week)).week : ofWeek(team, week);
  };
}

/** Other spellings of a known sound are no skill of their own. */
function skillsOfOutline({ sounds = [], patterns = [], tricky = [] }: OutlineEntry): string[] {
  const blends = patterns.flatMap(pattern => {
    const [, start, end] = /^(?:([^aeiouy]{2,})-|-([^aeiouy]{2,}))$/.exec(pattern) ?? [];
    if (start) return 'BLEND_CCVC';
    return end ? `CODA_${end.toUpperCase()}` : [];
  });
  return [...sounds.map(phonemeSkillId), ...blends, ...tricky.map(trickySkillId)];
}
