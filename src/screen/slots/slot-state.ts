import { type Signal, signal } from '@preact/signals';
import { DECK_START } from '../../rules/course/board/lesson-deck.ts';
import { QA_VIEW_START } from '../../rules/course/board/question-view.ts';
import type { ClubGameAction } from '../../rules/course/games/club-game/club-game-board.ts';
import {
  type DealtGame,
  dealtGame,
  playDealtGame,
  wordsOnBoard,
} from '../../rules/course/games/club-game/dealt-game.ts';
import { STORY_VIEW_START } from '../../rules/course/story/story-deck.ts';
import type { GameSlot } from '../../rules/screen/club/stage-slot.ts';
import type { GameBoardHandle } from './game/GameBoard.tsx';
import type { SplitHandle } from './split/use-split-board.ts';
import type { WarmUpHandle } from './warm-up/WarmUpCards.tsx';

/** Where the class is inside a slot. It lives outside the slot, and a new block gets a new one. */
export class SlotState {
  readonly word = signal(0);
  readonly book = signal(STORY_VIEW_START);
  readonly deck = signal(DECK_START);
  readonly qa = signal(QA_VIEW_START);
  readonly fold = signal(0);
  readonly swap = signal(false);

  /** The boards that are steered through a handle, while they are shown. */
  readonly warmUp = signal<WarmUpHandle | null>(null);
  readonly split = signal<SplitHandle | null>(null);
  readonly game = signal<GameBoardHandle | null>(null);
}

/** The class game outlasts the blocks, so that the class comes back to its board and its stars. */
export class ClassGame {
  #game: Signal<DealtGame> | null = null;

  /** What `GameBoard` draws. */
  boardOf(slot: GameSlot) {
    const game = this.#gameOf(slot).value;
    return { ui: wordsOnBoard(slot, game), game: game.state };
  }

  play(slot: GameSlot, action: ClubGameAction): void {
    if (action.kind === 'STAR' && slot.stars === false) return;
    const game = this.#gameOf(slot);
    game.value = playDealtGame(game.value, action, slot);
  }

  #gameOf(slot: GameSlot): Signal<DealtGame> {
    const before = this.#game?.peek() ?? null;
    const game = dealtGame(slot, before, Math.floor(Date.now() / 1000));
    if (!this.#game || game !== before) this.#game = signal(game);
    return this.#game;
  }
}
