import { compareCodeUnits } from '../../../base/compare.ts';
import { dayNumberOf } from '../../../base/dates.ts';
import { LESSON_PHONICS } from '../../course/weekly/lesson-phonics.ts';
import {
  blendSkillIds,
  type LessonPhonics,
  phonemeSkillId,
  unitSkillIds,
} from '../../course/weekly/lesson-skills.ts';
import { lessonRecordFor } from '../../course/weekly/lesson-units.ts';
import { PHONICS_LEXICON } from '../../course/words/lists/phonics-lexicon.ts';
import { teamPhonicsWeek } from '../../course/words/phonics-weeks.ts';
import { type PhonicsLexicon, wordsForWeek } from '../../course/words/week-words.ts';
import { isPresent } from '../../model/attendance-weeks.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig, Cohort } from '../../model/club-config.ts';
import { type PhonicsTeam, phonicsTeamOf } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import type { QuizContext } from './quiz-attempt.ts';

/** The skills that a phonics team meets in one week, each list sorted. */
export interface WeekSkills {
  readonly taught: readonly string[];
  readonly reviewed: readonly string[];
}

/** Null for a week outside the team's course. */
export type WeekSkillsOf = (team: PhonicsTeam, week: number) => WeekSkills | null;

/** What a child was taught in a session. */
export interface SessionSkills extends WeekSkills {
  /** What its class is taken to know before that lesson. */
  readonly known?: readonly string[];
}

/** The same for one session of the week. */
export type SessionSkillsOf = (
  team: PhonicsTeam,
  week: number,
  session: ClassSession,
) => SessionSkills | null;

export interface QuizTiming {
  quiz_context: QuizContext;
  days_since_last_taught: number;
  last_taught_at: string | null;
}

type PhonicsSettings = Pick<ClubConfig, 'phonics_plan'> | null | undefined;

/** The skills as a child's record names them. */
export function skillLabel(skillId: string): string {
  const [family, ...rest] = skillId.split('_');
  const name = rest.join('_');
  const words = name.replaceAll('_', ' ');
  if (skillId === 'BLEND_CVC') return 'Blending short words';
  if (skillId === 'BLEND_CCVC') return 'Blending words that start with two consonants';
  if (!name) return skillId;
  switch (family) {
    case 'PHONEME':
      return `Sound ${words}`;
    case 'CODA':
      return `End sounds ${name.toLowerCase()}`;
    case 'TRICKY':
      return `Tricky word “${name.toLowerCase()}”`;
    case 'SYNTAX':
      return `Grammar: ${words.toLowerCase()}`;
    default:
      return skillId;
  }
}

/** Looked up again and again, so each week is worked out once. */
export function skillsByTeamWeek(
  config: PhonicsSettings,
  lessons: readonly LessonPhonics[],
  lexicon: PhonicsLexicon,
): WeekSkillsOf {
  const known = new Map<string, WeekSkills | null>();
  return (team, week) => {
    const key = `${team} ${week}`;
    if (!known.has(key)) known.set(key, weekSkills(config, lessons, lexicon, team, week));
    return known.get(key) ?? null;
  };
}

function weekSkills(
  config: PhonicsSettings,
  lessons: readonly LessonPhonics[],
  lexicon: PhonicsLexicon,
  team: PhonicsTeam,
  week: number,
): WeekSkills | null {
  const lesson = lessonRecordFor(lessons, config, team, week);
  if (lesson) {
    return {
      taught: sorted(unitSkillIds(lesson, lexicon)),
      reviewed: sorted(lesson.review_phonemes.map(phonemeSkillId)),
    };
  }
  const phonics = teamPhonicsWeek(config, team, week);
  if (phonics.status === 'REVIEW') {
    return { taught: [], reviewed: sorted(phonics.review.map(phonemeSkillId)) };
  }
  if (phonics.status !== 'TEACHING') return null;
  const words = wordsForWeek(lexicon, phonics).filter(word =>
    word.phoneme_ids.some(id => phonics.current.includes(id)),
  );
  const blends = words.flatMap(word => blendSkillIds(word, lexicon));
  return { taught: sorted([...phonics.current.map(phonemeSkillId), ...blends]), reviewed: [] };
}

function sorted(skills: readonly string[]): string[] {
  return [...new Set(skills)].sort();
}

/** The week's skills by the club's settings and the built-in lessons. */
export function lessonSkillsFor(club: Pick<Cohort, 'config'>): WeekSkillsOf {
  return skillsByTeamWeek(club.config, LESSON_PHONICS, PHONICS_LEXICON);
}

/**
 * How long ago a child was last taught a skill, counting only sessions it came to. Without a lesson on it the last review
 * counts, else the first lesson that took it as known: a phone has only the last sessions.
 */
export function quizContextFor(
  child: Pick<Student, 'student_id' | 'current_group'>,
  skillId: string,
  date: string,
  sessions: readonly ClassSession[],
  skillsOf: SessionSkillsOf,
): QuizTiming {
  const team = phonicsTeamOf(child.current_group);
  const before = sessions
    .filter(session => session.session_date < date && isPresent(child.student_id, session))
    .sort((a, b) => compareCodeUnits(a.session_date, b.session_date))
    .map(session => ({
      date: session.session_date,
      skills: skillsOf(team, session.week_number, session),
    }));
  const last =
    before.findLast(({ skills }) => skills?.taught.includes(skillId)) ??
    before.findLast(({ skills }) => skills?.reviewed.includes(skillId)) ??
    before.find(({ skills }) => skills?.known?.includes(skillId));
  const since = last ? dayNumberOf(date) - dayNumberOf(last.date) : 0;
  return {
    quiz_context: contextAfter(since),
    days_since_last_taught: since,
    last_taught_at: last?.date ?? null,
  };
}

function contextAfter(days: number): QuizContext {
  if (days >= 14) return 'REVIEW_14D_PLUS';
  if (days >= 7) return 'REVIEW_7D';
  return days >= 1 ? 'REVIEW_SHORT' : 'SAME_DAY_LEARN';
}
