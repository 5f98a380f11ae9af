import type { LessonModule } from '../../course/plan/fixed-pacings.ts';
import type { StoryStage } from '../../stories/reading/story-stages.ts';

/* The words in which the lesson screen and its controls speak of what is shown. */

export const SCENE_LABELS: Readonly<Record<LessonModule, string>> = {
  MOD_WARMUP: 'Warm-up',
  MOD_PHONICS_BASE: 'Phonics',
  MOD_UTILITY: 'Hands-on (screen dark)',
  MOD_STORY_ALL: 'Story',
  MOD_GAME_QUIZ: 'Quiz',
  MOVEMENT_BREAK: 'Movement break',
  CLOSING: 'Closing',
};

export const SCENE_KEYS: Readonly<Record<LessonModule, string>> = {
  MOD_WARMUP: '1',
  MOD_PHONICS_BASE: '2',
  MOD_UTILITY: '3',
  MOD_STORY_ALL: '4',
  MOD_GAME_QUIZ: '5',
  MOVEMENT_BREAK: '6',
  CLOSING: '7',
};

/** The scenes that a phone offers as buttons. */
export const SCENE_BUTTONS: readonly LessonModule[] = [
  'MOD_WARMUP',
  'MOD_PHONICS_BASE',
  'MOD_UTILITY',
  'MOD_STORY_ALL',
  'MOD_GAME_QUIZ',
];

export const STEP_KINDS = [
  'NO_PACK',
  'MOUTH',
  'SONG',
  'PANEL',
  'SOUND',
  'ELKONIN',
  'TRICKY',
  'DARK',
  'STORY_PICK',
  'STORY_PREVIEW',
  'STORY_PAGE',
  'STORY_QUESTION',
  'QUIZ',
  'CLOSING',
  'GAME',
  'TRAP',
  'WRITE',
  'STATIONS',
  'EXIT_TREE',
] as const;
export type StepKind = (typeof STEP_KINDS)[number];

/** The phonics teams whose lesson the screen can show. */
export const LESSON_SCREEN_TEAMS = ['UGO', 'ODUM'] as const;
export type LessonTeam = (typeof LESSON_SCREEN_TEAMS)[number];

export const QUIZ_FEEDBACKS = ['CELEBRATE', 'ENCOURAGE_RETRY'] as const;
export type QuizFeedback = (typeof QUIZ_FEEDBACKS)[number];

/** The teacher's call for quiet, then the class's answer. */
export const RITUAL_OVERLAYS = ['CHAKPII', 'WAA'] as const;
export type RitualOverlay = (typeof RITUAL_OVERLAYS)[number];

/** The leaves of a full exit tree. */
export const EXIT_TREE_LEAVES = 12;

const STORY_STAGE_OF_STEP: Readonly<Partial<Record<StepKind, StoryStage>>> = {
  STORY_PREVIEW: 'PREVIEW',
  STORY_PAGE: 'VIEW',
  STORY_QUESTION: 'REVIEW',
};

/** The step `DARK` begins dark; lit, it shows the three level columns. */
export function isLevelColumnsStep(kind: StepKind): boolean {
  return kind === 'DARK';
}

export function storyStageOf(kind: StepKind): StoryStage | null {
  return STORY_STAGE_OF_STEP[kind] ?? null;
}
