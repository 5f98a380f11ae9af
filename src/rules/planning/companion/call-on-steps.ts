import { compareCodeUnits } from '../../../base/compare.ts';
import { weakSkillsOfWeek } from '../../assessment/sounds/mastery.ts';
import type { QuizAttempt } from '../../assessment/sounds/quiz-attempt.ts';
import { skillLabel, type WeekSkills } from '../../assessment/sounds/week-skills.ts';
import type { LessonModule } from '../../course/plan/fixed-pacings.ts';
import { phonemeSkillId, SYNTAX_SKILLS } from '../../course/weekly/lesson-skills.ts';
import { PHONEMES } from '../../course/words/phonemes.ts';
import { tellingWord } from '../../course/words/sound-words.ts';
import { presentIds } from '../../model/attendance-weeks.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { PhonicsTeam, Seat } from '../../model/club-constants.ts';
import type { Track } from '../../model/tracks.ts';
import { type LevelLesson, skillsKnownBefore, skillsOfLessons } from './level-lessons.ts';

export const CALL_STEP_LABELS = {
  WARMUP: 'Warm-up',
  SOUNDS: 'New sounds',
  BLEND: 'Blending',
  TRICKY: 'Tricky words',
  STORY: 'Story',
  EARLIER: 'Earlier sounds',
} as const;
export type CallStep = keyof typeof CALL_STEP_LABELS;

/** A part of the lesson with the skills that a child can be called on for. */
export interface CallOnStep {
  readonly step: CallStep;
  readonly skills: readonly { readonly skill_id: string; readonly label: string }[];
}

const STEP_OF_SCENE: Readonly<Partial<Record<LessonModule, CallStep>>> = {
  MOD_WARMUP: 'WARMUP',
  MOD_PHONICS_BASE: 'SOUNDS',
  MOVEMENT_BREAK: 'SOUNDS',
  MOD_STORY_ALL: 'STORY',
};

const SOUND_SKILL = 'PHONEME_';

interface OtherSkills {
  readonly reteach: readonly string[];
  /** The ids of the team's mastered sounds, in the order they were taught. */
  readonly earlier: readonly string[];
}

export function callOnSteps(
  week: WeekSkills | null,
  { reteach, earlier }: OtherSkills,
): CallOnStep[] {
  const { reviewed = [], taught = [] } = week ?? {};
  const warmUp = [...new Set([...reviewed, ...reteach])].filter(id => !taught.includes(id));
  const skillIds: Record<CallStep, readonly string[]> = {
    WARMUP: warmUp,
    SOUNDS: taught.filter(id => id.startsWith(SOUND_SKILL)),
    BLEND: taught.filter(id => /^(BLEND|CODA)_/.test(id)),
    TRICKY: taught.filter(id => id.startsWith('TRICKY_')),
    STORY: SYNTAX_SKILLS,
    EARLIER: earlier
      .map(phonemeSkillId)
      .reverse()
      .filter(id => !taught.includes(id) && !warmUp.includes(id)),
  };
  return (Object.keys(CALL_STEP_LABELS) as CallStep[])
    .filter(step => skillIds[step].length > 0)
    .map(step => ({
      step,
      skills: skillIds[step].map(skill_id => ({ skill_id, label: skillLabel(skill_id) })),
    }));
}

/** The step that fits the running block, else the first. There is always one: the story's. */
export function openingStep(steps: readonly CallOnStep[], scene: LessonModule | null): CallOnStep {
  return steps.find(({ step }) => scene && step === STEP_OF_SCENE[scene]) ?? steps[0]!;
}

/** What the session teaches, seen from one child. */
export interface SkillsForChild {
  readonly own: readonly string[];
  /** What only other levels learn. */
  readonly others: readonly string[];
}

/** `reteach` is what children of any level found hard last time: it may be new to this one. */
export function skillsForChild(
  level: Track | null,
  levels: readonly LevelLesson[],
  reteach: readonly string[],
): SkillsForChild {
  const ofLevel = levels.filter(lesson => lesson.level === level);
  if (ofLevel.length === 0) return { own: [], others: [] };
  const idsOf = (lessons: readonly LevelLesson[]) => {
    const { taught, reviewed } = skillsOfLessons(lessons);
    return [...taught, ...reviewed];
  };
  const own = idsOf(ofLevel);
  const known = ofLevel.flatMap(({ level, lesson }) => skillsKnownBefore(level, lesson));
  const unknown = reteach.filter(id => !known.includes(id));
  return { own, others: [...idsOf(levels), ...unknown].filter(id => !own.includes(id)) };
}

/**
 * What a child is asked until an adult picks a skill. Where a step that nobody picked is for other levels alone, the
 * child's own lesson has something else; without anything new, the story.
 */
export function skillForChild(
  { skills }: CallOnStep,
  { own, others }: SkillsForChild,
  isStepPicked: boolean,
): string {
  const fitting = skills.find(({ skill_id }) => !others.includes(skill_id))?.skill_id;
  return fitting ?? (isStepPicked ? skills[0]!.skill_id : (own[0] ?? SYNTAX_SKILLS[0]!));
}

/** What went badly in a club week, worst first. */
export function reteachSkills(attempts: readonly QuizAttempt[], week: number): string[] {
  return weakSkillsOfWeek(attempts, week).map(({ skill_id }) => skill_id);
}

/** The club week of the last session to which any of these children came: holidays may lie between. */
export function weekOfLastSession(
  sessions: readonly ClassSession[],
  { session_date, week_number }: Pick<ClassSession, 'session_date' | 'week_number'>,
  children: ReadonlySet<string>,
): number {
  const [last] = sessions
    .filter(session => session.week_number < week_number && session.session_date < session_date)
    .filter(session => [...presentIds(session)].some(id => children.has(id)))
    .sort((a, b) => compareCodeUnits(b.session_date, a.session_date));
  // A phone that joined today has no session from before.
  return last?.week_number ?? week_number - 1;
}

export function seatTeam(seat: Seat | null): PhonicsTeam {
  if (seat === 'T2') return 'ODUM';
  return seat === 'T3' ? 'ENYI' : 'UGO';
}

/** A skill as it is named in class. Of two sounds that are spelled alike, a word tells which is meant. */
export function spokenSkillLabel(skillId: string): string {
  const sound = PHONEMES.find(({ id }) => phonemeSkillId(id) === skillId);
  if (!sound) return skillLabel(skillId);
  const word = tellingWord(sound);
  return `Sound ${sound.grapheme}${word ? ` (${word})` : ''}`;
}
