/*
 * Runs the class games and their stars in the `MOD_GAME_QUIZ` scene. The round comes from the
 * current step while the game's own progress sits in `state.game`, so a new round moves the step,
 * and a restart or another game goes back to step 0. Moves within a round share `play`, which
 * needs both a lit game step and a game in the state.
 */
import { withChanges } from '../../../base/fields.ts';
import { CLASS_GAME_IDS, type ClassGameId } from '../../course/games/class-games/class-game-ids.ts';
import {
  type ClassGameState,
  newClassGame,
  nextClassGame,
  nextGamePhase,
  restartGame,
} from '../../course/games/class-games/class-game-play.ts';
import type { GameRound } from '../../course/games/class-games/class-game-rounds.ts';
import { addGameNote, removeLastNote } from '../../course/games/class-games/game-notes.ts';
import { moveGameCursor, pickInRound } from '../../course/games/class-games/game-picks.ts';
import { addClassStars } from '../../course/games/game-tally.ts';
import { goToStep, type LessonScreenState } from '../state/lesson-state.ts';
import { type CommandHandlers, type Situation, showScene } from './command-handler.ts';
import { stepBy } from './move-commands.ts';

export const GAME_COMMANDS = {
  GAME: (state, { game }, situation) => showGame(state, game, situation),

  GAME_CYCLE(state, _, situation) {
    const inPlay = state.game?.id ?? null;
    const isShown = state.scene === 'MOD_GAME_QUIZ';
    // From another scene, the first press only brings back the game in play, or the first of the
    // list; cycling starts once the scene is shown.
    const next = isShown ? nextClassGame(inPlay) : (inPlay ?? CLASS_GAME_IDS[0]);
    return showGame(state, next, situation);
  },

  GAME_NEXT(state, _, situation) {
    if (situation.lit?.kind !== 'GAME' || !state.game) return state;
    const game = nextGamePhase(state.game);
    // `nextGamePhase` gives either the game in its next phase or the word `NEXT_ROUND`, which must
    // not be stored as a game but moves the lesson one step on.
    return game === 'NEXT_ROUND' ? stepBy(state, 1, situation) : { ...state, game };
  },

  GAME_RESTART(state) {
    if (state.scene !== 'MOD_GAME_QUIZ' || !state.game) return state;
    return { ...goToStep(state, 0), game: restartGame(state.game) };
  },

  GAME_PICK: (state, { index }, situation) =>
    play(state, situation, (game, round) => pickInRound(game, round, index)),

  GAME_CURSOR: (state, { delta }, situation) =>
    play(state, situation, (game, round) => moveGameCursor(game, round, delta)),

  GAME_NOTE: (state, { text, zone }, situation) =>
    play(state, situation, (game, round) => addGameNote(game, round, text, zone)),

  GAME_UNNOTE: (state, _, situation) => play(state, situation, removeLastNote),

  STAR(state, { delta }, { lit }) {
    // Stars need a lit game step but, unlike the moves, no game in the state.
    if (lit?.kind !== 'GAME') return state;
    return withChanges(state, { class_stars: addClassStars(state.class_stars, delta) });
  },
} satisfies Partial<CommandHandlers>;

/** The game that is in play goes on; any other starts afresh. Null is the quiz. */
function showGame(
  state: LessonScreenState,
  id: ClassGameId | null,
  situation: Situation,
): LessonScreenState {
  const shown = showScene(state, 'MOD_GAME_QUIZ', situation);
  // Choosing what is already in play must not throw away its progress, so the state comes back
  // without a new game or a return to step 0.
  if (id === (state.game?.id ?? null)) return shown;
  // A null `id` passes through `&&` and is stored as the game, which selects the quiz.
  return { ...goToStep(shown, 0), game: id && newClassGame(id, situation.now_ms) };
}

function play(
  state: LessonScreenState,
  { lit }: Situation,
  move: (game: ClassGameState, round: GameRound) => ClassGameState,
): LessonScreenState {
  if (lit?.kind !== 'GAME' || !state.game) return state;
  return withChanges(state, { game: move(state.game, lit.round) });
}
