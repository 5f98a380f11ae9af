/*
 * Checks the wording and the lists that adults see around a skill check: result summaries,
 * overview rows, wrong items, askable questions, printed cards and the advice on a move-up. Most
 * cases build a finished or half-finished check with aSkillCheck from a few marks per part, and
 * then pass it with one shared form to the view under test. The expected texts therefore depend on
 * the content of Form A as well as on the code. The last table needs no check and feeds the advice
 * card with hand-made states.
 */
import { expect, test } from 'vitest';
import { skillCheckBank } from '../../../content/assessment/skill-check-bank.ts';
import {
  aSkillCheck,
  type PartMarks,
  runSkillCheck,
} from '../../../testing/assessment/skill-checks.ts';
import type { MoveUpAdvice } from '../../club/move-up/move-up-advice.ts';
import { moveUpAdviceCard } from '../../club/move-up/move-up-advice-card.ts';
import type { MoveUpCheck } from '../../club/move-up/move-up-check.ts';
import type { MoveUpState } from '../../club/move-up/move-up-state.ts';
import { partResult } from './part-results.ts';
import { partTextRows } from './part-rows.ts';
import { skillCardHint, skillCards, skillCardTitle } from './skill-cards.ts';
import { skillCheckFormOf } from './skill-check-bank.ts';
import type { SkillCheckPart } from './skill-enums.ts';
import {
  askableQuestions,
  partResultSummary,
  skillCheckOverview,
  wrongItems,
} from './skill-views.ts';

const FORM = skillCheckFormOf(skillCheckBank, 'A');

test.each<[SkillCheckPart, PartMarks, string]>([
  ['subtest1_letters', { attempted: 24 }, '24/min'],
  ['subtest2_sounds', { wrong: [8, 12, 14, 19], seconds: 62 }, '20.3/min (v, th, ng)'],
  ['subtest3_blend', { wrong: [5, 6] }, '80% made-up'],
  ['subtest3_blend', { wrong: [2, 3, 4], attempted: 5 }, '0% made-up'],
  ['4A', { wrong: [1] }, '11/12'],
  ['4B', { wrong: [1], attempted: 40 }, '39 wcpm · 98%'],
  ['subtest5_understand', { wrong: [1, 5] }, '4/5'],
  ['subtest2_sounds', { early_stop: true }, 'Stopped early'],
])('the result of %s with %j reads %s', (part, marks, text) => {
  const { subtests } = aSkillCheck({ parts: { [part]: marks } });
  // The assertion with `!` holds because each row gives marks for the very part that it asks
  // about.
  expect(partResultSummary(FORM, part, partResult(subtests, part)!)).toBe(text);
});

// Before a move-up, indexes 0 and 1 are already made-up words, so two wrong leave 8 of 10. In an
// ordinary check they would be real words and would not change this percentage.
test('the made-up words before a move-up tell their time', () => {
  const { subtests } = aSkillCheck({
    purpose: 'MOVE_UP_CHECK',
    parts: { subtest3_blend: { wrong: [0, 1], seconds: 30 } },
  });
  expect(partResultSummary(FORM, 'subtest3_blend', subtests.subtest3_blend!)).toBe(
    '80% made-up · 30 s',
  );
});

test('reading has one row with its two halves', () => {
  const check = aSkillCheck({ parts: { '4A': {} } });
  // The row takes MASTERED from 4A although 4B is still to do: a half without a status does not
  // hold the row back.
  const row = skillCheckOverview(FORM, check, 'B2').find(({ id }) => id === 'subtest4_read');
  expect(row).toEqual({
    id: 'subtest4_read',
    label: '4A Words | 4B Para',
    planned: true,
    halves: [
      { part: '4A', state: 'DONE', status: 'MASTERED', summary: '12/12' },
      { part: '4B', state: 'TODO', status: null, summary: 'Not started' },
    ],
    status: 'MASTERED',
    gap: false,
  });
});

test('wrong items carry what the child saw, and the adult’s note', () => {
  // The wrong answer in subtest5_understand is there to show that it yields no item. The other two
  // do, in the order of the parts.
  const check = aSkillCheck({
    parts: {
      '4A': { wrong: [2] },
      subtest5_understand: { wrong: [0] },
      subtest6_grammar: { wrong: [1] },
    },
  });
  // The note names only the subtest, which covers both 4A and 4B. The expected item shows the note
  // with its part filled in as 4A.
  const misread = { subtest: 'subtest4_read', item_index: 2, read_as: 'sop' } as const;
  const noted = runSkillCheck(check, [{ type: 'ADD_MISREAD', misread }]);
  // The second item has no note and carries null, so a reader of the list can tell an item without
  // a note from one with it.
  expect(wrongItems(FORM, noted)).toEqual([
    {
      subtest: 'subtest4_read',
      part: '4A',
      item_index: 2,
      text: 'shop',
      misread: { ...misread, part: '4A' },
    },
    {
      subtest: 'subtest6_grammar',
      part: 'subtest6_grammar',
      item_index: 1,
      text: 'Obi runs to the gate.',
      misread: null,
    },
  ]);
});

// Fifteen words attempted make index 14 the last one read, which is the end of the sentence that
// answers question 1. One word fewer leaves that sentence unfinished and the question drops out.
// Without a result for 4B, or after an early stop, all five questions remain.
test.each<[string, PartMarks | undefined, number[]]>([
  ['up to the end of the second sentence', { attempted: 15 }, [0, 1]],
  ['up to the word before it', { attempted: 14 }, [0]],
  ['not at all', undefined, [0, 1, 2, 3, 4]],
  ['and was stopped early', { early_stop: true }, [0, 1, 2, 3, 4]],
])('a child who read the passage %s can be asked questions %j', (_, marks, questions) => {
  const check = aSkillCheck({ parts: marks ? { '4B': marks } : {} });
  expect(askableQuestions(FORM, check)).toEqual(questions);
});

// Seven cards come from six parts: the eleven grammar items are split over two cards of six and
// five, and subtest5_understand has none because nothing of it is shown on a card.
test('a form has seven cards, with the rows that the adult marks', () => {
  const cards = skillCards(FORM);
  expect(cards.map(skillCardTitle)).toEqual(
    [
      '1. Letters',
      '2. Sounds',
      '3. Blend',
      '4A Words',
      '4B Passage',
      '6. Grammar 1–6',
      '6. Grammar 7–11',
    ].map(label => `Skill check · Form A · ${label}`),
  );
  expect(cards.map(({ lines }) => lines.length)).toEqual([6, 5, 3, 3, 6, 6, 5]);
  // nonwords_from counts rows from 0, so 1 is the second row. The hint for a move-up check says
  // "start at row 2" for the same place.
  expect(cards[2]).toMatchObject({ nonwords_from: 1 });
  expect(cards[6]).toMatchObject({ piece: 2, pieces: 2, numbers: [7, 8, 9, 10, 11] });
  // The rows for a move-up check start directly with a made-up word, without the row of real words
  // that the card has.
  expect(partTextRows(FORM, 'subtest3_blend', 'MOVE_UP_CHECK')[0]?.[0]).toBe('zab');
});

// The hint is null for a part without a card, and it joins both labels when a part has two.
test.each([
  ['4A', 'ON_DEMAND', 'Card: Form A · 4A Words'],
  ['subtest5_understand', 'ON_DEMAND', null],
  ['subtest6_grammar', 'ON_DEMAND', 'Cards: Form A · 6. Grammar 1–6 and 6. Grammar 7–11'],
  ['subtest3_blend', 'ON_DEMAND', 'Card: Form A · 3. Blend'],
  [
    'subtest3_blend',
    'MOVE_UP_CHECK',
    'Card: Form A · 3. Blend, made-up words only (start at row 2)',
  ],
] as const)('for %s in a check %s the adult takes: %s', (part, purpose, hint) => {
  expect(skillCardHint(FORM, part, purpose)).toBe(hint);
});

const READY = { state: 'READY_TO_MOVE_UP', reasons: [], track: 'B1', to_track: 'B2' } as const;
/**
 * Cut down to the fields that the cases vary, so a row need not build complete advice or a
 * complete check.
 */
type Advice = Pick<MoveUpAdvice, 'state' | 'reasons' | 'track' | 'to_track'>;
type CheckState = Pick<MoveUpCheck, 'state' | 'pct'>;
const NO_CHECK: CheckState = { state: 'NEEDS_CHECK', pct: null };

// The first two rows have the same advice and differ only in the check: 64 is under the pass mark
// of 70 and leads to a rerun, 80 is over it and leads to approval. The other rows have no action;
// there the reason, or its absence, picks the detail.
test.each<[Advice, CheckState, string, string, string | null]>([
  [
    { ...READY, reasons: [] },
    { state: 'MEMORISATION_ALERT', pct: 64 },
    'Ready → Fundamental 2?',
    'Possible memorisation alert: made-up words 64% (under 70%). Hold the move-up and practise blending.',
    'RERUN_CHECK',
  ],
  [
    { ...READY, reasons: [] },
    { state: 'PASSED', pct: 80 },
    'Ready → Fundamental 2?',
    'Made-up words 80% (pass is 70%). Ready for lead teacher approval.',
    'APPROVAL',
  ],
  [
    { state: 'FLAG_FOR_DIAGNOSTIC', reasons: ['BELOW_TRACK'], track: 'INT', to_track: null },
    NO_CHECK,
    'Skill check suggested',
    'The placement is below this track. Run a skill check below.',
    null,
  ],
  [
    { state: 'FLAG_FOR_DIAGNOSTIC', reasons: ['NO_PROGRESS'], track: 'ADV', to_track: null },
    NO_CHECK,
    'Skill check suggested',
    'No progress on this track in 4 weeks. Run a skill check below.',
    null,
  ],
  [
    { state: 'STAY', reasons: ['TOP_TRACK'], track: 'ADV', to_track: null },
    NO_CHECK,
    'Stay',
    'Already in the top track.',
    null,
  ],
  [
    { state: 'STAY', reasons: [], track: 'B1', to_track: null },
    NO_CHECK,
    'Stay',
    'Not at the move-up mark for Fundamental 1 yet.',
    null,
  ],
])('the adults read about a child: %j, %j', (advice, check, headline, detail, action) => {
  // The cast is needed because the state holds only the picked fields. needsCloserLook is derived
  // from the advice, so the two cannot contradict each other within a row.
  const state = { advice, check, needsCloserLook: advice.state === 'FLAG_FOR_DIAGNOSTIC' };
  expect(moveUpAdviceCard(state as MoveUpState)).toEqual({
    state: advice.state,
    headline,
    detail,
    action,
  });
});
