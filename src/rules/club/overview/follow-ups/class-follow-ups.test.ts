/*
 * Runs classFollowUps on a club of two children, with each test overriding only the records that
 * it needs. Today is the Saturday of week 30 unless a test says otherwise, so weeks 29 and 30 are
 * recent and weeks 25 to 30 lie in the current cycle. Most expected values are keys, details or
 * session ids, and the order of the lists is part of what is checked.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../../testing/assessment/assessments.ts';
import { aNote } from '../../../../testing/assessment/class-notes.ts';
import { aSkillCheck } from '../../../../testing/assessment/skill-checks.ts';
import { aChild, aClub, aReview } from '../../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../../testing/club/club-weeks.ts';
import { withChecksDone } from '../../../assessment/notes/triggers.ts';
import type { NextStepPlan } from '../../../assessment/skill/next-step-plans.ts';
import type { PromotionDecision } from '../../../model/class-session.ts';
import { classFollowUps } from './class-follow-ups.ts';
import { followUpsOfDay } from './follow-up.ts';
import type { FollowUpInput } from './follow-up-setting.ts';

// Uche stands first on the roster and last in the alphabet.
const uche = aChild({ student_id: 'uche', display_name: 'Uche', current_group: 'UGO_A1' });
/**
 * Uche before Ada lets a test tell roster order from alphabetical order.
 */
const ada = aChild({ student_id: 'ada', display_name: 'Ada', learner_code: 'ZLM-002' });

/** On the Saturday of week 30: the second 24 weeks began with week 25. */
function followUps(input: Partial<FollowUpInput>) {
  // The input is spread last and so wins over these defaults. The students follow an overridden
  // roster, unless the test passes its own.
  return classFollowUps({
    config: aClub().config,
    cohortStart: aClub().start_date,
    today: saturdayOf(30),
    roster: [uche, ada],
    students: input.roster ?? [uche, ada],
    sessions: [],
    assessments: [],
    diagnostics: [],
    plans: [],
    observations: [],
    catchUp: null,
    ...input,
  });
}

/**
 * Cuts the items down to their keys, for tests about which items are listed and where.
 */
function keys(input: Partial<FollowUpInput>) {
  const { open, done } = followUps(input);
  return { open: open.map(({ key }) => key), done: done.map(({ key }) => key) };
}

// Uche has two missed weeks but no session marked 'A', so the item has no session. Obi, with one
// missed week, is not listed.
test('a child is followed up from its second missed week on, at its latest absence', () => {
  const roster = [
    { ...uche, consecutive_absences: 2 },
    { ...ada, consecutive_absences: 3, follow_up_contacted_on: '2026-07-26' },
    aChild({ display_name: 'Obi', consecutive_absences: 1 }),
  ];
  // The weeks are out of order on purpose: w27 stands after w28, yet w28 must be found as Ada's
  // latest absence.
  const sessions = [
    sessionOfWeek(28, { ada: 'A' }),
    sessionOfWeek(27, { ada: 'A' }),
    sessionOfWeek(29),
  ];
  expect(followUps({ roster, sessions }).open).toMatchObject([
    { key: 'ABSENT:uche', detail: 'Missed 2 weeks in a row', session_id: null },
    { title: 'Ada', detail: 'Missed 3 weeks in a row · contacted Sun 26 Jul', session_id: 'w28' },
  ]);
});

// Weeks 29 and 30 are open, 28 and 25 are done, 24 is before the cycle, and 31 is still to come.
test.each([
  [30, { open: ['RETURNEE:ada:w30'], done: [] }],
  [29, { open: ['RETURNEE:ada:w29'], done: [] }],
  [28, { open: [], done: ['RETURNEE:ada:w28'] }],
  [25, { open: [], done: ['RETURNEE:ada:w25'] }],
  [24, { open: [], done: [] }],
  [31, { open: [], done: [] }],
])('in week 30, a return in week %i is listed as %o', (week, listed) => {
  // Ada's marks run P, A, P through the three weeks, which makes a return. Uche's run A, A, P,
  // which is a first visit.
  const sessions = [
    sessionOfWeek(week, { ada: 'P', uche: 'P' }),
    sessionOfWeek(week - 1, { ada: 'A', uche: 'A', obi: 'P' }),
    // Uche has never been here before.
    sessionOfWeek(week - 2, { ada: 'P', uche: 'A' }),
  ];
  expect(keys({ sessions })).toEqual(listed);
});

test('of two returns the later counts, and stays open over the start of new 24 weeks', () => {
  // Ada comes back in week 22 and again in week 24. Today is in week 25, so week 24 is last week
  // and stays open although the new cycle starts at 25.
  const sessions = (['A', 'P', 'A', 'P'] as const).map((ada, i) =>
    sessionOfWeek(21 + i, { ada, obi: 'P' }),
  );
  expect(followUps({ sessions, today: saturdayOf(25) })).toMatchObject({
    open: [{ session_id: 'w24', detail: 'Back at Sat 20 Jun 2026 after time away' }],
    done: [],
  });
});

/**
 * A note about one child, written in the session of the given week, that asks for a check of the
 * given type. Its id ends up in the key.
 */
const asking = (id: string, child: string, week: number, type: 'TYPE1_TARL' | 'TYPE2_EGRA') =>
  aNote(
    { id },
    { student_ids: [child], tags: ['blending_slow'], trigger: { type } },
    { session_id: `w${week}`, week_number: week, now: `${saturdayOf(week)}T10:00:00.000Z` },
  );

// The open list puts Uche's note before Ada's, though Ada's comes first in the input and is ten
// weeks older.
test('a check that a note asks for is open until it was done, and then listed for 24 weeks', () => {
  const observations = [
    asking('waits', 'ada', 20, 'TYPE2_EGRA'),
    asking('today', 'uche', 30, 'TYPE1_TARL'),
    asking('settled', 'uche', 26, 'TYPE1_TARL'),
    asking('long-ago', 'uche', 20, 'TYPE1_TARL'),
    asking('not-ours', 'obi', 26, 'TYPE1_TARL'),
  ];
  // Dated week 27, it comes after Uche's note of week 26 but before the one of week 30, which
  // therefore still waits.
  const placements = [aPlacement({ student_id: 'uche', assessed_on: saturdayOf(27) })];
  // There is no session for week 20, so the source of Ada's note is plain 'Class notes' without a
  // date.
  const sessions = [sessionOfWeek(26), sessionOfWeek(30)];
  const upToDate = withChecksDone(observations, placements, [], [uche, ada]);
  const found = followUps({ observations: upToDate, sessions });
  const action = { label: 'Start assessment', path: '/assessment', query: { session: 'w30' } };
  // Uche's note of week 20 is in neither list, since week 20 lies before the cycle. Obi is not on
  // the roster, so that note drops out too.
  expect(found).toMatchObject({
    open: [
      { key: 'CHECK_DUE:today', action, from: 'Class notes · Sat 1 Aug 2026' },
      { key: 'CHECK_DUE:waits', detail: 'Skill check · Blending slow', from: 'Class notes' },
    ],
    done: [{ detail: 'Placement · Blending slow · done', action: { query: { id: 'uche' } } }],
  });
  // The open items belong to w30 and w20, so only the done one of w26 is left. An id without
  // items, such as 'phone', does no harm.
  expect(followUpsOfDay(found, new Set(['w26', 'phone']))).toEqual({ open: [], done: found.done });
});

test('without a next session the check itself is opened', () => {
  // With no sessions at all there is no next one, so the link uses the note's own session, w26.
  const observations = [asking('note-1', 'ada', 26, 'TYPE1_TARL')];
  expect(followUps({ observations }).open[0]?.action).toEqual({
    label: 'Start assessment',
    path: '/assess',
    query: { student: 'ada', class_session: 'w26' },
  });
});

/**
 * A level L2 placement that makes Uche ready to move up from week 28 on.
 */
const ready = aPlacement({
  student_id: 'uche',
  class_session_id: 'w28',
  assessed_on: saturdayOf(28),
  result: { assigned_level: 'L2' },
});
/**
 * A session whose review decided on Uche. By default the decision names another placement,
 * 'older', so it settles nothing about the ready one unless a test passes 'placement-1'.
 */
const deciding = (week: number, fields: Partial<PromotionDecision>) => {
  const decided_at = `${saturdayOf(week)}T12:00:00.000Z`;
  const decision = { student_id: 'uche', assessment_id: 'older', decided_at, ...fields };
  return sessionOfWeek(week, {}, aReview(decision));
};

test('a ready child is open for a move up until that is decided', () => {
  // Two sessions, so that the placement's own (w28) can be told from the one whose review is
  // opened (w29).
  const input = { assessments: [ready], sessions: [sessionOfWeek(28), sessionOfWeek(29)] };
  expect(followUps(input).open).toMatchObject([
    {
      key: 'MOVE_UP:uche:placement-1',
      detail: 'Placement L2 · Ready → F2?',
      from: 'Placement · Sat 18 Jul 2026',
      action: { path: '/students', query: { moveup: 'uche' } },
      session_id: 'w28',
    },
  ]);
  // With the flag set the link goes to the session review instead of the Students page.
  const sent = { ...uche, active_flags: ['FLAG_PROMOTION_WATCH' as const] };
  expect(followUps({ ...input, roster: [sent] }).open).toMatchObject([
    { action: { path: '/huddle', query: { session: 'w29' } } },
  ]);
  // A move-up check on the day of the placement, with the given words wrong in the blending part.
  const wordCheck = (wrong: number[]) =>
    aSkillCheck({
      student_id: 'uche',
      purpose: 'MOVE_UP_CHECK',
      assessed_on: saturdayOf(28),
      parts: { subtest3_blend: { wrong } },
    });
  // Six wrong words are enough to take the child off the open list, even though the placement is
  // unchanged.
  const memo = wordCheck([0, 1, 2, 3, 4, 5]);
  expect(keys({ ...input, diagnostics: [memo] }).open).toEqual([]);
  const checked = { ...input, diagnostics: [wordCheck([])] };
  // This decision names the ready placement itself, so nothing is left open.
  const decided = deciding(28, { decision: 'REJECTED', assessment_id: 'placement-1' });
  expect(keys({ ...checked, sessions: [decided] }).open).toEqual([]);
  // The same decision no longer closes the item once the child carries the flag.
  expect(keys({ ...checked, sessions: [decided], roster: [sent] }).open).toHaveLength(1);
  // A decision taken in a later session than the placement's closes it just as well.
  const aWeekLater = deciding(29, { decision: 'REJECTED', assessment_id: 'placement-1' });
  expect(keys({ ...checked, sessions: [aWeekLater] }).open).toEqual([]);
});

// An approval names the new group's track, or falls back to a general text without one. A
// rejection ignores to_group, and week 24 is before the cycle.
test.each([
  [26, { decision: 'APPROVED', to_group: 'UGO_A2' }, ['Move up? decided: moved to Fundamental 2']],
  [26, { decision: 'APPROVED' }, ['Move up? decided: Moved up']],
  [26, { decision: 'REJECTED', to_group: 'UGO_A2' }, ['Move up? decided: Stay for now']],
  [24, { decision: 'REASSESS' }, []],
] as const)('beside a newer placement, week %i’s %o reads %o', (week, decision, details) => {
  // The decision is about 'older', so the ready placement stays open while the decision is listed
  // as done.
  const { open, done } = followUps({ assessments: [ready], sessions: [deciding(week, decision)] });
  expect(open).toMatchObject([{ kind: 'MOVE_UP' }]);
  expect(done.map(({ detail }) => detail)).toEqual(details);
});

test('plans that wait are open in roster order; a child’s latest decided one is done', () => {
  // Only the fields that matter here are filled in, hence the cast. The source id is built like
  // the ids of the checks below, which is how a plan finds its check.
  const plan = (id: string, student_id: string, decision: string, week: number) =>
    ({
      id,
      student_id,
      decision,
      source_assessment_id: `check-${student_id}-${week}`,
      created_at: saturdayOf(week),
      primary_focus_skill: 'on_track',
    }) as NextStepPlan;
  const check = (student_id: string, week_number: number) =>
    aSkillCheck({
      id: `check-${student_id}-${week_number}`,
      student_id,
      week_number,
      session_id: 'w1',
    });
  // Ada's plan comes first here, but Uche's p4 must be listed first. Of Ada's decided plans p3 is
  // the newer, so p2 is left out.
  const plans = [
    plan('p1', 'ada', 'PENDING_REVIEW', 29),
    plan('p2', 'ada', 'APPROVED', 26),
    plan('p3', 'ada', 'OVERRIDDEN', 27),
    plan('p4', 'uche', 'PENDING_REVIEW', 29),
    plan('p5', 'uche', 'APPROVED', 24),
  ];
  // Uche has no check for week 29, so p4 is open with a null session. The check behind p5 is from
  // week 24, before the cycle.
  const diagnostics = [check('ada', 26), check('ada', 27), check('ada', 29), check('uche', 24)];
  expect(followUps({ plans, diagnostics })).toMatchObject({
    open: [
      { key: 'PLAN_REVIEW:p4', detail: 'Skill check plan waiting · on track', session_id: null },
      { action: { query: { id: 'ada', diag: 'check-ada-29' } }, session_id: 'w1' },
    ],
    done: [{ key: 'PLAN_REVIEW:p3', detail: 'Plan changed' }],
  });
});

test('a catch-up group names the class’s own children and comes last', () => {
  // Both groups have the same sounds, so the second key ends in '#2'. The first has no child of
  // the class and gives no card, but still counts as the first.
  const groups = [
    { sounds: ['s', 'a'], students: ['x', 'y', 'z'], tracks: [] },
    { sounds: ['s', 'a'], students: ['ada', 'u', 'uche', 'v', 'w'], tracks: [] },
  ];
  const roster = [uche, { ...ada, consecutive_absences: 2 }];
  // The mentor is among the students but not on the roster: leaders come from the whole club.
  const mentor = aChild({ student_id: 'mentor', display_name: 'Zik', mentor_since: '2026-01-10' });
  const students = [...roster, mentor];
  // Names follow the roster (Uche, Ada) while kids keeps the group's order. Of five children two
  // are the class's own, which leaves three.
  expect(followUps({ roster, students, catchUp: { groups } }).open).toMatchObject([
    { kind: 'ABSENT' },
    {
      key: 'CATCH_UP:s+a#2',
      title: 's · a',
      detail: 'Uche, Ada (+3 children from other classes)',
      action: { query: { sounds: 's,a', kids: 'ada,u,uche,v,w', week: '30', leader: 'mentor' } },
    },
  ]);
  // An empty roster gives no items, even with groups and a ready placement at hand.
  expect(keys({ roster: [], catchUp: { groups }, assessments: [ready] }).open).toEqual([]);
});
