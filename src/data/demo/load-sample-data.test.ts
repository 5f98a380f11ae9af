/*
 * Checks the sample data by its results: it is loaded once into a memory store and read back table
 * by table, and the tests compare that snapshot with known counts, ids, dates and links. They
 * share the loaded store and its log, and the one test that loads again uses a store of its own. A
 * child's number is its place in the stored list, from 1.
 */
import { beforeAll, expect, test } from 'vitest';
import { lessonOfClassOnDay, withComingLessons } from '../../rules/club/classes/session-lessons.ts';
import { checkClubConfig } from '../../rules/club/club-settings.ts';
import { parseStoredPlan } from '../../rules/course/plan/plan-file.ts';
import { firstNameOf } from '../../rules/model/first-name.ts';
import { SAMPLE_CLUB_ID } from '../../rules/model/sample-club.ts';
import type { Store } from '../../store/store.ts';
import { aClub } from '../../testing/club/club.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { upcomingDemoDates } from './demo-sessions.ts';
import { loadSampleData } from './load-sample-data.ts';

const PIN = '123456';
/**
 * Earlier than the end of the past sessions, so the four coming ones start on 2026-11-27, the
 * first club day after them.
 */
const OPTIONS = { upcomingFrom: '2026-10-01' };

async function everything(store: Store) {
  return {
    clubs: await store.cohorts.list(),
    children: await store.students.list(),
    sessions: await store.classSessions.list(),
    placements: await store.assessments.list(),
    teams: await store.teams.list(),
    checks: await store.diagnostics.list(),
    plans: await store.nextStepPlans.list(),
    notes: await store.liveObservations.list(),
    links: await store.homeLinks.list(),
    checkIns: await store.homeSyncReports.list(),
  };
}

let store: Store;
let log: string[];
let club: Awaited<ReturnType<typeof everything>>;

beforeAll(async () => {
  ({ store } = await memoryStore());
  log = await loadSampleData(PIN, store, OPTIONS);
  club = await everything(store);
});

/**
 * Holds only while the store lists the children in the order of their numbers.
 */
const child = (number: number) => club.children[number - 1]!;
const about = <T extends { student_id: string }>(records: T[], number: number) =>
  records.filter(({ student_id }) => student_id === child(number).student_id);
const numbersWhere = (holds: (it: ReturnType<typeof child>) => unknown) =>
  club.children.flatMap((it, index) => (holds(it) ? index + 1 : []));

// The clock, the PIN and a club already present all differ here, so equality shows that ids and
// stamps come from the sample data and that the earlier club was erased.
test('a load on another device, over a real club, gives the very same records', async () => {
  const other = await memoryStore({ now: '2027-05-01T10:00:00.000Z' });
  await other.store.cohorts.put(aClub());
  expect(await loadSampleData('654321', other.store, OPTIONS)).toEqual(log);
  expect(await everything(other.store)).toEqual(club);
});

// The last id tells how many ids were taken: 126 is 7e in hex, so it ends in 007e. The 29 further
// records are 6 checks, 5 plans, 11 notes, 4 codes and 3 check-ins.
test('three adults open a club that has the fixed ids and stamps', async () => {
  const adults = await store.listTeachers();
  expect(adults.map(({ teacher_id }) => teacher_id.slice(-4))).toEqual(['ff01', 'ff02', 'ff03']);
  expect(await store.verifyPin(adults[2]!.teacher_id, PIN)).toBe(true);
  // Nothing asks for the list of another device, whose stamp the records bear.
  const restored_club = club.clubs[0]!.cohort_id;
  expect(await store.getDevice()).toMatchObject({ last_form_used: 'FORM_A', restored_club });
  expect(await store.auditLog()).toEqual([]);
  expect(club.clubs).toMatchObject([
    {
      cohort_id: SAMPLE_CLUB_ID,
      home_ref_max: 2,
      updated_at: '2026-10-26T08:00:00.000Z',
      updated_by_device: '01a17739-3400-7000-8000-00000000ff64',
    },
  ]);
  expect(checkClubConfig(club.clubs[0]!.config)).toEqual({});
  expect(Object.keys(club.clubs[0]!.config.story_reviews!)).toHaveLength(3);
  // 1 club, 37 children, 12 sessions, 46 placements, 1 spare for a class, 29 further records.
  expect(club.checkIns.at(-1)!.id.slice(-4)).toBe((126).toString(16).padStart(4, '0'));
});

test('all 46 placements land on their level, each in its slot and with the other form', () => {
  expect(log.filter(line => line.includes('!!'))).toEqual([]);
  // The placements fill the first 46 lines of the log, so the four summary lines are what is left.
  expect(log.slice(46)).toEqual([
    'classes 4',
    'upcoming sessions 4, planned 2',
    'diagnostics 6, plans 5, class notes 11, home codes 4, home check-ins 3',
    'teachers 3, students 37, sessions 8, assessments 46, stories approved 3',
  ]);
  expect(about(club.placements, 2)).toMatchObject([
    { form_id: 'FORM_B', assessor_seat: 'T2', computed_result: { assigned_level: 'L1' } },
    { form_id: 'FORM_A', assessor_seat: 'T3', computed_result: { assigned_level: 'L2' } },
  ]);
  expect(about(club.placements, 23)).toEqual([]);
  expect(about(club.placements, 24)[0]!.started_at).toBe('2026-10-31T11:18:00.000Z');
  const minutes = [1, 5, 7].map(number => about(club.placements, number)[0]!.duration_sec! / 60);
  expect(minutes).toEqual([5, 7, 8]);
});

test('attendance, classes and enrolment are those of the four weeks', () => {
  const present = club.sessions.map(
    session => session.attendance_records.filter(({ status }) => status === 'P').length,
  );
  // One child joins between weeks 3 and 4, so 36 are enrolled at first and 37 at the end. The
  // fifth count is 36 less children 12, 15 and 19; the seventh is 37 less 8 and 15. The coming
  // sessions have no one present yet.
  expect(present).toEqual([36, 36, 35, 35, 33, 34, 35, 35, 0, 0, 0, 0]);
  // Child 15 missed four sessions in a row, both days of weeks 3 and 4, yet the streak is 2.
  expect(numbersWhere(it => it.consecutive_absences === 2)).toEqual([15]);
  expect(numbersWhere(it => it.mentor_since)).toEqual([5, 22]);
  expect(numbersWhere(it => !it.active)).toEqual([18, 21]);
  const sizes = club.teams.map(team => [
    team.name,
    numbersWhere(it => it.team_id === team.team_id).length,
  ]);
  // The sizes add up to 37, so the two inactive children still belong to a class.
  expect(Object.fromEntries(sizes)).toEqual({
    Sunrise: 10,
    Comets: 10,
    Drummers: 11,
    Bookworms: 6,
  });
});

test('the first two coming sessions have plans that the planner accepts', () => {
  const plans = club.sessions.slice(8).map(session => session.club_plan);
  expect(plans.map(plan => plan?.preset_id)).toEqual([
    'compact_90',
    'club_standard_120',
    undefined,
    undefined,
  ]);
  for (const plan of plans.slice(0, 2)) {
    expect(parseStoredPlan(plan, club.clubs[0]!.config).ok).toBe(true);
  }
  const config = club.clubs[0]!.config;
  const facts = withComingLessons({ config, sessions: club.sessions }, [], '2026-10-01');
  const lessons = club.sessions.map(session =>
    lessonOfClassOnDay(facts, { key: club.teams[0]!.team_id, level: 'B1' }, session),
  );
  // Ten different lessons over the ten sessions from week 2 on mean that the class repeats none of
  // them.
  expect(new Set(lessons.slice(2).map(ref => `${ref?.pack} ${ref?.lesson}`)).size).toBe(10);
});

test('notes, checks, plans and home codes point at each other and name the right children', () => {
  for (const number of [13, 11]) {
    const [note] = about(club.notes, number);
    const [check] = about(club.checks, number);
    expect(note!.trigger).toMatchObject({ status: 'DONE', linked_assessment_id: check!.id });
    expect(check!.trigger_observation_id).toBe(note!.id);
  }
  expect(about(club.notes, 5)[0]!.note).toContain(firstNameOf(child(14)));
  const plans = [13, 2, 11, 6, 10].map(number => about(club.plans, number)[0]!);
  expect(plans.map(plan => [plan.decision, plan.parent_tip_id])).toEqual([
    ['PENDING_REVIEW', 2],
    ['PENDING_REVIEW', 1],
    ['APPROVED', 4],
    ['APPROVED', 2],
    ['APPROVED', 2],
  ]);
  expect(plans[0]!.parent_tip_en).toContain(firstNameOf(child(13)));
  // A child keeps the same ref in both weeks. The last code has a plan because the plan of child
  // 11 was approved two minutes before it was issued.
  expect(club.links.map(link => [link.ref, link.plan_id])).toEqual([
    ['C01', undefined],
    ['C02', undefined],
    ['C01', undefined],
    ['C02', plans[2]!.id],
  ]);
});

// The first case starts on the day of the last past session, which is passed over. In the second
// the start is itself a Saturday and is included, and the dates run over the end of the year.
test.each([
  ['2026-11-21', ['2026-11-27', '2026-11-28', '2026-12-04', '2026-12-05']],
  ['2026-12-26', ['2026-12-26', '2027-01-01', '2027-01-02', '2027-01-08']],
])('the coming sessions from %s', (from, dates) => {
  expect(upcomingDemoDates(from)).toEqual(dates);
});
