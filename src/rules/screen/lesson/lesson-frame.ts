/*
 * Turns the lesson's current scene and step into what the frame shows: a sounds label, a phase
 * index and the kind of action.
 */
import type { ACTION_CALLS } from '../../course/lesson/screen-calls.ts';
import type { LessonModule } from '../../course/plan/fixed-pacings.ts';
import type { QuizFeedback, StepKind } from '../../lessons/messages/lesson-terms.ts';

/* What the frame says about the lesson's place. */

export type ActionKind = Exclude<keyof typeof ACTION_CALLS, 'needs_review'>;

const PRACTICE_PHASE = 2;
/**
 * Indexes 0 to 3 are the dots, so CLOSING with 4 lies past the last one. Scenes not listed here
 * count as practice.
 */
const PHASE_OF_SCENE: Readonly<Partial<Record<LessonModule, number>>> = {
  MOD_WARMUP: 0,
  MOD_PHONICS_BASE: 1,
  MOD_GAME_QUIZ: 3,
  CLOSING: 4,
};

export function soundsLabel(sounds: readonly string[]): string {
  if (sounds.length === 0) return '';
  return `${sounds.length === 1 ? 'Sound' : 'Sounds'}: ${sounds.join(', ')}`;
}

/** The current one of the four dots; 4 when all are done. */
export function phaseIndexOf(scene: LessonModule): number {
  // The fallback must be ?? because the warm-up's index 0 is a valid result that || would replace
  // with 2.
  return PHASE_OF_SCENE[scene] ?? PRACTICE_PHASE;
}

export function actionKindOf(
  scene: LessonModule,
  kind: StepKind,
  feedback: QuizFeedback | null,
): ActionKind {
  // The first match wins: praise also overrides the closing, and a WRITE step during
  // MOVEMENT_BREAK still gives REST.
  if (feedback === 'CELEBRATE') return 'PRAISE';
  if (scene === 'CLOSING') return 'THANKS';
  if (scene === 'MOVEMENT_BREAK' || kind === 'STATIONS') return 'REST';
  return kind === 'DARK' || kind === 'WRITE' ? 'WRITE' : 'READ';
}
