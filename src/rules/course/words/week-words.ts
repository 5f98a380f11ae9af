import { isOneOf } from '../../../base/fields.ts';
import type { ErrorTag } from '../../model/club-constants.ts';
import type { PatternWord } from './pattern-words.ts';
import type { Phoneme } from './phonemes.ts';
import { knownSounds, type PhonicsWeek, weekTargetSounds } from './phonics-weeks.ts';
import { spellingIndex } from './spelling-index.ts';

/** A word cut into its sounds: one box a sound. */
export interface BankWord {
  readonly word: string;
  readonly phoneme_boxes: readonly string[];
  /** The sound of each box; empty text when the spelling does not tell. */
  readonly phoneme_ids: readonly string[];
  /** Words whose first sound can be held are blended in one breath. */
  readonly blending_mode: 'CONTINUOUS' | 'SUCCESSIVE';
}

export interface TrickyWord {
  readonly word: string;
  /** Positions, from 0, of the letters that do not follow the rules. */
  readonly tricky_indices: readonly number[];
  /** The word's place in the teaching order. */
  readonly jolly?: {
    readonly order: number;
    readonly step: 1 | 2 | 3;
    readonly unit: string;
    readonly band: 'ORANGE' | 'RED' | 'YELLOW' | 'GREEN' | 'BLUE' | 'PURPLE';
  };
}

/** Two or three words that differ only in a sound that is easy to mix up. */
export interface ContrastPack {
  readonly id: string;
  readonly words: readonly string[];
  readonly tags: readonly ErrorTag[];
  readonly phoneme_ids: readonly string[];
  /** How to say the words apart. */
  readonly note: string;
  readonly source: 'PRD' | 'ADDED';
}

export interface PhonicsLexicon {
  readonly phonemes: readonly Phoneme[];
  readonly words: readonly BankWord[];
  readonly tricky_words: readonly TrickyWord[];
  readonly contrast_packs: readonly ContrastPack[];
  /** Word specs of drill words that the taught spellings would cut wrongly. */
  readonly drill_specs?: readonly string[];
  /** Words with spellings that no sound card teaches. */
  readonly pattern_words?: readonly Pick<PatternWord, 'word' | 'spec'>[];
}

export interface TrickyPart {
  readonly text: string;
  readonly tricky: boolean;
}

/** The words made only of known sounds, those with a target sound first. */
export function decodableWords<W extends Pick<BankWord, 'phoneme_ids'>>(
  words: readonly W[],
  known: ReadonlySet<string>,
  targets: readonly string[],
): W[] {
  const readable = words.filter(word => word.phoneme_ids.every(id => known.has(id)));
  return inFront(readable, word => word.phoneme_ids.some(id => targets.includes(id)));
}

export function wordsForWeek(
  lexicon: Pick<PhonicsLexicon, 'words'>,
  week: PhonicsWeek,
): BankWord[] {
  return decodableWords(lexicon.words, knownSounds(week), weekTargetSounds(week));
}

export function findWord<W extends Pick<BankWord, 'word'>>(
  words: readonly W[],
  text: string,
): W | null {
  const wanted = text.trim().toLowerCase();
  return words.find(({ word }) => word === wanted) ?? null;
}

/** The word's letters in runs of tricky and plain ones. */
export function trickyParts({
  word,
  tricky_indices,
}: Pick<TrickyWord, 'word' | 'tricky_indices'>): TrickyPart[] {
  const parts: TrickyPart[] = [];
  for (const [index, letter] of Array.from(word).entries()) {
    const tricky = tricky_indices.includes(index);
    const last = parts.at(-1);
    if (last?.tricky === tricky) parts[parts.length - 1] = { text: last.text + letter, tricky };
    else parts.push({ text: letter, tricky });
  }
  return parts;
}

/** Every pack once: those with the tags, tag by tag, then those with the sounds, then the rest. */
export function contrastPacksFor(
  packs: readonly ContrastPack[],
  tags: readonly string[],
  phonemeIds: readonly string[] = [],
): ContrastPack[] {
  const tagged = tags.flatMap(tag => packs.filter(pack => isOneOf(pack.tags, tag)));
  const sounding = packs.filter(pack => pack.phoneme_ids.some(id => phonemeIds.includes(id)));
  return [...new Set([...tagged, ...sounding, ...packs])];
}

/**
 * Reads a word and its sound spec, such as `c a t` or `th/th_voiced i s`: a box names its sound
 * only where the spelling alone does not tell it.
 */
export function bankWordReader(
  phonemes: readonly Phoneme[],
): (word: string, spec: string) => BankWord {
  const index = spellingIndex({ phonemes });
  const held = new Set(phonemes.filter(p => p.sound_type !== 'BOUNCY').map(p => p.id));

  const readBox = (piece: string): [box: string, soundId: string] => {
    const slash = piece.indexOf('/');
    if (slash >= 0) return [piece.slice(0, slash), piece.slice(slash + 1)];
    const sounds = index.get(piece) ?? [];
    return [piece, sounds.length === 1 ? (sounds[0] ?? '') : ''];
  };

  return (word, spec) => {
    const boxes = spec.trim().split(/\s+/).map(readBox);
    return {
      word,
      phoneme_boxes: boxes.map(([box]) => box),
      phoneme_ids: boxes.map(([, id]) => id),
      blending_mode: held.has(boxes[0]?.[1] ?? '') ? 'CONTINUOUS' : 'SUCCESSIVE',
    };
  };
}

function inFront<T>(list: readonly T[], comesFirst: (item: T) => boolean): T[] {
  return [...list.filter(comesFirst), ...list.filter(item => !comesFirst(item))];
}
