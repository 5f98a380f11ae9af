import { gameSeed, withDone } from '../game-tally.ts';
import { CLASS_GAME_IDS, type ClassGameId, GAME_PHASES, type GamePhase } from './class-game-ids.ts';
import { gameDef } from './class-game-rounds.ts';
import type { GameNote } from './game-notes.ts';

/** A class game in play. Every operation gives the very same state when nothing changes. */
export interface ClassGameState {
  readonly id: ClassGameId;
  /** The rounds follow from it. */
  readonly seed: number;
  readonly round: number;
  readonly phase: number;
  /** The finished rounds, ascending. */
  readonly done: readonly number[];
  /** The cells that the class picked in the current round, in that order. */
  readonly picks?: readonly number[];
  readonly cursor?: number;
  readonly notes?: readonly GameNote[];
}

export function newClassGame(id: ClassGameId, seed: number): ClassGameState {
  return { id, seed: gameSeed(seed), round: 0, phase: 0, done: [] };
}

export function restartGame({ id, seed }: ClassGameState): ClassGameState {
  return newClassGame(id, seed + 1);
}

/** Leads from no game through all of them and back to none. */
export function nextClassGame(current: ClassGameId | null): ClassGameId | null {
  const place = current === null ? 0 : CLASS_GAME_IDS.indexOf(current) + 1;
  return CLASS_GAME_IDS[place] ?? null;
}

export function goToRound(state: ClassGameState, round: number): ClassGameState {
  if (round === state.round) return state;
  const { picks: _picks, cursor: _cursor, ...rest } = state;
  return { ...rest, round, phase: 0 };
}

export function firstOpenRound({ done }: Pick<ClassGameState, 'done'>): number {
  let round = 0;
  while (done.includes(round)) round += 1;
  return round;
}

export function gameProgress({ id, done }: Pick<ClassGameState, 'id' | 'done'>): number {
  return Math.min(done.length, gameDef(id).track);
}

export function gamePhaseOf({ id, phase }: Pick<ClassGameState, 'id' | 'phase'>): GamePhase {
  const phases = GAME_PHASES[id];
  return phases[phase] ?? phases.at(-1)!;
}

/** `NEXT_ROUND` after the last phase: the screen then goes on to the next round. */
export function nextGamePhase(state: ClassGameState): ClassGameState | 'NEXT_ROUND' {
  const last = GAME_PHASES[state.id].length - 1;
  if (state.phase >= last) return 'NEXT_ROUND';
  const phase = state.phase + 1;
  return phase === last ? finishRound(state) : { ...state, phase };
}

/** The game in the last phase of its round, which now counts as done. */
export function finishRound(state: ClassGameState): ClassGameState {
  const phase = GAME_PHASES[state.id].length - 1;
  return { ...state, phase, done: withDone(state.done, state.round) };
}
