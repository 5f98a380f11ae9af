/*
 * Runs the whole way from plans and notes to finished suggestions, with a small helper that fills
 * in every input a test doesn't name. The first tests look at the wording and the blocks, the
 * table at which suggestions survive and in what order. The last two cover the inputs taken from
 * other sessions: dismissals of the same week, and the sessions whose notes count.
 */
import { expect, test } from 'vitest';
import { aNote } from '../../../testing/assessment/class-notes.ts';
import { aPlanOf, aSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { aChild } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import type { LiveObservation } from '../../assessment/notes/observations.ts';
import type { NextStepPlan } from '../../assessment/skill/next-step-plans.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import { dismissedThisWeek, plansSince, previousSessionIds } from './adapt-inputs.ts';
import { type AdaptInputs, adaptSuggestions } from './adapt-suggestions.ts';

/**
 * Sixteen active children with one-letter ids, and one who is no longer active. All are in one
 * group, so only a groups block with that level at the big screen suits them.
 */
const children = [...'abcdefghijklmnop', 'left'].map(id =>
  aChild({ student_id: id, current_group: 'UGO_A1', active: id !== 'left' }),
);
const base = aPlanOf(aSkillCheck({}));

/** An approved plan for each letter of `ids`. */
function plansOf(
  ids: string,
  skill: NextStepPlan['primary_focus_skill'],
  phonemes_to_flash: string[] = [],
  decided_at = '2026-02-01T10:00:00.000Z',
): NextStepPlan[] {
  // The date is part of the id, so a child can have two plans in one test.
  return [...ids].map(student_id => ({
    ...base,
    id: `${student_id}-${decided_at}`,
    student_id,
    decision: 'APPROVED',
    decided_at,
    primary_focus_skill: skill,
    targeted_items: { phonemes_to_flash, words_for_chain: [] },
  }));
}

/**
 * Takes a string of one-letter ids, or an array where an id is longer or comes twice.
 */
const notesOf = (ids: Iterable<string>, fields: Partial<LiveObservation> = {}) =>
  [...ids].map(student_id =>
    aNote({ student_id, tags: ['uh_added'], skill_domains: ['letters'], ...fields }),
  );

/**
 * The limit for plans lies 28 days before 2026-02-07, at 2026-01-10T00:00Z. The two dates in the
 * table below fall on that instant and one second before it.
 */
const suggest = (inputs: Partial<AdaptInputs>) =>
  adaptSuggestions({
    children,
    plans: [],
    plansSince: plansSince('2026-02-07'),
    observations: [],
    previousSessionIds: new Set(['session-1']),
    plan: planFromPreset('club_standard_120', null),
    dismissed: [],
    // Null means that the tools aren't known, so every groups block counts as offering them.
    toolsIn: () => null,
    ...inputs,
  });

test('a suggestion names the sound that most plans share', () => {
  // Three plans name "th" and two "ai". All five children count for the skill, but only "th" gets
  // into the label.
  const plans = [...plansOf('abc', 'sounds', ['th', 'th']), ...plansOf('de', 'sounds', ['ai'])];
  expect(suggest({ plans })).toMatchObject([
    {
      text: '5 children flagged for sounds & th → keep Sound buttons & Minimal pair battle in Groups · F1.',
      prompt_line:
        '5 children: sounds & th need practice — run one more sound button and minimal pair round.',
      prompt_blocks: ['station_split-1'],
    },
  ]);
  // SENTENCES is none of the tools for sounds, so no block is left to lean on.
  expect(suggest({ plans, toolsIn: () => ['SENTENCES'] })).toMatchObject([
    { text: expect.stringContaining('→ plan extra practice next session.'), prompt_blocks: [] },
  ]);
});

test('grammar goes to every groups block, understanding to the story questions', () => {
  // Both have two children and come from plans, so the id decides: "plans:grammar" sorts before
  // "plans:understand".
  const plans = [...plansOf('ab', 'grammar'), ...plansOf('cd', 'understand')];
  expect(suggest({ plans }).map(each => each.prompt_blocks)).toEqual([
    ['station_split-1', 'station_split-2'],
    ['tiered_qa-1'],
  ]);
});

test.each<[string, Partial<AdaptInputs>, string[]]>([
  ['one child is not enough', { plans: plansOf('a', 'blend') }, []],
  [
    'only the newest plan of a child counts',
    { plans: [...plansOf('ab', 'blend'), ...plansOf('a', 'on_track', [], '2026-02-02T10:00:00Z')] },
    [],
  ],
  [
    'a plan of 28 days ago counts',
    { plans: plansOf('ab', 'read', [], '2026-01-10T00:00:00.000Z') },
    ['plans:read'],
  ],
  ['an older one does not', { plans: plansOf('ab', 'read', [], '2026-01-09T23:59:59.000Z') }, []],
  ['three children with one tag', { observations: notesOf('abc') }, ['notes:uh_added']],
  ['one of three has left', { observations: notesOf(['a', 'b', 'b', 'left']) }, []],
  ['notes of an earlier session', { observations: notesOf('abc', { session_id: 'old' }) }, []],
  ['notes on engagement', { observations: notesOf('abc', { skill_domains: ['engagement'] }) }, []],
  [
    'skill checks win a tie for a skill',
    { plans: plansOf('abcd', 'sounds'), observations: notesOf('efgh') },
    ['plans:sounds'],
  ],
  [
    'more children win',
    { plans: plansOf('abcd', 'sounds'), observations: notesOf('efghi') },
    ['notes:uh_added'],
  ],
  [
    'a dismissed one makes room',
    { plans: plansOf('abcd', 'sounds'), observations: notesOf('efg'), dismissed: ['plans:sounds'] },
    ['notes:uh_added'],
  ],
  [
    'three at most',
    {
      plans: [
        ...plansOf('ab', 'blend'),
        ...plansOf('cde', 'sounds'),
        ...plansOf('fgh', 'read'),
        ...plansOf('ijkl', 'grammar'),
      ],
    },
    ['plans:grammar', 'plans:read', 'plans:sounds'],
  ],
])('%s', (_, inputs, ids) => {
  // The order counts as well. In the row "three at most", grammar leads with four children, read
  // and sounds follow with three each by id, and blend with two falls away.
  expect(suggest(inputs).map(each => each.id)).toEqual(ids);
});

test('a dismissal holds for the other sessions of its week only', () => {
  const club_plan = aPlan([aBlock('break')], { adapt: [{ id: 'x', decision: 'DISMISSED' }] });
  // A second session in week 3 under its own id; it alone holds the dismissal.
  const friday = sessionOfWeek(
    3,
    {},
    { class_session_id: 'fri', session_date: '2026-01-23', club_plan },
  );
  const sessions = [sessionOfWeek(4), friday, sessionOfWeek(2), sessionOfWeek(3)];
  const fresh = aPlan([aBlock('break')]);
  // The week's own plan is fresh, so "x" can only have come from Friday's session.
  expect(dismissedThisWeek(sessions, sessionOfWeek(3), fresh)).toEqual(['x']);
  expect(dismissedThisWeek(sessions, sessionOfWeek(4), fresh)).toEqual([]);
});

test('notes count from every session of the last day', () => {
  const sessions = [
    sessionOfWeek(1, { ada: 'P' }),
    sessionOfWeek(2, { ada: 'P' }),
    sessionOfWeek(2, {}, { class_session_id: 'phone', created_at: '2026-01-18T10:00:00.000Z' }),
    sessionOfWeek(3, { ada: 'P' }),
    sessionOfWeek(3, {}, { class_session_id: 'second', created_at: '2026-01-01T10:00:00.000Z' }),
    // Nobody came.
    sessionOfWeek(4, { ada: 'A' }),
  ];
  const idsBefore = (week: number) => [...previousSessionIds(sessions, sessionOfWeek(week))];
  // Week 5 looks past week 4, where the one child was absent, to week 3. The sessions "phone" and
  // "second" have nobody marked present, yet count because they share the day of one that was
  // held.
  expect([1, 2, 3, 5].map(idsBefore)).toEqual([[], ['w1'], ['w2', 'phone'], ['w3', 'second']]);
});
