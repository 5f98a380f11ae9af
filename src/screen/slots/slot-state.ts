import { type Signal, signal } from '@preact/signals';
import { DECK_START } from '../../rules/course/board/lesson-deck.ts';
import { QA_VIEW_START } from '../../rules/course/board/question-view.ts';
import {
  type ClubGameAction,
  type ClubGameState,
  clubGameStep,
  newClubGame,
} from '../../rules/course/games/club-game/club-game-board.ts';
import type { GameContent } from '../../rules/course/lesson/lesson-script.ts';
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
  #kept: { readonly content: string; readonly state: Signal<ClubGameState> } | null = null;

  /** Other words make a new board; the stars stay. */
  stateFor(ui: GameContent): Signal<ClubGameState> {
    const content = JSON.stringify(ui);
    if (this.#kept?.content !== content) {
      const stars = this.#kept?.state.peek().stars;
      const seed = Math.floor(Date.now() / 1000);
      this.#kept = { content, state: signal(newClubGame(ui.game_id, seed, stars)) };
    }
    return this.#kept.state;
  }

  play({ ui, stars = true }: GameSlot, action: ClubGameAction): void {
    if (action.kind === 'STAR' && !stars) return;
    const state = this.stateFor(ui);
    state.value = clubGameStep(state.value, action, ui);
  }
}
