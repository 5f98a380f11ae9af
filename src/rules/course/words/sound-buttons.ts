import type { Phoneme } from './phonemes.ts';
import { spellingIndex, spellingPhonemeIds } from './spelling-index.ts';

/** A word of lesson content, cut into the spellings that get a sound button. */
export interface SoundButtonWord {
  readonly word: string;
  readonly segments: readonly SoundButtonSegment[];
  readonly tricky?: true;
  /** Means nothing: the children only blend it. */
  readonly made_up?: true;
  readonly igbo_gloss?: string;
  readonly audio_id?: string;
  readonly picture?: { readonly placeholder_id: string; readonly brief: string };
}

export interface SoundButtonSegment {
  readonly text: string;
  /** A dot for one letter, a dash for letters that say one sound, an arc for the ends of a magic e. */
  readonly mark: 'dot' | 'dash' | 'arc';
  /** The last sound of the word: stop there, add nothing. */
  readonly stop?: true;
}

/** A text word as the audio toolkit marks it; a heart covers the tricky letters. */
export interface MarkedWord {
  readonly word: string;
  readonly segments: readonly {
    readonly text: string;
    readonly mark: SoundButtonSegment['mark'] | 'heart';
  }[];
}

export type CellMark = 'vowel' | 'consonant' | 'digraph' | 'stop' | 'none';

export interface SoundButtonCell {
  readonly index: number;
  readonly text: string;
  readonly mark: CellMark;
  readonly stop: boolean;
  /** The cells that light up when this one is tapped. */
  readonly sound: readonly number[];
  readonly phoneme: string | null;
}

/** One word as every screen draws it. */
export interface SoundButtonCells {
  readonly word: string;
  readonly cells: readonly SoundButtonCell[];
  readonly arc: { readonly from: number; readonly to: number } | null;
  /** The marks that the word shows, for their legend. */
  readonly marks: readonly (Exclude<CellMark, 'none'> | 'magic_e')[];
  readonly tricky: boolean;
  readonly stop: boolean;
  readonly gloss: string | null;
}

export const MAGIC_E_SOUNDS: ReadonlyMap<string, string> = new Map([
  ['a', 'ai'],
  ['e', 'ee'],
  ['i', 'ie'],
  ['o', 'oa'],
  ['u', 'ue'],
]);

export const CELL_VOWEL_LETTERS: ReadonlySet<string> = new Set([
  'a',
  'e',
  'i',
  'o',
  'u',
  'ị',
  'ọ',
  'ụ',
]);

export const VOWEL_SPELLINGS: ReadonlySet<string> = new Set(
  'a e i o u y ai oa ie ee or oo ue er ar ou oi ay oy ea igh ow ir ur ew aw au'.split(' '),
);

export function soundButtonCells(
  word: SoundButtonWord,
  phonemes: readonly Phoneme[] = [],
): SoundButtonCells {
  const tricky = word.tricky === true;
  const magicE = magicEOf(word.segments);
  const magicPhoneme = phonemes.find(({ id }) => id === magicE?.sound)?.id ?? null;
  const lastIndex = word.segments.length - 1;
  const soundsOf = spellingIndex({ phonemes });

  const cells = word.segments.map((segment, index): SoundButtonCell => {
    const { text } = segment;
    const stop = segment.stop === true && index === lastIndex;
    if (magicE && segment.mark === 'arc') {
      const sound = [magicE.from, magicE.to];
      return { index, text, mark: 'none', stop, sound, phoneme: magicPhoneme };
    }
    return {
      index,
      text,
      mark: tricky ? 'none' : markOf(segment, stop),
      stop,
      sound: [index],
      phoneme: spellingPhonemeIds(text, soundsOf)[0] ?? null,
    };
  });

  const arc = magicE && !tricky ? { from: magicE.from, to: magicE.to } : null;
  return {
    word: word.word,
    cells,
    arc,
    marks: cells.flatMap(({ mark, index }) => {
      if (mark !== 'none') return mark;
      return index === arc?.from ? 'magic_e' : [];
    }),
    tricky,
    stop: cells.some(cell => cell.stop),
    gloss: word.igbo_gloss?.trim() || null,
  };
}

/** What a tap on a cell lights up and plays; nothing for a place without a cell. */
export function cellSound(
  { cells }: SoundButtonCells,
  index: number,
): { lit: readonly number[]; phoneme: string | null } | null {
  const cell = cells[index];
  return cell ? { lit: cell.sound, phoneme: cell.phoneme } : null;
}

export function toSoundButtonWord({ word, segments }: MarkedWord): SoundButtonWord {
  const tricky = segments.some(segment => segment.mark === 'heart');
  const lastIndex = segments.length - 1;
  return {
    word,
    segments: segments.map(({ text, mark: given }, index): SoundButtonSegment => {
      if (given === 'arc') return { text, mark: given };
      const mark = Array.from(text).length === 1 ? 'dot' : 'dash';
      const stops = index === lastIndex && index > 0 && !tricky && canStop(text);
      return stops ? { text, mark, stop: true } : { text, mark };
    }),
    ...(tricky && { tricky }),
  };
}

/** Whether a word that ends in this spelling ends on a consonant. */
export function canStop(spelling: string): boolean {
  return !VOWEL_SPELLINGS.has(lower(spelling));
}

function magicEOf(
  segments: readonly SoundButtonSegment[],
): { from: number; to: number; sound: string } | null {
  const [from, to, ...others] = segments.flatMap(({ mark }, i) => (mark === 'arc' ? [i] : []));
  if (from === undefined || to === undefined || others.length > 0) return null;
  const sound = MAGIC_E_SOUNDS.get(segments[from]?.text.toLowerCase() ?? '');
  return sound && segments[to]?.text.toLowerCase() === 'e' ? { from, to, sound } : null;
}

function markOf({ text, mark }: SoundButtonSegment, stop: boolean): CellMark {
  if (!/\p{L}/u.test(text)) return 'none';
  if (mark === 'dash') return 'digraph';
  if (stop) return 'stop';
  return CELL_VOWEL_LETTERS.has(lower(text)) ? 'vowel' : 'consonant';
}

function lower(text: string): string {
  return text.normalize('NFC').toLowerCase();
}
