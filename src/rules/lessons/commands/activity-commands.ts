/*
 * Handles commands for single activities by passing the matching part of the screen state to that
 * activity's own step function and merging the result back. Apart from the station commands, a
 * command that does not fit the lit step returns the state untouched, which also covers a dark
 * screen, where `lit` is null.
 */
import { clamp } from '../../../base/clamp.ts';
import { withChanges } from '../../../base/fields.ts';
import { stepTrap } from '../../course/words/trap-state.ts';
import { stepWriting } from '../../media/writing/writing-run.ts';
import { toggleSong } from '../clocks/song-clock.ts';
import { stepStationClock } from '../clocks/station-clock.ts';
import { EXIT_TREE_LEAVES } from '../messages/lesson-terms.ts';
import { stepSoundBoxes } from '../sound-boxes.ts';
import { exitLeaves } from '../state/exit-tree.ts';
import type { LessonScreenState } from '../state/lesson-state.ts';
import { currentSteps } from '../state/scene-steps.ts';
import { writingPlanFor } from '../state/writing-plan-for.ts';
import { type CommandHandlers, type Situation, showScene } from './command-handler.ts';
import { moveTo } from './move-commands.ts';

/** The commands of one activity each: song, sound boxes, drill, writing, stations, exit tree. */
export const ACTIVITY_COMMANDS = {
  SONG(state, { play }, { lit, now_ms }) {
    if (lit?.kind !== 'SONG' || state.eye_rest) return state;
    return withChanges(state, { song: toggleSong(state.song, lit, now_ms, play) });
  },

  ELKONIN(state, { action }, { lit }) {
    if (lit?.kind !== 'ELKONIN' || !state.elkonin) return state;
    return withChanges(state, { elkonin: stepSoundBoxes(state.elkonin, action) });
  },

  TRAP(state, { action }, { lit }) {
    if (lit?.kind !== 'TRAP' || !state.trap) return state;
    return withChanges(state, { trap: stepTrap(state.trap, lit.card, action) });
  },

  WRITE(state, { action }, { lit, content, now_ms }) {
    if (lit?.kind !== 'WRITE' || !state.write) return state;
    const plan = writingPlanFor(lit.graphemes, content);
    return withChanges(state, { write: stepWriting(state.write, plan, action, now_ms) });
  },

  STATIONS(state, { action }, situation) {
    // `SHOW` concerns the view, not the clock, and has to be dealt with before `stepStationClock`,
    // which has no case for it.
    if (action === 'SHOW') return showStations(state, situation);
    // `lit` is not checked here, so the clock can tick or pause from any step and on a dark
    // screen.
    const stations = stepStationClock(state.stations, action, situation.now_ms);
    return withChanges(state, { stations });
  },

  LEAF(state, { delta }, { lit, content }) {
    if (lit?.kind !== 'EXIT_TREE') return state;
    // The clamp below limits only the bonus; this refuses one more leaf once the count from
    // `exitLeaves` is full.
    if (delta === 1 && exitLeaves(state, content) === EXIT_TREE_LEAVES) return state;
    return withChanges(state, { leaf_bonus: clamp(state.leaf_bonus + delta, 0, EXIT_TREE_LEAVES) });
  },
} satisfies Partial<CommandHandlers>;

function showStations(state: LessonScreenState, situation: Situation): LessonScreenState {
  // The scene has to change first, because the board's index counts among the steps of the scene
  // then shown.
  const shown = showScene(state, 'MOD_UTILITY', situation);
  const board = currentSteps(shown, situation.content).findIndex(({ kind }) => kind === 'STATIONS');
  return withChanges(moveTo(shown, board), { overlay: null, eye_rest: null });
}
