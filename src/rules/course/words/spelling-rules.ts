/*
 * Cuts a word into pieces, each with the ids of which a reader must know at least one.
 * `spellingCutter` builds one table of rules from the phonemes and returns a function that keeps
 * using it. That function first splits off a final `ed`, then tries the magic e, and otherwise
 * walks the word from left to right, taking the first rule that fits. Joined again, the pieces
 * give back the whole word, because letters that no rule reads stay in as pieces without a need.
 * The patterns here match lower-case letters only.
 */
import type { Phoneme } from './phonemes.ts';
import { spellingIndex } from './spelling-index.ts';

/** Ids of sounds and patterns of which a reader must know at least one. */
export type Need = readonly string[];

/** A piece of a word as a reader sounds it out; without a need, no rule reads it. */
export interface SpellingPiece {
  readonly text: string;
  readonly need: Need | null;
  /** Whether the piece carries a beat of the word. */
  readonly isVowel: boolean;
}

interface SpellingRule {
  readonly spelling: string;
  readonly need: Need;
  readonly isVowel: boolean;
  /** What stands before and after the spelling. */
  readonly applies?: (before: string, after: string) => boolean;
}

/**
 * The order within a list matters: `pieceAt` takes the first rule that fits.
 */
type RulesByLetter = ReadonlyMap<string, readonly SpellingRule[]>;

/**
 * `y` is not in this class; where it has to count as a vowel, as for the base in `cut`, the
 * pattern there names it.
 */
const VOWEL = /[aeiou]/;
const atEnd = (_before: string, after: string) => after === '';
const atStart = (before: string) => before === '';
/**
 * In `carry` this refuses `ar`, so that both r's are left for the doubled `rr`.
 */
const noRFollows = (_before: string, after: string) => !after.startsWith('r');

const vowel = (
  spelling: string,
  need: string,
  applies?: SpellingRule['applies'],
): SpellingRule => ({
  spelling,
  need: [need],
  isVowel: true,
  ...(applies && { applies }),
});
const consonant = (
  spelling: string,
  need: string,
  applies?: SpellingRule['applies'],
): SpellingRule => ({ ...vowel(spelling, need, applies), isVowel: false });

/**
 * The conditions see the rest of the word, so `a` before exactly `ll` fits `ball` but not
 * `falling`. The two rules for a final `y` exclude each other: `happy` has a vowel before it and
 * needs `-y`, `my` has none and needs `y_ie`.
 */
const PATTERN_SPELLINGS: readonly SpellingRule[] = [
  vowel('igh', 'igh'),
  vowel('air', 'air'),
  vowel('ear', 'ear'),
  vowel('are', 'are', atEnd),
  vowel('ay', 'ay'),
  vowel('oy', 'oy'),
  vowel('ea', 'ea'),
  vowel('ew', 'ew'),
  vowel('aw', 'aw'),
  vowel('au', 'au'),
  vowel('ow', 'ow'),
  vowel('ir', 'ir', noRFollows),
  vowel('ur', 'ur', noRFollows),
  consonant('ph', 'ph'),
  consonant('kn', 'kn', atStart),
  consonant('wr', 'wr', atStart),
  consonant('mb', 'mb', atEnd),
  consonant('ce', 'soft_c', atEnd),
  consonant('ge', 'soft_g', atEnd),
  consonant('c', 'soft_c', (_, after) => /^[eiy]/.test(after)),
  vowel('al', 'al', (_, after) => after.startsWith('k')),
  vowel('a', 'al', (_, after) => after === 'll'),
  vowel('o', 'long_vowel', (_, after) => after === 'ld'),
  vowel('i', 'long_vowel', (_, after) => after === 'ld' || after === 'nd'),
  vowel('y', '-y', (before, after) => after === '' && /[aeiou].*[^aeiou]$/.test(before)),
  vowel('y', 'y_ie', (before, after) => after === '' && /^[^aeiouy]+$/.test(before)),
  consonant('wh', 'wh'),
  consonant('gh', 'gh'),
];

/**
 * Limits on spellings that come from the phonemes. `ng` is refused when only an `e` is left, so
 * `change` ends in `n` and `ge`, not in `ng` and a stray `e`.
 */
const CONDITIONS: ReadonlyMap<string, SpellingRule['applies']> = new Map([
  ['y', (_: string, after: string) => VOWEL.test(after.charAt(0))],
  ['ng', (_: string, after: string) => after !== 'e'],
  ['ar', noRFollows],
  ['or', noRFollows],
  ['er', noRFollows],
]);

const SOFT_BEFORE_E: ReadonlyMap<string, Need> = new Map([
  ['c', ['soft_c']],
  ['g', ['soft_g']],
]);

const DOUBLED_CONSONANTS = ['pp', 'nn', 'mm', 'dd', 'bb', 'rr'];

/** Cuts words that stand in no word bank by the spelling rules that the course teaches. */
export function spellingCutter(
  phonemes: readonly Phoneme[],
): (word: string) => readonly SpellingPiece[] {
  const sounds = soundRules(phonemes);
  const letters = new Map(sounds.filter(r => r.spelling.length === 1).map(r => [r.spelling, r]));
  // A doubled consonant borrows the need of its single letter; if the phonemes lack that letter,
  // the pair gets no rule.
  const doubled = DOUBLED_CONSONANTS.flatMap(spelling => {
    const single = letters.get(spelling.charAt(0));
    return single ? { spelling, need: single.need, isVowel: false } : [];
  });
  // Patterns go in front of sounds: the later sort is stable, so on a full tie the pattern is
  // tried first.
  const rules = byFirstLetter([...PATTERN_SPELLINGS, ...sounds, ...doubled]);

  /** The magic e: cake needs a_e, and its final e says nothing. */
  const magicECut = (word: string): SpellingPiece[] | null => {
    // `cake` gives before `c`, long `a` and held `k`. As `r` cannot be the held letter, `care`
    // falls through to the `are` rule.
    const [, before = '', long, held] = /^(.*?)([aeiou])([^aeiourwxy])e$/.exec(word) ?? [];
    // A vowel just before the long one means a vowel pair: `house` has `o` before `u` and is cut
    // plainly. The `u` of `qu` is no such vowel, so `quite` still counts.
    if (!long || !held || (VOWEL.test(before.at(-1) ?? '') && !before.endsWith('qu'))) return null;
    // The soft needs must be looked up first: `face` asks for `soft_c`, not for the need of plain
    // `c`.
    const heldNeed = SOFT_BEFORE_E.get(held) ?? letters.get(held)?.need;
    if (!heldNeed) return null;
    const need = [`${long}_e`];
    return [
      ...plainCut(word, rules, before.length),
      { text: long, need, isVowel: true },
      { text: held, need: heldNeed, isVowel: false },
      { text: 'e', need, isVowel: false },
    ];
  };

  const cut = (word: string): SpellingPiece[] => {
    // `wanted` has the base `want`, and its `ed` is a beat after `t`; in `jumped` it is none.
    // `red` leaves only `r`, without a vowel, and `need` has a vowel before `ed`, so both are cut
    // whole. The base is cut as a word of its own, which lets `climbed` use the `mb` rule for word
    // ends.
    const [, base = ''] = /^(.*[^aeiou])ed$/.exec(word) ?? [];
    if (!/[aeiouy]/.test(base)) return magicECut(word) ?? plainCut(word, rules);
    return [...cut(base), { text: 'ed', need: ['-ed'], isVowel: /[td]$/.test(base) }];
  };
  return cut;
}

function soundRules(phonemes: readonly Phoneme[]): SpellingRule[] {
  const vowels = new Set(phonemes.filter(p => p.sound_type === 'VOWEL').map(p => p.id));
  return [...spellingIndex({ phonemes })].map(([spelling, need]) => {
    const applies = CONDITIONS.get(spelling);
    // The first sound decides for a spelling that can say several.
    const isVowel = vowels.has(need[0] ?? '');
    return { spelling, need, isVowel, ...(applies && { applies }) };
  });
}

/** The longest spelling comes first, and a rule for a special place before the plain one. */
function byFirstLetter(rules: readonly SpellingRule[]): RulesByLetter {
  const byLetter = new Map<string, SpellingRule[]>();
  for (const rule of rules) {
    const letter = rule.spelling.charAt(0);
    byLetter.set(letter, [...(byLetter.get(letter) ?? []), rule]);
  }
  for (const list of byLetter.values()) {
    // A conditional rule has to precede the plain one of equal spelling, which would otherwise
    // match first and hide it.
    list.sort(
      (a, b) => b.spelling.length - a.spelling.length || Number(!a.applies) - Number(!b.applies),
    );
  }
  return byLetter;
}

/** Cuts a word from its start up to `end`; what follows still decides which rules apply. */
function plainCut(word: string, rules: RulesByLetter, end = word.length): SpellingPiece[] {
  const pieces: SpellingPiece[] = [];
  let at = 0;
  while (at < end) {
    // Each piece has at least one letter and none reaches past `end`, so the loop ends exactly
    // there.
    const piece = pieceAt(word, at, end, rules);
    pieces.push(piece);
    at += piece.text.length;
  }
  return pieces;
}

function pieceAt(word: string, at: number, end: number, rules: RulesByLetter): SpellingPiece {
  const rule = rules.get(word.charAt(at))?.find(({ spelling, applies }) => {
    const next = at + spelling.length;
    return (
      next <= end &&
      word.startsWith(spelling, at) &&
      (!applies || applies(word.slice(0, at), word.slice(next)))
    );
  });
  const uncut = (text: string): SpellingPiece => ({ text, need: null, isVowel: false });
  const isLong = rule !== undefined && rule.spelling.length > 1;
  const pair = word.slice(at, Math.min(at + 2, end));
  // Two vowel letters without a longer rule stay together as one unread piece, instead of passing
  // for two separate short sounds.
  if (!isLong && /^[aeiou]{2}$/.test(pair)) return uncut(pair);
  // Measured against the whole word, not `end`: the `e` of `the` stays unread, while a word that
  // is just `e` keeps its rule.
  const isFinalE = word.charAt(at) === 'e' && at > 0 && at === word.length - 1;
  if (!rule || (isFinalE && !isLong)) return uncut(word.charAt(at));
  return { text: rule.spelling, need: rule.need, isVowel: rule.isVowel };
}
