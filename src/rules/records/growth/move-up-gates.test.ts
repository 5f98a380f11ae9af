/*
 * Checks the gates, milestones and notes that a child gets on the way to the next track, and the
 * list of what to practise next. The helpers fill in a plain child and empty records, so a test
 * names just what matters to it. The cases go from the word check and the lead teacher's decision
 * to placements that hold a child back, then to children without gates, and end with sounds and
 * weak skills.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aBigAssessment } from '../../../testing/assessment/big-assessments.ts';
import { aPlacementRun } from '../../../testing/assessment/placement-runs.ts';
import { aSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { aChild, aReview, aSession, marks } from '../../../testing/club/club.ts';
import { placementText } from '../../club/children/roster-status.ts';
import { moveUpCase } from '../../club/move-up/move-up-case.ts';
import type { ChildSound, GrowthSourceWithSounds } from './growth-source.ts';
import { buildMoveUpGates } from './move-up-gates.ts';
import { buildPractiseNext } from './practise-next.ts';

/**
 * The given fields are spread last and so replace the defaults, the student included. The default
 * group is in Fundamental 1, and today is fixed so that results don't depend on the clock.
 */
function sourceOf(source: Partial<GrowthSourceWithSounds>): GrowthSourceWithSounds {
  const nothing = { sessions: [], assessments: [], diagnostics: [], sounds: null };
  const student = aChild({ current_group: 'UGO_A1' });
  return { student, ...nothing, today: '2026-03-07', ...source };
}

const gatesOf = (source: Partial<GrowthSourceWithSounds>) => buildMoveUpGates(sourceOf(source));
/**
 * Dated 17 Jan by default, as the expected texts show. Word checks default to 24 Jan, so they come
 * after it.
 */
const atL2 = aPlacement({ result: { assigned_level: 'L2' } });

/** Of its ten made-up words the child reads this many. */
const wordCheck = (attempted: number, assessed_on = '2026-01-24') =>
  aSkillCheck({ purpose: 'MOVE_UP_CHECK', assessed_on, parts: { subtest3_blend: { attempted } } });

// The placement gate is done in all rows; the word check decides the rest. Nine right on 10 Jan
// doesn't count because it is older than the placement. Six of ten is 60% and asks for another
// try, while seven is 70% and just passes. The last row has the same pass, but the flag turns the
// milestone into waiting for approval.
test.each([
  [[], [], 1, 'Not run yet', 'ALIEN_CHECK', /^Pass the 30-second .* to confirm Fundamental 2$/],
  [[wordCheck(9, '2026-01-10')], [], 1, 'Not run yet', 'ALIEN_CHECK', /^Pass/],
  [[wordCheck(6)], [], 1, 'Last try: 60%', 'ALIEN_RETRY', /^Made-up words 60%: practise, then/],
  [[wordCheck(7)], [], 2, 'Passed: 70%', 'CONFIRM_MOVE', /to Fundamental 2 on the Students page$/],
  [[wordCheck(7)], ['FLAG_PROMOTION_WATCH' as const], 2, 'Passed: 70%', 'LEAD_APPROVAL', /waiting/],
])('a ready child climbs the ladder (%#)', (diagnostics, active_flags, done, now, kind, text) => {
  const student = aChild({ current_group: 'UGO_A1', active_flags });
  expect(gatesOf({ student, assessments: [atL2], diagnostics })).toMatchObject({
    title: 'To move to Fundamental 2',
    done,
    gates: [{ done: true, now: 'Latest: L2 (Words), 17 Jan' }, { now }],
    milestone_kind: kind,
    milestone: expect.stringMatching(text),
  });
});

test('nobody is asked to confirm a move that the lead teacher refused', () => {
  const { assessment_id } = atL2;
  // The refusal names the same placement that the advice rests on. Both gates stay done, since the
  // results haven't changed; only the milestone goes.
  const refused = aReview({ assessment_id, decided_at: '2026-01-24T12:00:00.000Z' });
  const source = { assessments: [atL2], diagnostics: [wordCheck(7)] };
  expect(gatesOf({ ...source, sessions: [aSession(refused)] })).toMatchObject({
    done: 2,
    milestone: null,
  });
});

test('a child whose level came without its result is not called unplaced', () => {
  // The student record has a level and a date but there is no assessment behind them. Three
  // separate texts are compared at once, so that none of them falls back to calling the child
  // unplaced.
  const student = aChild({
    current_group: 'UGO_A1',
    current_level: 'L1',
    last_assessed_at: '2026-01-17T09:00:00.000Z',
  });
  const evidence = { assessments: [], checks: [], plans: [], notes: [] };
  const said = [
    gatesOf({ student }).gates[0]!.now,
    moveUpCase(student, evidence).card.detail,
    placementText(null, student),
  ];
  expect(said).toEqual([
    'Latest: L1 (Letters)',
    'The result is on another device: see there whether the child may move up.',
    'Placement: L1 · Letters',
  ]);
});

/**
 * Shared by the second row below, which adds a flag to its wave.
 */
const big = aBigAssessment('L2');

test.each([
  ['a tag', aPlacement({ result: { assigned_level: 'L2' }, tags: { 'E-ep': 1 } })],
  ['a habit', { ...big, wave: { ...big.wave!, l1_flags: ['L1-EP' as const] } }],
])('an added -uh, as %s, holds an F1 child back, whatever the word check says', (_, result) => {
  // The 90% is above the target of 70 and is still shown as progress, but it earns nothing: `done`
  // stays 0 and the second gate waits for the placement gate.
  expect(gatesOf({ assessments: [result], diagnostics: [wordCheck(9)] })).toMatchObject({
    done: 0,
    milestone: null,
    gates: [
      { label: 'Placement at L2, no added “-uh”', steps: [{ done: true }, { done: false }] },
      { now: 'After the placement', progress: { value: 90, target: 70 } },
    ],
  });
});

test.each([
  [0, false],
  [1, true],
])('a child at L0 who said %i letter sounds has shown no added -uh: %s', (correct_count, done) => {
  // With no letter sound said there is nothing to judge an added -uh by, so the step stays open; a
  // single one is enough to close it. The level step is open in both rows because L0 is below L2.
  const letter_sounds = { ...aPlacementRun('L0').subtasks.letter_sounds!, correct_count };
  const result = { assigned_level: 'L0' as const };
  const assessments = [aPlacement({ result, subtasks: { letter_sounds } })];
  expect(gatesOf({ assessments }).gates[0]!.steps).toMatchObject([{ done: false }, { done }]);
});

test('an intermediate child is asked for questions, and for a pace when the story was timed', () => {
  const student = aChild({ current_group: 'ODUM_B' });
  const run = aPlacementRun('L4');
  // Two of three is about 67%, below the 80% that 4 of 5 stands for. Further down, 3 of 3 passes
  // with fewer than four right answers, so it is the share that counts and not the number.
  const asked = { activated_question_count: 3, correct_count: 2, accuracy_ratio: 2 / 3 };
  const comprehension = { ...run.subtasks.comprehension!, ...asked };
  const story_orf = { ...run.subtasks.story_orf!, cwpm: 35 };
  const gateWith = (subtasks: typeof run.subtasks) =>
    gatesOf({ student, assessments: [{ ...run, subtasks }] }).gates[0];
  // toMatchObject also compares the length of arrays, so two steps here mean that no pace step is
  // added for a story that wasn't timed.
  expect(gateWith({ comprehension })).toMatchObject({
    label: 'Placement at L4, reading and questions',
    done: false,
    now: 'Latest: L4 (Story), 17 Jan · 2 of 3 questions',
    steps: [
      { label: 'Placement at L4 (Story)', done: true },
      { label: '4 of 5 questions right', done: false },
    ],
  });
  expect(
    gateWith({
      comprehension: { ...comprehension, correct_count: 3, accuracy_ratio: 1 },
      story_orf,
    }),
  ).toMatchObject({
    done: true,
    now: 'Latest: L4 (Story), 17 Jan · 3 of 3 questions · 35 words a minute',
    steps: [{ done: true }, { done: true }, { label: '35 words a minute', done: true }],
  });
});

test('reading from memory is a step that is never done and asks for a skill check', () => {
  const rote = aPlacement({
    result: { assigned_level: 'L2', diagnostic_flags: ['FLAG_ROTE_MEMORIZER'] },
  });
  const { gates, milestone } = gatesOf({ assessments: [rote] });
  // The flag belongs to the placement, so its step sits at the end of the placement gate's own
  // steps.
  expect(gates[0]!.steps!.at(-1)).toEqual({
    label: 'No memorisation flag on this placement',
    done: false,
  });
  expect(milestone).toBe('A skill check to find what is holding them back');
  // A check from the same day as the placement is enough to take the request for one away.
  const check = aSkillCheck({ assessed_on: rote.assessed_on, parts: { subtest3_blend: {} } });
  expect(gatesOf({ assessments: [rote], diagnostics: [check] }).milestone).toBeNull();
});

// The three rows share an L2 placement and one attended session, so the difference comes from the
// child's own fields. The last row has the same group as the second, which shows that being a
// mentor goes before being at the top.
test.each([
  [{ current_group: null }, 'NO_LEVEL', /^Do a first placement/],
  [{ current_group: 'ENYI_C' }, 'TOP', /^The lead teacher decides .* Came to 1 session so far\.$/],
  [{ current_group: 'ENYI_C', mentor_since: '2026-02-01' }, 'MENTOR', /^A mentor/],
] as const)('a child with %j gets a note and no gates', (child, kind, note) => {
  const sessions = [aSession({ attendance_records: marks({ 'child-1': 'P' }) })];
  expect(gatesOf({ student: aChild(child), sessions, assessments: [atL2] })).toMatchObject({
    kind,
    note: expect.stringMatching(note),
    gates: [],
    milestone: null,
  });
});

/**
 * Nine letters seen once, one sound that needs work and one that is secure: 11 in all, which the
 * totals below rely on.
 */
const sounds: ChildSound[] = [
  ...[...'satipnceh'].map(sound => ({ sound, state: 'SEEN_ONCE' as const })),
  { sound: 'th', state: 'NEEDS_WORK' },
  { sound: 'm', state: 'SECURE' },
];

test('the sounds are counted for an F2 child, once they are known', () => {
  const student = aChild({ current_group: 'UGO_A2' });
  expect(gatesOf({ student, sounds }).sounds_note).toEqual({ secure: 1, needs_work: 1, total: 11 });
  // Sounds that are unknown give no note, not a note full of zeros. The next case has the sounds
  // but a Fundamental 1 child, who gets no note either.
  expect(gatesOf({ student }).sounds_note).toBeNull();
  expect(gatesOf({ sounds }).sounds_note).toBeNull();
});

test('to practise: eight sounds at most, and the two weakest parts of the last full check', () => {
  // The first `right` responses are true and the others false, so 4 of 10 gives 40%. With `items`
  // at 0 there are no responses and so nothing to take a percentage of.
  const part = (right: number, status: 'GAP' | 'DEVELOPING' | 'MASTERED', items = 10) => ({
    responses: Array.from({ length: items }, (_, i) => i < right),
    elapsed_sec: 60,
    early_stop: false,
    score: right,
    status,
  });
  const subtests = {
    subtest1_letters: part(0, 'DEVELOPING', 0),
    subtest2_sounds: part(4, 'GAP'),
    subtest3_blend: part(1, 'MASTERED'),
    subtest6_grammar: part(2, 'GAP'),
  };
  // The word check has a lower score, 10%, but is passed over because it isn't a full check.
  // Within the full one, blending has 10% too but is mastered, and letters have no items, which
  // leaves grammar at 20% before sounds at 40%.
  const diagnostics = [wordCheck(1), aSkillCheck({ id: 'full', subtests })];
  // Nine sounds were seen once and eight are listed, so "h" falls off the end. The sound that
  // needs work has its own list and takes no place among the eight.
  expect(buildPractiseNext(sourceOf({ sounds, diagnostics }))).toMatchObject({
    needs_work: ['th'],
    check_again: [...'satipnce'],
    weakest: [
      { diagnostic_id: 'full', label: 'Grammar', pct: 20 },
      { label: 'Sounds', pct: 40 },
    ],
  });
});
