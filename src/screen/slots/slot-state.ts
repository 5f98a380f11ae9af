import { type Signal, signal } from '@preact/signals';
import { localDate } from '../../base/dates.ts';
import { DECK_START } from '../../rules/course/board/lesson-deck.ts';
import { QA_VIEW_START } from '../../rules/course/board/question-view.ts';
import type { ClubGameAction } from '../../rules/course/games/club-game/club-game-board.ts';
import {
  type DealtGame,
  dealtGame,
  parseDealtGame,
  playDealtGame,
  wordsOnBoard,
} from '../../rules/course/games/club-game/dealt-game.ts';
import { STORY_VIEW_START } from '../../rules/course/story/story-deck.ts';
import type { GameSlot } from '../../rules/screen/club/stage-slot.ts';
import { type Preference, preference } from '../../shell/preference.ts';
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

  /** The step at which a group's board opens; null for its usual start. */
  readonly boardStart: number | null;

  constructor(boardStart: number | null = null) {
    this.boardStart = boardStart;
  }
}

/** The class game outlasts the blocks, so that the class comes back to its board and its stars. */
export class ClassGame {
  readonly #stored: Preference<DealtGame | null> | null;
  readonly #day: string;
  #game: Signal<DealtGame> | null = null;

  /** With a session's run, also a reload; not the night, so that a rehearsal leaves the children no stars. */
  constructor(run: string | null = null) {
    const day = `${run} ${localDate()} `;
    const parse = (text: string | null) =>
      parseDealtGame(text?.startsWith(day) ? text.slice(day.length) : null);
    this.#day = day;
    this.#stored = run ? preference('qv-club-game', parse) : null;
  }

  /** What `GameBoard` draws. */
  boardOf(slot: GameSlot) {
    const game = this.#gameOf(slot).value;
    return { ui: wordsOnBoard(slot, game), game: game.state };
  }

  play(slot: GameSlot, action: ClubGameAction): void {
    if (action.kind === 'STAR' && slot.stars === false) return;
    const game = this.#gameOf(slot);
    game.value = playDealtGame(game.value, action, slot);
    this.#keep(game.value);
  }

  #gameOf(slot: GameSlot): Signal<DealtGame> {
    const before = this.#game?.peek() ?? this.#stored?.read() ?? null;
    const game = dealtGame(slot, before, Math.floor(Date.now() / 1000));
    if (this.#game?.peek() !== game) {
      this.#game = signal(game);
      this.#keep(game);
    }
    return this.#game!;
  }

  #keep(game: DealtGame): void {
    this.#stored?.write(this.#day + JSON.stringify(game));
  }
}
