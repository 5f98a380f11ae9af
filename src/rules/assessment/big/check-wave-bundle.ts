/*
 * Checks unknown content step by step and gathers the problems in a single ContentValidator that
 * is handed down from the bundle to forms, passages and questions. Helpers give back what later
 * checks need, such as sentence ends or made-up words, and an undefined or empty result makes the
 * checks that depend on it drop out. Problems are listed in the order of the calls, so moving a
 * check changes the list. Question ids and made-up words are gathered across the forms, because
 * they must not repeat anywhere in the bundle.
 */
import {
  type ContentProblem,
  ContentValidator,
  checkNfc,
} from '../../../base/content-validator.ts';
import { ACCENT_TAGS, DECODING_TAGS, WAVE_FORMS } from '../../model/club-constants.ts';
import {
  checkPassage,
  checkTexts,
  checkWordLists,
  type PlacedWord,
} from '../placement/check-placement-bundle.ts';
import type { PlacementBundle } from '../placement/placement-bundle.ts';
import { endsSentence } from '../skill/passage-text.ts';
import type { WaveBundle } from './wave-bundle.ts';

/**
 * Both cases carry errors, so a caller can read the list without testing ok first; the typed
 * bundle exists only when ok is true.
 */
export type CheckedWaveBundle =
  | { ok: true; bundle: WaveBundle; errors: readonly ContentProblem[] }
  | { ok: false; errors: readonly ContentProblem[] };

/**
 * Each value stays unknown until a validator call or a type test has narrowed it.
 */
type Fields = Readonly<Record<string, unknown>>;

const WATCH_TAGS: ReadonlySet<string> = new Set([...ACCENT_TAGS, ...DECODING_TAGS]);
/**
 * Holds for the letter grid, the nonword grid and the timed passage alike.
 */
const TIME_LIMIT_SEC = 60;

/**
 * Lists every problem of the big-assessment content at once; never throws. Its made-up words must
 * not be known from a placement, so they are held against that content where it is sound.
 */
export function checkWaveBundle(
  value: unknown,
  placement: PlacementBundle | null,
): CheckedWaveBundle {
  const validator = new ContentValidator();
  const bundle = validator.obj(value, '$');
  // Content that is no object ends here with the single problem at $, instead of a message for
  // each field it lacks.
  if (bundle) checkBundle(validator, bundle, placement);
  const { errors } = validator;
  if (errors.length > 0) return { ok: false, errors };
  // The cast rests only on the empty error list. A field added to WaveBundle needs a check below,
  // or it gets its type here without having been looked at.
  return { ok: true, bundle: value as WaveBundle, errors };
}

function checkBundle(
  validator: ContentValidator,
  bundle: Fields,
  placement: PlacementBundle | null,
): void {
  checkNfc(validator, bundle, '$');
  checkTexts(validator, bundle, '$', ['bundle_id', 'version', 'locale_context', 'generated_by']);
  if (bundle.unicode_normalization !== 'NFC') {
    validator.fail('$.unicode_normalization', 'must be "NFC"');
  }
  const intro = validator.obj(bundle.intro_script, '$.intro_script');
  if (intro) {
    const texts = ['ig_greeting', 'en_greeting', 'en_body', 'ig_ready_check', 'en_ready_check'];
    checkTexts(validator, intro, '$.intro_script', texts);
  }
  const praise = validator.obj(bundle.praise_script, '$.praise_script');
  if (praise) checkTexts(validator, praise, '$.praise_script', ['ig', 'en']);

  // Holds unknown values because form_id goes in as it was found, before it is known to be a valid
  // id.
  const seen = new Set<unknown>();
  // Shared by the forms: WA_Q1 in the second form is a duplicate if the first form has it.
  const questionIds = new Set<string>();
  const madeUpWords: PlacedWord[] = [];
  const forms = validator.objects(bundle.forms, '$.forms', (form, path) => {
    if (seen.has(form.form_id)) {
      validator.fail(`${path}.form_id`, `duplicate form ${form.form_id}`);
    }
    seen.add(form.form_id);
    madeUpWords.push(...checkWaveForm(validator, form, path, questionIds));
  });
  // Compared with the ids that were found, not with the number of forms: three forms with WAVE_A
  // twice still lack WAVE_B.
  const missing = WAVE_FORMS.filter(id => !seen.has(id));
  if (forms && missing.length > 0) {
    validator.fail('$.forms', `missing forms: ${missing.join(', ')}`);
  }
  // Has to wait until the forms have been walked, since a word may be repeated in a later form.
  checkMadeUpWords(validator, madeUpWords, placement);
}

/** Gives the form's made-up words. */
function checkWaveForm(
  validator: ContentValidator,
  form: Fields,
  path: string,
  questionIds: Set<string>,
): PlacedWord[] {
  validator.oneOf(form.form_id, WAVE_FORMS, `${path}.form_id`);
  validator.str(form.label, `${path}.label`);
  validator.bool(form.needs_review, `${path}.needs_review`);
  const gate = validator.obj(form.gate, `${path}.gate`);
  // A form without a usable gate gives no words from it, and its grids and passage are still
  // checked.
  const gateWords = gate ? checkGate(validator, gate, `${path}.gate`) : [];
  // Ten letters in a row and 50 in all; the nonword grid below has five in a row and 30 in all.
  // The letters are checked at once and are not passed on as made-up words.
  const letters = checkGrid(validator, form.letter_grid, `${path}.letter_grid`, 10, 50);
  for (const letter of letters) checkLetter(validator, letter.word, letter.path);
  const gridWords = checkGrid(validator, form.nonword_grid, `${path}.nonword_grid`, 5, 30);
  const orf = validator.obj(form.orf, `${path}.orf`);
  if (orf) checkTimedPassage(validator, orf, `${path}.orf`, questionIds);
  // Gate words come first, so a word found in both places is reported at the grid, with the gate
  // as its first use.
  return [...gateWords, ...gridWords];
}

/**
 * Checks the short paragraph, the word lists and the letter sounds, and gives back the words that
 * checkWordLists collected.
 */
function checkGate(validator: ContentValidator, gate: Fields, path: string): PlacedWord[] {
  const at = `${path}.paragraph`;
  const paragraph = validator.obj(gate.paragraph, at);
  if (paragraph) {
    const { wordCount, sentenceEnds } = checkSentences(validator, paragraph, at);
    const endPath = `${at}.early_stop_sentence_end_index`;
    const end = validator.index(paragraph.early_stop_sentence_end_index, wordCount, endPath);
    const firstEnd = sentenceEnds[0];
    // An index inside the passage is not enough: if the first sentence ends at index 5, then 4 is
    // reported. If either side is undefined there is nothing to compare.
    if (end !== undefined && firstEnd !== undefined && end !== firstEnd) {
      validator.fail(endPath, `must be the end of the first sentence (index ${firstEnd})`);
    }
  }
  const words = checkWordLists(validator, gate, path);
  if (Array.isArray(gate.letter_sounds)) {
    // An entry may be null or lack a field; the value is then undefined, which checkLetter passes
    // over.
    gate.letter_sounds.forEach((letter: Partial<Fields> | null, i) => {
      checkLetter(validator, letter?.grapheme, `${path}.letter_sounds[${i}].grapheme`);
      checkLetter(validator, letter?.display_alt, `${path}.letter_sounds[${i}].display_alt`);
    });
  }
  return words;
}

/** The card shows each sound the way the child knows it from the lessons. */
function checkLetter(validator: ContentValidator, letter: unknown, path: string): void {
  // The empty string needs its own test, because it equals its lowercase form. Values that are not
  // strings get no message here.
  if (typeof letter === 'string' && (letter === '' || letter !== letter.toLowerCase())) {
    validator.fail(path, 'letter sounds must be non-empty and lowercase');
  }
}

/**
 * Checks the time limit, row length and number of items, and gives each item its path so that
 * callers can name the exact place.
 */
function checkGrid(
  validator: ContentValidator,
  value: unknown,
  path: string,
  rowLength: number,
  itemCount: number,
): PlacedWord[] {
  const grid = validator.obj(value, path);
  if (!grid) return [];
  checkNumber(validator, grid.time_limit_sec, TIME_LIMIT_SEC, `${path}.time_limit_sec`);
  checkNumber(validator, grid.row_length, rowLength, `${path}.row_length`);
  const items = validator.strings(grid.items, `${path}.items`);
  validator.count(items, itemCount, `${path}.items`);
  // The items are given back even when their number is wrong, so a list of 49 can also be faulted
  // for a capital letter in it.
  return (items ?? []).map((word, i) => ({ word, path: `${path}.items[${i}]` }));
}

function checkNumber(
  validator: ContentValidator,
  value: unknown,
  required: number,
  path: string,
): void {
  const number = validator.int(value, path);
  // An undefined number is not compared, so it gets no "must be" message.
  if (number !== undefined && number !== required) validator.fail(path, `must be ${required}`);
}

function checkTimedPassage(
  validator: ContentValidator,
  orf: Fields,
  path: string,
  questionIds: Set<string>,
): void {
  // Only an empty title is meant: a missing one is undefined and does not match.
  if (validator.str(orf.title, `${path}.title`) === '') {
    validator.fail(`${path}.title`, 'must not be empty');
  }
  checkNumber(validator, orf.time_limit_sec, TIME_LIMIT_SEC, `${path}.time_limit_sec`);
  const passage = checkSentences(validator, orf, path);
  const firstLineWords = validator.int(orf.first_line_words, `${path}.first_line_words`);
  // Read straight from the raw field, so its type is tested before the sum below.
  const firstBreak = Array.isArray(orf.line_breaks) ? orf.line_breaks[0] : undefined;
  if (typeof firstBreak === 'number' && firstLineWords !== undefined) {
    // A line break is the index of the last word in its line, counted from 0: a first break at 8
    // means nine words.
    const expected = firstBreak + 1;
    if (firstLineWords !== expected) {
      validator.fail(
        `${path}.first_line_words`,
        `first line has ${expected} words (line_breaks[0] + 1), not ${firstLineWords}`,
      );
    }
  }
  const questionsPath = `${path}.comprehension_questions`;
  const questions = validator.objects(orf.comprehension_questions, questionsPath, (question, at) =>
    checkQuestion(validator, question, at, passage, questionIds),
  );
  validator.count(questions, 5, questionsPath);
}

/**
 * Checks one question against the passage it belongs to; the passage must have been measured
 * before, as its sentence ends decide which indexes are valid.
 */
function checkQuestion(
  validator: ContentValidator,
  question: Fields,
  path: string,
  { wordCount, sentenceEnds }: Sentences,
  questionIds: Set<string>,
): void {
  const id = validator.str(question.q_id, `${path}.q_id`);
  if (id !== undefined) {
    if (questionIds.has(id)) validator.fail(`${path}.q_id`, `duplicate q_id ${id}`);
    questionIds.add(id);
  }
  validator.oneOf(question.type, ['LITERAL', 'INFERENTIAL'], `${path}.type`);

  const unlockPath = `${path}.unlock_after_word_index`;
  const unlock = validator.index(question.unlock_after_word_index, wordCount, unlockPath);
  // Undefined keeps a passage that could not be counted apart from one that has no sentence ends.
  const sentenceCount = wordCount === undefined ? undefined : sentenceEnds.length;
  const sentencePath = `${path}.answer_sentence_index`;
  const sentence = validator.index(question.answer_sentence_index, sentenceCount, sentencePath);
  const end = sentence === undefined ? undefined : sentenceEnds[sentence];
  // The question may open on the last word of the answer sentence but not earlier: with an end at
  // 15, 15 passes and 14 is reported.
  if (unlock !== undefined && end !== undefined && unlock < end) {
    validator.fail(
      unlockPath,
      `unlocks at index ${unlock}, before the answer sentence ends (index ${end})`,
    );
  }

  checkTexts(validator, question, path, ['en_prompt', 'ig_support_prompt']);
  const answers = validator.strings(question.expected_concepts, `${path}.expected_concepts`);
  if (answers?.length === 0) {
    validator.fail(`${path}.expected_concepts`, 'needs at least one expected answer');
  }
}

interface Sentences {
  wordCount: number | undefined;
  /** Index of the last word of each sentence. */
  sentenceEnds: number[];
}

/**
 * Serves the gate paragraph and the timed passage. Without a word count it gives no sentence ends,
 * and the comparisons built on them are skipped.
 */
function checkSentences(validator: ContentValidator, passage: Fields, path: string): Sentences {
  const wordCount = checkPassage(validator, passage, path, WATCH_TAGS);
  if (wordCount === undefined) return { wordCount, sentenceEnds: [] };
  // The cast relies on checkPassage having given a word count for these tokens.
  const tokens = passage.tokens as string[];
  // The indexes rise, so the first entry ends the first sentence and the last entry must be the
  // last word.
  const sentenceEnds = [...tokens.keys()].filter(index => endsSentence(tokens[index]!));
  // With 55 words the last end must be 54. A passage without any sentence end gives undefined here
  // and is reported as well.
  if (sentenceEnds.at(-1) !== wordCount - 1) {
    validator.fail(
      `${path}.tokens`,
      'the passage must end with a full stop, question mark or exclamation mark',
    );
  }
  // The ends found are used even if the last sentence is left open, so wrong question indexes are
  // named in the same pass.
  return { wordCount, sentenceEnds };
}

/** A made-up word met before is no longer one that the child has to decode. */
function checkMadeUpWords(
  validator: ContentValidator,
  words: readonly PlacedWord[],
  placement: PlacementBundle | null,
): void {
  // Maps each placement word, practice items included, to its form. A word found in several forms
  // keeps the last one. Without placement content the map stays empty.
  const placementForms = new Map<string, string>();
  for (const { form_id, nonwords } of placement?.forms ?? []) {
    for (const word of [nonwords.practice_item, ...nonwords.items.map(item => item.word)]) {
      placementForms.set(word, form_id);
    }
  }
  const firstUses = new Map<string, string>();
  for (const { word, path } of words) {
    if (!/^[a-z]+$/.test(word)) validator.fail(path, 'nonwords must be lowercase letters a–z');
    const firstUse = firstUses.get(word);
    if (firstUse) validator.fail(path, `nonword "${word}" is already used at ${firstUse}`);
    else firstUses.set(word, path);
    const form = placementForms.get(word);
    if (form) {
      validator.fail(path, `nonword "${word}" is already in ${placement?.bundle_id} (${form})`);
    }
  }
}
