/*
 * Checks what the assessment tabs show: the week they count with, the list to pick a child from,
 * the line and button for the picked child, and the tables of recent results and plans. Fixed days
 * and three shared children run through all of it, and each `describe` adds its own records. Those
 * are spread into new objects where a case needs other values, never changed in place, so the
 * tests don't depend on their order. Many records are there to be ignored, and an expected value
 * would change if one were counted.
 */
import { describe, expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aBigAssessment } from '../../../testing/assessment/big-assessments.ts';
import { aNewSkillCheck, aSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { aChild, aClass, aClub, aSession } from '../../../testing/club/club.ts';
import { DEFAULT_WAVE_WINDOWS } from '../../assessment/big/assessment-windows.ts';
import { type NextStepPlan, newNextStepPlan } from '../../assessment/skill/next-step-plans.ts';
import { suggestNextStep } from '../../assessment/skill/next-step-suggestion.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import { activeByName } from '../../model/child-names.ts';
import { WAVE_FORMS } from '../../model/club-constants.ts';
import { bigPick, bigRoundStatus, doneInRound, namesText } from './big-rounds.ts';
import { pickGroups, searchChildren } from './child-pick.ts';
import { placementPick, recentPlacements } from './placement-rows.ts';
import { plansToReview, recentSkillChecks, skillPick } from './skill-rows.ts';
import { daysAgo, firstTabWeek, tabWeek } from './tab-dates.ts';

/**
 * A Sunday, the day after the 17th on which many of the records were taken; hence “1 day ago”
 * below.
 */
const TODAY = '2026-01-18';
const ada = aChild();
const obi = aChild({ student_id: 'obi', display_name: 'Obi', learner_code: 'ZLM-002' });
/**
 * Shares the display name Ada but is inactive. Lists of who can be picked must leave this child
 * out, while tables of past results keep it.
 */
const left = aChild({ student_id: 'left', display_name: 'Ada', active: false });

test('the sessions that a tab reads reach back to the last one that tells its week', () => {
  // A club that met on a Sunday two weeks ago meets today, not next Saturday.
  const last = aSession({ session_date: '2026-01-18', week_number: 2 });
  // The last session was in week 2 and today is 14 days later, so week 4. Without sessions the
  // start date decides: 1 February is the Sunday that closes week 4, and a Sunday counts with the
  // coming week, so 5.
  expect(tabWeek([last], '2026-02-01', '2026-01-05')).toBe(4);
  expect(tabWeek([], '2026-02-01', '2026-01-05')).toBe(5);
  expect(firstTabWeek('2026-02-01', '2026-01-05')).toBe(last.week_number);
});

test('dates: on a Sunday the tabs count with the coming week', () => {
  expect(tabWeek([aSession()], TODAY, '2026-01-05')).toBe(3);
  // A session that lies ahead gives its own week, even three weeks before it takes place.
  const inFebruary = aSession({ session_date: '2026-02-07', week_number: 5 });
  expect(tabWeek([aSession(), inFebruary], TODAY, '2026-01-05')).toBe(5);
  // A day after today, as from a device whose clock runs ahead, reads “today” and not a negative
  // count.
  const dates = ['2026-01-19', TODAY, '2026-01-17', '2025-12-31'];
  expect(dates.map(date => daysAgo(date, TODAY))).toEqual([
    'today',
    'today',
    '1 day ago',
    '18 days ago',
  ]);
});

describe('the picker', () => {
  const ngozi = aChild({ student_id: 'n', display_name: 'Ngọzi', team_id: 'class-1' });
  const children = activeByName([{ ...obi, team_id: 'old' }, left, ngozi, ada]);

  // Obi's class is deleted, so Obi joins Ada in the group without a team, which comes last. The
  // class `empty` has no children and gets no group.
  test('lists a child whose class was deleted with those who have none', () => {
    const deleted = aClass({ team_id: 'old', deleted_at: '2026-01-10T10:00:00.000Z' });
    const groups = pickGroups(children, [deleted, aClass({ team_id: 'empty' }), aClass()]);
    expect(groups.map(group => [group.team?.team_id, ...group.children])).toEqual([
      ['class-1', ngozi],
      [undefined, ada, { ...obi, team_id: 'old' }],
    ]);
  });

  // Blank input gives undefined, meaning no search, which differs from an empty list of finds. A
  // part of the learner code is enough, and case and outer spaces don't matter. An o with a
  // combining dot finds the single letter ọ, but the dot itself counts: “ọb” does not find Obi.
  test.each([
    [' ', undefined],
    ['m-002', ['Obi']],
    [' NGỌ', ['Ngọzi']],
    ['ngo\u0323', ['Ngọzi']],
    ['ọb', []],
    ['ada', ['Ada']],
  ])('searches for "%s"', (typed, names) => {
    expect(searchChildren(children, typed)?.map(child => child.display_name)).toEqual(names);
  });
});

describe('placements', () => {
  const big = aBigAssessment('L2', 'BASELINE', { form_id: 'WAVE_B', assessed_on: '2026-01-17' });
  // Each is dated today, newer than the real results, and fails on one point: practice,
  // unfinished, or without a result. Counting any of them would turn the line into “today”.
  const notResults = [
    aPlacement({ assessed_on: TODAY, is_irr_practice: true }),
    aPlacement({ assessed_on: TODAY, status: 'IN_PROGRESS' }),
    aPlacement({ assessed_on: TODAY, result: null }),
  ];

  test('the picked child’s line counts a big assessment, and only real results', () => {
    expect(placementPick(ada, notResults, 'FORM_A', TODAY).text).toBe(
      'Never placed. Starts with Form B.',
    );
    const child = { ...ada, last_form_used: 'FORM_B' } as const;
    const older = aPlacement({ assessed_on: '2026-01-10' });
    // The big assessment of the 17th is newer than the placement of the 10th and fills the line.
    // It has no say in the next form: that follows the child's last placement form, B, and so is
    // A.
    expect(placementPick(child, [older, big, ...notResults], 'FORM_A', TODAY)).toEqual({
      text: 'Last placement 1 day ago · L2 · Words · Big form 2. Next: Form A.',
      form: 'FORM_A',
      button: 'Start placement · Form A',
    });
  });

  test('the table has the newest results, by whom they were taken and what came of them', () => {
    // With `n` at 3 the result of 1 January falls off the end. The one of a child who is not among
    // the students is dropped before that, or it would take the first place.
    const rows = recentPlacements({
      students: [ada, left, { ...obi, active_flags: ['FLAG_PROMOTION_WATCH'] }],
      teams: [],
      teachers: [{ teacher_id: 'teacher-1', display_name: 'Ngozi', seat: 'T1' }],
      n: 3,
      assessments: [
        ...notResults,
        aPlacement({ student_id: 'deleted', assessed_on: TODAY }),
        aPlacement({ assessed_on: '2026-01-01' }),
        // Ngozi typed in what A3 had marked.
        aPlacement({
          student_id: 'obi',
          assessed_on: '2026-01-10',
          assessor_teacher_id: 'teacher-1',
          source: 'PAPER',
        }),
        aPlacement({
          student_id: 'left',
          assessed_on: '2026-01-11',
          assessor_teacher_id: 'away',
          assessor_seat: null,
          result: { promotion_eligible: true, teacher_override_group: 'ODUM_B' },
        }),
        { ...big, assessor_teacher_id: 'teacher-1' },
      ],
    });
    // A result typed in from paper is credited to the seat that marked it, A3, not to Ngozi who
    // entered it. An unknown teacher without a seat leaves the name empty. The level that a
    // teacher chose instead, ODUM_B, is the one shown.
    expect(rows).toMatchObject([
      { student: ada, big: true, by: 'Ngozi', form: 'Big form 2', level: 'Fundamental 2' },
      { student: left, by: '', reading: 'L1 · Letters', level: 'Intermediate', hint: null },
      { big: false, by: 'A3', level: 'Fundamental 1', hint: 'Watch' },
    ]);
  });

  // The result was completed at 09:30 on the 17th. A level set at 10:00 that day already takes it
  // into account, so there is no hint; one set the day before does not.
  test.each([
    ['2026-01-17T10:00:00.000Z', null],
    ['2026-01-16T10:00:00.000Z', 'Move up?'],
  ])('a child whose level was set at %s gets for its result of the 17th: %s', (at, hint) => {
    const completed_at = '2026-01-17T09:30:00.000Z';
    const [row] = recentPlacements({
      students: [{ ...ada, current_group: 'UGO_A2', group_assigned_at: at }],
      teams: [],
      teachers: [],
      assessments: [{ ...aPlacement({ result: { promotion_eligible: true } }), completed_at }],
    });
    expect(row?.hint).toBe(hint);
  });

  test('an older result no longer speaks for a move up', () => {
    const rows = recentPlacements({
      students: [ada],
      teams: [],
      teachers: [],
      assessments: [
        aPlacement({ assessed_on: '2026-01-10', result: { promotion_eligible: true } }),
        aPlacement({ assessed_on: '2026-01-17' }),
      ],
    });
    // The result of the 10th was good enough to move up, but a newer one exists, so its row has no
    // hint either.
    expect(rows.map(({ on, hint }) => [on, hint])).toEqual([
      ['2026-01-17', null],
      ['2026-01-10', null],
    ]);
  });
});

describe('big assessments', () => {
  const config = { ...aClub().config, wave_windows: DEFAULT_WAVE_WINDOWS };
  const inWeekOne = (form_id: (typeof WAVE_FORMS)[number]) =>
    aBigAssessment('L1', 'BASELINE', { form_id, week_number: 1 });
  const students = [ada, obi, left];
  const club = { config, students, assessments: [inWeekOne('WAVE_A')] };

  // Only Ada has a Start assessment and the inactive child is not counted, hence 1/2. Week 11 lies
  // between rounds: nothing is open and the Start is the last that ended. By week 25 a new cycle
  // has begun, so Ada's result of week 1 no longer counts and no round of that cycle has ended.
  test.each([
    [2, 'Start big assessment', 0, '1/2', undefined],
    [11, 'Middle big assessment', 1, undefined, 'BASELINE 1/2'],
    [12, 'Middle big assessment', 0, '0/2', 'BASELINE 1/2'],
    [14, 'End big assessment', 10, undefined, 'MIDLINE 0/2'],
    [25, 'Start big assessment', 0, '0/2', undefined],
  ])('week %i looks to the %s', (week, name, weeks_away, open, ended) => {
    const { next, round, last } = bigRoundStatus({ ...club, week })!;
    expect(next).toMatchObject({ name, weeks_away });
    expect(round ? `${round.done}/${round.of}` : undefined).toBe(open);
    expect(last ? `${last.wave} ${last.done}/${last.of}` : undefined).toBe(ended);
    // Ada is done only while the round she was assessed in is open; between rounds the set is
    // empty.
    expect([...doneInRound({ ...club, week })]).toEqual(week === 2 ? [ada.student_id] : []);
  });

  test('what the picked child is offered', () => {
    const withoutRounds = { ...club, config: aClub().config, week: 5 };
    expect(bigRoundStatus(withoutRounds)).toBeNull();
    // Without rounds the child's own history decides, so Ada goes on to the Middle. With rounds,
    // week 5 has nothing for her, but in week 2 she can still take the Start again with another
    // form. Once every form is used, none is named.
    expect(
      [
        bigPick(ada, withoutRounds),
        bigPick(obi, { ...club, week: 5 }),
        bigPick(ada, { ...club, week: 5 }),
        bigPick(ada, { ...club, week: 2 }),
        bigPick(ada, { ...club, week: 2, assessments: WAVE_FORMS.map(inWeekOne) }),
      ].map(info => info.text),
    ).toEqual([
      'Middle round · Big form 2 · not planned, you can still start one',
      'Start round · Big form 2',
      'Done for now. The next big assessment is in the next round.',
      'Start round · Big form 2',
      'Start round · form chosen on the next screen',
    ]);
  });

  test('eight names are said, the rest are counted', () => {
    const names = [...'ABCDEFGHIJKL'];
    // Twelve names leave four to count; exactly eight must not end in “and 0 more”.
    expect(namesText(names)).toBe('A, B, C, D, E, F, G, H and 4 more');
    expect(namesText(names.slice(0, 8))).toBe('A, B, C, D, E, F, G, H');
  });
});

describe('skill checks', () => {
  const parts = { subtest1_letters: { attempted: 3 }, '4A': {}, '4B': { attempted: 5 } };
  const weak = aSkillCheck({ form_id: 'B', parts });
  // Newer than `weak`, but a check before a move up covers one part only. Neither the picked
  // child's line nor the table of recent checks may take it for a full one.
  const moveUp = aSkillCheck({
    id: 'check-0',
    assessed_on: TODAY,
    purpose: 'MOVE_UP_CHECK',
    parts: { subtest3_blend: {} },
  });
  // Plans come from the real suggestion code, so their gaps follow from the check; `fields`
  // overrides what a case needs.
  const planOf = (check: SkillCheck, fields: Partial<NextStepPlan> = {}): NextStepPlan => ({
    ...newNextStepPlan(check, suggestNextStep(check, { first_name: 'Ada', track: 'B1' }), {
      id: `plan-${check.id}`,
      created_at: '2026-01-17T11:00:00.000Z',
    }),
    ...fields,
  });

  test('the picked child’s line names the gaps of its last real check, and a fresh form', () => {
    expect(skillPick(ada, [weak, moveUp], 'device-1', TODAY)).toEqual({
      text: 'Last skill check 1 day ago · Form B · gaps: Letters, Reading. No grammar part: that is for Intermediate and Advanced.',
      form: 'A',
      button: 'Start skill check · Form A',
    });
    const intermediate = { ...obi, current_group: 'ODUM_B' } as const;
    expect(skillPick(intermediate, [weak, moveUp], 'device-1', TODAY)).toMatchObject({
      text: 'No skill check yet.',
      form: 'B',
    });
    const skill_checked_at = `${TODAY}T09:00:00.000Z`;
    const checkedElsewhere = { ...ada, skill_checked_at, skill_checked_form: 'A' };
    // The child's record tells of a check with form A on another device, and `weak` used B, so the
    // fresh form is C. The text keeps to the check whose parts are known here, a day ago.
    expect(skillPick(checkedElsewhere, [weak], 'device-1', TODAY)).toMatchObject({
      text: expect.stringMatching(/^Last skill check 1 day ago/),
      form: 'C',
    });
    const open = aNewSkillCheck({ id: 'open', form_id: 'B' });
    // An unfinished check is continued with its own form, even though the last finished one used B
    // too.
    expect(skillPick(ada, [weak, open], 'device-1', TODAY)).toMatchObject({
      form: 'B',
      button: 'Go on with the skill check · Form B',
    });
  });

  test('a plan to review has the day of its own check', () => {
    // The plan is made a day after the check, so the two dates can be told apart.
    const plan = planOf(weak, { created_at: `${TODAY}T11:00:00.000Z` });
    const club = { students: [ada], teams: [], diagnostics: [weak], plans: [plan] };
    expect(plansToReview(club)).toMatchObject([{ on: weak.assessed_on }]);
  });

  test('a child who left has results but no plan to review; a plan may come without its check', () => {
    const ofLeft = { ...weak, id: 'check-2', student_id: 'left' };
    const elsewhere = { ...weak, id: 'check-3', student_id: 'obi' };
    const old = { ...weak, id: 'check-4', assessed_on: '2026-01-10' };
    const club = {
      students: [obi, left, ada],
      teams: [],
      diagnostics: [old, weak, moveUp, ofLeft, { ...old, id: 'check-5' }],
      plans: [
        planOf(old, { decision: 'SUPERSEDED' }),
        ...[weak, ofLeft, elsewhere].map(c => planOf(c)),
      ],
    };
    // Of the four plans, one is superseded and one belongs to the child who left. Obi's check is
    // not among the diagnostics, so that row stays, without form or gaps.
    expect(plansToReview(club)).toMatchObject([
      { student: ada, on: '2026-01-17', form: 'Form B', gaps: ['Letters', 'Reading'] },
      { student: obi, form: null, gaps: [] },
    ]);
    // Here the child who left keeps its row, still pending. A check without a plan and one whose
    // plan was superseded have different texts, but neither is pending.
    expect(recentSkillChecks(club).map(row => `${row.id} ${row.status} ${row.pending}`)).toEqual([
      'check-2 Pending review true',
      'check-1 Pending review true',
      'check-5 No plan false',
      'check-4 Replaced by a newer plan false',
    ]);
  });
});
