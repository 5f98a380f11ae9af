import { expect, test } from 'vitest';
import { aPlacement } from '../../testing/assessment/assessments.ts';
import { aBigAssessment } from '../../testing/assessment/big-assessments.ts';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aPlanOf, aSkillCheck } from '../../testing/assessment/skill-checks.ts';
import { aVrnhForm } from '../../testing/assessment/vrnh-forms.ts';
import { aChild, aClass, aClub, anApprovedMove, marks } from '../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { aLoan } from '../../testing/stories/book-bank.ts';
import { DEFAULT_WAVE_WINDOWS } from '../assessment/big/assessment-windows.ts';
import type { Assessment } from '../assessment/placement/assessment-record.ts';
import type { PlanBlockType } from '../course/plan/block-types/block-catalogue.ts';
import { planFromPreset } from '../course/plan/plan-from-preset.ts';
import type { ClassSession, PromotionDecision } from '../model/class-session.ts';
import {
  type LearnerFlag,
  type PlacementLevel,
  STAFF_MODES,
  type StaffMode,
  type StaffRole,
} from '../model/club-constants.ts';
import type { Student } from '../model/student.ts';
import type { DashboardData } from './dashboard-data.ts';
import { dashboardFigures } from './dashboard-figures.ts';
import { type DashboardInput, dashboardModel } from './dashboard-model.ts';
import { groupTodos, type TodoKind, todoGroupTitle } from './todo.ts';

/** The Tuesday of week 4, whose Saturday is 31 January. */
const TODAY = '2026-01-27';
const ENDED = { ended_at: '2026-01-24T12:00:00.000Z' };
const TEACHES = { roles: ['TEACHER'] } as const;
const NGOZI = { ...TEACHES, teacher_id: 'ngozi', display_name: 'Ngozi', seat: 'T1' } as const;
const NO_SOUNDS = { matrix: null, catchUpGroups: 0 };

const PLACED = { last_assessed_at: '2026-01-10T10:00:00.000Z' };
const child = (id: string, fields: Partial<Student> = {}) =>
  aChild({ student_id: id, display_name: id, learner_code: id, ...PLACED, ...fields });
const TOOK_START = {
  latest_wave: {
    at: '2026-01-10T10:00:00.000Z',
    week_number: 1,
    wave: { wave: 'BASELINE', form_id: 'WAVE_A' },
  },
} as const;
const newChild = (id: string) => child(id, { last_assessed_at: null });
const ready = (fields: Partial<ClassSession> = {}) =>
  sessionOfWeek(4, {}, { club_plan: aPlan([], { adults: { T2: null, T3: null } }), ...fields });
const withGroups = () => ready({ club_plan: aPlan([aBlock('station_split')]) });

type Given = Partial<DashboardData> & Partial<Omit<DashboardInput, 'data'>>;

/** Of a club with nothing to do, but for what is given. */
function modelOf(given: Given) {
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
    deviceId: 'laptop',
    staffMode: '3_ADULTS',
    deviceLastForm: null,
    unexported: { count: 0, oldest: null },
    backup: null,
    cloud: null,
    ...given,
  };
  const adult = { can: () => true, mayApproveMoves: true, mayMergeResults: true };
  const rest = { cohort: aClub(), today: TODAY, extras: null, phonePacks: 0, ...adult };
  const input = { ...rest, ...given, data };
  const figures = dashboardFigures({ ...input, isFollowing: Boolean(given.listFrom) });
  return { ...figures, ...dashboardModel(input) };
}

const kindsOf = (given: Given) => modelOf(given).todos.map(({ id }) => id);
const todoOf = (kind: TodoKind, given: Given) => modelOf(given).todos.find(({ id }) => id === kind);

test('a club whose next session is ready has nothing to do; one without a session must create it', () => {
  expect(kindsOf({ students: [child('ada')], extras: NO_SOUNDS })).toEqual([]);

  const { todos, next, week, strip } = modelOf({
    sessions: [],
    plans: [aPlanOf(aSkillCheck())],
    students: [aChild()],
  });
  expect(todos).toMatchObject([{ id: 'CREATE_SESSION', urgent: true }]);
  expect(groupTodos(todos).map(({ group }) => todoGroupTitle(group, next))).toEqual([
    'Before the next session',
  ]);
  expect([week, strip]).toEqual([4, null]);
});

test('an unplanned session names the lessons of the tracks that have children, and the open seats', () => {
  const students = [
    child('mentor', { mentor_since: '2026-01-10', current_group: 'UGO_A2' }),
    child('ada', { current_group: 'UGO_A1' }),
    child('paused', { current_group: 'ODUM_B', active: false }),
  ];
  const last = sessionOfWeek(3, { ada: 'P' }, ENDED);
  const sessions = [last, sessionOfWeek(4, {}, { session_name: 'Market day' })];
  expect(modelOf({ students, sessions }).todos).toMatchObject([
    {
      title: 'Plan Sat 31 Jan 2026 · Market day',
      detail: 'No plan yet. Fundamental 1 SA-F1-L04, Advanced SA-ADV-L04.',
      action: { path: '/schedule', query: { session: 'w4' } },
    },
    {
      title: 'Choose A2 and A3 for Sat 31 Jan 2026 · Market day',
      detail: 'Set so far: A1 (Ngozi).',
    },
  ]);
  const approved = {
    current_group: 'UGO_A2',
    group_assigned_at: '2026-02-02T00:00:00.000Z',
  } as const;
  const movingUp = child('ada', { ...approved, team_id: 'class-1' });
  expect(todoOf('PLAN', { students: [movingUp], teams: [aClass()], sessions })?.detail).toBe(
    'No plan yet. Fundamental 2 SA-F2-L04.',
  );
  expect(modelOf({ sessions, teachers: [] }).todos.map(({ detail }) => detail)).toEqual([
    'No plan yet.',
    'Nobody is set for this session yet.',
  ]);
});

test('a first day after week 1 asks for no list of tests: its own plan will have them', () => {
  const held = sessionOfWeek(3, { ada: 'P' }, ENDED);
  const listAfter = (...before: ClassSession[]) =>
    todoOf('PLACEMENT_LIST', {
      students: [newChild('ada')],
      sessions: [...before, sessionOfWeek(4)],
    })?.studentIds;
  expect([listAfter(), listAfter(held)]).toEqual([undefined, ['ada']]);
});

test('a first day for which all are placed already needs no papers for tests, but a way to the lessons', () => {
  const sessions = [sessionOfWeek(1, {}, { mode: 'WEEK1_BASELINE' })];
  const textsFor = (...students: Student[]) => {
    const given = { sessions, students, today: '2026-01-09', extras: NO_SOUNDS };
    return (['PLAN', 'PRINT'] as const).map(kind => todoOf(kind, given)?.detail);
  };
  const placedOn = (day: string) =>
    child('ada', { current_group: 'UGO_A1', last_assessed_at: `${day}T10:00:00.000Z` });
  const placed = placedOn('2026-01-08');
  const [plan, print] = textsFor(placed);
  expect(plan).toContain('All children are placed. To teach the lessons, pick Standard');
  expect(print).not.toContain('Placement cards');
  for (const students of [[placed, newChild('obi')], [placedOn('2026-01-10')], []]) {
    const [asUsual, papers] = textsFor(...students);
    expect(asUsual).not.toContain('All children are placed');
    expect(papers).toContain('Placement cards');
  }
});

test('a first day whose plan was made for a later week leads to its tests', () => {
  const listFor = (preset: 'week1_baseline' | 'club_standard_120', ...students: Student[]) => {
    const club_plan = planFromPreset(preset, null);
    const sessions = [sessionOfWeek(1, {}, { mode: 'WEEK1_BASELINE', club_plan })];
    return todoOf('PLACEMENT_LIST', { sessions, students, today: '2026-01-09' });
  };
  expect(listFor('club_standard_120', newChild('ada'))).toMatchObject({
    studentIds: ['ada'],
    also: [{ label: 'Add tests to the plan' }],
  });
  expect(listFor('week1_baseline', newChild('ada'))).toBeUndefined();
  expect(listFor('club_standard_120', child('ada'))).toBeUndefined();
});

test('a stored plan of tests for which all are placed since still leads to the lessons', () => {
  const club_plan = planFromPreset('week1_baseline', null);
  const sessions = [sessionOfWeek(1, {}, { mode: 'WEEK1_BASELINE', club_plan })];
  const students = [child('ada', { last_assessed_at: '2026-01-08T10:00:00.000Z' })];
  const given = { sessions, students, today: '2026-01-09', extras: NO_SOUNDS };
  expect(todoOf('PRINT', given)?.detail).toMatch(/^All children are placed\. .* Script cards/);
});

test('on a day for two nobody is asked for A3', () => {
  const sessions = [sessionOfWeek(4)];
  const asked = (staffMode: StaffMode) => todoOf('ADULTS', { sessions, staffMode })?.title;
  expect(asked('2_ADULTS')).toBe('Choose A2 for Sat 31 Jan 2026');
  expect(asked('3_ADULTS')).toBe('Choose A2 and A3 for Sat 31 Jan 2026');
});

test('the placement list holds who is not done yet', () => {
  const withTests = aPlan([aBlock('one_to_one_tests')], { adults: { T2: null, T3: null } });
  const given = {
    students: [child('ada'), newChild('obi'), child('left', { active: false })],
    sessions: [ready({ scheduled_assessment_queue: ['ada', 'left', 'obi'], club_plan: withTests })],
    assessments: [aPlacement({ student_id: 'ada', week_number: 4 })],
  };
  expect(todoOf('PLACEMENT_LIST', given)).toMatchObject({
    title: 'Placement list for Sat 31 Jan 2026: 1 child',
    detail: null,
    studentIds: ['obi'],
  });
  const placed = [child('obi')];
  expect(todoOf('PLACEMENT_LIST', { ...given, students: placed })?.detail).toContain('again');
  const oneNew = todoOf('PLACEMENT_LIST', {
    ...given,
    assessments: [],
    students: [newChild('ada'), ...placed],
  });
  expect(oneNew?.detail).toMatch(/^Place 1 new child first\. /);
  expect([...oneNew!.notes!]).toEqual([['ada', 'new']]);
  const withLate = [newChild('ada'), newChild('late'), ...placed];
  const late = { ...given, assessments: [], students: withLate };
  expect(todoOf('PLACEMENT_LIST', late)).toMatchObject({
    detail: expect.stringMatching(/^Place 2 new children first\. /),
    studentIds: ['ada', 'late', 'obi'],
  });
  const attendance_records = marks({ ada: 'P', obi: 'P', late: 'P', away: 'A' });
  const allDone = {
    students: [child('ada'), child('obi'), newChild('late'), newChild('away')],
    sessions: given.sessions.map(session => ({ ...session, attendance_records })),
    assessments: ['ada', 'obi'].map(student_id => aPlacement({ student_id, week_number: 4 })),
  };
  expect(todoOf('PLACEMENT_LIST', allDone)?.studentIds).toEqual(['late']);
  const club_plan = aPlan([], { adults: { T2: null, T3: null }, staff_mode: '2_ADULTS' });
  const two = given.sessions.map(session => ({ ...session, club_plan }));
  const forTwo = { ...given, sessions: two };
  const again = todoOf('PLACEMENT_LIST', { ...forTwo, students: placed });
  expect(again?.detail).toContain('can wait');
  expect(again?.also).toBeUndefined();
  expect(todoOf('PLACEMENT_LIST', forTwo)?.detail).toContain('before or after the session');
  const mixed = { ...forTwo, assessments: [], students: [newChild('ada'), ...placed] };
  expect(todoOf('PLACEMENT_LIST', mixed)?.detail).toContain('The others have a level already');
  const unplanned = given.sessions.map(({ club_plan: _, ...session }) => session);
  const notStored = { ...given, sessions: unplanned, staffMode: '2_ADULTS' } as const;
  expect(todoOf('PLACEMENT_LIST', notStored)?.detail).toContain('before or after the session');
});

test('the placement list names who of its children can’t wait', () => {
  const club_plan = aPlan([], { adults: { T2: null, T3: null }, staff_mode: '2_ADULTS' });
  const scheduled_assessment_queue = ['ada', 'obi', 'uche'];
  const given = {
    students: [child('ada'), child('obi', { current_group: 'UGO_A1' }), child('uche')],
    sessions: [ready({ club_plan, scheduled_assessment_queue })],
    assessments: [aPlacement({ student_id: 'obi', result: { assigned_level: 'L2' } })],
    extras: { ...NO_SOUNDS, askedChecks: new Map([['ada', 'skill check']]) },
  };
  expect(todoOf('PLACEMENT_LIST', given)?.detail).toBe(
    'No placement checks are planned. Checks asked for: ada. 30-second check before a move up: obi. Check them before or after the session. The others have a level already: their placement can wait.',
  );
});

test('after four weeks a child is placed again, also where the plan has no time for it', () => {
  const club_plan = aPlan([], { adults: { T2: null, T3: null }, staff_mode: '2_ADULTS' });
  const placedOn = (id: string, day: string) =>
    child(id, { last_assessed_at: `${day}T10:00:00.000Z` });
  const students = [placedOn('ada', '2026-01-03'), placedOn('obi', '2026-01-04')];
  const todo = todoOf('PLACEMENT_LIST', { students, sessions: [ready({ club_plan })] });
  expect(todo).toMatchObject({
    detail: expect.stringMatching(
      /^Last placed 4 weeks ago or more: 1 child\. .*“One-to-one tests”/,
    ),
    studentIds: ['ada'],
    also: [{ path: '/schedule' }],
  });
});

test('with the families there on the show day, nobody is placed again', () => {
  const last_assessed_at = '2025-12-01T10:00:00.000Z';
  const old = child('old', { current_group: 'ENYI_C', last_assessed_at });
  const todoBefore = (lesson: 'L11' | 'L12', students: Student[]) => {
    const adults = { adults: { T2: null, T3: null }, staff_mode: '2_ADULTS' } as const;
    const lessons = { 'station_split-1@ADV': { pack: 'SEASON_A', lesson } } as const;
    const club_plan = { ...aPlan([aBlock('station_split')], adults), lessons };
    const teams = [aClass({ level: 'ADV' })];
    return todoOf('PLACEMENT_LIST', { students, teams, sessions: [ready({ club_plan })] });
  };
  expect(todoBefore('L11', [old])?.studentIds).toEqual(['old']);
  expect(todoBefore('L12', [old])).toBeUndefined();
  expect(todoBefore('L12', [old, newChild('ada')])?.studentIds).toEqual(['ada']);
});

test('the plan needs no tests for who reads in a round soon', () => {
  const club_plan = aPlan([], { adults: { T2: null, T3: null }, staff_mode: '2_ADULTS' });
  const sessions = [ready({ club_plan })];
  const old = child('old', { ...TOOK_START, last_assessed_at: '2026-01-03T10:00:00.000Z' });
  const wave_windows = { ...DEFAULT_WAVE_WINDOWS, MIDLINE: { from_week: 5, to_week: 6 } };
  const cohort = aClub({ config: { ...aClub().config, wave_windows } });
  expect(kindsOf({ students: [old], sessions })).toEqual(['PLACEMENT_LIST']);
  expect(kindsOf({ students: [old], sessions, cohort })).toEqual([]);
});

test('one child marked absent beforehand takes no other off the lists for the day', () => {
  const wave_windows = { ...DEFAULT_WAVE_WINDOWS, MIDLINE: { from_week: 5, to_week: 6 } };
  const cohort = aClub({ config: { ...aClub().config, wave_windows } });
  const students = ['ada', 'obi', 'uche'].map(newChild);
  const marked = (statuses: Parameters<typeof marks>[0], week_number = 4) =>
    todoOf('PLACEMENT_LIST', {
      ...{ students, cohort },
      sessions: [
        sessionOfWeek(1, { ada: 'P' }, ENDED),
        { ...withGroups(), week_number, attendance_records: marks(statuses) },
      ],
    });
  expect(marked({ obi: 'A' })?.studentIds).toEqual(['ada', 'uche']);
  expect(marked({ obi: 'A' }, 5)?.title).toMatch(/^Big assessment .*: 2 children$/);
  expect(marked({ ada: 'A', obi: 'A', uche: 'A' })).toBeUndefined();
  expect(marked({ ada: 'A', obi: 'A', uche: 'A' }, 5)).toBeUndefined();
});

test('who missed the big assessment counts, though no placement list has them', () => {
  const config = { ...aClub().config, wave_windows: DEFAULT_WAVE_WINDOWS };
  const students = [child('obi', TOOK_START), child('late'), newChild('new')];
  const held = sessionOfWeek(1, { obi: 'P' }, ENDED);
  const todoWith = (types: readonly 'one_to_one_tests'[], listed = students) => {
    const club_plan = aPlan(
      types.map(type => aBlock(type)),
      { adults: { T2: null, T3: null }, staff_mode: '2_ADULTS' },
    );
    const sessions = [held, ready({ club_plan })];
    return todoOf('PLACEMENT_LIST', { students: listed, sessions, cohort: aClub({ config }) });
  };
  expect(todoWith([])).toMatchObject({
    detail: expect.stringMatching(/^Big assessment first: 2 children\. Do it before or after/),
    studentIds: ['new', 'late'],
    also: [{ path: '/schedule' }],
  });
  expect(todoWith([], students.slice(0, 2))?.detail).toMatch(/^Big assessment first: 1 child\./);
  expect(todoWith([], students.slice(0, 1))).toBeUndefined();
  // Its tests have time for them.
  expect(todoWith(['one_to_one_tests'])).toBeUndefined();
});

test('of those placed long ago it counts all who came, though the list has room for one', () => {
  const club_plan = aPlan([], { adults: { T2: null, T3: null }, staff_mode: '2_ADULTS' });
  const attendance_records = marks({ ada: 'P', obi: 'P', uche: 'A' });
  const students = ['ada', 'obi', 'uche'].map(id =>
    child(id, { last_assessed_at: '2025-12-01T10:00:00.000Z' }),
  );
  const sessions = [ready({ club_plan, attendance_records, scheduled_assessment_queue: ['ada'] })];
  const config = { ...aClub().config, queue_window_min: 4, min_per_student: 4 };
  const todo = todoOf('PLACEMENT_LIST', { students, sessions, cohort: aClub({ config }) });
  expect(todo?.title).toContain(': 1 child');
  expect(todo?.detail).toMatch(/^Last placed 4 weeks ago or more: 2 children\./);
});

test('the first day says how many are still to place', () => {
  const students = [newChild('ada'), newChild('obi'), child('eze', { current_group: 'UGO_A1' })];
  const firstDay = { session_date: TODAY, mode: 'WEEK1_BASELINE' } as const;
  const toPlace = (fields: Partial<ClassSession>) =>
    modelOf({ students, sessions: [ready({ ...firstDay, ...fields })] }).toPlaceToday;
  expect(toPlace({})).toBe(2);
  expect(toPlace({ attendance_records: marks({ ada: 'P', obi: 'A', eze: 'P' }) })).toBe(1);
  expect(toPlace({ session_date: '2026-01-31' })).toBe(0);
});

test('who has come and has no result stays a to-do until it is typed in, merged or made', () => {
  const attendance_records = marks({ ada: 'P', obi: 'A', eze: 'P' });
  const held = sessionOfWeek(3, {}, { ...ENDED, mode: 'WEEK1_BASELINE', attendance_records });
  const students = [newChild('ada'), newChild('obi'), child('eze')];
  const given = { students, sessions: [held] };
  const unplaced = { title: 'Came, but not placed yet: 1 child', studentIds: ['ada'] };
  expect(todoOf('UNPLACED', given)).toMatchObject(unplaced);
  expect(todoOf('UNPLACED', given)?.detail).toContain('on a phone? Merge its results. ');
  expect(todoOf('UNPLACED', { ...given, mayMergeResults: false })?.detail).toContain(
    'on a phone? A lead teacher merges its results. ',
  );
  const withTests = ready({ club_plan: aPlan([aBlock('one_to_one_tests')]) });
  expect(todoOf('UNPLACED', { ...given, sessions: [held, withTests] })).toMatchObject(unplaced);
  expect(todoOf('UNPLACED', { ...given, students: [child('ada')] })).toBeUndefined();
  const listFrom = { label: 'Import the children’s list', path: '/import' };
  expect(todoOf('UNPLACED', { ...given, listFrom })).toBeUndefined();

  // Without tests in its plan the next session names them, and no child is listed twice.
  const club_plan = aPlan([], { adults: { T2: null, T3: null }, staff_mode: '2_ADULTS' });
  const forTwo = { ...given, sessions: [held, ready({ club_plan })] };
  expect(todoOf('PLACEMENT_LIST', forTwo)?.detail).toContain(
    'Type in the sheets. Tested on a phone? Merge its results.',
  );
  expect(todoOf('UNPLACED', forTwo)).toBeUndefined();
});

test('who came in a big assessment and has no result is asked for until the sheets are typed in', () => {
  const config = { ...aClub().config, wave_windows: DEFAULT_WAVE_WINDOWS };
  const students = ['ada', 'obi', 'eze'].map(id => child(id));
  const came = marks({ ada: 'P', obi: 'P', eze: 'A' });
  const held = (fields: Partial<ClassSession> = {}, week = 13) =>
    sessionOfWeek(week, {}, { ...ENDED, attendance_records: came, ...fields });
  const monday = { cohort: aClub({ config }), today: '2026-04-06', students };
  expect(todoOf('ROUND_SHEETS', { ...monday, sessions: [held()] })).toMatchObject({
    detail: 'Marked on paper? Type in the sheets. Tested on a phone? Merge its results.',
    action: { path: '/assessment/big' },
  });
  const typedIn = ['ada', 'obi'].map(student_id =>
    aBigAssessment('L2', 'MIDLINE', { student_id, week_number: 13, assessment_id: student_id }),
  );
  const titleWith = (assessments: Given['assessments']) =>
    todoOf('ROUND_SHEETS', { ...monday, sessions: [held()], assessments })?.title;
  expect(titleWith([])).toBe('Came, but no big assessment yet: 2 children');
  expect(titleWith(typedIn.slice(1))).toBe('Came, but no big assessment yet: 1 child');
  // Rain, or holidays that nobody thought of: the sheets still lie in a bag.
  for (const attendance_records of [[], marks({ ada: 'A', obi: 'A', eze: 'A' })]) {
    const sessions = [held(), sessionOfWeek(14, {}, { attendance_records })];
    expect(kindsOf({ ...monday, sessions, today: '2026-04-13' })).toContain('ROUND_SHEETS');
  }
  const showWith = (fields: Partial<ClassSession>) =>
    kindsOf({ ...monday, sessions: [held(fields, 12)], today: '2026-03-30' });
  const groups = aBlock('station_split');
  expect(showWith({ club_plan: aPlan([groups]) })).not.toContain('ROUND_SHEETS');
  // The adults have tested beside the show, or in its place.
  const club_plan = aPlan([groups, aBlock('one_to_one_tests')]);
  expect(showWith({ club_plan })).toContain('ROUND_SHEETS');
  expect(showWith({ assessment_day: true })).toContain('ROUND_SHEETS');
  const fellOut = { attendance_records: marks({ ada: 'A', obi: 'A', eze: 'A' }) };
  const placedThatDay = { last_assessed_at: '2026-04-04T10:00:00.000Z' };
  const others: Given[] = [
    // The show, with the families there: the round goes on a week later.
    { sessions: [held({}, 12)], today: '2026-03-30' },
    { sessions: [held()], assessments: typedIn },
    { sessions: [held(fellOut)] },
    { sessions: [held()], listFrom: { label: 'Sync', path: '/teacher/sync' } },
    { sessions: [held()], students: ['ada', 'obi'].map(newChild) },
    { sessions: [held()], students: ['ada', 'obi'].map(id => child(id, placedThatDay)) },
    { sessions: [held()], cohort: aClub() },
  ];
  for (const other of others)
    expect(kindsOf({ ...monday, ...other })).not.toContain('ROUND_SHEETS');
});

test('before a big assessment the adults learn that it comes, for how many, and what to print', () => {
  const wave_windows = {
    BASELINE: { from_week: 3, to_week: 4 },
    MIDLINE: { from_week: 12, to_week: 13 },
    ENDLINE: { from_week: 24, to_week: 24 },
  };
  const given = {
    cohort: aClub({ config: { ...aClub().config, wave_windows } }),
    students: [child('ada'), child('obi'), child('left', { active: false })],
    extras: NO_SOUNDS,
  };
  const title = 'Big assessment for Sat 31 Jan 2026: 2 children';
  const withTests = aPlan([aBlock('one_to_one_tests')]);
  const inTime = todoOf('PLACEMENT_LIST', {
    ...given,
    sessions: [ready({ club_plan: withTests })],
  });
  expect(inTime).toMatchObject({
    title,
    action: { path: '/assessment', query: { session: 'w4' } },
  });
  expect(inTime?.also).toBeUndefined();
  expect(todoOf('PRINT', given)).toMatchObject({
    detail: 'Big assessment cards · Big assessment record sheets for adults without a device',
    noPrinter: expect.stringContaining('Assessment › Big assessment, “Open the card screen”'),
    action: { path: '/print/wave-cards' },
    also: [{ path: '/print/wave-sheet' }],
  });

  const club_plan = aPlan([], { staff_mode: '2_ADULTS' });
  const forTwo = { ...given, sessions: [ready({ club_plan })] };
  expect(todoOf('PLACEMENT_LIST', forTwo)).toMatchObject({
    title,
    detail: expect.stringContaining('No time is planned for the big assessment'),
    also: [{ path: '/schedule' }],
  });

  const done = ['ada', 'obi'].map(student_id =>
    aBigAssessment('L2', 'BASELINE', {
      assessment_id: `big-${student_id}`,
      student_id,
      week_number: 3,
    }),
  );
  expect(kindsOf({ ...forTwo, assessments: done })).not.toContain('PLACEMENT_LIST');
  expect(todoOf('PRINT', { ...forTwo, assessments: done })).toBeUndefined();
  // An empty club still has its first children to assess.
  expect(todoOf('PRINT', { ...given, students: [] })?.detail).toContain('Big assessment cards');
});

test('before the day, the adults learn which children the plan has no tests for, and what tests need', () => {
  const students = [newChild('eze'), newChild('ada'), child('obi')];
  const given = { students, extras: NO_SOUNDS };
  const planned = (types: readonly PlanBlockType[], staff_mode: StaffMode = '2_ADULTS') => [
    ready({
      club_plan: aPlan(
        types.map(type => aBlock(type)),
        { staff_mode },
      ),
    }),
  ];
  for (const staffMode of STAFF_MODES) {
    expect(todoOf('PLACEMENT_LIST', { ...given, sessions: planned([], staffMode) })).toMatchObject({
      detail: expect.stringContaining('add “One-to-one tests” to the plan'),
      also: [{ path: '/schedule', query: { session: 'w4' } }],
      // As the list at check-in has them.
      studentIds: ['ada', 'eze'],
    });
  }
  const sessions = planned(['one_to_one_tests']);
  expect(todoOf('PLACEMENT_LIST', { ...given, sessions })).toBeUndefined();
  expect(todoOf('PRINT', { ...given, sessions })).toMatchObject({
    detail: 'Placement cards · Record sheets for adults without a device',
    action: { path: '/print/cards' },
  });
  // Who joins between the rounds reads the cards of the big assessment.
  const config = { ...aClub().config, wave_windows: DEFAULT_WAVE_WINDOWS };
  const betweenRounds = {
    ...given,
    cohort: aClub({ config }),
    students: [newChild('eze'), child('obi', TOOK_START)],
    sessions,
  };
  expect(todoOf('PRINT', betweenRounds)).toMatchObject({
    detail:
      'Big assessment cards · Big assessment record sheets for adults without a device · Placement cards · Record sheets for adults without a device',
    also: [{ path: '/print/wave-sheet' }, { path: '/print/cards' }, { path: '/print/sheet' }],
  });
  const reader = child('eze', { current_group: 'ODUM_B' });
  const withCards = {
    students: [reader],
    extras: { matrix: null, catchUpGroups: 1 },
    sessions: planned(['one_to_one_tests', 'station_split']),
  };
  expect(todoOf('PRINT', withCards)).toMatchObject({
    action: { path: '/club/cards' },
    also: [{ path: '/print/cards' }, { path: '/print/sheet' }, { path: '/sounds' }],
  });
});

test.each([
  [
    'ODUM_B',
    2,
    TODAY,
    'Mission cards ×1 · 2 catch-up group cards (new groups only)',
    ['/club/cards', '/sounds'],
  ],
  ['ODUM_B', 0, TODAY, 'Mission cards ×1', ['/club/cards']],
  ['UGO_A1', 1, TODAY, '1 catch-up group card (new groups only)', ['/sounds']],
  ['ODUM_B', 2, '2026-01-31', undefined, []],
  ['ODUM_B', null, TODAY, undefined, []],
] as const)(
  'a child in %s and %s groups on %s: print %s',
  (group, groups, today, detail, paths) => {
    const students = [child('ada', { current_group: group })];
    const todo = todoOf('PRINT', {
      students,
      today,
      sessions: [withGroups()],
      extras: { matrix: null, catchUpGroups: groups },
    });
    const ways = [todo?.action, ...(todo?.also ?? [])].flatMap(way => way ?? []);
    expect(todo?.detail).toBe(detail);
    expect(ways.map(({ path, query }) => [path, query])).toEqual(
      paths.map(path => [path, { week: '4' }]),
    );
  },
);

test('before the first day the placement cards are to be printed', () => {
  const sessions = [ready({ mode: 'WEEK1_BASELINE' })];
  expect(todoOf('PRINT', { sessions, extras: NO_SOUNDS })).toMatchObject({
    detail: expect.stringMatching(/^Placement cards · Record sheets /),
    noPrinter: expect.stringMatching(/“Open the card screen”.*Copy by hand the lesson cards/),
    action: { path: '/print/cards' },
    also: [{ path: '/print/sheet' }],
  });
});

test('the checks that notes ask for, or the plan has time for, need their papers', () => {
  const students = [child('ada', { current_group: 'UGO_A1' })];
  const printFor = (check: string, main: string | null) => {
    const askedChecks = new Map([['ada', check]]);
    const tests = main && aBlock('one_to_one_tests', { values: { main } });
    const club_plan = aPlan([tests || aBlock('learning_game')]);
    const given = { students, sessions: [ready({ club_plan })] };
    const todo = todoOf('PRINT', { ...given, extras: { ...NO_SOUNDS, askedChecks } });
    return [todo?.action, ...(todo?.also ?? [])].map(way => way?.path);
  };
  const placement = ['/print/cards', '/print/sheet'];
  expect(printFor('placement', 'Placement')).toEqual(placement);
  expect(printFor('skill check', 'Placement')).toEqual([...placement, '/print/skill-cards']);
  expect(printFor('placement', 'Skill check')).toEqual([...placement, '/print/skill-cards']);
  expect(printFor('placement', null)).toEqual(placement);
  expect(printFor('skill check', null)).toEqual(['/print/skill-cards']);
});

test('the 30-second check before a move up needs its cards, though no plan and no note asks for them', () => {
  const assessments = [aPlacement({ student_id: 'ada', result: { assigned_level: 'L2' } })];
  const printFor = (current_group: 'UGO_A1' | 'UGO_A2') => {
    const students = [child('ada', { current_group })];
    return todoOf('PRINT', { students, assessments, sessions: [ready()], extras: NO_SOUNDS });
  };
  expect(printFor('UGO_A1')?.action).toMatchObject({ path: '/print/skill-cards' });
  expect(printFor('UGO_A2')?.action?.path).not.toBe('/print/skill-cards');
});

test('a lesson without mission cards still sends the adults to what they do and bring', () => {
  const given = { students: [child('ada', { current_group: 'UGO_A1' })], extras: NO_SOUNDS };
  const club_plan = aPlan([aBlock('station_split')]);
  expect(todoOf('PRINT', { ...given, sessions: [ready({ club_plan })] })).toMatchObject({
    detail: 'Script cards: what each adult does and brings.',
    action: { path: '/schedule', query: { session: 'w4', open: 'papers' } },
  });
  const lessons = { 'station_split-1@B1': { pack: 'SEASON_A', lesson: 'L12' } } as const;
  const show = {
    ...given,
    teams: [aClass()],
    sessions: [ready({ club_plan: { ...club_plan, lessons } })],
  };
  expect(todoOf('PRINT', show)).toMatchObject({
    detail: SHOW_PRINTS,
    also: [{ path: '/print/certificates' }],
  });
});

const SHOW_PRINTS = 'Certificates · Script cards: what each adult does and brings.';

test('whoever moves up on the Monday before the session needs a card by then', () => {
  const teams = [
    aClass({ team_id: 'comets', level: 'B2' }),
    aClass({ team_id: 'drummers', level: 'INT' }),
  ];
  const ada = child('ada', {
    current_group: 'ODUM_B',
    team_id: 'comets',
    group_assigned_at: '2026-01-26T00:00:00.000Z',
  });
  const given = { teams, students: [ada], sessions: [withGroups()], extras: NO_SOUNDS };
  expect(todoOf('PRINT', { ...given, today: '2026-01-25' })?.detail).toBe('Mission cards ×1');
});

test('nobody copies quick cards for a class that goes without a lesson that day', () => {
  const lessons = { 'station_split-1@f1': null };
  const todo = todoOf('PRINT', {
    teams: [aClass({ team_id: 'f1', level: 'B1' }), aClass({ team_id: 'f2', level: 'B2' })],
    students: [
      child('ada', { current_group: 'UGO_A1', team_id: 'f1' }),
      child('obi', { current_group: 'UGO_A2', team_id: 'f2' }),
    ],
    sessions: [ready({ club_plan: aPlan([aBlock('station_split')], { lessons }) })],
    extras: NO_SOUNDS,
  });
  expect(todo?.noPrinter).toMatch(/quick cards \(F2 [^;]*\) by hand/);
});

test('quick cards are copied also for a child who will be the first of its new class', () => {
  const move = { current_group: 'UGO_A2', group_assigned_at: '2026-01-26T00:00:00.000Z' } as const;
  const todo = todoOf('PRINT', {
    teams: [aClass({ team_id: 'f1', level: 'B1' }), aClass({ team_id: 'f2', level: 'B2' })],
    students: [
      child('ada', { ...move, team_id: 'f1' }),
      child('obi', { current_group: 'UGO_A1', team_id: 'f1' }),
    ],
    sessions: [withGroups()],
    today: '2026-01-25',
    extras: NO_SOUNDS,
  });
  expect(todo?.noPrinter).toMatch(/quick cards \(F1 [^;]*; F2 [^;]*\) by hand/);
});

test('children to follow up come with their notes, and count for their class', () => {
  const run = aPlacementRun('L4');
  const { todos, classes } = modelOf({
    teams: [aClass()],
    students: [
      child('ada', { consecutive_absences: 2, follow_up_contacted_on: '2026-01-26' }),
      child('obi', { consecutive_absences: 3, team_id: 'class-1' }),
      child('once', { consecutive_absences: 1 }),
      child('left', { consecutive_absences: 9, active: false }),
      child('uche', { current_group: 'UGO_A1', team_id: 'class-1' }),
    ],
    assessments: [{ ...run, student_id: 'uche' }],
  });
  const [missed, moveUp] = todos;
  expect(missed).toMatchObject({ title: 'Missed 2 weeks or more: 2 children', action: null });
  expect(
    missed!.studentIds.map(id => [id, missed!.notes?.get(id), missed!.contacted?.get(id)]),
  ).toEqual([
    ['obi', '3 weeks', null],
    ['ada', '2 weeks', '2026-01-26'],
  ]);
  expect([...moveUp!.notes!]).toEqual([['uche', 'needs the nonword check first']]);
  expect(classes).toMatchObject({ rows: [{ todos: 2 }], unplaced: 2 });
});

test('a check that a class note asks for is a to-do, and so is that nobody could read them', () => {
  const asked = (askedChecks: Map<string, string> | string) =>
    todoOf('ASKED', { extras: { ...NO_SOUNDS, askedChecks } });
  expect(asked(new Map([['ada', 'skill check']]))).toMatchObject({
    title: 'Class notes ask for a check: 1 child',
    studentIds: ['ada'],
    notes: new Map([['ada', 'skill check']]),
  });
  expect(asked('A record is damaged.')).toMatchObject({ detail: 'A record is damaged.' });
  expect(asked(new Map())).toBeUndefined();
});

test('a child whose move up was refused is asked about again only after its next placement', () => {
  const placed = aPlacement({ result: { assigned_level: 'L2' } });
  const refusal: PromotionDecision = {
    student_id: placed.student_id,
    decision: 'REJECTED',
    kind: 'WATCH',
    assessment_id: placed.assessment_id,
    decided_at: '2026-01-24T12:00:00.000Z',
  };
  const huddle_summary = { promotion_decisions: [refusal] } as ClassSession['huddle_summary'];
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
  expect(asked([placed], { huddle_summary })).toEqual([[], 0]);
  const again = { ...placed, assessment_id: 'again', assessed_on: '2026-01-26' };
  expect(asked([placed, again], { huddle_summary })).toEqual([['MOVE_UP'], 1]);
});

test('the last session asks to be ended, also while that of today is open, and no older one does', () => {
  const today = '2026-01-31';
  const forgotten = sessionOfWeek(3);
  const second = { ...forgotten, class_session_id: 'second', created_at: '2026-01-20T08:00:00Z' };
  expect(todoOf('END_SESSION', { today, sessions: [second, forgotten, ready()] })).toMatchObject({
    title: 'Last session Sat 24 Jan 2026: End session not pressed',
    detail: 'If it is over, open it and press End session. Nobody came? Press Delete.',
    action: { query: { id: 'second' } },
  });
  const held = sessionOfWeek(3, { ada: 'P' });
  expect(todoOf('END_SESSION', { today, sessions: [held, ready()] })).toMatchObject({
    detail: 'If it is over, open it and press End session.',
    action: { query: { id: 'w3', end: '1' } },
  });
  expect(kindsOf({ today, sessions: [forgotten, ready(ENDED)] })).toEqual(['CREATE_SESSION']);
  const nextAfter = (day: string) =>
    todoOf('CREATE_SESSION', { today: day, sessions: [ready(ENDED)] })?.detail;
  expect([nextAfter('2026-02-07'), nextAfter('2026-02-08')]).toEqual([
    'There is no next session yet.',
    'There is no next session yet. Held one on a phone since Sat 31 Jan 2026? Merge its results first. Held one on paper? Create that one first, with its own date.',
  ]);
  const withoutLead = { today: '2026-02-08', sessions: [ready(ENDED)], mayMergeResults: false };
  expect(todoOf('CREATE_SESSION', withoutLead)?.detail).toMatch(/2026\? Create this one anyway/);
  expect(kindsOf({ sessions: [ready(), sessionOfWeek(5)] })).toEqual([]);
});

test('a class taken in next week’s session is put right before anything else, and no day deleted for it', () => {
  const ofToday = sessionOfWeek(
    3,
    {},
    { club_plan: aPlan([], { adults: { T2: null, T3: null } }) },
  );
  const attendance_records = marks({ ada: 'P' }, '2026-01-24');
  const held = ready({ ...ENDED, attendance_records, created_at: '2026-01-20T08:00:00.000Z' });
  const sessions = [ofToday, held];
  for (const today of ['2026-01-24', '2026-01-25', '2026-01-31']) {
    expect(modelOf({ today, sessions }).todos).toMatchObject([
      { title: 'Put Sat 31 Jan 2026 right', action: { path: '/sessions', query: { id: 'w4' } } },
    ]);
  }
  const checkedIn = { ...ofToday, attendance_records };
  expect(kindsOf({ today: '2026-01-25', sessions: [checkedIn, held] })).toEqual([
    'CREATE_SESSION',
    'END_SESSION',
  ]);
});

const SENT = {
  active_flags: ['FLAG_PROMOTION_WATCH'],
  current_group: 'UGO_A1',
} satisfies Partial<Student>;

test('the session review counts the children without a decision who have a class to go to', () => {
  const students = [
    child('ada', SENT),
    child('obi', SENT),
    child('new', { ...SENT, current_group: null }),
  ];
  const last = sessionOfWeek(
    3,
    {},
    { ...ENDED, ...anApprovedMove('obi', 'UGO_A2', ENDED.ended_at) },
  );
  const given = { students, sessions: [last, ready()] };
  expect(todoOf('HUDDLE', given)).toMatchObject({
    detail: 'End session was pressed. The session review has 1 move-up decision.',
    studentIds: ['ada'],
    action: { path: '/huddle', query: { session: 'w3' } },
  });
  expect(todoOf('HUDDLE', { ...given, mayApproveMoves: false })?.detail).toMatch(
    /1 move-up decision\. The lead teacher approves moves\.$/,
  );
});

test('once the only lead teacher has left, the admin hears what waits for one', () => {
  const amara = { ...NGOZI, teacher_id: 'amara', display_name: 'Amara', roles: ['ADMIN'] } as const;
  const of = (fields: Partial<Student>, ...roles: StaffRole[]) =>
    todoOf('LEAD', {
      students: [child('ada', fields)],
      sessions: [sessionOfWeek(3, {}, ENDED), ready()],
      teachers: [amara, { ...NGOZI, roles }],
    });
  expect(of(SENT, 'TEACHER')?.action?.path).toBe('/settings/teachers');
  expect(of({}, 'TEACHER')).toBeUndefined();
  expect(of(SENT, 'TEACHER', 'LEAD_TEACHER')).toBeUndefined();
});

test('a child who was sent and decided on at the next session is not asked about for the last one', () => {
  const today = '2026-01-31';
  const placed = aPlacement({
    week_number: 4,
    assessed_on: today,
    result: { assigned_level: 'L2' },
  });
  const { student_id, assessment_id } = placed;
  const students = [aChild({ current_group: 'UGO_A1', active_flags: ['FLAG_PROMOTION_WATCH'] })];
  const again: PromotionDecision = {
    student_id,
    decision: 'REASSESS',
    kind: 'WATCH',
    assessment_id,
    decided_at: `${today}T11:00:00.000Z`,
  };
  const huddle_summary = { promotion_decisions: [again] } as ClassSession['huddle_summary'];
  const asked = (now: Partial<ClassSession>) =>
    todoOf('HUDDLE', {
      today,
      students,
      assessments: [placed],
      sessions: [sessionOfWeek(3, {}, ENDED), ready(now)],
    });
  expect(asked({})).toMatchObject({ studentIds: [student_id] });
  expect(asked({ huddle_summary })).toBeUndefined();
});

test('a child whom the lead teacher wants to hear again is prepared for before the club day', () => {
  const placed = aPlacement({ result: { assigned_level: 'L2' } });
  const { student_id, assessment_id, started_at: last_assessed_at } = placed;
  const active_flags: LearnerFlag[] = ['FLAG_PROMOTION_WATCH'];
  const students = [aChild({ current_group: 'UGO_A1', active_flags, last_assessed_at })];
  const again: PromotionDecision = {
    student_id,
    decision: 'REASSESS',
    kind: 'WATCH',
    assessment_id,
    decided_at: '2026-01-24T13:00:00.000Z',
  };
  const huddle_summary = { promotion_decisions: [again] } as ClassSession['huddle_summary'];
  const decided = sessionOfWeek(3, {}, { ...ENDED, huddle_summary });
  const given = { students, assessments: [placed] };
  expect(todoOf('PLACEMENT_LIST', { ...given, sessions: [decided, ready()] })).toMatchObject({
    detail: expect.stringContaining('Checks asked for: Ada.'),
    studentIds: [student_id],
  });
  // Away that day, it has read nothing that the lead teacher could decide on.
  const missed = sessionOfWeek(4, { obi: 'P' }, { ended_at: '2026-01-31T12:00:00.000Z' });
  const later = { ...given, sessions: [decided, missed], today: '2026-02-01' };
  expect(todoOf('HUDDLE', later)).toBeUndefined();
});

test('overdue books are asked for once per child, and a lent one that is not yet due is not', () => {
  const lent = (loan_id: string, student_id: string, borrowed_on: string) =>
    aLoan({ loan_id, student_id, borrowed_on });
  const bookLoans = [
    lent('1', 'ada', '2026-01-13'),
    lent('2', 'ada', '2026-01-10'),
    lent('3', 'obi', '2026-01-14'),
  ];
  expect(todoOf('BOOKS', { bookLoans })).toMatchObject({
    title: 'Overdue: 2 books',
    studentIds: ['ada'],
    action: { label: 'Book Bank', path: '/books' },
  });
  expect(kindsOf({ bookLoans: bookLoans.slice(2) })).toEqual([]);
  // The laptop may have them back.
  const listFrom = { label: 'Sync', path: '/teacher/sync' };
  expect(todoOf('BOOKS', { bookLoans, listFrom })).toBeUndefined();
});

test("the partner's forms lead to the first child by name", () => {
  const added = { created_at: '2026-01-20T10:00:00.000Z' };
  const students = [child('obi', added), child('ada', added), child('early')];
  const vrnhForms = [aVrnhForm({ student_id: 'obi' })];
  const sessions = [sessionOfWeek(3, {}, ENDED), ready()];
  const todo = todoOf('VRNH', { students, vrnhForms, sessions });
  expect(todo).toMatchObject({ title: 'VRNH forms due: 2', action: { query: { student: 'ada' } } });
  expect(todo?.notes?.get('obi')).toBe('Initial assessment due (draft started)');
  // A club that has never begun one may have no such clinic.
  const unasked = todoOf('VRNH', { students, sessions });
  expect([unasked?.studentIds, unasked?.detail]).toEqual([[], expect.stringContaining('Only for')]);
  // Before the first session there is nothing to write into them.
  expect(todoOf('VRNH', { students })).toBeUndefined();
  // The laptop keeps its forms to itself.
  const listFrom = { label: 'Sync', path: '/teacher/sync' };
  expect(todoOf('VRNH', { students, vrnhForms, sessions, listFrom })).toBeUndefined();
});

test.each([
  [20, null, 'Save a data pack or sync.'],
  [19, '2026-01-21T00:00:00.000Z', undefined],
  [1, '2026-01-20T23:59:00.000Z', 'The oldest change is 7 days old. Save a data pack or sync.'],
  [5, 'not a time', undefined],
])('%i records unexported since %s: %s', (count, oldest, detail) => {
  const todo = todoOf('EXPORT', { unexported: { count, oldest } });
  expect(todo?.detail).toBe(detail);
  // Whatever else the page offers leaves results behind.
  if (detail) expect(todo?.action?.query).toEqual({ kind: 'full' });
});

test.each([
  ['backup', '2026-01-13', true],
  ['backup', '2026-01-12', false],
  ['cloud', '2026-01-13', true],
])('a %s of %s spares the reminder: %s', (kind, day, isSpared) => {
  const state = { ...TROUBLE[kind as 'backup' | 'cloud'], last_ok_at: `${day}T12:00:00.000Z` };
  const todo = todoOf('EXPORT', { [kind]: state, unexported: { count: 20, oldest: null } });
  expect(todo === undefined).toBe(isSpared);
});

test('a phone with an old list gets the next session from the laptop, and ends no other', () => {
  const listFrom = { label: 'Sync', path: '/teacher/sync' };
  const { todos } = modelOf({ listFrom, sessions: [sessionOfWeek(3)] });
  expect(todos).toMatchObject([
    {
      title: 'Get the next session from the laptop',
      action: listFrom,
      also: [{ path: '/sessions/new' }],
    },
  ]);
  // Only the laptop asks whether the club met: a session deleted here alone would move the lessons.
  const sessions = [sessionOfWeek(3), ready()];
  expect(todoOf('END_SESSION', { listFrom, sessions })).toBeUndefined();
  expect(todoOf('END_SESSION', { sessions })?.detail).toContain('Press Delete');
  const unplanned = modelOf({ listFrom, sessions: [sessionOfWeek(4)] });
  expect(unplanned.todos.find(({ id }) => id === 'PLAN')).toMatchObject({
    title: 'Get the plan for Sat 31 Jan 2026 from the laptop',
    action: listFrom,
  });
});

const TROUBLE = {
  students: [child('ada', { consecutive_absences: 2 })],
  phonePacks: 2,
  backup: {
    ...{ folder_name: 'Stick', last_ok_at: null, last_ok_day: null, last_file: null },
    error: { at: '2026-01-27T08:00:00.000Z', reason: 'NOT_FOUND' },
  },
  cloud: { auto: true, enabled_at: '2026-01-05T08:00:00Z', last_ok_at: '2026-01-20T08:00:00Z' },
} satisfies Given;

test('waiting phones, a failed backup and an old online copy are told; a fresh copy is not', () => {
  expect(modelOf(TROUBLE).todos.map(({ id, urgent }) => `${id} ${urgent}`)).toEqual([
    'MISSED true',
    'PHONE_PACKS false',
    'BACKUP true',
    'CLOUD_BACKUP_STALE false',
  ]);
  expect(kindsOf({ cloud: { ...TROUBLE.cloud, last_ok_at: '2026-01-21T08:00:00Z' } })).toEqual([]);
  expect(kindsOf({ cloud: { ...TROUBLE.cloud, auto: false } })).toEqual([]);
});

test('before a family is called, a Saturday on paper is to be typed in', () => {
  const students = [child('ada', { consecutive_absences: 2 }), child('obi')];
  const toldAfter = (marked: Parameters<typeof marks>[0]) => {
    const last = sessionOfWeek(3, marked);
    return todoOf('MISSED', { today: '2026-01-26', students, sessions: [last] })?.detail;
  };
  expect(toldAfter({})).toMatch(
    /^Sat 24 Jan 2026 isn’t checked in yet: mark first who came\. Call /,
  );
  expect(toldAfter({ ada: 'A', obi: 'P' })).toMatch(/^Call or visit/);
});

test('on a helper’s phone adults ask before they call: another one may have called from the laptop', () => {
  const listFrom = { label: 'Import the children’s list', path: '/import' };
  const students = [child('ada', { consecutive_absences: 2 }), child('obi')];
  const sessions = [sessionOfWeek(3)];
  const { detail } = todoOf('MISSED', { today: '2026-01-26', students, sessions, listFrom })!;
  expect(detail).toMatch(/^Ask before you call: .* already\. Call /);
});

test('an adult is shown only what they can act on', () => {
  expect(kindsOf({ ...TROUBLE, can: path => path === '/checkin' })).toEqual(['MISSED']);
  expect(kindsOf({ ...TROUBLE, can: path => path === '/import' })).toEqual(['PHONE_PACKS']);
});

test.each([
  [24, 'Week 1'],
  [25, 'Start'],
])('in week %i the levels are compared with "%s"', (week, label) => {
  expect(modelOf({ sessions: [sessionOfWeek(week)] }).levelsStart).toBe(label);
});

test('first tests that took two Saturdays are not called those of week 1', () => {
  const startWith = (weekOfTest: number) =>
    modelOf({
      students: [child('ada')],
      assessments: [aPlacement({ student_id: 'ada', week_number: weekOfTest })],
    }).levelsStart;
  expect([startWith(1), startWith(2)]).toEqual(['Week 1', 'Start']);
});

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

test('a round is open until the end of its week, though the next session is in another one', () => {
  const cohort = aClub({ config: { ...aClub().config, wave_windows: DEFAULT_WAVE_WINDOWS } });
  const line = (today: string, next: number) =>
    modelOf({ cohort, today, sessions: [sessionOfWeek(next)] }).bigAssessment;
  expect(line('2026-04-05', 14)).toBe('Big assessment this week.');
  expect(line('2026-04-06', 14)).toBe('Next big assessment in 10 weeks.');
  expect(line('2026-03-07', 12)).toBe('Next big assessment in 3 weeks.');
});
