/*
 * Checks when a child flagged for a closer look still needs one, depending on the reason, on what
 * a later skill check covered and on when it took place. Most tests write the advice by hand to
 * fix its reason; the last one takes it from moveUpAdvice.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { aChild } from '../../../testing/club/club.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { Subtest } from '../../assessment/skill/skill-enums.ts';
import { buildPractiseNext } from '../../records/growth/practise-next.ts';
import { needsCloserLook } from './closer-look.ts';
import { type MoveUpReason, moveUpAdvice } from './move-up-advice.ts';

const AT = '2026-01-24T10:00:00.000Z';

/**
 * The id ties the advice to the placement it was drawn from.
 */
const closerLookAt = ({ assessment_id }: Assessment, reason: MoveUpReason) => ({
  state: 'FLAG_FOR_DIAGNOSTIC' as const,
  assessment_id,
  reasons: [reason],
});

// Null stands for a check of which this device has no record, only the time on the child. It
// settles the question as made-up words do, while story questions alone do not.
test.each<[string, Subtest[] | null, boolean]>([
  ['a check of the story questions alone', ['subtest5_understand'], true],
  ['a check with made-up words', ['subtest2_sounds', 'subtest3_blend'], false],
  ['a check on another device', null, false],
])('a child who may read from memory, after %s', (_, planned_subtests, isStillAsked) => {
  const placement = aPlacement({
    assessed_on: '2026-01-17',
    result: { diagnostic_flags: ['FLAG_ROTE_MEMORIZER'] },
  });
  const check = planned_subtests && {
    ...aSkillCheck({ assessed_on: '2026-01-24', parts: {} }),
    planned_subtests,
  };
  const child = aChild({ skill_checked_at: AT, last_assessed_at: placement.completed_at });
  const assessments = [placement];
  const diagnostics = check ? [check] : [];
  const advice = closerLookAt(placement, 'ROTE_MEMORIZER');
  expect(needsCloserLook(child, advice, assessments, diagnostics)).toBe(isStillAsked);
  const records = { student: child, assessments, diagnostics, sessions: [], sounds: [], today: '' };
  // The child's practice list has to agree: it holds one thing to watch for just as long as the
  // closer look is asked for.
  expect(buildPractiseNext(records).watch_for).toHaveLength(isStillAsked ? 1 : 0);
});

// Reading letters slowly, 60 seconds against 20, is enough to explain a child below its track. It
// says nothing about reading from memory, so that reason stays open even then.
test.each<[MoveUpReason, 'slowly' | 'well', boolean]>([
  ['BELOW_TRACK', 'slowly', false],
  ['BELOW_TRACK', 'well', true],
  ['ROTE_MEMORIZER', 'slowly', true],
])('%s: a child who then read only letters, and %s', (reason, how, isStillAsked) => {
  const placement = aPlacement({ assessed_on: '2026-01-17' });
  const seconds = how === 'well' ? 20 : 60;
  const letters = aSkillCheck({
    assessed_on: '2026-01-24',
    parts: { subtest1_letters: { seconds } },
  });
  const advice = closerLookAt(placement, reason);
  expect(needsCloserLook(aChild(), advice, [placement], [letters])).toBe(isStillAsked);
});

// For NO_PROGRESS a check three weeks before the placement still answers, but one four weeks
// before does not. For BELOW_TRACK even a check one week before leaves the question open.
test.each<[MoveUpReason, string, boolean]>([
  ['NO_PROGRESS', '2026-01-24', false],
  ['NO_PROGRESS', '2026-01-17', true],
  ['BELOW_TRACK', '2026-02-07', true],
])('%s on 14 February, after a skill check on %s', (reason, assessed_on, isStillAsked) => {
  const placement = aPlacement({ assessed_on: '2026-02-14' });
  const check = aSkillCheck({ assessed_on, parts: { subtest3_blend: {} } });
  const advice = closerLookAt(placement, reason);
  expect(needsCloserLook(aChild(), advice, [placement], [check])).toBe(isStillAsked);
});

test.each([
  ['L2', '2026-01-17', false],
  ['L2', '2026-01-24', false],
  ['L3', '2026-01-17', true],
] as const)(
  'a child put in INT on 20 January that reads words here, after %s elsewhere on %s',
  (current_level, day, isAsked) => {
    // The result from the other device is known only through this copy of the child, kept with the
    // placement.
    const child_before = aChild({ current_level, last_assessed_at: `${day}T10:00:00.000Z` });
    const here = aPlacement({
      assessed_on: '2026-02-07',
      child_before,
      result: { assigned_level: 'L2' },
    });
    const group_assigned_at = '2026-01-20T10:00:00.000Z';
    // The group was given on 20 January, between the two days tested. An L2 elsewhere agrees with
    // the L2 read here, and then it makes no difference on which side of that date it falls.
    const child = aChild({ current_group: 'ODUM_B', group_assigned_at });
    expect(needsCloserLook(child, moveUpAdvice(child, [here]), [here], [])).toBe(isAsked);
  },
);
