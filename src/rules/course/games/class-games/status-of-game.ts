/*
 * Condenses a game's state into a status with phase, progress, track, the teacher's cue and, where
 * the round has one, a board. gameBoardOf looks for a notes board first and for squares to pick
 * second; a round with neither has no board.
 */
import { type ClassGameState, gamePhaseOf, gameProgress } from './class-game-play.ts';
import { type GameRound, gameDef } from './class-game-rounds.ts';
import { wordCore } from './correct-next.ts';
import { notesModeOf, roundNotes } from './game-notes.ts';
import { lockedCells, pickCount } from './game-picks.ts';
import type { ClassGameStatus, GameBoardStatus } from './game-status.ts';

export function classGameStatus(state: ClassGameState, round?: GameRound): ClassGameStatus {
  const { track, teacherCue } = gameDef(state.id);
  // Undefined without a round, null without a board; spreading either below adds no board key at
  // all.
  const board = round && gameBoardOf(state, round);
  return {
    id: state.id,
    phase: gamePhaseOf(state),
    progress: gameProgress(state),
    track,
    cue: round ? teacherCue(round) : null,
    ...(board && { board }),
  };
}

/** The board that a phone can play on; null in rounds without one. */
function gameBoardOf(state: ClassGameState, round: GameRound): GameBoardStatus | null {
  const mode = notesModeOf(round);
  if (mode) return { kind: 'NOTES', mode, count: roundNotes(state).length };
  // Indexes from 0, shown as labels from 1 unless the round's words serve as labels. Outside phase
  // 0 this whole list is returned as locked.
  const cells = Array.from({ length: pickCount(round) }, (_, cell) => cell);
  if (cells.length === 0) return null;
  return {
    kind: 'PICK',
    labels:
      round.game === 'CORRECT_NEXT' && round.mode === 'CORRECT'
        ? round.words.map(wordCore)
        : cells.map(cell => String(cell + 1)),
    locked: state.phase === 0 ? lockedCells(round, state.picks ?? []) : cells,
  };
}
