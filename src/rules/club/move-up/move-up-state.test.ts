import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { aChild } from '../../../testing/club/club.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { SKILL_CHECK_PARTS } from '../../assessment/skill/skill-enums.ts';
import type { PlacementLevel } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import { buildMoveUpGates } from '../../records/growth/move-up-gates.ts';
import { moveUpStateLabel } from './move-up-advice-card.ts';
import { moveUpLines } from './move-up-lines.ts';
import { countingWordCheck, moveUpState } from './move-up-state.ts';
import { withFinishedCheck } from './word-check.ts';

const inF1 = { current_group: 'UGO_A1', group_assigned_at: '2026-01-03T09:00:00.000Z' } as const;
const sent = { active_flags: ['FLAG_PROMOTION_WATCH' as const] };

function placed(day: number, assigned_level: PlacementLevel, fields: Partial<Assessment> = {}) {
  const assessed_on = `2026-01-${day}`;
  const completed_at = `${assessed_on}T10:00:00.000Z`;
  const given = { assessment_id: assessed_on, assessed_on, result: { assigned_level } };
  return { ...aPlacement(given), completed_at, ...fields };
}

/** Of its ten made-up words the child reads this many. */
const wordCheck = (day: number, attempted: number) =>
  aSkillCheck({
    id: `check-${day}`,
    purpose: 'MOVE_UP_CHECK',
    assessed_on: `2026-01-${day}`,
    updated_at: `2026-01-${day}T11:00:00.000Z`,
    parts: { subtest3_blend: { attempted } },
  });

/** The child's first result, from which it has its level. */
const first = aPlacement({ assessment_id: 'first', assessed_on: '2026-01-03' });
const atL2 = placed(10, 'L2');
const passed = wordCheck(17, 9);
const failed = wordCheck(17, 6);

test.each<[string, Assessment[], typeof passed | null, Partial<Student>, string | null]>([
  ['reads too little', [placed(10, 'L1')], passed, {}, null],
  ['has met the mark', [atL2], null, {}, 'RUN_CHECK'],
  ['failed the word check', [atL2], failed, {}, 'ALERT'],
  ['failed it, and was placed again', [atL2, placed(24, 'L2')], failed, {}, 'RUN_CHECK'],
  ['passed it', [atL2], passed, {}, 'SEND'],
  ['was sent to the lead teacher', [atL2], passed, sent, 'SENT'],
  ['waits, and was placed again', [atL2, placed(24, 'L2')], passed, sent, 'SENT'],
  ['waits, and read less', [atL2, placed(24, 'L1')], passed, sent, null],
  ['read less in between', [atL2, placed(24, 'L1'), placed(31, 'L2')], passed, sent, 'RUN_CHECK'],
  [
    'met the mark only after the check',
    [placed(10, 'L1'), placed(24, 'L2')],
    passed,
    {},
    'RUN_CHECK',
  ],
  [
    'passed it for the level below',
    [placed(10, 'L3'), placed(24, 'L3')],
    passed,
    { current_group: 'UGO_A2', group_assigned_at: '2026-01-19T00:00:00.000Z' },
    'RUN_CHECK',
  ],
])('a child who %s', (_, results, check, fields, step) => {
  const assessments = [first, ...results];
  const child = aChild({ ...inF1, ...fields });
  const checks = check ? [check] : [];
  expect(moveUpState(child, assessments, checks).step).toBe(step);
  const line = moveUpLines([child], assessments, checks).get('child-1');
  expect(line?.is_ready).toBe(step === 'SEND' || step === 'SENT');
});

test.each([
  [null, 'CHOOSE_CLASS'],
  [passed, 'CHOOSE_CLASS'],
  [failed, 'ALERT'],
])(
  'a first result above the class asks for another one, unless a word check failed: %#',
  (check, step) => {
    expect(moveUpState(aChild(inF1), [atL2], check ? [check] : []).step).toBe(step);
  },
);

const letters = aSkillCheck({ assessed_on: '2026-01-17', parts: { subtest3_blend: {} } });
const kept = { assigned_level: 'L1', teacher_override_group: 'UGO_A2' } as const;

test.each([
  ['asks for a skill check first', 'UGO_A2', null, {}, 'Skill check suggested', 'GATES'],
  ['then for its class', 'UGO_A2', letters, {}, 'Does the class fit?', 'CLASS'],
  ['in the highest track, too', 'ENYI_C', letters, {}, 'Does the class fit?', 'CLASS'],
  ['until it is kept there', 'UGO_A2', letters, { result: kept }, null, 'GATES'],
] as const)('a result below the class %s', (_, current_group, check, fields, label, kind) => {
  const student = aChild({ ...inF1, current_group });
  const assessments = [aPlacement({ assessed_on: '2026-01-10', ...fields })];
  const diagnostics = check ? [check] : [];
  const state = moveUpState(student, assessments, diagnostics);
  expect(moveUpStateLabel(state)).toBe(label);
  expect(state.step).toBe(kind === 'CLASS' ? 'CHOOSE_CLASS' : null);
  const source = { student, assessments, diagnostics, sessions: [], sounds: null, today: '' };
  expect(buildMoveUpGates(source).kind).toBe(kind);
});

const everyPart = Object.fromEntries(SKILL_CHECK_PARTS.map(part => [part, {}]));
const { subtest5_understand: _, subtest6_grammar: __, ...onPaper } = everyPart;

test.each([
  ['without a gap', everyPart, [], 'PLACE_AGAIN'],
  ['on paper without a gap', onPaper, [], 'PLACE_AGAIN'],
  ['with a gap', { ...everyPart, subtest3_blend: { attempted: 2 } }, [], 'CHOOSE_CLASS'],
  ['without a gap, placed so again that day', everyPart, [placed(17, 'L2')], 'CHOOSE_CLASS'],
  ['without a gap, that then reads as before', everyPart, [placed(17, 'L3')], null],
] as const)(
  'a child that read below Intermediate once, after a skill check %s',
  (_, parts, later, step) => {
    const child = aChild({ ...inF1, current_group: 'ODUM_B' });
    const check = aSkillCheck({ assessed_on: '2026-01-17', parts, track: 'INT' });
    const gap = { ...everyPart, subtest5_understand: { wrong: [0, 1, 2, 3, 4] } };
    const old = { id: 'old', assessed_on: '2026-01-03', track: 'INT' } as const;
    const before = aSkillCheck({ ...old, parts: gap });
    const results = [placed(10, 'L2'), ...later];
    expect(moveUpState(child, results, [before, check]).step).toBe(step);
  },
);

const keptAtL1 = placed(24, 'L1', {
  computed_result: aPlacement({ result: kept }).computed_result,
});

test.each([
  ['placed there again', [placed(24, 'L0')], 'CHOOSE_CLASS'],
  ['placed there a third time', [placed(24, 'L1'), placed(31, 'L0')], 'CHOOSE_CLASS'],
  ['kept there', [keptAtL1], null],
  ['kept there, and reads as it did', [keptAtL1, placed(31, 'L1')], null],
  ['kept there, and reads less', [keptAtL1, placed(31, 'L0')], 'CHOOSE_CLASS'],
] as const)('a child below its class since its first result who is %s', (_, later, step) => {
  const child = aChild({ ...inF1, current_group: 'UGO_A2' });
  // A second result below it needs no skill check to put the class in doubt.
  for (const checks of [[letters], []]) {
    const state = moveUpState(child, [placed(10, 'L0'), ...later], checks);
    expect(state).toMatchObject({ step, needsCloserLook: false });
  }
});

test.each([
  ['and not placed since', [], null, false],
  ['and reads as it did', [placed(24, 'L1')], null, false],
  ['and reads less', [placed(24, 'L0')], null, true],
  ['and reads less again', [placed(24, 'L0'), placed(31, 'L0')], 'CHOOSE_CLASS', false],
] as const)(
  'a child whom the lead teacher moved up in spite of its result, %s',
  (_, later, step, needsCloserLook) => {
    const group_assigned_at = '2026-01-12T00:00:00.000Z';
    const child = aChild({ current_group: 'UGO_A2', group_assigned_at });
    const state = moveUpState(child, [first, placed(10, 'L1'), ...later], []);
    expect(state).toMatchObject({ step, needsCloserLook });
  },
);

test.each([
  ['too little', placed(10, 'L3'), [], [], null, true],
  ['too little, without a gap', placed(10, 'L3'), [], [everyPart], 'PLACE_AGAIN', false],
  ['too little, twice', placed(10, 'L3'), [placed(24, 'L1')], [], 'CHOOSE_CLASS', false],
  ['as it did when the lead teacher moved it', placed(10, 'L1'), [], [], null, false],
] as const)(
  'a child that reads %s on the day of its approval, which counts from Monday',
  (_, before, later, checked, step, needsCloserLook) => {
    const approved = { updated_at: '2026-01-17T09:00:00.000Z', updated_by_device: 'laptop' };
    const child = aChild({
      current_group: 'ODUM_B',
      group_assigned_at: '2026-01-19T00:00:00.000Z',
      last_edits: { earlier: approved, current_group: approved },
    });
    const checks = checked.map(parts => aSkillCheck({ assessed_on: '2026-01-17', parts }));
    const state = moveUpState(child, [before, placed(17, 'L1'), ...later], checks);
    expect(state).toMatchObject({ step, needsCloserLook });
  },
);

test.each([
  ['L2', 'SENT'],
  ['L1', 'RUN_CHECK'],
] as const)(
  'a phone that placed the child again knows of the earlier %s from the list',
  (current_level, step) => {
    const child = withFinishedCheck(aChild({ ...inF1, ...sent }), passed);
    const { last_form_used, active_flags } = child;
    const last_assessed_at = atL2.completed_at;
    const child_before = { current_level, active_flags, last_form_used, last_assessed_at };
    const again = placed(24, 'L2', { child_before });
    expect(moveUpState(child, [again], []).step).toBe(step);
    expect(moveUpState(child, [first, again], []).step).toBe(step);
  },
);

test('a phone counts no check from before the result that made the child ready on the laptop', () => {
  const ready = placed(24, 'L2');
  const listed = { current_level: 'L2', last_assessed_at: ready.completed_at } as const;
  const child = withFinishedCheck(aChild({ ...inF1, ...listed }), passed);
  expect(countingWordCheck(child, [], []).state).not.toBe('PASSED');
  const readLess = { ...child, current_level: 'L1' } as const;
  expect(countingWordCheck(readLess, [placed(10, 'L2')], []).state).not.toBe('PASSED');
  const { active_flags, last_form_used } = child;
  const again = placed(31, 'L2', { child_before: { ...listed, active_flags, last_form_used } });
  expect(moveUpState(child, [again], []).step).toBe('RUN_CHECK');
});

/** As it is stored where only another device has the result of that day before it. */
const readBefore = (current_level: PlacementLevel, last_assessed_on: string) => ({
  child_before: {
    ...{ current_level, active_flags: [], last_form_used: null },
    last_assessed_at: `${last_assessed_on}T10:00:00.000Z`,
  },
});
const inF2 = { current_group: 'UGO_A2', group_assigned_at: '2026-01-26T00:00:00.000Z' } as const;

test.each([
  ['has moved up', inF2, [placed(31, 'L3', readBefore('L3', '2026-01-10'))]],
  [
    'read worse on another device',
    inF1,
    [
      placed(31, 'L2', readBefore('L1', '2026-01-24')),
      placed(10, 'L2', readBefore('L1', '2026-01-03')),
    ],
  ],
])('a phone counts no passed check of a child who %s since', (_, group, results) => {
  const child = withFinishedCheck(aChild(group), passed);
  expect(moveUpState(child, results, []).step).toBe('RUN_CHECK');
});

test('a phone asks for a skill check of a child who reads less than another device heard before the move up', () => {
  const child = aChild({ ...inF2, current_group: 'ODUM_B' });
  const results = [
    placed(31, 'L2', readBefore('L3', '2026-01-24')),
    placed(10, 'L1', readBefore('L1', '2026-01-03')),
  ];
  expect(moveUpState(child, results, []).advice.reasons).toEqual(['BELOW_TRACK']);
});
