import { shortLevelName } from '../../model/levels.ts';
import { otherFundamental, type Track } from '../../model/tracks.ts';
import type { SoundButtonWord } from './sound-buttons.ts';

/** The part of a lesson script that holds word chains: its split-station screens. */
export interface ChainLesson {
  readonly screens: readonly (StationScreen | OtherScreen)[];
}
interface StationScreen {
  readonly layout_mode: 'SPLIT_STATION';
  readonly big_screen_ui: {
    readonly left: {
      readonly track: Track;
      readonly widgets: readonly (ChainWidget | OtherWidget)[];
    };
  };
}
interface OtherScreen {
  readonly layout_mode: 'WHOLE_CLASS' | 'BUDDY_ENGINE' | 'GAME_AND_FOLD';
}
interface ChainWidget {
  readonly type: 'WORD_CHAIN';
  readonly words: readonly SoundButtonWord[];
}
interface OtherWidget {
  readonly type:
    | 'SOUND_BUTTONS'
    | 'ARM_TAP'
    | 'MASK_DICTATION'
    | 'MINIMAL_PAIRS'
    | 'TRICKY_WORDS'
    | 'SENTENCES';
}

/** How a word comes from the one before, and at which of its sounds. */
export interface ChainStep {
  readonly kind: 'CHANGE' | 'ADD' | 'REMOVE';
  readonly at: number;
}

/** One word of a chain as the board shows it, with the sounds to highlight. */
export interface ChainView {
  readonly word: SoundButtonWord;
  readonly changed: number | null;
  readonly previous: { readonly word: SoundButtonWord; readonly changed: number | null } | null;
  readonly step: ChainStep | null;
}

/** A chain as the adults' cards list it. */
export interface WordChain {
  readonly track: Track;
  readonly where: keyof typeof WORD_CHAIN_WHERE;
  readonly words: readonly string[];
}

export const WORD_CHAIN_WHERE = {
  SCREEN: 'Word chain on the screen',
  OFFLINE: 'Word chain in the offline corner, bottle caps',
} as const;

export const WORD_CHAIN_A2_TEXT =
  'A2: build the first word with bottle caps, then change one bottle cap at a time. Say the new word together.';

const EM_PER_LETTER = 0.7;
const PREVIOUS_WORD_SCALE = 0.34;
const GAP_EM = 1.1;

/** The chain of a track's own split-station screen. */
export function wordChainOf(lesson: ChainLesson, track: Track): readonly SoundButtonWord[] | null {
  const screen = lesson.screens.find(
    (candidate): candidate is StationScreen =>
      candidate.layout_mode === 'SPLIT_STATION' && candidate.big_screen_ui.left.track === track,
  );
  const chain = screen?.big_screen_ui.left.widgets.find(widget => widget.type === 'WORD_CHAIN');
  return chain?.words ?? null;
}

/** The chain on the screen and the one that the other fundamental track builds offline. */
export function wordChainsFor(lesson: ChainLesson, track: Track): WordChain[] {
  const places = [
    { track, where: 'SCREEN' },
    { track: otherFundamental(track), where: 'OFFLINE' },
  ] as const;
  return places.flatMap(place => {
    const words = wordChainOf(lesson, place.track);
    return words ? { ...place, words: words.map(({ word }) => word) } : [];
  });
}

export function wordChainLine({ track, where, words }: WordChain): string {
  return `${WORD_CHAIN_WHERE[where]} (${shortLevelName(track)}): ${words.join(' → ')}`;
}

/** Nothing when the words are equal or differ in more than one sound. */
export function chainStep(
  previous: Pick<SoundButtonWord, 'segments'>,
  next: Pick<SoundButtonWord, 'segments'>,
): ChainStep | null {
  const before = soundTexts(previous);
  const after = soundTexts(next);
  const differsAt = before.findIndex((text, i) => text !== after[i]);
  const at = differsAt < 0 ? before.length : differsAt;
  const restIsEqual = (fromBefore: number, fromAfter: number) =>
    before.slice(fromBefore).join(' ') === after.slice(fromAfter).join(' ');

  switch (after.length - before.length) {
    case 0:
      return at < before.length && restIsEqual(at + 1, at + 1) ? { kind: 'CHANGE', at } : null;
    case 1:
      return restIsEqual(at, at + 1) ? { kind: 'ADD', at } : null;
    case -1:
      return restIsEqual(at + 1, at) ? { kind: 'REMOVE', at } : null;
    default:
      return null;
  }
}

export function chainView(words: readonly SoundButtonWord[], index: number): ChainView | null {
  const word = words[index];
  if (!word) return null;
  const previous = words[index - 1];
  if (!previous) return { word, changed: null, previous: null, step: null };
  const step = chainStep(previous, word);
  return {
    word,
    changed: step && step.kind !== 'REMOVE' ? step.at : null,
    previous: { word: previous, changed: step && step.kind !== 'ADD' ? step.at : null },
    step,
  };
}

/** The room that a view needs, so that the board can size its letters. */
export function chainWidthEm({ word, previous }: Pick<ChainView, 'word' | 'previous'>): number {
  const width = (text: string) => EM_PER_LETTER * Array.from(text).length;
  const before = previous ? PREVIOUS_WORD_SCALE * width(previous.word.word) + GAP_EM : 0;
  return Math.round((width(word.word) + before) * 100) / 100;
}

function soundTexts({ segments }: Pick<SoundButtonWord, 'segments'>): string[] {
  return segments.map(({ text }) => text.toLowerCase());
}
