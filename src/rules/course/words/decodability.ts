/*
 * Sorts each word of a text into decodable, tricky, out of the syllabus or name for a reader with
 * a given set of known sounds, patterns and tricky words, then turns the counts into a report that
 * can be held against a limit. A word is first reduced to its needs, which do not depend on the
 * reader, and only then compared with what the reader knows. The needs come from the two word
 * banks where they hold the word, and from the spelling rules otherwise. That split lets one
 * checker per lexicon be kept in a shared WeakMap and serve reports for many lessons.
 */
import { countText } from '../../../base/figure-text.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import type { Track } from '../../model/tracks.ts';
import { type KnownSet, knownUpTo } from '../calendar/course-outline.ts';
import type { PatternEntry, PatternWord } from './pattern-words.ts';
import type { Phoneme } from './phonemes.ts';
import { type Need, type SpellingPiece, spellingCutter } from './spelling-rules.ts';
import type { BankWord } from './week-words.ts';

/** Everything the checker knows about words. */
export interface CheckerLexicon {
  readonly phonemes: readonly Phoneme[];
  readonly layer1: readonly Pick<BankWord, 'word' | 'phoneme_boxes' | 'phoneme_ids'>[];
  readonly layer2: readonly Pick<PatternEntry, 'word' | 'read'>[];
  readonly tricky: readonly string[];
  /** People and places: neither decodable nor out of the syllabus. */
  readonly names: readonly string[];
}

/**
 * Source and cut are present only when the word was actually measured by its needs. Names, words
 * with letters outside a-z and words settled as tricky go without them.
 */
export interface JudgedWord {
  /** The word as written. */
  readonly text: string;
  /** The form that was judged. */
  readonly word: string;
  readonly category: 'decodable' | 'tricky' | 'out' | 'name';
  readonly source?: 'bank1' | 'bank2' | 'rules';
  readonly cut?: readonly string[];
  /** What the reader does not know yet. */
  readonly missing: readonly string[];
}

/**
 * The counts are of occurrences, so a word used three times counts three times, while out_words,
 * names and guessed list each form once. Names appear in words but not in counted, which is
 * decodable + tricky + out.
 */
export interface DecodabilityReport {
  readonly words: readonly JudgedWord[];
  readonly counted: number;
  readonly decodable: number;
  readonly tricky: number;
  readonly out: number;
  readonly ratio: number;
  readonly out_words: readonly string[];
  readonly names: readonly string[];
  /** Decodable by the spelling rules alone: no word bank vouches for them. */
  readonly guessed: readonly string[];
}

export interface DecodabilityLimit {
  readonly min_ratio: number;
  readonly max_out: number | null;
}

/**
 * Tricky words lower the ratio although they are allowed. With max_out 0 and min_ratio 0.8, a text
 * of 10 counted words may hold 2 tricky ones, but a single out word fails it.
 */
export const DECODABILITY_LIMITS = {
  MINIBOOK: { min_ratio: 0.8, max_out: 0 },
  P4_SENTENCES: { min_ratio: 0.8, max_out: 0 },
  INT_PASSAGE: { min_ratio: 0.75, max_out: null },
} as const satisfies Record<string, DecodabilityLimit>;

/** What a word asks of its reader, whatever the reader knows. */
interface WordNeeds {
  readonly source: 'bank1' | 'bank2' | 'rules';
  readonly cut: readonly string[];
  /**
   * The reader must meet every need in the list, but one known id is enough to meet a need that
   * offers several.
   */
  readonly needs: readonly Need[];
  readonly uncut: readonly string[];
}

interface Checker {
  readonly needsInBanks: (word: string) => WordNeeds | undefined;
  readonly needsByRules: (word: string) => WordNeeds;
  readonly tricky: ReadonlySet<string>;
  readonly names: ReadonlySet<string>;
}

interface Reader {
  readonly ids: ReadonlySet<string>;
  readonly tricky: ReadonlySet<string>;
}

/** The words of a text; an apostrophe belongs to a word when letters follow it. */
export const WORDS = /[\p{L}\p{M}]+(?:['’][\p{L}\p{M}]+)*/gu;
const POSSESSIVE = /['’]s$/i;
/**
 * Slack for floating-point error when a ratio is compared with its minimum: a shortfall below a
 * billionth still passes.
 */
const ROUNDING = 1e-9;

/** The pattern ids of the bank that the course teaches under another name. */
const TAUGHT_AS: ReadonlyMap<string, string> = new Map([
  ['ow_oa', 'ow'],
  ['ow_ou', 'ow'],
  ['y_ee', '-y'],
  ['s_z', 's'],
]);

export function decodabilityReport(
  text: string,
  known: KnownSet,
  lexicon: CheckerLexicon,
): DecodabilityReport {
  const checker = checkerOf(lexicon);
  // Sounds and patterns share one set because a need may name either. Tricky words are put in
  // lower case, as judge looks them up that way; otherwise "I" would never match.
  const reader: Reader = {
    ids: new Set([...known.sounds, ...known.patterns]),
    tricky: new Set(known.tricky.map(word => word.toLowerCase())),
  };
  const words = (text.normalize('NFC').match(WORDS) ?? []).map(word =>
    judge(word, reader, checker),
  );
  const of = (category: JudgedWord['category']) => words.filter(w => w.category === category);
  const decodable = of('decodable');
  const tricky = of('tricky').length;
  const out = of('out');
  // Names are left out here, so they neither help nor hurt the ratio. A text with no counted words
  // gets ratio 1 and passes any minimum up to 1.
  const counted = decodable.length + tricky + out.length;
  return {
    words,
    counted,
    decodable: decodable.length,
    tricky,
    out: out.length,
    ratio: counted === 0 ? 1 : decodable.length / counted,
    out_words: distinctWords(out),
    names: distinctWords(of('name')),
    guessed: distinctWords(decodable.filter(w => w.source === 'rules' && w.word.length > 1)),
  };
}

/** The report of a text for what a track knows after a lesson. */
export function decodabilityFor(
  text: string,
  track: Track,
  lesson: LessonId,
  lexicon: CheckerLexicon,
): DecodabilityReport {
  return decodabilityReport(text, knownUpTo(track, lesson), lexicon);
}

/** Why a report misses a limit, in words for whoever writes the text; empty when it passes. */
export function decodabilityProblems(
  report: DecodabilityReport,
  { min_ratio, max_out }: DecodabilityLimit,
): string[] {
  const problems: string[] = [];
  const { ratio, decodable, counted, out } = report;
  if (ratio + ROUNDING < min_ratio) {
    problems.push(
      `decodable ${percent(ratio)} is below ${percent(min_ratio)} (${decodable} of ${counted} words)`,
    );
  }
  if (max_out !== null && out > max_out) {
    // Out words are listed once each, with what the first occurrence lacked, while the number in
    // front counts every occurrence. A max_out of null skips this check altogether.
    const list = report.out_words.map(word => {
      const missing = report.words.find(w => w.category === 'out' && w.word === word)?.missing;
      return `${word} (${missing?.join(', ')})`;
    });
    problems.push(`${countText(out, 'out-of-syllabus word')} (max ${max_out}): ${list.join('; ')}`);
  }
  return problems;
}

/**
 * The order of the tests decides the category. Names come first, so they may hold letters outside
 * a-z; then such letters rule a word out; then come the banks, the tricky words and last the
 * spelling rules.
 */
function judge(text: string, reader: Reader, checker: Checker): JudgedWord {
  const own = text.replace(POSSESSIVE, '');
  const word = own.toLowerCase();
  if (checker.names.has(word)) return { text, word: own, category: 'name', missing: [] };

  // An apostrophe inside a word counts as foreign too, since only a final 's has been taken off:
  // "don't" is out with uncut:' as its reason.
  const foreign = distinct(word.match(/[^a-z]/g) ?? []);
  if (foreign.length > 0) {
    return { text, word, category: 'out', missing: [`uncut:${foreign.join('')}`] };
  }

  const banked = checker.needsInBanks(word);
  if (!banked && reader.tricky.has(word)) return { text, word, category: 'tricky', missing: [] };
  // A tricky word not yet taught must stop here. The spelling rules might otherwise cut it into
  // known sounds and pass it as decodable, though its spelling misleads.
  if (!banked && checker.tricky.has(word)) {
    return { text, word, category: 'out', missing: ['tricky'] };
  }

  const { source, cut, needs, uncut } = banked ?? checker.needsByRules(word);
  // A word that lost its 's must still be read with it: "dog's" has the needs of "dog" plus the
  // sound s.
  const allNeeds = own === text ? needs : [...needs, ['s']];
  const unmet = allNeeds.filter(need => !need.some(id => reader.ids.has(id)));
  const missing = [
    ...distinct(unmet.map(need => need.join('|'))),
    ...uncut.map(piece => `uncut:${piece}`),
  ];
  if (missing.length === 0) return { text, word, category: 'decodable', source, cut, missing };
  // A known tricky word that a bank also holds gets here only when some need is unmet. With all
  // needs met it has already counted as decodable, which is better for the ratio.
  if (reader.tricky.has(word)) return { text, word, category: 'tricky', missing: [] };
  return { text, word, category: 'out', source, cut, missing };
}

/**
 * Keyed by the lexicon object itself, not its content: an equal copy gets a checker of its own,
 * and a lexicon changed after first use would keep the old one. Entries do not keep a lexicon
 * alive.
 */
const checkers = new WeakMap<CheckerLexicon, Checker>();

/** Built once for a lexicon: the same text is tried against lesson after lesson. */
function checkerOf(lexicon: CheckerLexicon): Checker {
  const made = checkers.get(lexicon);
  if (made) return made;
  const cutWord = spellingCutter(lexicon.phonemes);
  const vowels = new Set(lexicon.phonemes.filter(p => p.sound_type === 'VOWEL').map(p => p.id));
  // Each word maps to a function, so a pattern word is read only when a text uses it. When both
  // layers hold a word, the later entry wins, so layer2 overrides layer1. Keys are taken as
  // written, and lookups are in lower case.
  const banked = new Map<string, () => WordNeeds>([
    ...lexicon.layer1.map(entry => [entry.word, () => bank1Needs(entry, vowels)] as const),
    ...lexicon.layer2.map(({ word, read }) => [word, () => bank2Needs(read())] as const),
  ]);
  const found = new Map<string, WordNeeds>();
  const checker: Checker = {
    needsInBanks(word) {
      const needs = found.get(word) ?? banked.get(word)?.();
      if (needs) found.set(word, needs);
      return needs;
    },
    needsByRules: word => rulesNeeds(cutWord(word)),
    tricky: new Set(lexicon.tricky.map(word => word.toLowerCase())),
    names: new Set(lexicon.names.map(name => name.normalize('NFC').toLowerCase())),
  };
  checkers.set(lexicon, checker);
  return checker;
}

function bank1Needs(
  { phoneme_boxes, phoneme_ids }: CheckerLexicon['layer1'][number],
  vowels: ReadonlySet<string>,
): WordNeeds {
  // Vowel sounds stand for syllables: two of them add the need two_syllable, three or more add
  // multi_syllable.
  const beats = phoneme_ids.filter(id => vowels.has(id)).length;
  const needs = [...phoneme_ids.map(id => [id]), ...syllableNeed(beats)];
  return { source: 'bank1', cut: phoneme_boxes, needs, uncut: [] };
}

function bank2Needs({ segments, suffix, features }: PatternWord): WordNeeds {
  // A taught pattern outranks the sound, under the name the course uses: ow_oa becomes ow. The
  // closing part of an -ed word without a pattern asks for -ed, whichever sound it has.
  const needs = segments.map(({ sound, pattern }, i): Need => {
    if (pattern !== null) return [TAUGHT_AS.get(pattern) ?? pattern];
    if (suffix?.suffix === 'ed' && i === segments.length - 1) return ['-ed'];
    return [sound ?? ''];
  });
  const beats = features.filter(f => f === 'two_syllable' || f === 'multi_syllable');
  return {
    source: 'bank2',
    cut: segments.map(segment => segment.text),
    needs: [...needs, ...beats.map(beat => [beat])],
    uncut: [],
  };
}

function rulesNeeds(pieces: readonly SpellingPiece[]): WordNeeds {
  const beats = pieces.filter(piece => piece.isVowel).length;
  return {
    source: 'rules',
    cut: pieces.map(piece => piece.text),
    needs: [...pieces.flatMap(({ need }) => (need ? [need] : [])), ...syllableNeed(beats)],
    uncut: pieces.filter(piece => !piece.need).map(piece => piece.text),
  };
}

function syllableNeed(beats: number): Need[] {
  if (beats > 2) return [['multi_syllable']];
  return beats === 2 ? [['two_syllable']] : [];
}

function distinctWords(words: readonly JudgedWord[]): string[] {
  return distinct(words.map(({ word }) => word));
}

function distinct(list: readonly string[]): string[] {
  return [...new Set(list)];
}

function percent(share: number): string {
  // Keeps one decimal: 11 of 14 is 0.7857, which becomes 786 and then 78.6%.
  return `${Math.round(share * 1000) / 10}%`;
}
