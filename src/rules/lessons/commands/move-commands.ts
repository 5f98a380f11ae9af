/*
 * Turns the commands that change what part of the lesson is on show into new screen states.
 * Targets that need the list of steps are checked against it here, and the step changes of STEP,
 * GOTO and PVR end in `moveTo`, which hands back the same state when the step does not change.
 * `stepBy` and `moveTo` are also the way in for the quiz and reading commands.
 */
import { clamp } from '../../../base/clamp.ts';
import { withChanges } from '../../../base/fields.ts';
import { STORY_STAGES, type StoryStage } from '../../stories/reading/story-stages.ts';
import { storyStageOf } from '../messages/lesson-terms.ts';
import { enterScene, goToStep, type LessonScreenState } from '../state/lesson-state.ts';
import { type CommandHandlers, type Situation, takeOver } from './command-handler.ts';

/** The commands that move through the lesson. */
export const MOVE_COMMANDS = {
  SCENE(state, { scene }, situation) {
    // Asking for the scene already on show keeps its step. Only the dark may go: it outlasts the
    // command in MOD_UTILITY and nowhere else.
    const shown =
      scene === state.scene
        ? withChanges(state, { dark: state.dark && scene === 'MOD_UTILITY' })
        : enterScene(state, scene);
    return withChanges(takeOver(shown, situation), { overlay: null, eye_rest: null });
  },

  FOLLOW: state => withChanges(state, { follow: true }),

  STEP: (state, { delta }, situation) => stepBy(state, delta, situation),

  // A step past the end is ignored, not clamped as in `stepBy`: with 5 steps, 4 is the highest
  // that moves.
  GOTO: (state, { step }, { steps }) => (step < steps.length ? moveTo(state, step) : state),

  TEAM(state, { team }) {
    if (team === state.team) return state;
    // The new team's quiz keeps the seed and drops the chosen items.
    return { ...goToStep(state, 0), team, quiz: { ...state.quiz, item_ids: null } };
  },

  STORY(state, { story_id }, { timeline }) {
    // `follow` is read from the state before `enterScene`, so it survives a change of story but
    // not the arrival from another scene.
    return withChanges(enterScene(state, 'MOD_STORY_ALL'), {
      story_id,
      follow: state.follow && state.scene === 'MOD_STORY_ALL',
      part: timeline?.part ?? null,
    });
  },

  PVR(state, { stage }, { step, steps }) {
    const shown = storyStageOf(step.kind);
    if (!shown) return state;
    // A named stage is the only candidate. Otherwise the stages are tried in turn, and one without
    // a step (index -1) is passed over.
    const target = (stage ? [stage] : stagesAfter(shown))
      .map(wanted => steps.findIndex(({ kind }) => storyStageOf(kind) === wanted))
      .find(index => index >= 0);
    return target === undefined ? state : moveTo(state, target);
  },

  // The timeline belongs to the class session: the screen applies these itself.
  TIMELINE: state => state,
} satisfies Partial<CommandHandlers>;

export function stepBy(
  state: LessonScreenState,
  delta: number,
  { steps }: Situation,
): LessonScreenState {
  // On the last of 5 steps, 4 + 1 is clamped to 4, and `moveTo` then changes nothing.
  return moveTo(state, clamp(state.step + delta, 0, steps.length - 1));
}

/** A step that is already shown keeps its song, feedback and pointer. */
export function moveTo(state: LessonScreenState, step: number): LessonScreenState {
  return step === state.step ? state : goToStep(state, step);
}

/** The other stages, going on from the last to the first. */
function stagesAfter(stage: StoryStage): StoryStage[] {
  const place = STORY_STAGES.indexOf(stage);
  return [...STORY_STAGES.slice(place + 1), ...STORY_STAGES.slice(0, place)];
}
