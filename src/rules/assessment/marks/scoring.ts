/*
 * Turns an adult's marks and a child's answers into the numbers of an assessment. countMarks is
 * the base: storyScore feeds its error count into the reading speed, and assessmentTagCounts adds
 * up its tag counts over the five parts of a run. Marks are exceptions, so an item without one
 * counts as right, and the caller has to say how many items were attempted. The early-stop
 * functions read marks by position instead, and the comprehension functions work on answers alone.
 * Nothing here changes its input.
 */
import { ERROR_TAGS, type ErrorTag } from '../../model/club-constants.ts';
import type { PlacementForm } from '../placement/placement-bundle.ts';
import type { RunSubtasks } from '../placement/placement-state.ts';
import {
  type ItemMark,
  type LineRange,
  outcomeAt,
  type PlacementSubtask,
  subtaskTokens,
} from './marks.ts';

/**
 * Has a key for each tag, also at zero, so counts can be added without checking for a missing key.
 */
export type TagCounts = Record<ErrorTag, number>;

export interface MarkCounts {
  attempted: number;
  error_count: number;
  correct_count: number;
  self_corrected_count: number;
  skipped_count: number;
  tag_counts: TagCounts;
}

export interface StoryScore {
  words_attempted: number;
  true_errors: number;
  correct_words: number;
  cwpm: number;
  tag_counts: TagCounts;
}

export type ResponseLang = 'EN' | 'IG' | 'MIX' | 'NONE';

export interface ComprehensionResponse {
  q_id: string;
  is_correct: boolean;
  response_lang: ResponseLang;
}

export interface ComprehensionScore {
  activated_question_count: number;
  correct_count: number;
  /** Null when no question was asked. */
  accuracy_ratio: number | null;
}

/**
 * For word and letter lists; a paragraph uses the end of its first sentence instead.
 */
const EARLY_STOP_ITEMS = 5;

const NO_TAGS = Object.fromEntries(ERROR_TAGS.map(tag => [tag, 0])) as TagCounts;

/**
 * Returns a fresh copy because callers count up in place; sharing NO_TAGS would carry counts from
 * one call into the next.
 */
export function emptyTagCounts(): TagCounts {
  return { ...NO_TAGS };
}

/** Counts the first `attempted` items: a skipped line is wrong, a self-correction right. */
export function countMarks(marks: readonly ItemMark[], attempted: number): MarkCounts {
  // Expects at most one mark per item, since a second one for the same index would be counted
  // again. Self-corrected and skipped items add no tags.
  const tag_counts = emptyTagCounts();
  let error_count = 0;
  let self_corrected_count = 0;
  let skipped_count = 0;
  for (const mark of marks) {
    // Indexes start at 0, so with 4 attempted the marks on 0 to 3 count and one on 4 does not.
    if (mark.item_index >= attempted) continue;
    switch (mark.outcome) {
      case 'ERROR':
        error_count++;
        for (const tag of mark.error_tags ?? []) tag_counts[tag]++;
        if (mark.hesitation_3s) tag_counts.hesitation_3s++;
        break;
      case 'SKIPPED_LINE':
        error_count++;
        skipped_count++;
        break;
      case 'SELF_CORRECTED':
        self_corrected_count++;
        break;
      case 'CORRECT':
        // Tags such as an accent are tallied although the item stays right.
        for (const tag of mark.exempt_tags ?? []) tag_counts[tag]++;
    }
  }
  return {
    attempted,
    error_count,
    correct_count: attempted - error_count,
    self_corrected_count,
    skipped_count,
    tag_counts,
  };
}

/** The marking tags of a whole run, the story only as far as the child read. */
export function assessmentTagCounts(form: PlacementForm, subtasks: RunSubtasks): TagCounts {
  const { paragraph, story_orf, real_words, nonwords, letter_sounds } = subtasks;
  // Pairs the marks of a part with its number of items. A story that is missing or has no last
  // word gives -1 + 1 = 0, so nothing of it counts; the other parts use their full length on the
  // form.
  const parts: [readonly ItemMark[] | undefined, number][] = [
    [paragraph?.marks, form.paragraph.tokens.length],
    [story_orf?.marks, (story_orf?.last_word_read_index ?? -1) + 1],
    [real_words?.marks, form.real_words.length],
    [nonwords?.marks, form.nonwords.items.length],
    [letter_sounds?.marks, form.letter_sounds.length],
  ];
  const total = emptyTagCounts();
  for (const [marks, attempted] of parts) {
    const { tag_counts } = countMarks(marks ?? [], attempted);
    for (const tag of ERROR_TAGS) total[tag] += tag_counts[tag];
  }
  return total;
}

/** The first items; when all of them are wrong the adult may stop the part early. */
export function earlyStopWindow(form: PlacementForm, subtask: PlacementSubtask): LineRange | null {
  switch (subtask) {
    case 'PARAGRAPH':
      return { start: 0, end: form.paragraph.early_stop_sentence_end_index };
    case 'REAL_WORD':
    case 'LETTER': {
      const itemCount = subtaskTokens(form, subtask).length;
      // The end is inclusive: 10 items give 0 to 4, 3 items give 0 to 2. An empty list has no
      // window, as otherwise a part without items would count as all wrong.
      return itemCount > 0 ? { start: 0, end: Math.min(EARLY_STOP_ITEMS, itemCount) - 1 } : null;
    }
    case 'STORY':
    case 'NONWORD':
      return null;
  }
}

export function earlyStopTriggered(
  form: PlacementForm,
  subtask: PlacementSubtask,
  marks: readonly ItemMark[],
): boolean {
  // Needs an error on every item of the window; the first item with another outcome settles it.
  // Parts without a window can't be stopped early.
  const window = earlyStopWindow(form, subtask);
  if (!window) return false;
  for (let index = window.start; index <= window.end; index++) {
    if (outcomeAt(marks, index) !== 'ERROR') return false;
  }
  return true;
}

export function wordsCorrectPerMinute(words: number, errors: number, seconds: number): number {
  // Written as a negated range so that NaN fails too; `seconds <= 0 || seconds > 60` would let it
  // through.
  if (!(seconds > 0 && seconds <= 60)) {
    throw new RangeError(`cwpm: elapsed seconds must be in (0, 60], got ${seconds}`);
  }
  if (!isCount(words) || !isCount(errors)) {
    throw new RangeError(`cwpm: counts must be non-negative integers, got W=${words} E=${errors}`);
  }
  // More errors than words give 0, not a negative speed. Rounding comes last: 18 right in 45
  // seconds are 18 * 60 / 45 = 24.
  return Math.round((Math.max(0, words - errors) * 60) / seconds);
}

function isCount(value: number): boolean {
  return Number.isInteger(value) && value >= 0;
}

export function storyScore(
  marks: readonly ItemMark[],
  lastWordIndex: number,
  seconds: number,
): StoryScore {
  // The index starts at 0, so 3 means four words, and -1 means none and a speed of 0. Seconds
  // outside the range make the whole call throw.
  const words_attempted = lastWordIndex + 1;
  const { error_count: true_errors, tag_counts } = countMarks(marks, words_attempted);
  return {
    words_attempted,
    true_errors,
    correct_words: Math.max(0, words_attempted - true_errors),
    cwpm: wordsCorrectPerMinute(words_attempted, true_errors, seconds),
    tag_counts,
  };
}

/** An answer in Igbo or a mix of languages counts like one in English. */
export function isAnswerCorrect(response: ComprehensionResponse): boolean {
  return response.is_correct && response.response_lang !== 'NONE';
}

export function comprehensionScore(
  responses: readonly ComprehensionResponse[],
): ComprehensionScore {
  const activated_question_count = responses.length;
  const correct_count = responses.filter(isAnswerCorrect).length;
  // Null keeps "nothing asked" apart from "nothing right", and avoids 0 / 0.
  return {
    activated_question_count,
    correct_count,
    accuracy_ratio: activated_question_count > 0 ? correct_count / activated_question_count : null,
  };
}

/** The language of most right answers; null when none was right. */
export function dominantResponseLang(
  responses: readonly ComprehensionResponse[],
): 'IG' | 'EN' | 'MIX' | null {
  const correct = responses.filter(isAnswerCorrect);
  if (correct.length === 0) return null;
  const igbo = correct.filter(response => response.response_lang === 'IG').length;
  const english = correct.filter(response => response.response_lang === 'EN').length;
  // Mixed answers don't add to either side: one EN and one MIX give EN. A tie is MIX, also at 0 to
  // 0, when the right answers are all mixed.
  if (igbo === english) return 'MIX';
  return igbo > english ? 'IG' : 'EN';
}
