/*
 * Follows a child through the steps of a move up: not ready, check to be run, check failed, ready
 * to send, and sent. Each case builds a child, placements on chosen days of January 2026 and skill
 * checks, and reads the combined state. The order of the dates decides most outcomes, since a
 * check counts only for the placement it follows. Further cases cover the hint for a closer look
 * and a device that lacks the newest result.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { aChild } from '../../../testing/club/club.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import type { PlacementLevel } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import { moveUpAdviceCard, moveUpStateLabel } from './move-up-advice-card.ts';
import { moveUpState } from './move-up-state.ts';

/**
 * The group is set on 3 January, before every placement used below, so none of them counts as
 * settled by it.
 */
const inF1 = { current_group: 'UGO_A1', group_assigned_at: '2026-01-03T09:00:00.000Z' } as const;
const sent = { active_flags: ['FLAG_PROMOTION_WATCH' as const] };

/**
 * The day goes into the date unpadded, so it must have two digits: placed(10) gives 2026-01-10,
 * which also serves as the id.
 */
function placed(day: number, assigned_level: PlacementLevel): Assessment {
  const assessed_on = `2026-01-${day}`;
  const given = { assessment_id: assessed_on, assessed_on, result: { assigned_level } };
  // The completion time follows the chosen day as well, because it is compared with the time of
  // the group and of the last reading.
  return { ...aPlacement(given), completed_at: `${assessed_on}T10:00:00.000Z` };
}

/** Of its ten made-up words the child reads this many. */
const wordCheck = (attempted: number) =>
  aSkillCheck({
    purpose: 'MOVE_UP_CHECK',
    assessed_on: '2026-01-17',
    parts: { subtest3_blend: { attempted } },
  });
/**
 * Nine of ten is 90% and six of ten is 60%, so these cases hold only while the pass mark lies
 * above 60 and no higher than 90.
 */
const [passed, failed] = [wordCheck(9), wordCheck(6)];
/**
 * Has made-up words too, but without the move-up purpose it doesn't stand in for the word check.
 */
const wholeCheck = aSkillCheck({ assessed_on: '2026-01-17', parts: { subtest3_blend: {} } });

// The columns are the title, placements, check, changed child fields and expected step. In the
// case placed again, the check of 17 January follows the placement of the 10th but precedes that
// of the 24th, so it has to be run anew.
test.each<[string, Assessment[], SkillCheck | null, Partial<Student>, string | null]>([
  ['reads too little', [placed(10, 'L1')], passed, {}, null],
  ['has met the mark', [placed(10, 'L2')], null, {}, 'RUN_CHECK'],
  ['read made-up words in a whole skill check', [placed(10, 'L2')], wholeCheck, {}, 'RUN_CHECK'],
  ['failed the word check', [placed(10, 'L2')], failed, {}, 'ALERT'],
  ['passed it', [placed(10, 'L2')], passed, {}, 'SEND'],
  [
    'passed it, and was placed again',
    [placed(10, 'L2'), placed(24, 'L2')],
    passed,
    {},
    'RUN_CHECK',
  ],
  ['was sent to the lead teacher', [placed(10, 'L2')], passed, sent, 'SENT'],
])('a child who %s', (_, assessments, check, fields, step) => {
  const child = aChild({ ...inF1, ...fields });
  expect(moveUpState(child, assessments, check ? [check] : []).step).toBe(step);
});

// Only a whole skill check after the placement of 10 January ends the hint. The one of 3 January
// is too early, the word check alone is of the wrong kind, and a time on the child itself stands
// in for a check whose record isn't on this device.
test.each<[string, SkillCheck[], Partial<Student>, boolean]>([
  ['nothing since', [], {}, true],
  ['the made-up word check alone', [passed], {}, true],
  ['an earlier skill check', [{ ...wholeCheck, assessed_on: '2026-01-03' }], {}, true],
  ['a skill check', [wholeCheck], {}, false],
  ['one on another device', [], { skill_checked_at: '2026-01-17T10:00:00.000Z' }, false],
])(
  'a child who reads too little for its class needs a closer look until a skill check: %s',
  (_, checks, fields, needsCloserLook) => {
    // The group is overridden after the shared fields, which puts an L1 reader in UGO_A2, above
    // what the result supports.
    const child = aChild({ ...inF1, current_group: 'UGO_A2', ...fields });
    const state = moveUpState(child, [placed(10, 'L1')], checks);
    expect(state).toMatchObject({ needsCloserLook, step: null });
    const label = needsCloserLook ? 'Skill check suggested' : 'Skill check done';
    expect(moveUpStateLabel(state)).toBe(label);
  },
);

test('a device that lacks the newest result gives no advice, and says where to look', () => {
  // The child record says it was read with on 24 January, later than either list of known results
  // in the loop can show.
  const child = aChild({ ...inF1, last_assessed_at: '2026-01-24T10:00:00.000Z' });
  for (const known of [[], [placed(10, 'L2')]]) {
    const state = moveUpState(child, known, [passed]);
    // An older result isn't used as a substitute: the state has no basis, and the passed check
    // leads to no step.
    expect(state).toMatchObject({ basis: undefined, step: null, needsCloserLook: false });
    expect(moveUpAdviceCard(state).detail).toMatch(/^The result is on another device/);
  }
  // Once the result of the 24th is there, the advice works again and asks for a check.
  expect(moveUpState(child, [placed(24, 'L2')], []).step).toBe('RUN_CHECK');
});
