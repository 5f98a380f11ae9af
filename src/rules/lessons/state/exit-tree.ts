import { LESSON_MODULES } from '../../course/plan/fixed-pacings.ts';
import { EXIT_TREE_LEAVES } from '../messages/lesson-terms.ts';
import type { LessonContent } from './lesson-content.ts';
import { type LessonScreenState, stepKey } from './lesson-state.ts';
import { sceneSteps } from './scene-steps.ts';

/** The share of the lesson that the class has seen, in leaves, and those that adults added. */
export function exitLeaves(state: LessonScreenState, content: LessonContent): number {
  const keys = LESSON_MODULES.filter(scene => scene !== 'CLOSING').flatMap(scene =>
    sceneSteps(scene, content, state.quiz, state.game).map((_, step) => stepKey(scene, step)),
  );
  const shown = keys.filter(key => state.visited.includes(key));
  const earned = Math.ceil((EXIT_TREE_LEAVES * shown.length) / keys.length);
  return Math.min(EXIT_TREE_LEAVES, earned + Math.max(0, state.leaf_bonus));
}
