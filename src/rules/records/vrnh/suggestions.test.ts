/*
 * Checks two steps that follow each other: which assessment a form rests on, and what that
 * assessment then suggests for the items. The tests of suggestions go through `suggested`, which
 * runs the whole prefill and reduces one item to its option's place and its basis, so most tables
 * hold plain numbers. The tests of the source build small histories of dated assessments and
 * compare ids, which mostly contain the date.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aBigAssessment } from '../../../testing/assessment/big-assessments.ts';
import { aVrnhForm } from '../../../testing/assessment/vrnh-forms.ts';
import { aChild } from '../../../testing/club/club.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { PlacementResult } from '../../assessment/placement/placement-result.ts';
import type { RunSubtasks } from '../../assessment/placement/placement-state.ts';
import type { RealResult } from '../../club/move-up/move-up-advice.ts';
import { PLACEMENT_LEVELS, type Wave } from '../../model/club-constants.ts';
import type { VrnhFormType } from '../../model/vrnh-form-record.ts';
import { vrnhItem } from './form-layout.ts';
import { sourceDescription, vrnhSourceAssessment } from './source-assessment.ts';
import { type QuestionTypes, vrnhPrefill } from './suggestions.ts';

/**
 * Two known question ids. An id that is not in this map, such as `unknown` below, has no type and
 * counts neither as fact nor as inference.
 */
const TYPES: QuestionTypes = new Map([
  ['fact', 'LITERAL'],
  ['why', 'INFERENTIAL'],
]);

/** The suggestion for an item as the place of its option and its basis. */
function suggested(no: number, subtasks: object, result: Partial<PlacementResult> = {}) {
  // The subtasks are passed as a bare object and cast, so a table row needs to hold just the
  // fields that its rule reads.
  const source = aPlacement({ subtasks: subtasks as RunSubtasks, result }) as RealResult;
  const suggestion = vrnhPrefill(aChild(), 'INITIAL', '', '', source, TYPES).suggestions[no];
  // Without a suggestion the result is an empty array, so the option read from it is undefined. An
  // option missing from the item would show up as -1.
  return suggestion ? [vrnhItem(no)!.options.indexOf(suggestion.value), suggestion.basis] : [];
}

// The place in each list is the number of right answers. For letter sounds, 0 to 3 right give
// option 2, 4 to 7 give option 1, and 8 to 10 give option 0.
test.each([
  [7, 'letter_sounds', [2, 2, 2, 2, 1, 1, 1, 1, 0, 0, 0], 'Letter sounds: 3 of 10 right'],
  [8, 'nonwords', [3, 2, 2, 1, 0, 0], 'Made-up words: 3 of 5 right'],
])('item %i follows the count of %s', (no, subtask, options, basis) => {
  // The listed option is ignored here and its index becomes the count, so a longer list tests more
  // counts.
  const found = options.map((_, correct_count) => suggested(no, { [subtask]: { correct_count } }));
  expect(found.map(([option]) => option)).toEqual(options);
  expect(found[3]![1]).toBe(basis);
});

/**
 * Marks "no suggestion" in the tables below and keeps their columns in line.
 */
const _ = undefined;

// The columns are the levels in the order of `PLACEMENT_LEVELS`, L0 to L4. Item 7 gets its best
// option from L2 up and item 8 from L3 up; below that they stay empty. Item 11 has a gap at L2,
// and item 21 has a value at L3 alone, because the profile is P0 throughout.
test.each([
  [7, [_, _, 0, 0, 0], 'Letter sounds not tested (read words instead); Level L3 · Paragraph'],
  [8, [_, _, _, 0, 0], 'Made-up words not tested (read the paragraph); Level L3 · Paragraph'],
  [11, [3, 3, _, 1, 2], 'Level L3 · Paragraph'],
  [21, [_, _, _, 5, _], 'Profile P0 · On track; Level L3 · Paragraph'],
  [22, [0, 1, 2, 4, 5], 'Level L3 · Paragraph'],
])('without its subtask item %i follows the level', (no, options, basis) => {
  const found = PLACEMENT_LEVELS.map(assigned_level => suggested(no, {}, { assigned_level }));
  expect(found.map(([option]) => option)).toEqual(options);
  expect(found[3]![1]).toBe(basis);
});

// L4 would be high enough for both items if this were a placement, so it is the round on the
// result that keeps them empty. Item 11 still follows the level.
test('a big assessment suggests no answer on letter sounds and made-up words', () => {
  const source = aBigAssessment('L4') as RealResult;
  const { suggestions } = vrnhPrefill(aChild(), 'INITIAL', '', '', source, TYPES);
  expect([7, 8, 11].map(no => no in suggestions)).toEqual([false, false, true]);
});

// The level is L3 on purpose: there a child on track gets option 5, so these rows also show that
// another profile is not overruled by the level. P5 has no entry in the table and gives nothing.
test.each([
  ['P1_PHONEME_GAP', 1],
  ['P2_ROTE_MEMORIZER', 2],
  ['P3_SYLLABLE_TRANSFER', 3],
  ['P4_DECODE_NO_COMP', 6],
  ['P5_COMP_L2_OUTPUT_GAP', _],
] as const)('the profile %s names the skill to support', (diagnostic_persona, option) => {
  expect(suggested(21, {}, { diagnostic_persona, assigned_level: 'L3' })[0]).toBe(option);
});

const paragraph = {
  attempted: true,
  true_errors: 0,
  fluent_sentence_reading: true,
  halting: false,
};
const story = (true_errors: number, fluent: boolean) => ({ attempted: true, true_errors, fluent });

// The story replaces the paragraph once it was attempted. Three errors are still accurate and four
// are not, however fluent. A halting paragraph is not fluent even with `fluent_sentence_reading`
// set, and an early stop outweighs a story without errors.
test.each([
  [{}, []],
  [{ paragraph, story_orf: story(3, true) }, [0, 'Story: 3 errors, fluent']],
  [{ paragraph, story_orf: story(4, true) }, [2, 'Story: 4 errors, fluent']],
  [{ paragraph, story_orf: story(1, false) }, [1, 'Story: 1 error, not fluent']],
  [{ paragraph: { ...paragraph, halting: true } }, [1, 'Paragraph: 0 errors, not fluent']],
  [
    { paragraph: { ...paragraph, early_stop_triggered: true }, story_orf: story(0, true) },
    [4, 'Paragraph: stopped early (first sentence all wrong)'],
  ],
])('reading aloud (%#)', (subtasks, suggestion) => {
  expect(suggested(12, subtasks)).toEqual(suggestion);
});

// The rows sit on the limits: 2 of 5 is exactly 40% and no longer a struggle, 3 of 5 is exactly
// 60% and enough with an inference question. One fact and one inference question right, at 40%,
// fall between the rules and give nothing, as do two right answers of unknown type.
test.each([
  [0, [], [4, 'No story questions were asked']],
  [5, ['fact'], [3, 'Questions: 1 of 5 right (20%), fact questions only']],
  [5, ['fact', 'fact'], [1, 'Questions: 2 of 5 right (40%), fact questions only']],
  [5, ['fact', 'why'], []],
  [
    5,
    ['fact', 'fact', 'why'],
    [0, 'Questions: 3 of 5 right (60%), including an inference question'],
  ],
  [2, ['unknown', 'unknown'], []],
])('of %i questions %j are right', (activated_question_count, right, suggestion) => {
  // The last two answers must not count as an inference question: one is wrong, the other is
  // marked right but has no response language. If either counted, the rows with "fact questions
  // only" would fail.
  const responses = [
    ...right.map(q_id => ({ q_id, is_correct: true, response_lang: 'EN' })),
    { q_id: 'why', is_correct: false, response_lang: 'EN' },
    { q_id: 'why', is_correct: true, response_lang: 'NONE' },
  ];
  const comprehension = { activated_question_count, correct_count: right.length, responses };
  expect(suggested(15, { comprehension })).toEqual(suggestion);
});

/**
 * The id is the date unless `fields` gives another, so an expected id reads as a day.
 */
const placed = (assessed_on: string, fields: Partial<Assessment> = {}) =>
  aPlacement({ assessment_id: assessed_on, assessed_on, ...fields } as Parameters<
    typeof aPlacement
  >[0]);
const sourceOf = (...assessments: Assessment[]) =>
  vrnhSourceAssessment(assessments, 'child-1', 'INITIAL', '2026-03-14');

// The placement of 13 March is one day from the form's date, yet the baseline of January wins
// because it belongs to the time point. With a midline alone the initial form falls back on the
// nearest result: 11 and 17 March are both three days away, and the later is taken. On the same
// day `completed_at` decides, and null sorts as the earliest.
test('a form rests on the big assessment of its round, else on the nearest result', () => {
  const baseline = sourceOf(placed('2026-03-13'), aBigAssessment('L2'))!;
  expect(sourceDescription(baseline)).toBe(
    'Baseline big assessment · 17 Jan 2026 · L2 · Words · app',
  );
  const around = [aBigAssessment('L2', 'MIDLINE'), placed('2026-03-11'), placed('2026-03-17')];
  expect(sourceOf(...around)?.assessment_id).toBe('2026-03-17');
  const later = placed('2026-03-17', {
    assessment_id: 'later',
    completed_at: '2026-03-17T12:00:00Z',
  });
  expect(sourceOf(...around, later, placed('2026-03-17', { completed_at: null }))).toBe(later);
});

test('the round is that of the form’s own date, unless another form rests on it', () => {
  const round = (wave: Wave, assessed_on: string) =>
    aBigAssessment('L1', wave, {
      assessment_id: `${wave} ${assessed_on}`,
      assessed_on,
      completed_at: `${assessed_on}T10:00:00.000Z`,
    });
  const held = [
    round('BASELINE', '2026-01-10'),
    round('BASELINE', '2026-01-17'),
    round('MIDLINE', '2026-03-28'),
    placed('2026-05-02'),
    round('ENDLINE', '2026-06-20'),
    round('BASELINE', '2026-06-27'),
  ];
  // `usedId` makes another form rest on that assessment; `since` drops what was held before the
  // child joined, and its default, the empty string, drops nothing.
  const idOf = (type: VrnhFormType, date: string, usedId?: string, since = '') => {
    const forms = usedId ? [aVrnhForm({ source_assessment_id: usedId })] : [];
    const own = held.filter(({ assessed_on }) => assessed_on >= since);
    return vrnhSourceAssessment(own, 'child-1', type, date, forms)?.assessment_id;
  };
  // The run of 10 January is nearest, but its repeat a week later stands for the same round. In
  // July the baseline of the next cycle is nearer and is not mixed with January's.
  expect(idOf('INITIAL', '2026-01-10')).toBe('BASELINE 2026-01-17');
  expect(idOf('INITIAL', '2026-07-04')).toBe('BASELINE 2026-06-27');
  // Who joined between two rounds, and whose first form is filled in after the second.
  expect(idOf('INITIAL', '2026-05-02', undefined, '2026-05-02')).toBe('2026-05-02');
  // Who joined in the middle round was first tested in it.
  expect(idOf('PROGRESS', '2026-06-20')).toBe('MIDLINE 2026-03-28');
  // With its midline taken, the form falls back on the nearest result of any kind, here the
  // endline of the same day.
  expect(idOf('PROGRESS', '2026-06-20', 'MIDLINE 2026-03-28')).toBe('ENDLINE 2026-06-20');
});

// All three have the form's own date, so distance can't be what rules them out.
test('scoring practice, an unfinished run and another child are no source', () => {
  const others = [
    { is_irr_practice: true },
    { status: 'ABANDONED' as const },
    { student_id: 'obi' },
  ];
  expect(sourceOf(...others.map(fields => placed('2026-03-14', fields)))).toBeNull();
});
