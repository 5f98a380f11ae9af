import { withChanges } from '../../base/fields.ts';
import { CLASS_GAME_IDS } from '../course/games/class-games/class-game-ids.ts';
import type { LessonCue } from '../course/plan/fixed-pacings.ts';
import { applyCommand } from './commands/apply-command.ts';
import { moveTo } from './commands/move-commands.ts';
import type { LessonCommand } from './messages/lesson-command.ts';
import type { LessonTeam } from './messages/lesson-terms.ts';
import { fitState } from './state/fit-state.ts';
import type { LessonContext } from './state/lesson-content.ts';
import { blankLessonState, enterScene, type LessonScreenState } from './state/lesson-state.ts';
import { currentSteps } from './state/scene-steps.ts';

/*
 * The screen draws again whenever its state is a new object, and then calls `followTimeline` again.
 * So all of these give back the very state they were given when nothing changes.
 */

export function initialLessonState(
  context: LessonContext,
  team: LessonTeam,
  focus = false,
): LessonScreenState {
  return followTimeline(blankLessonState(team, focus), context);
}

/** A command that does not fit what is shown is ignored: it may have been sent a moment too late. */
export function reduceLesson(
  state: LessonScreenState,
  command: LessonCommand,
  context: LessonContext,
): LessonScreenState {
  const changed = applyCommand(state, command, context);
  return changed === state ? state : followTimeline(changed, context);
}

/** Brings the state in line with the timeline and the content; for every change of either, or of time. */
export function followTimeline(
  state: LessonScreenState,
  context: LessonContext,
): LessonScreenState {
  const { timeline } = context;
  const fitted = fitState(onTimeline(state, context), context);
  const isNewPart = timeline?.scene && timeline.part !== state.part;
  const cue = isNewPart && timeline.cue && cueCommand(timeline.cue, state);
  return cue ? reduceLesson(fitted, cue, context) : fitted;
}

/** A new part takes the screen back from an adult who had taken over. */
function onTimeline(state: LessonScreenState, context: LessonContext): LessonScreenState {
  const { timeline, content } = context;
  if (!timeline?.scene) return state;
  const { part, scene, entry } = timeline;
  const isNewScene = scene !== state.scene;
  if (part === state.part && !(state.follow && isNewScene)) return state;

  const entered = isNewScene ? enterScene(state, scene) : state;
  const following = withChanges(entered, { follow: true, part });
  const first = currentSteps(following, content).findIndex(({ kind }) => kind === entry);
  return first < 0 ? following : moveTo(following, first);
}

function cueCommand(cue: LessonCue, { game }: LessonScreenState): LessonCommand | null {
  switch (cue) {
    case 'RITUAL':
      return { type: 'RITUAL', overlay: 'CHAKPII' };
    case 'WAKE':
      return { type: 'WAKE' };
    case 'EYE_REST':
      return { type: 'EYE_REST', on: true };
    case 'GAME':
      return game ? null : { type: 'GAME', game: CLASS_GAME_IDS[0] };
  }
}
