import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aChild, aClub, aSession, marks } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import type { LessonPlan, PlanBlock } from '../../course/plan/lesson-plan.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import { startPlanRunAtSegment } from '../../course/run/plan-run.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { SEATS, type Seat } from '../../model/club-constants.ts';
import { DEFAULT_WAVE_WINDOWS } from '../big/assessment-windows.ts';
import { isAssessmentBlock } from '../hub/assessment-blocks.ts';
import { nextPlacementForm } from '../placement/placement-result.ts';
import { absentCatchUpChanges } from './absent-catch-up.ts';
import {
  fillSessionQueue,
  type QueueRecords,
  queueStatusOf,
  sessionQueueRows,
  topUpQueue,
} from './session-queue.ts';

const { config } = aClub();
const ids = Array.from({ length: 12 }, (_, i) => `child-${10 + i}`);
const students = ids.map(id => aChild({ student_id: id, learner_code: id }));
const records: QueueRecords = { students, assessments: [], device: { last_form_used: null } };
const everybody = marks(Object.fromEntries(ids.map(id => [id, 'P'])));
const checkedIn = aSession({ week_number: 12, attendance_records: everybody });

test('the queue is filled after check-in and then stays as it is', () => {
  const filled = fillSessionQueue(checkedIn, records, config);
  expect(filled.scheduled_assessment_queue).toEqual(ids.slice(0, 10));
  expect(fillSessionQueue(filled, records, config)).toBe(filled);
});

const assessed = ids.map(id =>
  aPlacement({ assessment_id: id, student_id: id, week_number: 12, assessed_on: '2026-03-27' }),
);
const withRounds: ClubConfig = { ...config, wave_windows: DEFAULT_WAVE_WINDOWS };

test.each<[reason: string, session: ClassSession, input: QueueRecords, club: ClubConfig]>([
  ['nobody has checked in', aSession(), records, config],
  ['everybody was assessed this week', checkedIn, { ...records, assessments: assessed }, config],
  ['a big-assessment round is open', checkedIn, records, withRounds],
  ['the session has ended', { ...checkedIn, ended_at: '2026-03-28T12:00:00Z' }, records, config],
])('a session is left untouched when %s', (_, session, input, club) => {
  expect(fillSessionQueue(session, input, club)).toBe(session);
});

test('the session of week 1 gets four lists for its adults', () => {
  const session: ClassSession = { ...checkedIn, week_number: 1, mode: 'WEEK1_BASELINE' };
  const filled = fillSessionQueue(session, records, withRounds);
  expect(filled.baseline_waves?.map(list => list.student_ids.length)).toEqual([4, 3, 3, 2]);
  expect(filled.baseline_waves?.[0]).not.toHaveProperty('weight');
  expect(filled.scheduled_assessment_queue).toEqual(ids);
  expect(fillSessionQueue(filled, records, withRounds)).toBe(filled);
});

test('two adults share the children of week 1 between them, each in one half', () => {
  const session: ClassSession = { ...checkedIn, week_number: 1, mode: 'WEEK1_BASELINE' };
  const filled = fillSessionQueue(session, records, config, { seats: ['T1', 'T2'] });
  expect(filled.baseline_waves).toEqual([
    { wave: 1, seat: 'T1', student_ids: ids.slice(0, 6) },
    { wave: 2, seat: 'T2', student_ids: ids.slice(6) },
  ]);
});

test.each<{ seats: readonly Seat[]; first: string; second: string }>([
  { seats: ['T1'], first: '1 T1', second: '2 T1' },
  { seats: ['T1', 'T2'], first: '1 T1', second: '2 T2' },
  { seats: ['T1', 'T2', 'T3'], first: '1 T1, 1 T2', second: '2 T2, 2 T3' },
])(
  'on a short first day only those who test in its one part get children: $seats',
  ({ seats, first, second }) => {
    const plan = planFromPreset('week1_baseline', null);
    const tests = plan.blocks.filter(isAssessmentBlock);
    const session: ClassSession = { ...checkedIn, week_number: 1, mode: 'WEEK1_BASELINE' };
    const fill = (club_plan: LessonPlan, before = session, isSecondHalf = false) =>
      fillSessionQueue({ ...before, club_plan }, records, config, { seats, isSecondHalf });
    // A phone knows only those who have a list.
    const onPhone = (filled: ClassSession) =>
      fillSessionQueue(filled, records, config, {
        seats: SEATS.filter(seat => filled.baseline_waves?.some(list => list.seat === seat)),
      });
    const both = fill(plan);
    for (const [left, expected] of [first, second].entries()) {
      const isLeft = (block: PlanBlock) => !isAssessmentBlock(block) || block === tests[left];
      const blocks = plan.blocks.map(block => ({ ...block, enabled: isLeft(block) }));
      const short = { ...plan, blocks };
      // Also where the plan becomes shorter after the check-in.
      for (const filled of [fill(short), fill(short, both)]) {
        const testers = filled.baseline_waves?.map(({ wave, seat }) => `${wave} ${seat}`);
        expect(testers?.join(', ')).toBe(expected);
        expect([...filled.scheduled_assessment_queue].sort()).toEqual(ids);
        expect(fill(short, filled).baseline_waves).toBe(filled.baseline_waves);
        expect(onPhone(filled)).toBe(filled);
      }
      // While the first part is already over, its lists are no use to anybody.
      const late = fill(short, both, true).baseline_waves;
      if (left === 0) expect(late).toBe(both.baseline_waves);
    }
  },
);

const ofThree = '1 T1: 10 11 12 13, 1 T2: 14 15 16, 2 T2: 17 18 19, 2 T3: 20 21';
const ofTwo = '1 T1: 10 11 12 13 14 15, 2 T2: 16 17 18 19 20 21';
const ofOne = '1 T1: 10 11 12 13 14 15, 2 T1: 16 17 18 19 20 21';

test.each<{
  when: string;
  from: readonly Seat[];
  to: readonly Seat[];
  before: string;
  after: string;
  placed?: number;
  isSecondHalf?: boolean;
}>([
  {
    when: 'A2 leaves',
    from: ['T1', 'T2', 'T3'],
    to: ['T1', 'T3'],
    before: ofThree,
    after: '1 T1: 10 11 12 13 16 18, 2 T3: 20 21 14 15 17 19',
  },
  {
    when: 'A1 leaves, whose tasks go to A3',
    from: ['T1', 'T2', 'T3'],
    to: ['T2', 'T3'],
    before: ofThree,
    after: '1 T3: 20 21 10 11 12 13, 2 T2: 14 15 16 17 18 19',
  },
  {
    when: 'A1 leaves at half-time, and A3 is with the class',
    from: ['T1', 'T2', 'T3'],
    to: ['T2', 'T3'],
    before: ofThree,
    after: '2 T2: 15 16 17 18 19 20 21',
    placed: 5,
    isSecondHalf: true,
  },
  {
    when: 'A3 leaves, and A2 has most of those who still wait',
    from: ['T1', 'T2', 'T3'],
    to: ['T1', 'T2'],
    before: ofThree,
    after: '1 T1: 20 21, 2 T2: 14 15 16 17 18 19',
    placed: 4,
  },
  {
    when: 'A1 has tested all of theirs and leaves A2 alone',
    from: ['T1', 'T2'],
    to: ['T2'],
    before: ofTwo,
    after: '1 T2: 16 17 18, 2 T2: 19 20 21',
    placed: 6,
  },
  {
    when: 'A3 comes in place of A2',
    from: ['T1', 'T2'],
    to: ['T1', 'T3'],
    before: ofTwo,
    after: '1 T1: 10 11 12 13 14 15, 2 T3: 16 17 18 19 20 21',
  },
  {
    when: 'A3 joins',
    from: ['T1', 'T2'],
    to: ['T1', 'T2', 'T3'],
    before: ofTwo,
    after: '1 T1: 10 11 12 13, 1 T2: 16 17 18, 2 T2: 19 20 21, 2 T3: 14 15',
  },
  {
    when: 'A2 joins one alone',
    from: ['T1'],
    to: ['T1', 'T2'],
    before: ofOne,
    after: '1 T1: 14 15 16 17, 2 T2: 18 19 20 21',
    placed: 4,
  },
  {
    when: 'A2 joins one alone at half-time, who is then with the class',
    from: ['T1'],
    to: ['T1', 'T2'],
    before: ofOne,
    after: '2 T2: 10 11 12 13 14 15 16 17 18 19 20 21',
    isSecondHalf: true,
  },
])(
  'week 1: whoever goes on testing keeps their share of children when $when',
  ({ from, to, before, after, placed = 0, isSecondHalf = false }) => {
    const session: ClassSession = { ...checkedIn, week_number: 1, mode: 'WEEK1_BASELINE' };
    const filled = fillSessionQueue(session, records, config, { seats: from });
    expect(listsOf(filled)).toBe(before);
    const away = from.filter(seat => !to.includes(seat)).map(seat => [seat, null]);
    const club_plan = aPlan([], { adults: Object.fromEntries(away) });
    const done = ids.slice(0, placed).map(id => aPlacement({ student_id: id, week_number: 1 }));
    const fill = (stored: ClassSession) =>
      fillSessionQueue(stored, { ...records, assessments: done }, config, {
        seats: to,
        isSecondHalf,
      });
    const changed = fill({ ...filled, club_plan });
    expect(listsOf(changed)).toBe(after);
    expect(fill(changed)).toBe(changed);
    // Nobody is marked away where they took another adult's seat.
    expect(listsOf(fill(filled))).toBe(after);
  },
);

/** `1 T1: 10 11, 2 T2: 12` */
function listsOf({ baseline_waves }: ClassSession): string | undefined {
  return baseline_waves
    ?.map(({ wave, seat, student_ids }) => `${wave} ${seat}: ${student_ids.join(' ')}`)
    .join(', ')
    .replaceAll('child-', '');
}

test('week 1: whoever takes over the class from an adult without a list gives their children away', () => {
  const session: ClassSession = {
    ...checkedIn,
    week_number: 1,
    mode: 'WEEK1_BASELINE',
    scheduled_assessment_queue: ids,
    baseline_waves: [
      { wave: 2, seat: 'T2', student_ids: ids.slice(0, 8) },
      { wave: 2, seat: 'T3', student_ids: ids.slice(8) },
    ],
  };
  const day = { isSecondHalf: true, seats: ['T2', 'T3'] as const };
  // A phone knows of the third adult only by their list.
  expect(fillSessionQueue(session, records, config, day)).toBe(session);
  const club_plan = aPlan([], { staff_mode: '2_ADULTS', adults: { T1: null } });
  const without = fillSessionQueue({ ...session, club_plan }, records, config, day);
  expect(without.baseline_waves).toEqual([{ wave: 2, seat: 'T2', student_ids: ids }]);
});

test('week 1: nobody who checks in late is left to an adult who is away', () => {
  const session: ClassSession = { ...checkedIn, week_number: 1, mode: 'WEEK1_BASELINE' };
  const early = { ...session, attendance_records: session.attendance_records.slice(0, 1) };
  const { baseline_waves } = fillSessionQueue(early, records, config);
  const club_plan = aPlan([], { staff_mode: '2_ADULTS', adults: { T2: null } });
  const othersCame = { ...session, baseline_waves: baseline_waves!, club_plan };
  const filled = fillSessionQueue(othersCame, records, config, { seats: ['T1', 'T3'] });
  expect(listsOf(filled)).toBe('1 T1: 10 12 14 16 18 20, 2 T3: 11 13 15 17 19 21');
});

test('week 1: whoever checks in after the lists were made gets a place, and nobody changes lists', () => {
  const present = (some: readonly string[]) => marks(Object.fromEntries(some.map(id => [id, 'P'])));
  const early = aSession({
    week_number: 1,
    mode: 'WEEK1_BASELINE',
    attendance_records: present(ids.slice(0, 3)),
  });
  const opened = fillSessionQueue(early, records, config);
  const assessments = [aPlacement({ student_id: ids[11]!, week_number: 1 })];
  const everyoneCame = { ...opened, attendance_records: present(ids) };
  const filled = fillSessionQueue(everyoneCame, { ...records, assessments }, config);
  const lists = filled.baseline_waves!.map(list => list.student_ids);
  expect(lists.map(list => list.length)).toEqual([3, 3, 3, 2]);
  expect(lists.slice(0, 3).map(list => list[0])).toEqual(ids.slice(0, 3));
  expect([...lists.flat()].sort()).toEqual(ids.slice(0, 11));
  // Whoever was placed before that waits for nobody, and stays in sight.
  expect(filled.scheduled_assessment_queue).toEqual([...lists.flat(), ids[11]]);
  expect(fillSessionQueue(filled, { ...records, assessments }, config)).toBe(filled);
  const unlisted = { ...early, attendance_records: present(ids) };
  const first = fillSessionQueue(unlisted, { ...records, assessments }, config);
  expect(first.scheduled_assessment_queue.at(-1)).toBe(ids[11]);

  const ended = { ...everyoneCame, ended_at: '2026-01-10T12:00:00Z' };
  expect(fillSessionQueue(ended, records, config)).toBe(ended);
});

const run = (fields: Parameters<typeof aPlacement>[0]) =>
  aPlacement({ class_session_id: 'session-1', week_number: 12, ...fields });
const started = (time: string) => `2026-03-28T${time}:00.000Z`;
const done = run({ assessment_id: 'done', form_id: 'WAVE_B', started_at: started('09:00') });
const open = run({
  assessment_id: 'open',
  status: 'IN_PROGRESS',
  assessed_on: '2026-03-01',
  started_at: started('09:10'),
});
const saidNo = run({
  assessment_id: 'no',
  status: 'ABORTED_NO_ASSENT',
  started_at: started('09:20'),
});
/** A child who was asked from its own page. */
const onOwnPage = (assessed_on: string) => ({ ...saidNo, class_session_id: null, assessed_on });
const left = run({
  assessment_id: 'left',
  status: 'ABANDONED',
  started_at: started('09:30'),
  result: null,
});

test.each([
  { runs: [done, open, left], status: 'DONE', shown: 'done' },
  { runs: [open, left], status: 'IN_PROGRESS', shown: 'open' },
  { runs: [{ ...open, week_number: 11 }], status: 'IN_PROGRESS', shown: 'open' },
  // What it read four weeks ago is no longer its level.
  { runs: [{ ...open, assessed_on: '2026-02-28' }], status: 'TODO', shown: null },
  { runs: [saidNo, left], status: 'STOPPED', shown: 'left' },
  { runs: [saidNo], status: 'SAID_NO', shown: 'no' },
  { runs: [{ ...left, class_session_id: 'another' }], status: 'TODO', shown: null },
  { runs: [onOwnPage('2026-03-28')], status: 'SAID_NO', shown: 'no' },
  { runs: [onOwnPage('2026-03-27')], status: 'TODO', shown: null },
  {
    runs: [{ ...onOwnPage('2026-03-28'), class_session_id: 'of the phone' }],
    status: 'SAID_NO',
    shown: 'no',
  },
  { runs: [{ ...done, week_number: 11 }], status: 'TODO', shown: null },
  { runs: [{ ...done, week_number: 25 }], status: 'DONE', shown: 'done' },
  { runs: [{ ...done, is_irr_practice: true }], status: 'TODO', shown: null },
])('a child stands at $status by the run $shown', ({ runs, status, shown }) => {
  const day = { week: 12, date: '2026-03-28', sessionId: 'session-1' };
  const found = queueStatusOf(aChild(), day, runs);
  expect(found).toMatchObject({ status, assessment_id: shown });
});

test('an assessment made today leaves the tiers and waiting days of the session as they were', () => {
  const [first, second, third] = ids as [string, string, string];
  const earlier = run({ student_id: first, week_number: 6, assessed_on: '2026-02-14' });
  const today = { ...done, student_id: first, assessed_on: '2026-03-28' };
  const result = sessionQueueRows({
    session: {
      ...checkedIn,
      session_date: '2026-03-28',
      scheduled_assessment_queue: [second, first, 'unknown', third, second],
    },
    students: students.map(child => ({ ...child, active: child.student_id !== third })),
    assessments: [earlier, today],
    config,
    chooseForm: nextPlacementForm,
    deviceLastForm: 'FORM_A',
  });
  expect(result?.preview).toBe(false);
  expect(result?.rows.map(row => [row.student.student_id, row.status, row.form_id])).toEqual([
    [second, 'TODO', 'FORM_B'],
    [first, 'DONE', 'WAVE_B'],
    [third, 'TODO', 'FORM_A'],
  ]);
  expect(result?.rows[1]).toMatchObject({ tier: 'DUE', days_since_last: 42 });
  expect(result?.rows[2]?.student.active).toBe(false);
});

test('before the queue is filled its rows are a preview', () => {
  const options = { ...records, config, chooseForm: nextPlacementForm, deviceLastForm: null };
  const result = sessionQueueRows({ ...options, session: checkedIn });
  expect([result?.preview, result?.rows.length]).toEqual([true, 10]);
  expect(sessionQueueRows({ ...options, session: { ...checkedIn, mode: 'WEEK1_BASELINE' } })).toBe(
    null,
  );
});

test('a refill keeps who has begun and fills the free places', () => {
  const stored = ['a', 'b', 'c', 'b'];
  const isKept = (id: string) => id !== 'a';
  expect(topUpQueue(stored, isKept, ['c', 'd', 'e', 'f'], 4)).toEqual(['b', 'c', 'd', 'e']);
  expect(topUpQueue(stored, isKept, ['d'], 1)).toEqual(['b', 'c']);
});

test('a queued child who was not assessed since is marked to catch up, and cleared afterwards', () => {
  const child = (student_id: string, isMarked = false) =>
    aChild({
      student_id,
      active_flags: isMarked
        ? ['FLAG_PROMOTION_WATCH', 'FLAG_ABSENT_CATCHUP']
        : ['FLAG_PROMOTION_WATCH'],
    });
  const children = [
    child('missed'),
    child('never assessed'),
    child('still missed', true),
    child('assessed since', true),
    child('not queued'),
    // Only their record tells of results that another device holds.
    { ...child('elsewhere'), last_assessed_at: `${saturdayOf(5)}T10:20:00.000Z` },
    { ...child('earlier'), last_assessed_at: `${saturdayOf(4)}T10:20:00.000Z` },
  ];
  const queue = [
    'missed',
    'never assessed',
    'still missed',
    'assessed since',
    'elsewhere',
    'earlier',
  ];
  const sessions = [sessionOfWeek(5, {}, { scheduled_assessment_queue: queue })];
  const assessments = [
    aPlacement({ student_id: 'missed', week_number: 3 }),
    aPlacement({ student_id: 'assessed since', week_number: 6 }),
  ];
  expect([...absentCatchUpChanges(children, sessions, assessments)]).toEqual([
    ['missed', ['FLAG_PROMOTION_WATCH', 'FLAG_ABSENT_CATCHUP']],
    ['never assessed', ['FLAG_PROMOTION_WATCH', 'FLAG_ABSENT_CATCHUP']],
    ['assessed since', ['FLAG_PROMOTION_WATCH']],
    ['earlier', ['FLAG_PROMOTION_WATCH', 'FLAG_ABSENT_CATCHUP']],
  ]);
});

test('nobody has missed an assessment on a day whose adults had no time for any', () => {
  const isMarked = (fields: Partial<ClassSession>) => {
    const session = aSession({ scheduled_assessment_queue: ['child-1'], ...fields });
    return absentCatchUpChanges([aChild()], [session], []).size > 0;
  };
  const forTwo = aPlan([aBlock('storytelling')], { staff_mode: '2_ADULTS' });
  const withTests = aPlan([aBlock('one_to_one_tests')], { staff_mode: '2_ADULTS' });
  expect(isMarked({ club_plan: forTwo })).toBe(false);
  expect(isMarked({ club_plan: withTests })).toBe(true);
  expect(isMarked({ club_plan: aPlan([aBlock('storytelling')]) })).toBe(true);
  const unreadable = { ...forTwo, blocks: 7 } as unknown as LessonPlan;
  expect(isMarked({ club_plan: unreadable })).toBe(true);
  // The day goes by what it was run with.
  const timeline_run = startPlanRunAtSegment(forTwo, 0, '2026-01-17T10:00:00.000Z', null);
  expect(isMarked({ club_plan: withTests, timeline_run })).toBe(false);
});
