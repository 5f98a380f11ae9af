/*
 * Defines the assessment columns that describe the course of a placement run, in three groups: the
 * steps on its path, the results of its parts and the counts of its error tags. The step and tag
 * groups are generated from the constant lists of the club model, so they grow with those lists,
 * while the part columns are written out one by one. Both word tables feed the column descriptions
 * and do not affect a cell. The generated groups are computed while the module loads, so the
 * tables have to stand above them.
 */
import type { CsvCell } from '../../../base/csv-text.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { RunSubtasks } from '../../assessment/placement/placement-state.ts';
import {
  ERROR_TAGS,
  type ErrorTag,
  PLACEMENT_RUN_STATES,
  type PlacementStep,
} from '../../model/club-constants.ts';
import { type ColumnOf, column } from './csv-file.ts';

// The columns of assessments.csv that tell how the run went: its steps, parts and marks.

interface Row {
  /**
   * The cells here need nothing but the assessment, so the child is not asked for.
   */
  readonly record: Assessment;
}

/**
 * Keyed by PlacementStep, so a new step without words is a type error instead of an "undefined" in
 * a description.
 */
const STEP_WORDS: Readonly<Record<PlacementStep, string>> = {
  S0: 'assent',
  S1: 'paragraph',
  S2A: 'story (timed reading)',
  S2B: 'comprehension questions',
  S3A: 'real words',
  S3B: 'made-up words',
  S4: 'letter sounds',
  S5: 'result',
  ABORT_NO_PENALTY: 'stopped with no penalty (no assent)',
};

/**
 * The wording tells the reader which marks cost the child something: the three A- tags are counted
 * correct, the four E- tags are errors, and the hesitation tag is described as a wait, not as an
 * error.
 */
const TAG_WORDS: Readonly<Record<ErrorTag, string>> = {
  'A-th': 'accent, /θ ð/ said as [t d] (counted correct)',
  'A-vw': 'accent, vowel length or diphthong variant (counted correct)',
  'A-vf': 'accent, f/v dialect variant (counted correct)',
  'E-cd': 'error, last consonant dropped',
  'E-ep': 'error, extra vowel added that breaks the word',
  'E-bd': 'error, letter mix-up (b/d, gh) or guessing',
  'E-nm': 'error, letter name given or sounds not blended',
  hesitation_3s: 'waited 3 seconds or more',
};

/**
 * TRUE depends on the step being somewhere on the path, not on its position or on how often it
 * occurs. A step such as S3A gives the column reached_S3A, explained with the words "real words".
 */
export const REACHED_COLUMNS = PLACEMENT_RUN_STATES.map(step =>
  column<Row>(
    `reached_${step}`,
    ({ record }) => record.path.includes(step),
    `TRUE if the assessment reached ${step} (${STEP_WORDS[step]}).`,
  ),
);

/**
 * A part that the run never came to may be absent, and the optional chaining then gives undefined,
 * not 0 or false. This keeps "not done" apart from "done, none correct": a child with 0 letter
 * sounds right has 0 in letters_correct, one without that part has no value.
 */
export const PART_COLUMNS = [
  partColumn(
    'paragraph_attempted',
    parts => parts.paragraph?.attempted,
    'TRUE if the paragraph was read.',
  ),
  partColumn(
    'paragraph_true_errors',
    parts => parts.paragraph?.true_errors,
    'Paragraph: real errors (accent marks not counted).',
  ),
  partColumn(
    'paragraph_fluent',
    parts => parts.paragraph?.fluent_sentence_reading,
    'Paragraph: read as sentences, not word by word.',
  ),
  partColumn(
    'paragraph_halting',
    parts => parts.paragraph?.halting,
    'Paragraph: the assessor ticked “word by word, with pauses”.',
  ),
  partColumn(
    'paragraph_early_stop',
    parts => parts.paragraph?.early_stop_triggered,
    'Paragraph: stopped early after too many errors in the first sentence.',
  ),
  partColumn(
    'story_attempted',
    parts => parts.story_orf?.attempted,
    'TRUE if the timed story was read.',
  ),
  partColumn(
    'story_seconds',
    parts => parts.story_orf?.elapsed_seconds,
    'Story: seconds used (60 at most).',
  ),
  partColumn(
    'story_correct_words',
    parts => parts.story_orf?.correct_words,
    'Story: words read correctly.',
  ),
  partColumn('story_true_errors', parts => parts.story_orf?.true_errors, 'Story: real errors.'),
  partColumn('story_cwpm', parts => parts.story_orf?.cwpm, 'Story: correct words per minute.'),
  partColumn(
    'story_fluent',
    parts => parts.story_orf?.fluent,
    'Story: the assessor chose “Fluent (reads in phrases)”, whatever the speed and the errors.',
  ),
  partColumn(
    'comp_questions',
    parts => parts.comprehension?.activated_question_count,
    'Comprehension: questions asked.',
  ),
  partColumn(
    'comp_correct',
    parts => parts.comprehension?.correct_count,
    'Comprehension: questions answered correctly (in any language).',
  ),
  partColumn(
    'comp_ratio',
    parts => parts.comprehension?.accuracy_ratio,
    'Comprehension: correct ÷ asked (empty if none asked).',
  ),
  partColumn(
    'real_words_correct',
    parts => parts.real_words?.correct_count,
    'Real words read correctly, 0–5.',
  ),
  partColumn(
    'real_words_early_stop',
    parts => parts.real_words?.early_stop_triggered,
    'Real words: stopped early.',
  ),
  partColumn(
    'nonwords_correct',
    parts => parts.nonwords?.correct_count,
    'Made-up words read correctly, 0–5.',
  ),
  partColumn(
    'letters_correct',
    parts => parts.letter_sounds?.correct_count,
    'Letter sounds correct, 0–10.',
  ),
  partColumn(
    'letters_name_prompt',
    parts => parts.letter_sounds?.letter_name_prompt_used,
    'Letter sounds: the assessor gave the letter-name prompt.',
  ),
  partColumn(
    'letters_early_stop',
    parts => parts.letter_sounds?.early_stop_triggered,
    'Letter sounds: stopped early.',
  ),
];

/**
 * The tag goes unchanged into the column name, as in tag_E-cd, so renaming a tag also renames its
 * column.
 */
export const TAG_COLUMNS = ERROR_TAGS.map(tag =>
  column<Row>(
    `tag_${tag}`,
    ({ record }) => record.tag_counts[tag],
    `How many times: ${TAG_WORDS[tag]}.`,
  ),
);

/**
 * Narrows a row to the subtasks of its record, so that the cell functions above deal with the
 * parts alone. As a function declaration it is hoisted, which lets PART_COLUMNS call it further
 * up; a const arrow function in this place would fail at load.
 */
function partColumn(
  name: string,
  cell: (parts: RunSubtasks) => CsvCell,
  meaning: string,
): ColumnOf<Row> {
  return column(name, ({ record }) => cell(record.subtasks), meaning);
}
