/*
 * Describes the content of a skill check and tests whether a form of it is fit for use. A bank
 * holds forms, and a form holds the items of each part. skillCheckFormOf picks one form by its id
 * and throws when there is none, while checkSkillCheckForm collects problems as text and leaves it
 * to the caller what to do with them. The lookup does not run the check. The required counts are
 * constants here, so content and constants must change together.
 */
import type { Track } from '../../model/tracks.ts';
import { passageWords, sentenceEnds, wordKey } from './passage-text.ts';
import type { SkillCheckFormId } from './skill-enums.ts';

export interface SkillCheckBank {
  readonly bank_id: string;
  readonly version: string;
  readonly forms: readonly SkillCheckForm[];
}

/** One set of items for every part; the forms are equally hard, so that each child meets new ones. */
export interface SkillCheckForm {
  readonly form_id: SkillCheckFormId;
  /**
   * checkSkillCheckForm takes no account of this flag.
   */
  readonly reviewed: boolean;
  readonly letters: EarlyStop & { readonly items: readonly string[] };
  readonly sounds: EarlyStop & {
    /** `group` is the teaching group of the sound, 1 to 7. */
    readonly items: readonly { readonly grapheme: string; readonly group: number }[];
  };
  readonly blend: EarlyStop & {
    readonly real_words: readonly BlendWord[];
    readonly nonwords: readonly BlendWord[];
  };
  readonly read_words: EarlyStop & {
    readonly items: readonly { readonly word: string; readonly kind: 'DECODABLE' | 'TRICKY' }[];
  };
  readonly passage: EarlyStop & {
    readonly title: string;
    readonly text: string;
    /**
     * Single words that occur in `text`; capitals do not matter, as both sides are lowercased
     * before they are compared.
     */
    readonly names: readonly string[];
    readonly tricky: readonly string[];
  };
  readonly understand: {
    readonly questions: readonly UnderstandQuestion[];
    readonly retell_prompt: string;
  };
  readonly grammar: {
    readonly items: readonly GrammarItem[];
    /**
     * Must be exactly INT, then ADV. takesGrammar in planned-parts.ts names the same two tracks on
     * its own, so a change here needs one there.
     */
    readonly tracks: readonly Track[];
  };
}

/**
 * The number must be whole, at least 1 and at most the number of items in the part. For the
 * passage the items are its words; for blend only the real words count.
 */
interface EarlyStop {
  /** The adult may stop when this many first items are all wrong. */
  readonly early_stop_after: number;
}

export interface BlendWord {
  readonly word: string;
  /** The letters that the word tests. */
  readonly focus: string;
}

export interface UnderstandQuestion {
  readonly kind: 'LITERAL' | 'INFERENTIAL';
  readonly prompt: string;
  readonly answer: string;
  /** The sentence of the passage that holds the answer, from 0. */
  readonly answer_sentence: number;
}

export interface GrammarItem {
  readonly category: 'parts_of_speech' | 'spelling' | 'capitalisation' | 'punctuation';
  readonly rule: string;
  /** What the adult says. */
  readonly prompt: string;
  /** What the card shows. */
  readonly show: string;
  readonly answer: string;
}

/**
 * Both ends of each range are allowed. The questions must come in just this order of kinds, not
 * only in these numbers. `mechanics` is capitalisation and punctuation taken together.
 */
export const SKILL_CHECK_FORM_SIZES = {
  sounds: { min: 20, max: 30 },
  read_words: { min: 10, max: 15 },
  passage: { min: 30, max: 60 },
  questions: ['LITERAL', 'LITERAL', 'LITERAL', 'INFERENTIAL', 'INFERENTIAL'],
  grammar: { parts_of_speech: 4, spelling: 4, mechanics: 3 },
} as const;

/**
 * Also the upper limit for the early stop of blend: 5 passes, 6 is a problem.
 */
const REAL_WORDS = 5;
const NONWORDS = 10;

/**
 * Takes any string, so an id that comes from stored or typed data is caught here at run time and
 * not by the compiler.
 */
export function skillCheckFormOf(bank: SkillCheckBank, form_id: string): SkillCheckForm {
  const form = bank.forms.find(candidate => candidate.form_id === form_id);
  if (!form) throw new Error(`diagnostic form ${form_id} is not in bank ${bank.bank_id}`);
  return form;
}

/** What is wrong with a form, in sentences; empty for a sound one. */
export function checkSkillCheckForm(form: SkillCheckForm): string[] {
  const { letters, sounds, blend, read_words, passage, understand, grammar } = form;
  const sizes = SKILL_CHECK_FORM_SIZES;
  const words = passageWords(passage.text);
  // The keys have no outer marks and no capitals, so a name is found even where the passage has it
  // beside a comma or a quote.
  const wordKeys = new Set(words.map(wordKey));
  // A passage of five sentences allows answer sentences 0 to 4. An empty passage has none, so each
  // question would then be out of range.
  const sentences = sentenceEnds(words).length;
  const graphemes = sounds.items.map(({ grapheme }) => grapheme);
  const wordKinds = read_words.items.map(({ kind }) => kind);

  // Each pair holds what must be true and the problem to report if it is not. All pairs are worked
  // out, so one run shows every problem at once, and their order here is the order of the report,
  // on which the tests rely.
  const checks: [boolean, string][] = [
    [isAlphabet(letters.items), 'letters must be the 26 lowercase letters once each'],
    [isWithin(letters.early_stop_after, 1, letters.items.length), 'letters early stop'],
    [
      isSized(sounds.items.length, sizes.sounds),
      `sounds must have ${sizes.sounds.min}-${sizes.sounds.max} items`,
    ],
    [new Set(graphemes).size === graphemes.length, 'sounds repeat'],
    [sounds.items.every(({ group }) => isWithin(group, 1, 7)), 'sounds must be from groups 1-7'],
    [isWithin(sounds.early_stop_after, 1, sounds.items.length), 'sounds early stop'],
    [blend.real_words.length === REAL_WORDS, `blend needs ${REAL_WORDS} real words`],
    [blend.nonwords.length === NONWORDS, `blend needs ${NONWORDS} nonwords`],
    [
      [...blend.real_words, ...blend.nonwords].every(isBlendWord),
      'blend items need a lowercase word and the sound it tests',
    ],
    [isWithin(blend.early_stop_after, 1, REAL_WORDS), 'blend early stop'],
    [
      isSized(read_words.items.length, sizes.read_words),
      `4A must have ${sizes.read_words.min}-${sizes.read_words.max} words`,
    ],
    [
      wordKinds.includes('TRICKY') && wordKinds.includes('DECODABLE'),
      '4A needs both decodable and tricky words',
    ],
    [isWithin(read_words.early_stop_after, 1, read_words.items.length), '4A early stop'],
    [
      isSized(words.length, sizes.passage),
      `4B must have ${sizes.passage.min}-${sizes.passage.max} words`,
    ],
    [
      [...passage.names, ...passage.tricky].every(word => wordKeys.has(word.toLowerCase())),
      '4B names and tricky words must be in the passage',
    ],
    [isWithin(passage.early_stop_after, 1, words.length), '4B early stop'],
    [
      understand.questions.map(({ kind }) => kind).join() === sizes.questions.join(),
      'understand needs 3 literal then 2 inferential questions',
    ],
    [
      understand.questions.every(({ answer_sentence }) =>
        isWithin(answer_sentence, 0, sentences - 1),
      ),
      'understand answer sentence out of range',
    ],
    [understand.retell_prompt.trim() !== '', 'understand needs a retell prompt'],
    [
      hasGrammarMix(grammar.items),
      'grammar needs 4 parts of speech, 4 spelling, 3 capitalisation and punctuation items',
    ],
    [grammar.tracks.join() === 'INT,ADV', 'grammar is for INT and ADV only'],
  ];
  return checks
    .filter(([isGood]) => !isGood)
    .map(([, problem]) => `Form ${form.form_id}: ${problem}`);
}

/**
 * Both ends count. The whole-number test also turns away NaN and fractions such as 2.5, which the
 * comparison alone might let through.
 */
function isWithin(value: number, min: number, max: number): boolean {
  return Number.isInteger(value) && value >= min && value <= max;
}

function isSized(count: number, { min, max }: { min: number; max: number }): boolean {
  return count >= min && count <= max;
}

/**
 * With 26 entries, no repeats and each a single letter from a to z, none can be lacking. Their
 * order is free.
 */
function isAlphabet(letters: readonly string[]): boolean {
  return (
    letters.length === 26 && new Set(letters).size === 26 && letters.every(l => /^[a-z]$/.test(l))
  );
}

/**
 * The empty focus needs its own test, because every string includes the empty one. The focus must
 * stand in the word as one unbroken run: 'sh' fits 'ship', but 'a_e' does not fit 'cake'.
 */
function isBlendWord({ word, focus }: BlendWord): boolean {
  return /^[a-z]+$/.test(word) && focus !== '' && word.includes(focus);
}

/**
 * The third group is not counted by itself: of 11 items, 4 and 4 leave 3, and the category type
 * lets those be only capitalisation or punctuation. Any split of the 3 passes, even three of one
 * kind. A twelfth item fails on the total.
 */
function hasGrammarMix(items: readonly GrammarItem[]): boolean {
  const { parts_of_speech, spelling, mechanics } = SKILL_CHECK_FORM_SIZES.grammar;
  const count = (category: string) => items.filter(item => item.category === category).length;
  return (
    items.length === parts_of_speech + spelling + mechanics &&
    count('parts_of_speech') === parts_of_speech &&
    count('spelling') === spelling
  );
}
