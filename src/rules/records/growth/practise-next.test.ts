import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aPlacementRun } from '../../../testing/assessment/placement-runs.ts';
import { aSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { aChild, aClub, anApprovedMove, aSession } from '../../../testing/club/club.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import { buildPractiseNext } from './practise-next.ts';

const here = aPlacementRun('L1');
const placed = aChild({ last_assessed_at: here.completed_at });
const scoresOnly = { ...here, has_marks: false };

test.each([
  ['a child who was never placed', aChild(), [], false],
  ['a placement on this device', placed, [here], false],
  ['a placement of which only the scores came', placed, [scoresOnly], true],
  ['a phone that has only the level', placed, [], false],
  ['a placement of a cycle that is over', placed, [scoresOnly], false, '2026-08-01'],
  ['the scores of another child', placed, [here, { ...scoresOnly, student_id: 'obi' }], false],
])(
  '%s says whether sounds are missing',
  (_, student, assessments, is_partial, today = '2026-02-07') => {
    const source = { student, assessments, sessions: [], diagnostics: [], sounds: [], today };
    expect(buildPractiseNext(source, aClub())).toMatchObject({ needs_work: [], is_partial });
  },
);

test('what only another device’s skill check showed is not told as no gap', () => {
  const check = aSkillCheck({ assessed_on: '2026-01-17' });
  const student = aChild({ skill_checked_at: '2026-01-17T10:00:00.000Z' });
  const dayWith = (diagnostics: (typeof check)[]) =>
    buildPractiseNext({
      student,
      diagnostics,
      assessments: [],
      sessions: [],
      sounds: [],
      today: '',
    }).checked_elsewhere;
  expect([dayWith([]), dayWith([check])]).toEqual(['2026-01-17', null]);
});

test.each([
  ['right', [1, 2]],
  ['wrong', [1, 2, 5]],
])('with the retelling marked %s, three of five answers are 60%%', (_, wrong) => {
  const check = aSkillCheck({ parts: { subtest5_understand: { wrong } } });
  const others = { assessments: [], sessions: [], sounds: [], today: '' };
  const { weakest } = buildPractiseNext({ ...others, student: aChild(), diagnostics: [check] });
  expect(weakest).toMatchObject([{ id: 'subtest5_understand', pct: 60 }]);
});

test('what a result says to watch for stays until a skill check has looked closer', () => {
  const unclear = aPlacement({
    assessed_on: '2026-01-17',
    result: { diagnostic_flags: ['FLAG_DECODE_LOW_COMP'] },
  });
  const watchFor = (assessed_on: string) =>
    buildPractiseNext({
      student: aChild({ last_assessed_at: unclear.completed_at }),
      assessments: [unclear],
      diagnostics: [aSkillCheck({ assessed_on })],
      sessions: [],
      sounds: [],
      today: '',
    }).watch_for;
  expect(watchFor('2026-01-10')).toEqual(['Decodes but understands little']);
  expect(watchFor('2026-01-24')).toEqual([]);
});

test.each([
  ['2026-01-24', 0],
  ['2026-01-10', 1],
])(
  'a child whose understanding was found weak on %s is not checked for it again too soon',
  (assessed_on, told) => {
    const placement = aPlacement({
      assessed_on: '2026-02-14',
      result: { assigned_level: 'L4', diagnostic_flags: ['FLAG_DECODE_LOW_COMP'] },
    });
    const check = aSkillCheck({
      assessed_on,
      parts: { subtest5_understand: { wrong: [0, 1, 2] } },
    });
    const source = { student: aChild(), assessments: [placement], diagnostics: [check] };
    const { watch_for } = buildPractiseNext({ ...source, sessions: [], sounds: [], today: '' });
    expect(watch_for).toHaveLength(told);
  },
);

test('a check of one part leaves what the last whole one showed of the others', () => {
  const aCheckOf = (assessed_on: string, parts: Parameters<typeof aSkillCheck>[0]) =>
    aSkillCheck({ id: assessed_on, assessed_on, ...parts });
  const gap = { attempted: 2 };
  const sounds = { subtest2_sounds: gap, subtest3_blend: gap };
  const upperParts = { '4A': {}, subtest5_understand: {}, subtest6_grammar: {} };
  const diagnostics = [
    aCheckOf('2026-01-03', { parts: { ...sounds, subtest1_letters: gap } }),
    aCheckOf('2026-01-10', { parts: { ...sounds, ...upperParts } }),
    aCheckOf('2026-01-17', { parts: { subtest3_blend: {} } }),
  ];
  const others = { assessments: [], sessions: [], sounds: [], today: '' };
  const weakestAfter = (...checks: typeof diagnostics) =>
    buildPractiseNext({ ...others, student: aChild(), diagnostics: checks }).weakest;
  expect(weakestAfter(...diagnostics)).toMatchObject([
    { id: 'subtest2_sounds', diagnostic_id: '2026-01-10' },
  ]);

  const words = (wrong: number[]) =>
    aCheckOf('2026-01-24', { purpose: 'MOVE_UP_CHECK', parts: { subtest3_blend: { wrong } } });
  const [first, second] = diagnostics;
  const partsAfter = (check: SkillCheck) =>
    weakestAfter(first!, second!, check).map(({ id }) => id);
  expect(partsAfter(words([0, 1, 2]))).toEqual(['subtest2_sounds']);
  expect(partsAfter(words([0, 1, 2, 3]))).toContain('subtest3_blend');
});

test('who failed the made-up words before a move up practises blending until it has moved', () => {
  const failed = aSkillCheck({
    assessed_on: '2026-01-17',
    purpose: 'MOVE_UP_CHECK',
    parts: { subtest3_blend: { wrong: [0, 1, 2, 3, 4, 5] } },
  });
  const practiseOn = (today: string) =>
    buildPractiseNext({
      student: aChild({ current_group: 'UGO_A2', group_assigned_at: '2026-01-26T00:00:00.000Z' }),
      sessions: [
        aSession({
          session_date: '2026-01-24',
          ...anApprovedMove('child-1', 'UGO_A2', '2026-01-24T12:00:00.000Z', 'UGO_A1'),
        }),
      ],
      diagnostics: [failed],
      assessments: [],
      sounds: [],
      today,
    });
  const { weakest, failed_word_check } = practiseOn('2026-01-24');
  expect(weakest).toEqual([]);
  expect(failed_word_check).toMatchObject({ pct: 40, diagnostic_id: failed.id });
  expect(practiseOn('2026-01-26').failed_word_check).toBeNull();
});

test('what was weak before a move up is no longer practised once the child has moved', () => {
  const student = aChild({
    current_group: 'UGO_A2',
    group_assigned_at: '2026-01-26T00:00:00.000Z',
  });
  const decided = anApprovedMove('child-1', 'UGO_A2', '2026-01-24T12:00:00.000Z', 'UGO_A1');
  const sessions = [aSession({ session_date: '2026-01-24', ...decided })];
  const check = (assessed_on: string) =>
    aSkillCheck({ assessed_on, parts: { subtest2_sounds: { attempted: 2 } } });
  const weakestOn = (today: string, assessed_on: string) => {
    const source = { student, sessions, assessments: [], sounds: [], today };
    return buildPractiseNext({ ...source, diagnostics: [check(assessed_on)] }).weakest.length;
  };
  expect(weakestOn('2026-01-25', '2026-01-17')).toBe(1);
  expect(weakestOn('2026-01-26', '2026-01-17')).toBe(0);
  expect(weakestOn('2026-02-01', '2026-01-31')).toBe(1);
});
