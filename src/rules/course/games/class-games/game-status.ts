/*
 * Checks a value received from another device and rebuilds it as a typed status of a class game.
 * The game id is checked first, because the list of allowed phases depends on it. One bad field
 * rejects everything, board included, and only known fields are copied, so extras never get
 * through.
 */
import { type Fields, isFields } from '../../../../base/fields.ts';
import { type ClassGameId, GAME_PHASES, type GamePhase, isClassGameId } from './class-game-ids.ts';

/** What the adults' phones hear of a class game. */
export interface ClassGameStatus {
  readonly id: ClassGameId;
  readonly phase: GamePhase;
  readonly progress: number;
  readonly track: number;
  readonly cue: string | null;
  readonly board?: GameBoardStatus;
}

export type GameBoardStatus =
  | {
      readonly kind: 'PICK';
      readonly labels: readonly string[];
      /**
       * Indexes into the labels, counted from 0.
       */
      readonly locked: readonly number[];
    }
  | { readonly kind: 'NOTES'; readonly mode: 'ZONES' | 'LINES'; readonly count: number };

const MAX_LABELS = 64;

/** A checked copy of a status that came from another device; null when it is not sound. */
export function parseGameStatus(value: unknown): ClassGameStatus | null {
  if (!isFields(value)) return null;
  const { id, progress, track, cue } = value;
  if (!isClassGameId(id)) return null;
  // Searching the game's own list refuses a phase of another game and gives the result its type.
  const phase = GAME_PHASES[id].find(name => name === value.phase);
  if (!phase || !isCount(progress) || !isCount(track) || progress > track) return null;
  if (cue !== null && typeof cue !== 'string') return null;

  const status = { id, phase, progress, track, cue };
  // A missing board is fine, but null or a malformed one refuses the whole status.
  if (value.board === undefined) return status;
  const board = isFields(value.board) ? parseBoard(value.board) : null;
  return board && { ...status, board };
}

function parseBoard({ kind, mode, count, labels, locked }: Fields): GameBoardStatus | null {
  if (kind === 'NOTES') {
    const isMode = mode === 'ZONES' || mode === 'LINES';
    return isMode && isCount(count) ? { kind, mode, count } : null;
  }
  // A field that the given kind does not use is ignored.
  if (kind !== 'PICK' || !Array.isArray(labels) || !Array.isArray(locked)) return null;
  const isSound =
    labels.length <= MAX_LABELS &&
    labels.every(label => typeof label === 'string') &&
    locked.every(cell => isCount(cell) && cell < labels.length);
  // New arrays, so later changes to the received value don't reach the status.
  return isSound ? { kind, labels: [...labels], locked: [...locked] } : null;
}

/**
 * Zero counts; negative numbers, fractions, NaN and numbers written as text don't.
 */
function isCount(value: unknown): value is number {
  return Number.isInteger(value) && (value as number) >= 0;
}
