import { type BasketRound, basketCue, basketRounds } from './basket-game.ts';
import type { ClassGameId } from './class-game-ids.ts';
import { type CorrectNextRound, correctNextCue, correctNextRounds } from './correct-next.ts';
import { type FlipRound, flipCue, flipRounds } from './flip-game.ts';
import type { ClassGameContent } from './game-content.ts';
import { type LetterJumpRound, letterJumpCue, letterJumpRounds } from './letter-jump.ts';
import { type MindMapRound, mindMapCue, mindMapRounds } from './mind-map.ts';
import { type TrapBusterRound, trapBusterCue, trapBusterRounds } from './trap-buster.ts';

/*
 * The games that the whole class plays on the big screen. Rounds are never stored or sent: every
 * window builds them again from the game's seed, so the order of the random draws must not change.
 */

export type GameRound =
  TrapBusterRound | BasketRound | LetterJumpRound | FlipRound | MindMapRound | CorrectNextRound;

export interface GameDef<Round extends GameRound = GameRound> {
  readonly id: Round['game'];
  readonly name: string;
  /** The length of the progress track. */
  readonly track: number;
  /** None when the game can't be played with this content. */
  rounds(content: ClassGameContent, seed: number): Round[];
  /** What the teacher says and does, for the adults' screens only. */
  teacherCue(round: Round): string;
}

type GameDefs = {
  readonly [Id in ClassGameId]: GameDef<Extract<GameRound, { game: Id }>>;
};

const GAMES: GameDefs = {
  TRAP_BUSTER: {
    id: 'TRAP_BUSTER',
    name: 'Sound Trap Buster',
    track: 8,
    rounds: trapBusterRounds,
    teacherCue: trapBusterCue,
  },
  BASKET: {
    id: 'BASKET',
    name: 'Basket Game',
    track: 8,
    rounds: basketRounds,
    teacherCue: basketCue,
  },
  LETTER_JUMP: {
    id: 'LETTER_JUMP',
    name: 'Letter Jump',
    track: 8,
    rounds: letterJumpRounds,
    teacherCue: letterJumpCue,
  },
  FLIP: {
    id: 'FLIP',
    name: 'Shell Flip & Tic-Tac-Toe',
    track: 3,
    rounds: flipRounds,
    teacherCue: flipCue,
  },
  MIND_MAP: {
    id: 'MIND_MAP',
    name: 'Mind Map',
    track: 3,
    rounds: mindMapRounds,
    teacherCue: mindMapCue,
  },
  CORRECT_NEXT: {
    id: 'CORRECT_NEXT',
    name: 'Correct & What’s Next',
    track: 5,
    rounds: correctNextRounds,
    teacherCue: correctNextCue,
  },
};

export function gameDef(id: ClassGameId): GameDef {
  return GAMES[id];
}

export function gameRounds(
  { id, seed }: { readonly id: ClassGameId; readonly seed: number },
  content: ClassGameContent,
): GameRound[] {
  return gameDef(id).rounds(content, seed);
}
