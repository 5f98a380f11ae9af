/*
 * Checks unknown placement content field by field before the rest of the program may use it as a
 * PlacementBundle. One validator is handed through all the checks and gathers their problems, so a
 * wrong value doesn't stop the search. The scoring rules and the tag dictionary are checked first,
 * because the forms are compared with the story limit and the tag codes they yield. Within a form,
 * the word count of a passage sets the range for the positions that point into it.
 */
import {
  type ContentProblem,
  ContentValidator,
  checkNfc,
} from '../../../base/content-validator.ts';
import { PLACEMENT_FORMS } from '../../model/club-constants.ts';
import type { PlacementBundle } from './placement-bundle.ts';
import { checkScoringRules } from './scoring-rules.ts';
import { checkTagDictionary } from './tag-dictionary.ts';

/**
 * The bundle can be read only after `ok` has been tested. Errors are there in both cases, and
 * empty when it is true.
 */
export type CheckedPlacementBundle =
  | { ok: true; bundle: PlacementBundle; errors: readonly ContentProblem[] }
  | { ok: false; errors: readonly ContentProblem[] };

/** A made-up word of a form, with the place where it stands. */
export interface PlacedWord {
  word: string;
  path: string;
}

type Fields = Record<string, unknown>;

/** Lists every problem of the content at once; never throws. */
export function validatePlacementBundle(value: unknown): CheckedPlacementBundle {
  const validator = new ContentValidator();
  // Gives nothing when the value is no object; that is already noted as a problem, so the checks
  // below can be left out.
  const bundle = validator.obj(value, '$');
  if (bundle) checkBundle(validator, bundle);
  const { errors } = validator;
  if (errors.length > 0) return { ok: false, errors };
  // The cast rests on the empty list of errors alone. A field that no check looks at gets its type
  // here without proof, so a new field of PlacementBundle needs a check as well. The object is the
  // one passed in, not a copy.
  return { ok: true, bundle: value as PlacementBundle, errors };
}

function checkBundle(validator: ContentValidator, bundle: Fields): void {
  // Goes through the texts at every depth, so the checks below needn't look at normalization
  // again.
  checkNfc(validator, bundle, '$');
  checkTexts(validator, bundle, '$', ['bundle_id', 'version', 'locale_context']);
  if (bundle.unicode_normalization !== 'NFC') {
    validator.fail('$.unicode_normalization', 'must be "NFC"');
  }
  const script = validator.obj(bundle.assent_script, '$.assent_script');
  if (script) {
    checkTexts(validator, script, '$.assent_script', [
      'igbo_greeting',
      'en_greeting',
      'prompt_summary',
    ]);
  }
  const rules = checkScoringRules(validator, bundle.scoring_rules, '$.scoring_rules');
  const tagCodes = checkTagDictionary(
    validator,
    bundle.igbo_tag_dictionary,
    '$.igbo_tag_dictionary',
  );

  // Holds unknown values, since a form_id is noted here before it is known to be a valid one.
  const seen = new Set<unknown>();
  const forms = validator.objects(bundle.forms, '$.forms', (form, path) => {
    if (seen.has(form.form_id)) {
      validator.fail(`${path}.form_id`, `duplicate form ${form.form_id}`);
    }
    seen.add(form.form_id);
    // A duplicate form is still checked in full, so its other problems appear in the same pass.
    checkPlacementForm(validator, form, path, tagCodes, rules?.story_time_limit_sec);
  });
  // With FORM_A listed twice, the set holds only FORM_A: the second entry is a duplicate and
  // FORM_B is missing.
  const missing = PLACEMENT_FORMS.filter(id => !seen.has(id));
  // When `forms` is no list, that is the one problem to report; naming the missing forms too would
  // only repeat it.
  if (forms && missing.length > 0) {
    validator.fail('$.forms', `missing forms: ${missing.join(', ')}`);
  }
}

/**
 * The tag codes and the story limit come from outside the form, so a single form can be checked
 * without a whole bundle around it. The limit may be undefined when the rules had none to give.
 */
export function checkPlacementForm(
  validator: ContentValidator,
  form: Fields,
  path: string,
  tagCodes: ReadonlySet<string>,
  storyTimeLimitSec: unknown,
): void {
  validator.oneOf(form.form_id, PLACEMENT_FORMS, `${path}.form_id`);
  validator.str(form.label, `${path}.label`);

  const paragraphPath = `${path}.paragraph`;
  const paragraph = validator.obj(form.paragraph, paragraphPath);
  if (paragraph) {
    const count = checkPassage(validator, paragraph, paragraphPath, tagCodes);
    validator.index(
      paragraph.early_stop_sentence_end_index,
      count,
      `${paragraphPath}.early_stop_sentence_end_index`,
    );
  }

  const storyPath = `${path}.story_orf`;
  const story = validator.obj(form.story_orf, storyPath);
  if (story) {
    const count = checkPassage(validator, story, storyPath, tagCodes);
    const limit = validator.int(story.time_limit_sec, `${storyPath}.time_limit_sec`);
    // A limit that is no integer has its own problem already. A valid one is still reported when
    // the rules gave no usable limit, so a wrong rule shows up at each form, too.
    if (limit !== undefined && limit !== storyTimeLimitSec) {
      validator.fail(
        `${storyPath}.time_limit_sec`,
        'must equal scoring_rules.story_time_limit_sec',
      );
    }
    checkQuestions(validator, story.comprehension_questions, storyPath, count);
  }
  checkWordLists(validator, form, path);
}

function checkQuestions(
  validator: ContentValidator,
  questions: unknown,
  storyPath: string,
  wordCount: number | undefined,
): void {
  // Starts afresh for each story, so two forms may use the same q_id.
  const seen = new Set<string>();
  validator.objects(questions, `${storyPath}.comprehension_questions`, (question, path) => {
    const id = validator.str(question.q_id, `${path}.q_id`);
    if (id !== undefined) {
      if (seen.has(id)) validator.fail(`${path}.q_id`, `duplicate q_id ${id}`);
      seen.add(id);
    }
    validator.oneOf(question.type, ['LITERAL', 'INFERENTIAL'], `${path}.type`);
    // A question can't wait for a word that the story doesn't have: with 32 words the last
    // possible index is 31.
    validator.index(question.unlock_after_word_index, wordCount, `${path}.unlock_after_word_index`);
    checkTexts(validator, question, path, ['en_prompt', 'ig_support_prompt']);
    validator.strings(question.expected_concepts, `${path}.expected_concepts`);
  });
}

/** Gives the number of words, or nothing when the words are no list of texts. */
export function checkPassage(
  validator: ContentValidator,
  passage: Fields,
  path: string,
  tagCodes: ReadonlySet<string>,
): number | undefined {
  // The count comes from the tokens themselves, never from total_words, which is only compared
  // with it.
  const count = validator.strings(passage.tokens, `${path}.tokens`)?.length;
  const total = validator.int(passage.total_words, `${path}.total_words`);
  if (count !== undefined && total !== undefined && total !== count) {
    validator.fail(`${path}.total_words`, `total_words is ${total} but there are ${count} tokens`);
  }
  checkLineBreaks(validator, passage.line_breaks, `${path}.line_breaks`, count);
  validator.objects(passage.igbo_watch_indices, `${path}.igbo_watch_indices`, (watch, at) => {
    validator.index(watch.index, count, `${at}.index`);
    const tag = validator.str(watch.tag_hint, `${at}.tag_hint`);
    // A hint that isn't a text is reported once, and not a second time as an unknown tag.
    if (tag !== undefined && !tagCodes.has(tag)) {
      validator.fail(`${at}.tag_hint`, `tag ${tag} is not in igbo_tag_dictionary`);
    }
    validator.str(watch.note, `${at}.note`);
  });
  // Returned even when total_words disagrees, so that the caller can still check its own
  // positions.
  return count;
}

function checkLineBreaks(
  validator: ContentValidator,
  value: unknown,
  path: string,
  wordCount: number | undefined,
): void {
  const lineBreaks = validator.arr(value, path);
  if (!lineBreaks) return;
  // Lets the first line break be 0, the smallest index.
  let previous = -1;
  lineBreaks.forEach((lineBreak, line) => {
    const index = validator.index(lineBreak, wordCount, `${path}[${line}]`);
    // A wrong index must not become `previous`: after 5 and 99, a correct 10 would otherwise be
    // reported as not increasing.
    if (index === undefined || (wordCount !== undefined && index >= wordCount)) return;
    if (index <= previous) {
      validator.fail(`${path}[${line}]`, 'line_breaks must be strictly increasing');
    }
    previous = index;
  });
  // The last line has to end with the last word. An empty list fails here too, since it has no
  // last item, and so does a list that ends out of range.
  if (wordCount !== undefined && lineBreaks.at(-1) !== wordCount - 1) {
    validator.fail(path, `last line break must be ${wordCount - 1} (tokens − 1)`);
  }
}

/** Gives the made-up words, so that other content can keep clear of them. */
export function checkWordLists(
  validator: ContentValidator,
  form: Fields,
  path: string,
): PlacedWord[] {
  const madeUpWords: PlacedWord[] = [];
  // Checks a word and keeps it with its path; one that isn't a text is reported but not kept.
  const collect = (value: unknown, wordPath: string) => {
    const word = validator.str(value, wordPath);
    if (word !== undefined) madeUpWords.push({ word, path: wordPath });
  };

  const realWords = validator.objects(form.real_words, `${path}.real_words`, (item, at) => {
    checkTexts(validator, item, at, ['word', 'structure', 'target_check']);
  });
  // Counted apart from the check of the items, so a short list and a wrong item in it are both
  // reported.
  validator.count(realWords, 5, `${path}.real_words`);

  const nonwordsPath = `${path}.nonwords`;
  const nonwords = validator.obj(form.nonwords, nonwordsPath);
  if (nonwords) {
    // The practice word is made up as well, so it is returned with the others, but it isn't one of
    // the five items counted below.
    collect(nonwords.practice_item, `${nonwordsPath}.practice_item`);
    const items = validator.objects(nonwords.items, `${nonwordsPath}.items`, (item, at) => {
      collect(item.word, `${at}.word`);
      validator.strings(item.phonemes, `${at}.phonemes`);
    });
    validator.count(items, 5, `${nonwordsPath}.items`);
  }

  const letters = validator.objects(form.letter_sounds, `${path}.letter_sounds`, (letter, at) => {
    checkTexts(validator, letter, at, ['grapheme', 'display_alt', 'target_ipa', 'igbo_trap_type']);
  });
  validator.count(letters, 10, `${path}.letter_sounds`);
  return madeUpWords;
}

export function checkTexts(
  validator: ContentValidator,
  fields: Fields,
  path: string,
  names: readonly string[],
): void {
  // Each text is reported under its own path, so one wrong field doesn't hide the next.
  for (const name of names) validator.str(fields[name], `${path}.${name}`);
}
