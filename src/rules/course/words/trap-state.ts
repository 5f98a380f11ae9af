import type { PairTrap, TrapItem } from './trap-drills.ts';

/** The drill on the screen. */
export interface TrapState {
  /** The item that the state belongs to. */
  readonly key: string;
  readonly revealed: boolean;
  /** The word picked by the class or drawn by the quiz. */
  readonly pick: number | null;
  /** How often a glide was played. */
  readonly runs: number;
  readonly quiz: boolean;
}

export type TrapAction =
  | { readonly type: 'go' }
  | { readonly type: 'pick'; readonly index: number }
  /** `rand` is a random number in [0, 1). */
  | { readonly type: 'quiz'; readonly rand: number }
  | { readonly type: 'reset' };

/** `HEARD` is the word that was said, `TRAP` one that it can be mistaken for. */
export type TrapMark = 'HEARD' | 'TRAP';

export interface QuizPrompt {
  readonly word: string;
  /** The hand that the class holds up for the word. */
  readonly hand: 'LEFT' | 'RIGHT';
}

export function trapKey({ kind, id }: Pick<TrapItem, 'kind' | 'id'>): string {
  return `${kind}:${id}`;
}

export function trapState(item: TrapItem): TrapState {
  return { key: trapKey(item), revealed: false, pick: null, runs: 0, quiz: false };
}

/** An action that does not fit the item leaves the very same state: a late tap does nothing. */
export function stepTrap(state: TrapState, item: TrapItem, action: TrapAction): TrapState {
  switch (action.type) {
    case 'go':
      if (item.kind === 'STRESS') return state;
      if (item.kind === 'DIPHTHONG') return { ...state, runs: state.runs + 1 };
      return { ...state, revealed: !state.revealed };
    case 'pick': {
      const { index } = action;
      if (item.kind !== 'PAIR' || !Number.isInteger(index) || !(index in item.words)) return state;
      const isShown = state.revealed && !state.quiz && saidWord(item, state) === index;
      return isShown ? state : { ...state, revealed: true, pick: index, quiz: false };
    }
    case 'quiz': {
      const { rand } = action;
      if (!canQuiz(item) || !(rand >= 0 && rand < 1)) return state;
      const pick = Math.floor(rand * item.words.length);
      return { ...state, revealed: false, pick, quiz: true };
    }
    default: {
      const isFresh = !state.revealed && state.pick === null && state.runs === 0 && !state.quiz;
      return isFresh ? state : trapState(item);
    }
  }
}

export function canQuiz(item: TrapItem): item is PairTrap {
  return item.kind === 'PAIR' && item.words.length === 2;
}

/** What the adult says in a quiz, and which hand is right. */
export function quizPrompt(item: TrapItem, state: TrapState): QuizPrompt | null {
  if (!state.quiz || state.pick === null || !canQuiz(item)) return null;
  const word = item.words[state.pick];
  return word === undefined ? null : { word, hand: state.pick === 0 ? 'LEFT' : 'RIGHT' };
}

/** One mark a word; none before the answer is shown. */
export function trapMarks(item: PairTrap, state: TrapState): (TrapMark | null)[] {
  const said = saidWord(item, state);
  return item.words.map((_, i) => {
    if (!state.revealed) return null;
    return i === said ? 'HEARD' : 'TRAP';
  });
}

/** The place of the word that the adult says, and that counts as the right one. */
export function saidWord(item: PairTrap, state: TrapState): number {
  return state.pick ?? item.target;
}
