/*
 * Checks how marks and answers turn into counts, speeds and ratios. Mark lists are built by
 * replaying an adult's actions through editMark and skipLine, so the expected numbers also depend
 * on how those two change a mark. The speed and comprehension cases pass plain numbers or answers
 * straight in. FORM_A supplies the item lists and the sentence end that the whole-run and
 * early-stop cases need.
 */
import { expect, test } from 'vitest';
import { aPlacementRun, builtInPlacement } from '../../../testing/assessment/placement-runs.ts';
import { formOf } from '../placement/placement-run.ts';
import { editMark, type ItemMark, type MarkAction, skipLine } from './marks.ts';
import {
  assessmentTagCounts,
  type ComprehensionResponse,
  comprehensionScore,
  countMarks,
  dominantResponseLang,
  earlyStopTriggered,
  storyScore,
  wordsCorrectPerMinute,
} from './scoring.ts';

const FORM_A = formOf(builtInPlacement(), 'FORM_A');

/**
 * Actions on one item run in the order given, so a later one works on the mark that an earlier one
 * left: an error and then a tap end as a self-correction.
 */
function marked(...items: [index: number, ...actions: MarkAction[]][]): ItemMark[] {
  let marks: ItemMark[] = [];
  for (const [index, ...actions] of items) {
    for (const action of actions) marks = editMark(marks, 'STORY', index, `word ${index}`, action);
  }
  return marks;
}

test('a skipped line counts as wrong, a self-correction and an accent as right', () => {
  const marks = skipLine(
    marked(
      [0, { kind: 'error', tag: 'E-bd' }, { kind: 'tap' }],
      [1, { kind: 'accent', tag: 'A-th' }],
      [2, { kind: 'hesitation' }],
      [6, { kind: 'error', tag: 'E-ep' }],
    ),
    'STORY',
    [],
    { start: 5, end: 7 },
  );
  // The hesitation on 2 and the skipped items 5 to 7 are wrong: 1 + 3 = 4 of 10. Skipping replaces
  // the error on 6, so its E-ep is not counted.
  const counts = countMarks(marks, 10);
  expect(counts).toMatchObject({
    attempted: 10,
    error_count: 4,
    correct_count: 6,
    self_corrected_count: 1,
    skipped_count: 3,
  });
  expect(counts.tag_counts).toMatchObject({ 'A-th': 1, hesitation_3s: 1, 'E-bd': 0, 'E-ep': 0 });
});

test('errors after the last word read do not count', () => {
  const marks = marked([3, { kind: 'tap' }], [4, { kind: 'error', tag: 'E-cd' }]);
  expect(storyScore(marks, 3, 60)).toMatchObject({
    words_attempted: 4,
    true_errors: 1,
    correct_words: 3,
    cwpm: 3,
    tag_counts: { 'E-cd': 0 },
  });
});

test('the tags of a run are those of all its parts, the story as far as it was read', () => {
  const error: MarkAction = { kind: 'error', tag: 'E-cd' };
  const { subtasks } = aPlacementRun('L3');
  // Word 5 is the last one read, so the story gives one E-cd and the error on 6 is dropped. The
  // real word gives the second.
  const story_orf = {
    ...subtasks.story_orf!,
    last_word_read_index: 5,
    marks: marked([5, error], [6, error]),
  };
  const real_words = { correct_count: 4, early_stop_triggered: false, marks: marked([4, error]) };
  const counts = assessmentTagCounts(FORM_A, { ...subtasks, story_orf, real_words });
  expect(counts['E-cd']).toBe(2);
});

// (20 - 2) * 60 / 45 is exactly 24, 63 * 60 / 33 is about 114.5 and rounds up to 115, and 3 - 5 is
// held at 0.
test.each([
  { words: 37, errors: 0, seconds: 60, cwpm: 37 },
  { words: 20, errors: 2, seconds: 45, cwpm: 24 },
  { words: 63, errors: 0, seconds: 33, cwpm: 115 },
  { words: 3, errors: 5, seconds: 10, cwpm: 0 },
])('$words words with $errors errors in $seconds s are $cwpm a minute', row => {
  expect(wordsCorrectPerMinute(row.words, row.errors, row.seconds)).toBe(row.cwpm);
});

test('a speed needs seconds within the minute and whole counts', () => {
  for (const seconds of [0, 61, Number.NaN]) {
    expect(() => wordsCorrectPerMinute(40, 3, seconds)).toThrow(
      `cwpm: elapsed seconds must be in (0, 60], got ${seconds}`,
    );
  }
  expect(() => wordsCorrectPerMinute(4.5, 3, 10)).toThrow(
    'cwpm: counts must be non-negative integers, got W=4.5 E=3',
  );
});

test('a paragraph may be stopped early only when its whole first sentence is wrong', () => {
  const tap: MarkAction = { kind: 'tap' };
  const wrong = marked([0, tap], [1, tap], [2, tap], [3, tap], [4, tap]);
  // Item 5 ends the first sentence of this form, so five wrong items are not enough. The second
  // tap turns its error into a self-correction, which rules the stop out again.
  const allWrong = editMark(wrong, 'STORY', 5, 'bag.', tap);
  const lastCorrected = editMark(allWrong, 'STORY', 5, 'bag.', tap);
  const results = [wrong, allWrong, lastCorrected].map(marks =>
    earlyStopTriggered(FORM_A, 'PARAGRAPH', marks),
  );
  expect(results).toEqual([false, true, false]);
  // Letters look at the first five items, whatever the sentence; nonwords have no early stop.
  expect(earlyStopTriggered(FORM_A, 'LETTER', wrong)).toBe(true);
  expect(earlyStopTriggered(FORM_A, 'NONWORD', wrong)).toBe(false);
});

function answers(...langs: ComprehensionResponse['response_lang'][]): ComprehensionResponse[] {
  return langs.map((response_lang, i) => ({ q_id: `Q${i}`, is_correct: true, response_lang }));
}

test('no answer is never right, an answer in Igbo is', () => {
  // The helper sets is_correct on all four, so NONE alone costs the point: 3 / 4.
  expect(comprehensionScore(answers('EN', 'IG', 'MIX', 'NONE'))).toEqual({
    activated_question_count: 4,
    correct_count: 3,
    accuracy_ratio: 0.75,
  });
  expect(comprehensionScore([]).accuracy_ratio).toBeNull();
});

test.each([
  [answers('IG', 'IG', 'EN'), 'IG'],
  [answers('IG', 'IG', 'EN', 'EN'), 'MIX'],
  [answers('MIX'), 'MIX'],
  [answers('EN', 'MIX'), 'EN'],
  [answers('NONE'), null],
  [[], null],
])('the language of most right answers (case %#)', (responses, lang) => {
  expect(dominantResponseLang(responses)).toBe(lang);
});
