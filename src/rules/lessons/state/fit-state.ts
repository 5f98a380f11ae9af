/*
 * Brings a lesson state in line with the content and the time after a change. The step is clamped
 * first, because everything else depends on which step is shown. Sound boxes, drill and writing
 * exist only on their own kind of step: each helper keeps the present one if it belongs to the
 * step, makes a new one if not, and gives null elsewhere.
 */
import { withChanges } from '../../../base/fields.ts';
import { goToRound } from '../../course/games/class-games/class-game-play.ts';
import { trapKey, trapState } from '../../course/words/trap-state.ts';
import { newWriting, writingKey } from '../../media/writing/writing-run.ts';
import { countScreenTime } from '../clocks/screen-time.ts';
import { newSoundBoxes } from '../sound-boxes.ts';
import type { LessonContent, LessonContext } from './lesson-content.ts';
import { goToStep, type LessonScreenState, stepKey } from './lesson-state.ts';
import { readAlongWordCount } from './read-along.ts';
import { currentSteps, type LessonStep, stepAt } from './scene-steps.ts';

/** The state with all that its step needs and nothing out of range; the very same when it has. */
export function fitState(
  given: LessonScreenState,
  { content, now_ms }: LessonContext,
): LessonScreenState {
  const steps = currentSteps(given, content);
  // With content that now has four steps, step 6 becomes step 3.
  const state = given.step < steps.length ? given : goToStep(given, steps.length - 1);
  const step = stepAt(steps, state.step);
  return withChanges(state, {
    elkonin: soundBoxesOn(step, state),
    game: step.kind === 'GAME' && state.game ? goToRound(state.game, step.index) : state.game,
    trap: drillOn(step, state),
    write: writingOn(step, state, now_ms),
    ...readingPlaceOn(step, state, content),
    visited: withShownStep(state),
    ...countScreenTime(state, !state.dark && !state.eye_rest, now_ms),
  });
}

function soundBoxesOn(step: LessonStep, { elkonin }: LessonScreenState) {
  if (step.kind !== 'ELKONIN') return null;
  // Compares the word, so progress survives a redraw but not a change of word.
  return elkonin?.word === step.word ? elkonin : newSoundBoxes(step.word, step.boxes);
}

function drillOn(step: LessonStep, { trap }: LessonScreenState) {
  if (step.kind !== 'TRAP') return null;
  return trap?.key === trapKey(step.card) ? trap : trapState(step.card);
}

function writingOn(step: LessonStep, { write }: LessonScreenState, now_ms: number) {
  if (step.kind !== 'WRITE') return null;
  // A new writing starts its clock at `now_ms`, the moment the step comes up.
  return write?.key === writingKey(step.graphemes) ? write : newWriting(step.graphemes, now_ms);
}

function readingPlaceOn(step: LessonStep, state: LessonScreenState, content: LessonContent) {
  const { active_word, focused_tier } = state;
  // The inner `max` covers a story without pages: 0 - 1 becomes page 0, not -1.
  const t4_page = Math.min(state.t4_page, Math.max(0, (content.t4_pages ?? 0) - 1));
  // Counts the words on the page just clamped, not on the old one.
  const isOnAWord =
    active_word !== null &&
    active_word < readAlongWordCount(step, content, { focused_tier, t4_page });
  return { t4_page, active_word: isOnAWord ? active_word : null };
}

function withShownStep({ scene, step, visited }: LessonScreenState): readonly string[] {
  const key = stepKey(scene, step);
  // Returns the same list when there is nothing to add. CLOSING is left out because the exit tree
  // does not count its steps.
  return scene === 'CLOSING' || visited.includes(key) ? visited : [...visited, key];
}
