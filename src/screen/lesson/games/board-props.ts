import type { GamePhase } from '../../../rules/course/games/class-games/class-game-ids.ts';
import type { ClassGameState } from '../../../rules/course/games/class-games/class-game-play.ts';

/** What every board of a class game is given. */
export interface BoardProps<Round> {
  round: Round;
  game: ClassGameState;
  phase: GamePhase;
  /** Rounds done, of `track`. */
  progress: number;
  track: number;
  /** The dots, dashes and hearts under words. */
  marks: boolean;
  onPick: (index: number) => void;
  /** Says why the board does not take it; null when it does. */
  onNote: (text: string) => string | null;
  onUndo: () => void;
}

/** For the `data-cursor` of a cell. */
export function cursorMark(
  { game, phase }: Pick<BoardProps<unknown>, 'game' | 'phase'>,
  cell: number,
): '' | undefined {
  return phase !== 'DONE' && game.cursor === cell ? '' : undefined;
}
