/*
 * Checks the dashboard's figures and to-dos together, on small clubs built in memory. Each case
 * states only what differs from a club with nothing to do; modelOf fills in the rest and runs
 * dashboardFigures and dashboardModel on the same input. Two tables cover the single to-dos: one
 * lists clubs that must raise a kind, with its exact texts and link, the other lists near misses
 * that must not. The tests after them cover order, notes, phones, access rights and figures that
 * depend on the week. Dates are fixed, so changing TODAY shifts the ages that many cases rely on.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../testing/assessment/assessments.ts';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aPlanOf, aSkillCheck } from '../../testing/assessment/skill-checks.ts';
import { aVrnhForm } from '../../testing/assessment/vrnh-forms.ts';
import { aChild, aClass, aClub, anApprovedMove, aReview } from '../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { aPlan } from '../../testing/course/plans.ts';
import { aLoan } from '../../testing/stories/book-bank.ts';
import { DEFAULT_WAVE_WINDOWS } from '../assessment/big/assessment-windows.ts';
import type { Assessment } from '../assessment/placement/assessment-record.ts';
import type { ClassSession } from '../model/class-session.ts';
import type { PlacementLevel } from '../model/club-constants.ts';
import type { Student } from '../model/student.ts';
import type { DashboardData } from './dashboard-data.ts';
import { dashboardFigures } from './dashboard-figures.ts';
import { type DashboardInput, dashboardModel } from './dashboard-model.ts';
import { groupTodos, type TodoKind, todoGroupTitle } from './todo.ts';

/** The Tuesday of week 4, whose Saturday is 31 January. */
const TODAY = '2026-01-27';
/**
 * The Saturday of week 3, three days before TODAY. Spread into a session, it marks that session as
 * ended; a past session without it counts as still open.
 */
const ENDED = { ended_at: '2026-01-24T12:00:00.000Z' };
const TEACHES = { roles: ['TEACHER'] } as const;
/**
 * The stored seat is T1, but the to-do shows it as A1, as in "Set so far: A1 (Ngozi)."
 */
const NGOZI = { ...TEACHES, teacher_id: 'ngozi', display_name: 'Ngozi', seat: 'T1' } as const;

/**
 * The Saturday of week 1. child() gives it to every child unless the fields say otherwise.
 */
const PLACED = { last_assessed_at: '2026-01-10T10:00:00.000Z' };
const child = (id: string, fields: Partial<Student> = {}) =>
  aChild({ student_id: id, display_name: id, learner_code: id, ...PLACED, ...fields });
/**
 * A session that needs nothing more. It has a plan, and the nulls for T2 and T3 count as an
 * answer, so no adults are asked for; sessionOfWeek(4) without a plan is asked for A2 and A3. The
 * given fields come last and can replace the whole club_plan.
 */
const ready = (fields: Partial<ClassSession> = {}) =>
  sessionOfWeek(4, {}, { club_plan: aPlan([], { adults: { T2: null, T3: null } }), ...fields });
/**
 * Zero and null differ: 0 means that no group is due, null that the sounds could not be read, and
 * then even a mission card that is due raises no PRINT. This replaces the null extras that modelOf
 * starts with.
 */
const catchUp = (catchUpGroups: number | null) => ({
  extras: { matrix: null, classMatrix: null, catchUpGroups },
});

/**
 * Flattens the data and the other inputs into one object, so a case can set students and today
 * side by side.
 */
type Given = Partial<DashboardData> & Partial<Omit<DashboardInput, 'data'>>;

/** Of a club with nothing to do, but for what is given. */
function modelOf(given: Given) {
  // What is given is spread last and wins over these defaults.
  const data: DashboardData = {
    ...{
      students: [],
      teams: [],
      assessments: [],
      diagnostics: [],
      plans: [],
      vrnhForms: [],
      bookLoans: [],
    },
    sessions: [ready()],
    teachers: [NGOZI],
    staffMode: '3_ADULTS',
    deviceLastForm: null,
    unexported: { count: 0, oldest: null },
    backup: null,
    cloud: null,
    ...given,
  };
  // By default the adult may open every path, so no to-do is hidden for lack of rights.
  const rest = { cohort: aClub(), today: TODAY, extras: null, phonePacks: 0, can: () => true };
  // The order matters: given replaces the defaults in rest, and data comes last so that the
  // completed data is what both functions read.
  const input = { ...rest, ...given, data };
  const figures = dashboardFigures(input);
  return { ...figures, ...dashboardModel(input) };
}

const kindsOf = (given: Given) => modelOf(given).todos.map(({ id }) => id);
/**
 * Gives undefined when the kind is not raised, which some tests expect.
 */
const todoOf = (kind: TodoKind, given: Given) => modelOf(given).todos.find(({ id }) => id === kind);

/**
 * A child sent to the huddle for a move-up decision. In the HUDDLE row three children carry the
 * flag, but obi has an approved move and the new child has no current_group, so "1 move-up
 * decision" is ada's alone.
 */
const SENT = {
  active_flags: ['FLAG_PROMOTION_WATCH'],
  current_group: 'UGO_A1',
} satisfies Partial<Student>;
/**
 * One week before TODAY, so within two weeks of the first form, due at week 0. That is not enough
 * by itself: the form is asked for only once a session has been held, as the VRNH rows of both
 * tables show.
 */
const JOINED = { created_at: '2026-01-20T10:00:00.000Z' };
const FORMS = 'Forms are due 0, 13 and 26 weeks after the child was added, give or take 2 weeks.';
const BACKUP = { folder_name: 'Stick', last_ok_at: null, last_ok_day: null, last_file: null };
const LOST_FOLDER = {
  ...BACKUP,
  error: { at: '2026-01-27T08:00:00.000Z', reason: 'NOT_FOUND' },
} as const;
/**
 * The last copy is 7 days old on TODAY, which is just enough to be out of date; the silent table
 * uses 21 January, 6 days, for the other side of the limit.
 */
const CLOUD = {
  auto: true,
  enabled_at: '2026-01-05T08:00:00Z',
  last_ok_at: '2026-01-20T08:00:00Z',
};
/**
 * Books are overdue from 14 days on. Seen from 27 January, a loan of 13 January is 14 days old and
 * counts, one of 14 January is 13 days old and does not.
 */
const lent = (loan_id: string, student_id: string, borrowed_on: string) =>
  aLoan({ loan_id, student_id, borrowed_on });
/**
 * Either of these as listFrom makes the device a phone that takes its list from the laptop.
 * CREATE_SESSION then asks for that list and leads to the given path. EXPORT goes to the sync page
 * beside the helper, and to the export page otherwise.
 */
const BY_HELPER = { label: 'Sync with the laptop', path: '/teacher/sync' };
const BY_CODES = { label: 'Import the children’s list', path: '/import' };

/**
 * One row for each way a to-do can read, so a kind may come up several times. The numbers follow
 * from the given club: the stored placement list has three children, but ada already has her
 * result of week 4 and another has left, which makes "1 child". For EXPORT, a record of 20 January
 * at 23:59 is 7 days old on the 27th, so ages go by date and not by full days of 24 hours.
 */
const TODOS: readonly [
  kind: TodoKind,
  has: string,
  given: Given,
  title: string,
  detail: string | null,
  way: string | undefined,
][] = [
  [
    'CREATE_SESSION',
    'no session to come',
    { sessions: [sessionOfWeek(3, { ada: 'P' }, ENDED)] },
    'Create the next session',
    'There is no next session yet.',
    '/sessions/new',
  ],
  [
    'PLAN',
    'children in two tracks, and a paused one',
    {
      students: [
        child('mentor', { mentor_since: '2026-01-10', current_group: 'UGO_A2' }),
        child('ada', { current_group: 'UGO_A1' }),
        child('paused', { current_group: 'ODUM_B', active: false }),
      ],
      sessions: [
        sessionOfWeek(3, { ada: 'P' }, ENDED),
        sessionOfWeek(4, {}, { session_name: 'Market day' }),
      ],
    },
    'Plan Sat 31 Jan 2026 · Market day',
    'No plan yet. Fundamental 1 SA-F1-L04, Advanced SA-ADV-L04.',
    '/schedule?session=w4',
  ],
  [
    'PLAN',
    'no children',
    { sessions: [sessionOfWeek(4)] },
    'Plan Sat 31 Jan 2026',
    'No plan yet.',
    '/schedule?session=w4',
  ],
  [
    'ADULTS',
    'one adult of three',
    { sessions: [sessionOfWeek(4)] },
    'Choose A2 and A3 for Sat 31 Jan 2026',
    'Set so far: A1 (Ngozi).',
    '/schedule?session=w4&open=adults',
  ],
  [
    'ADULTS',
    'nobody on a day for two',
    { sessions: [sessionOfWeek(4)], teachers: [], staffMode: '2_ADULTS' },
    'Choose A1 and A2 for Sat 31 Jan 2026',
    'Nobody is set for this session yet.',
    '/schedule?session=w4&open=adults',
  ],
  [
    'REVIEW_PLANS',
    'a plan that waits',
    { students: [aChild(PLACED)], plans: [aPlanOf(aSkillCheck())] },
    'Review 1 skill-check plan',
    'Approve each plan, or change it, before it is used in class.',
    '/assessment/skill',
  ],
  [
    'PLACEMENT_LIST',
    'a stored list with one child done, and one that has left',
    {
      students: [child('ada'), child('obi'), child('left', { active: false })],
      sessions: [ready({ scheduled_assessment_queue: ['ada', 'left', 'obi'] })],
      assessments: [aPlacement({ student_id: 'ada', week_number: 4 })],
    },
    'Placement list for Sat 31 Jan 2026: 1 child',
    null,
    '/assessment?session=w4',
  ],
  [
    'PRINT',
    'its first day to come',
    { sessions: [ready({ mode: 'WEEK1_BASELINE' })], ...catchUp(0) },
    'Print for Sat 31 Jan 2026',
    'Placement cards',
    '/schedule?session=w4&section=papers',
  ],
  [
    'PRINT',
    'a reader and two catch-up groups',
    { students: [child('ada', { current_group: 'ODUM_B' })], ...catchUp(2) },
    'Print for Sat 31 Jan 2026',
    'Mission cards ×1 · 2 catch-up group cards',
    '/schedule?session=w4&section=papers',
  ],
  [
    'PRINT',
    'a catch-up group alone',
    { students: [child('ada', { current_group: 'UGO_A1' })], ...catchUp(1) },
    'Print for Sat 31 Jan 2026',
    '1 catch-up group card',
    '/sounds',
  ],
  [
    'MISSED',
    'a child that stayed away twice',
    { students: [child('ada', { consecutive_absences: 2 })] },
    'Missed 2 weeks or more: 1 child',
    'Call or visit the family (in Igbo if that is easier for them). A child leaves the list when they are checked in again.',
    undefined,
  ],
  [
    'MOVE_UP',
    'a child placed above its group',
    {
      students: [child('uche', { current_group: 'UGO_A1' })],
      assessments: [{ ...aPlacementRun('L4'), student_id: 'uche' }],
    },
    'Move up? 1 child to check',
    null,
    '/students',
  ],
  [
    'BOOKS',
    'two books out for 14 days, and one for 13',
    {
      bookLoans: [
        lent('1', 'ada', '2026-01-13'),
        lent('2', 'ada', '2026-01-10'),
        lent('3', 'obi', '2026-01-14'),
      ],
    },
    'Overdue: 2 books',
    'Ask kindly; never in front of the class.',
    '/books',
  ],
  [
    'END_SESSION',
    'an open session of last week, while that of today is open, too',
    { today: '2026-01-31', sessions: [sessionOfWeek(3), ready()] },
    'Last session Sat 24 Jan 2026: End session not pressed',
    'Press End session on the session page when the session is over. Nobody came? Press Delete.',
    '/sessions?id=w3',
  ],
  [
    'HUDDLE',
    'one of two children sent not decided on, and one without a class to go to',
    {
      students: [
        child('ada', SENT),
        child('obi', SENT),
        child('new', { ...SENT, current_group: null }),
      ],
      sessions: [
        sessionOfWeek(3, {}, { ...ENDED, ...anApprovedMove('obi', 'UGO_A2', ENDED.ended_at) }),
        ready(),
      ],
    },
    'Last session Sat 24 Jan 2026: session review not done',
    'End session was pressed. The session review has 1 move-up decision.',
    '/huddle?session=w3',
  ],
  [
    'VRNH',
    'two children added last week',
    {
      students: [child('obi', JOINED), child('ada', JOINED), child('early')],
      sessions: [sessionOfWeek(3, {}, ENDED), ready()],
    },
    'VRNH forms due: 2',
    FORMS,
    '/vrnh?student=ada',
  ],
  [
    'EXPORT',
    '20 records not sent',
    { unexported: { count: 20, oldest: null } },
    '20 records only on this device',
    'Save a data pack or sync.',
    '/export?kind=full',
  ],
  [
    'EXPORT',
    'a record not sent for 7 days',
    { unexported: { count: 1, oldest: '2026-01-20T23:59:00.000Z' } },
    '1 record only on this device',
    'The oldest change is 7 days old. Save a data pack or sync.',
    '/export?kind=full',
  ],
  [
    'PHONE_PACKS',
    'a pack from a phone',
    { phonePacks: 1 },
    'Packs from phones waiting',
    '1 pack has not been merged yet. Merge it or discard it.',
    '/import?via=phones',
  ],
  [
    'BACKUP',
    'a lost backup folder',
    { backup: LOST_FOLDER },
    'Backup folder not reachable',
    'The folder or USB stick is missing. Plug it back in, or choose the folder again on Data › Backup.',
    '/data/backup',
  ],
  [
    'CLOUD_BACKUP_STALE',
    'an online copy of last week',
    { cloud: CLOUD },
    'Cloud backup is out of date',
    'No backup has reached the online copy for over 7 days. Open Data › Backup and press Upload now.',
    '/data/backup',
  ],
  [
    'CREATE_SESSION',
    'a phone whose list has ended',
    { listFrom: BY_HELPER, sessions: [sessionOfWeek(3)] },
    'Get the laptop’s list',
    null,
    '/teacher/sync',
  ],
  [
    'CREATE_SESSION',
    'such a phone without the helper',
    { listFrom: BY_CODES, sessions: [sessionOfWeek(3)] },
    'Get the laptop’s list',
    null,
    '/import',
  ],
  [
    'EXPORT',
    'a phone with one result, beside the helper',
    { listFrom: BY_HELPER, unexported: { count: 1, oldest: TODAY } },
    'Send 1 record',
    null,
    '/teacher/sync',
  ],
  [
    'EXPORT',
    'a phone with three results',
    { listFrom: BY_CODES, unexported: { count: 3, oldest: TODAY } },
    'Send 3 records',
    null,
    '/export?kind=full',
  ],
];

// The second value only names the test. A to-do without an action, such as MISSED, gives an
// undefined address, and one without a detail must carry null, since toEqual tells null from
// undefined inside an array.
test.each(TODOS)('%s in a club with %s', (kind, _has, given, title, detail, way) => {
  const todo = todoOf(kind, given);
  const { path, query } = todo?.action ?? {};
  const address = query ? `${path}?${new URLSearchParams(query)}` : path;
  expect([todo?.title, todo?.detail, address]).toEqual([title, detail, way]);
});

/**
 * Near misses, mostly one step short of a limit or with one condition turned round. 19 records of
 * 6 days miss both export limits, 20 records and 7 days. A backup of 13 January, 14 days old,
 * still keeps 20 records quiet, and a stale online copy raises nothing while auto is off.
 */
const SILENT: readonly [kind: TodoKind, has: string, given: Given][] = [
  [
    'PLACEMENT_LIST',
    'a big assessment that day',
    {
      students: [child('ada')],
      sessions: [ready({ scheduled_assessment_queue: ['ada'] })],
      cohort: aClub({
        config: {
          ...aClub().config,
          wave_windows: { ...DEFAULT_WAVE_WINDOWS, BASELINE: { from_week: 3, to_week: 4 } },
        },
      }),
    },
  ],
  [
    'PLACEMENT_LIST',
    'two adults, whose plan has no tests',
    {
      students: [child('ada', { current_group: 'UGO_A1' })],
      sessions: [
        ready({
          scheduled_assessment_queue: ['ada'],
          club_plan: aPlan([], { staff_mode: '2_ADULTS' }),
        }),
      ],
    },
  ],
  [
    'PRINT',
    'its session today',
    { today: '2026-01-31', students: [child('ada', { current_group: 'ODUM_B' })], ...catchUp(2) },
  ],
  [
    'PRINT',
    'sounds that could not be read',
    { students: [child('ada', { current_group: 'ODUM_B' })], ...catchUp(null) },
  ],
  [
    'END_SESSION',
    'an older open session than the last one',
    { today: '2026-01-31', sessions: [sessionOfWeek(3), ready(ENDED)] },
  ],
  ['VRNH', 'no session held yet', { students: [child('ada', JOINED)] }],
  ['EXPORT', '19 records of 6 days', { unexported: { count: 19, oldest: '2026-01-21T00:00:00Z' } }],
  [
    'EXPORT',
    'a record without a readable time',
    { unexported: { count: 5, oldest: 'not a time' } },
  ],
  [
    'EXPORT',
    'a backup of 14 days ago',
    {
      unexported: { count: 20, oldest: null },
      backup: { ...BACKUP, last_ok_at: '2026-01-13T12:00:00.000Z', error: null },
    },
  ],
  ['CLOUD_BACKUP_STALE', 'a copy of 6 days ago', { cloud: { ...CLOUD, last_ok_at: '2026-01-21' } }],
  ['CLOUD_BACKUP_STALE', 'online copies off', { cloud: { ...CLOUD, auto: false } }],
];

// Only the named kind must stay away; the same club may raise others.
test.each(SILENT)('no %s in a club with %s', (kind, _has, given) => {
  expect(kindsOf(given)).not.toContain(kind);
});

test('a club whose next session is ready has nothing to do', () => {
  // The catch-up figure is 0 and not null, so PRINT is really worked out here and found not to be
  // due.
  expect(kindsOf({ students: [child('ada')], ...catchUp(0) })).toEqual([]);

  // A plan waits for approval, yet only the request for a session comes up. toMatchObject also
  // compares the length of the array, so a second to-do would fail the test.
  const { todos, next, week, strip } = modelOf({
    sessions: [],
    plans: [aPlanOf(aSkillCheck())],
    students: [aChild()],
  });
  expect(todos).toMatchObject([{ id: 'CREATE_SESSION', urgent: true }]);
  expect(groupTodos(todos).map(({ group }) => todoGroupTitle(group, next))).toEqual([
    'Before the next session',
  ]);
  // The week still comes out as 4 with no session stored, while the strip has nothing to show.
  expect([week, strip]).toEqual([4, null]);
});

// On the laptop this child would count as absent, as sent to the huddle and as newly added. The
// phone leaves all of that out, and one unsent record is enough for it, where the laptop waits for
// 20 records or 7 days.
test('the laptop does all but two things for a phone', () => {
  const students = [child('ada', { ...SENT, ...JOINED, consecutive_absences: 2 })];
  const given = { students, sessions: [sessionOfWeek(3)], unexported: { count: 1, oldest: null } };
  expect(kindsOf({ ...given, listFrom: BY_HELPER })).toEqual(['CREATE_SESSION', 'EXPORT']);
  expect(kindsOf({ listFrom: BY_HELPER })).toEqual([]);
});

// Absence counts from 2 weeks on and only for active children, so "once" and "left" drop out.
test('children to follow up come with their notes, and count for their class', () => {
  const { todos, classes } = modelOf({
    teams: [aClass()],
    students: [
      child('ada', { consecutive_absences: 2, follow_up_contacted_on: '2026-01-26' }),
      child('obi', { consecutive_absences: 3, team_id: 'class-1' }),
      child('once', { consecutive_absences: 1 }),
      child('left', { consecutive_absences: 9, active: false }),
      child('uche', { current_group: 'UGO_A1', team_id: 'class-1' }),
    ],
    assessments: [{ ...aPlacementRun('L4'), student_id: 'uche' }],
  });
  // Relies on the order of the to-dos: missed children come before moves up.
  const [missed, moveUp] = todos;
  expect(
    missed!.studentIds.map(id => [id, missed!.notes?.get(id), missed!.contacted?.get(id)]),
  ).toEqual([
    ['obi', '3 weeks', null],
    ['ada', '2 weeks', '2026-01-26'],
  ]);
  expect([...moveUp!.notes!]).toEqual([['uche', 'needs the nonword check first']]);
  // The class has two children to follow up, obi for absence and uche for the move up. The two
  // unplaced are ada and once, who are active but were given no team_id.
  expect(classes).toMatchObject({ rows: [{ todos: 2 }], unplaced: 2 });
});

// A begun form does not settle the to-do; it only changes the child's note.
test('a form that was begun says so', () => {
  const students = [child('obi', JOINED)];
  const vrnhForms = [aVrnhForm({ student_id: 'obi' })];
  const sessions = [sessionOfWeek(3, {}, ENDED), ready()];
  const todo = todoOf('VRNH', { students, vrnhForms, sessions });
  expect(todo?.notes?.get('obi')).toBe('Initial assessment due (draft started)');
});

// The to-do and the count to_check come from different functions, so each step checks that they
// agree. The refusal is stored on the session of week 3 and names one assessment. A placement of
// 26 January with an id of its own, after the refusal of the 24th, opens the question again even
// though its level is the same.
test('a child whose move up was refused is asked about again only after its next placement', () => {
  const placed = aPlacement({ result: { assigned_level: 'L2' } });
  const { assessment_id } = placed;
  const refused = aReview({ assessment_id, decided_at: '2026-01-24T12:00:00.000Z' });
  const passed = aSkillCheck({ purpose: 'MOVE_UP_CHECK', parts: { subtest3_blend: {} } });
  const asked = (assessments: Assessment[], last: Partial<ClassSession> = {}) => {
    const { todos, placement } = modelOf({
      diagnostics: [passed],
      students: [aChild({ ...PLACED, current_group: 'UGO_A1' })],
      assessments,
      sessions: [sessionOfWeek(3, { 'child-1': 'P' }, { ...ENDED, ...last }), ready()],
    });
    return [todos.map(({ id }) => id), placement.to_check];
  };
  expect(asked([placed])).toEqual([['MOVE_UP'], 1]);
  expect(asked([placed], refused)).toEqual([[], 0]);
  const again = { ...placed, assessment_id: 'again', assessed_on: '2026-01-26' };
  expect(asked([placed, again], refused)).toEqual([['MOVE_UP'], 1]);
});

// The last ended session is that of week 3, but the placement and the decision both belong to week
// 4. Without the decision the child is still listed for week 3; once it stands on the session of
// week 4, the to-do goes.
test('a child who was decided on at the next session is not asked about for the last', () => {
  const today = '2026-01-31';
  const placed = aPlacement({
    week_number: 4,
    assessed_on: today,
    result: { assigned_level: 'L2' },
  });
  const { student_id, assessment_id } = placed;
  const students = [aChild({ current_group: 'UGO_A1', active_flags: ['FLAG_PROMOTION_WATCH'] })];
  const decided_at = `${today}T11:00:00.000Z`;
  const reviewed = aReview({ student_id, assessment_id, decision: 'REASSESS', decided_at });
  const asked = (now: Partial<ClassSession>) =>
    todoOf('HUDDLE', {
      today,
      students,
      assessments: [placed],
      sessions: [sessionOfWeek(3, {}, ENDED), ready(now)],
    });
  expect(asked({})).toMatchObject({ studentIds: [student_id] });
  expect(asked(reviewed)).toBeUndefined();
});

test('a child whom the lead teacher wants to hear again is no decision until it has read', () => {
  const placed = aPlacement({ result: { assigned_level: 'L2' } });
  // The child's last assessment is set to the very start of this placement, so at first nothing
  // has been read since the decision.
  const { student_id, assessment_id, started_at: last_assessed_at } = placed;
  const decided_at = '2026-01-24T13:00:00.000Z';
  const reviewed = aReview({ student_id, assessment_id, decision: 'REASSESS', decided_at });
  // The child was not at this session: only obi was present.
  const missed = sessionOfWeek(4, { obi: 'P' }, { ended_at: '2026-01-31T12:00:00.000Z' });
  const todoAfter = (assessedAt: string) =>
    todoOf('HUDDLE', {
      today: '2026-02-01',
      students: [aChild({ ...SENT, last_assessed_at: assessedAt })],
      assessments: [placed],
      sessions: [sessionOfWeek(3, {}, { ...ENDED, ...reviewed }), missed],
    });
  // The placements stay the same in both calls and only last_assessed_at moves. A time before the
  // decision of 24 January keeps the child off the list; a reading on 31 January brings it back.
  expect(todoAfter(last_assessed_at)).toBeUndefined();
  expect(todoAfter('2026-01-31T10:00:00.000Z')).toMatchObject({ studentIds: [student_id] });
});

test('an adult is shown only what they can act on', () => {
  const given = {
    students: [child('ada', { consecutive_absences: 2 })],
    phonePacks: 2,
    backup: LOST_FOLDER,
    cloud: CLOUD,
  };
  // Fixes the order and the urgency of the to-dos as well as their kinds.
  expect(modelOf(given).todos.map(({ id, urgent }) => `${id} ${urgent}`)).toEqual([
    'MISSED true',
    'PHONE_PACKS false',
    'BACKUP true',
    'CLOUD_BACKUP_STALE false',
  ]);
  // MISSED has no link of its own, yet it is shown to an adult who may open the check-in page.
  // Neither of these two adults sees the backup to-dos.
  expect(kindsOf({ ...given, can: path => path === '/checkin' })).toEqual(['MISSED']);
  expect(kindsOf({ ...given, can: path => path === '/import' })).toEqual(['PHONE_PACKS']);
});

// Week 24 is the last of the first cycle and week 25 the first of the second. TODAY stays in week
// 4, but with no earlier session the figures take the week of the next one, so the session's
// number decides the label.
test.each([
  [24, 'Week 1'],
  [25, 'Start'],
])('in week %i the levels are compared with "%s"', (week, label) => {
  expect(modelOf({ sessions: [sessionOfWeek(week)] }).levelsStart).toBe(label);
});

// A first result in week 2 counts as a late start, so the label falls back to "Start" although the
// club is still in its first cycle.
test('first tests that took two Saturdays are not called those of week 1', () => {
  const startWith = (weekOfTest: number) =>
    modelOf({
      students: [child('ada')],
      assessments: [aPlacement({ student_id: 'ada', week_number: weekOfTest })],
    }).levelsStart;
  expect([startWith(1), startWith(2)]).toEqual(['Week 1', 'Start']);
});

// Weeks 24 and 36 lie in different cycles, so the result of week 24 is the starting point. From L2
// to L3 is one child moved up; from L3 to L3 is none.
test('in a later half-year a child has moved up since its last result before it', () => {
  const on = (week_number: number, assigned_level: PlacementLevel) =>
    aPlacement({
      assessment_id: `week-${week_number}`,
      student_id: 'ada',
      week_number,
      assessed_on: saturdayOf(week_number),
      result: { assigned_level },
    });
  const movedUp = (before: PlacementLevel) =>
    modelOf({
      today: saturdayOf(37),
      students: [child('ada')],
      sessions: [sessionOfWeek(36, { ada: 'P' })],
      assessments: [on(24, before), on(36, 'L3')],
    }).placement.moved_up;
  expect([movedUp('L2'), movedUp('L3')]).toEqual([1, 0]);
});

test('a child placed in the week before the club’s first counts as placed', () => {
  const students = [child('ada')];
  const assessments = [aPlacementRun('L1', { student_id: 'ada', week_number: 0 })];
  expect(modelOf({ students, assessments }).placement).toMatchObject({ placed: 1, not_placed: 0 });
});

// The session of week 24 is held on 20 June and that of week 25 falls on 27 June. On the 26th the
// calendar is already in week 25, but its session has not come, so the old places stay and are
// marked as the last cycle's. On the 27th the new cycle counts, with nobody placed yet.
test('the places of a cycle are shown until the first session of the next one has come', () => {
  const students = [child('ada')];
  const assessments = [aPlacementRun('L1', { student_id: 'ada', week_number: 24 })];
  const held = sessionOfWeek(24, { ada: 'P' }, { ended_at: '2026-06-20T12:00:00.000Z' });
  const placedOn = (today: string, sessions = [held]) => {
    const { placement } = modelOf({ students, assessments, sessions, today });
    return `${placement.placed}${placement.is_cycle_over ? ' in the last one' : ''}`;
  };
  expect(placedOn(held.session_date)).toBe('1');
  expect(placedOn('2026-06-26')).toBe('1 in the last one');
  expect(placedOn('2026-06-26', [held, sessionOfWeek(25)])).toBe('1 in the last one');
  expect(placedOn('2026-06-27', [held, sessionOfWeek(25)])).toBe('0');
});

// The line goes by today's week and not by the next session's. 5 April is the Sunday of week 13,
// still inside the round; 6 April begins week 14, and the next round is 10 weeks on, in week 24. 7
// March is in week 9, 3 weeks before the round of week 12.
test('a round is open until the end of its week, though the next session is in another one', () => {
  const cohort = aClub({ config: { ...aClub().config, wave_windows: DEFAULT_WAVE_WINDOWS } });
  const line = (today: string, next: number) =>
    modelOf({ cohort, today, sessions: [sessionOfWeek(next)] }).bigAssessment;
  expect(line('2026-04-05', 14)).toBe('Big assessment this week.');
  expect(line('2026-04-06', 14)).toBe('Next big assessment in 10 weeks.');
  expect(line('2026-03-07', 12)).toBe('Next big assessment in 3 weeks.');
});
