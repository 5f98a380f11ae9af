/*
 * Checks what phonesLacking reports when a club has moved on since a children's list was sent.
 * Most cases digest one state of the club with listDigest, keep that digest as what was sent, and
 * compare it with a changed club at a fixed time. The helpers copy the shared club instead of
 * mutating it, so one case can't leak into another. Later tests cover lists that carry no digest,
 * phones whose own records were merged, and changes of the plan.
 */
import { expect, test } from 'vitest';
import { aChild, aClass, aSession, marks } from '../../../testing/club/club.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { AUTO_TEAM_STAMP } from '../../club/classes/default-teams.ts';
import type { PlanBlockType } from '../../course/plan/block-types/block-catalogue.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import { startPlanRunAtSegment } from '../../course/run/plan-run.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import {
  type ListDigest,
  type ListedClub,
  listDigest,
  type PhonesLack,
  phonesLacking,
} from './sent-list.ts';

const SATURDAY = '2026-02-14';
const staff_mode = '2_ADULTS';
/**
 * The string has no zone suffix, so it is parsed as local time and falls on SATURDAY in whatever
 * zone the tests run.
 */
const NOON = new Date(`${SATURDAY}T12:00`);
/**
 * Ada is here and Obi is away, so the digest of this club knows one present child and Obi is the
 * one who can come late.
 */
const club: ListedClub = {
  students: [aChild({ student_id: 'ada' }), aChild({ student_id: 'obi', learner_code: 'ZLM-002' })],
  teams: [],
  sessions: [
    aSession({ session_date: SATURDAY, attendance_records: marks({ ada: 'P', obi: 'A' }) }),
  ],
};
const withAda = (fields: Partial<Student>): ListedClub => ({
  ...club,
  students: club.students.map(child =>
    child.student_id === 'ada' ? { ...child, ...fields } : child,
  ),
});
const withSession = (fields: Partial<ClassSession>): ListedClub => ({
  ...club,
  sessions: club.sessions.map(held => ({ ...held, ...fields })),
});

/**
 * A late of 0 beside 'ALL' means that phones need a new list, not that nobody came.
 */
const ALL = { phones: 'ALL', late: 0 } as const;

// For 'a late child' the list knew Ada, and Ada and Obi are here now, so late is 2 - 1 = 1. In
// 'another child' Ada is no longer present; the known children must all still be here for a count,
// so late falls to 0. A new name or stamp changes nothing because the digest hashes ids, levels
// and classes only.
test.each<[string, ListedClub, PhonesLack | null]>([
  ['nothing has changed', club, null],
  [
    'a name and its stamp',
    withAda({ display_name: 'Ada N.', updated_at: '2026-02-14T11:59:00.000Z' }),
    null,
  ],
  ['a level from a phone, with the old stamp', withAda({ current_group: 'ENYI_C' }), ALL],
  ['a class that nobody has made by hand', { ...club, teams: [aClass(AUTO_TEAM_STAMP)] }, ALL],
  ['a new child', { ...club, students: [...club.students, aChild({ student_id: 'eze' })] }, ALL],
  [
    'a late child',
    withSession({ attendance_records: marks({ ada: 'P', obi: 'P' }) }),
    { phones: 'ALL', late: 1 },
  ],
  ['another child', withSession({ attendance_records: marks({ ada: 'A', obi: 'P' }) }), ALL],
  [
    'a late child after the session',
    withSession({ ended_at: SATURDAY, attendance_records: [] }),
    null,
  ],
])('phones with the last list: %s', (_, now, lack) => {
  // With a digest present, lacksNews never reads the time. That is why a stamp of 11:59, later
  // than this 09:00, still counts as no news.
  const sent = { at: `${SATURDAY}T09:00:00.000Z`, digest: listDigest(club, SATURDAY) };
  expect(phonesLacking(sent, now, NOON)).toEqual(lack);
});

test.each(['ada', 'obi'])(
  'a list is good for the next session until its check-in begins, also when %s comes',
  id => {
    const sent = { at: '', digest: listDigest(club, SATURDAY) };
    const nextWeek = new Date('2026-02-21T12:00');
    const next = aSession({ class_session_id: 'next', session_date: '2026-02-21' });
    const withNext = (fields: Partial<ClassSession>) => ({
      ...club,
      sessions: [...club.sessions, { ...next, ...fields }],
    });
    // Nobody is marked in the next session yet, so its hash of present children is empty and only
    // the classes are compared.
    expect(phonesLacking(sent, withNext({}), nextWeek)).toBeNull();
    const checkedIn = withNext({ attendance_records: marks({ [id]: 'P' }) });
    // Even Ada alone, the same child as on the old list, is news: the date is hashed along with
    // the ids. Late stays 0 because children known from another day don't count as known today.
    expect(phonesLacking(sent, checkedIn, nextWeek)).toEqual(ALL);
  },
);

// Without a digest, lacksNews compares stamps as strings, and one equal to or later than the
// sending time is news.
test('of a list from an older version only the time is known', () => {
  const sentAt = (at: string) => phonesLacking({ at }, club, NOON);
  expect([sentAt(''), sentAt('2026-02-14T11:00:00.000Z')]).toEqual([ALL, null]);
  // An assessment counts through its own stamp: 11:30 is after the list of 11:00, although
  // updated_at is left alone here.
  const placed = withAda({ last_assessed_at: '2026-02-14T11:30:00.000Z' });
  expect(phonesLacking({ at: '2026-02-14T11:00:00.000Z' }, placed, NOON)).toEqual(ALL);
});

test('a phone that checked a late child in itself needs nothing for that; another one does', () => {
  const sent = { at: '', digest: listDigest(club, SATURDAY) };
  const merged = withSession({ attendance_records: marks({ ada: 'P', obi: 'P' }) });
  // Taken after the merge, so it equals today's digest and a phone with it counts as knowing the
  // late child.
  const ofPhone = listDigest(merged, SATURDAY);
  const knownBy = (...ofPhones: ListDigest[]) => ({ ...sent, ofPhones });
  // No plan is stored, so two phones are expected. Only one of the two digests is up to date, and
  // 1 < 2 leaves the others lacking one late child.
  expect(phonesLacking(knownBy(ofPhone, sent.digest), merged, NOON)).toEqual({
    phones: 'OTHERS',
    late: 1,
  });
  expect(phonesLacking(knownBy(ofPhone, ofPhone), merged, NOON)).toBeNull();
  // With two adults, one of them is at the laptop, so a single knowing phone is enough.
  const ofTwo = (now: ListedClub): ListedClub => ({
    ...now,
    sessions: now.sessions.map(held => ({ ...held, club_plan: { ...aPlan([]), staff_mode } })),
  });
  expect(phonesLacking(knownBy(ofPhone), ofTwo(merged), NOON)).toBeNull();
  // Since the merge the laptop has marked somebody, too.
  expect(phonesLacking(knownBy(sent.digest), ofTwo(merged), NOON)).toEqual({
    phones: 'ALL',
    late: 1,
  });
});

test('a plan changed after the list is told of until the class begins', () => {
  const planned = (...types: PlanBlockType[]) =>
    withSession({ club_plan: aPlan(types.map(type => aBlock(type))) });
  // The list was sent with two parts and the plan now has one. The children are unchanged, so only
  // the plan hash differs and the result carries isPlanAlone.
  const sent = { at: '', digest: listDigest(planned('station_split', 'break'), SATURDAY) };
  const now = planned('station_split');
  expect(phonesLacking(sent, now, NOON)).toEqual({ ...ALL, isPlanAlone: true });
  expect(phonesLacking({ at: '', digest: listDigest(now, SATURDAY) }, now, NOON)).toBeNull();
  // Each phone shows what its own adult does.
  const ofNow = now.sessions[0]!.club_plan!;
  const knowsNow = { at: '', digest: listDigest(now, SATURDAY) };
  // Each change touches a different input of the plan hash while the parts stay the same, so
  // dropping one input from the hash would fail its own case.
  for (const change of [
    { staff_mode },
    { adults: { T2: 'grace', T3: 'ngozi' } },
    { who: { 'B1:a': 'T2' } },
  ] as const) {
    const changed = withSession({ club_plan: { ...ofNow, ...change } });
    expect(phonesLacking(knowsNow, changed, NOON)).toEqual({ ...ALL, isPlanAlone: true });
  }
  // Whoever was marked away and is back has only their usual seat.
  const { teacher_roles: roles } = now.sessions[0]!;
  // Grace already has T3 as her usual seat. Naming her there in the plan resolves to the same
  // adult in the same seat, so the hash must not change.
  const teacher_roles = { ...roles, T3: { ...roles.T3, teacher_id: 'grace' } };
  const withGrace = (club_plan: LessonPlan) => withSession({ club_plan, teacher_roles });
  const knowsGrace = { at: '', digest: listDigest(withGrace(ofNow), SATURDAY) };
  const sheIsBack = withGrace({ ...ofNow, adults: { T3: 'grace' } });
  expect(phonesLacking(knowsGrace, sheIsBack, NOON)).toBeNull();
  // A late child can be checked in on a phone, which then still has the old plan.
  const attendance_records = marks({ ada: 'P', obi: 'P' });
  const withLate = {
    ...now,
    sessions: now.sessions.map(held => ({ ...held, attendance_records })),
  };
  // Both the plan and the children differ here. An old plan forces late to 0, since checking Obi
  // in by hand would not bring the plan, and isPlanAlone is left out because the children are news
  // too.
  expect(phonesLacking(sent, withLate, NOON)).toEqual(ALL);
  // The big screen stores the ready-made plan, which phones have as well.
  const unplanned = { at: '', digest: listDigest(club, SATURDAY) };
  // The digest has no plan hash to compare, so planned_at decides, and it is not set on this
  // session.
  expect(phonesLacking(unplanned, now, NOON)).toBeNull();
  // Only the presence of planned_at matters, not its value; any stored time marks the plan as made
  // by an adult.
  const edited = {
    ...now,
    sessions: now.sessions.map(held => ({ ...held, planned_at: held.updated_at })),
  };
  expect(phonesLacking(unplanned, edited, NOON)).toEqual({ ...ALL, isPlanAlone: true });
  const timeline_run = startPlanRunAtSegment(
    now.sessions[0]!.club_plan!,
    0,
    NOON.toISOString(),
    null,
  );
  // The sent list still has the older plan with two parts, but a run that has started ends the
  // check for plan changes.
  const running = { ...now, sessions: now.sessions.map(held => ({ ...held, timeline_run })) };
  expect(phonesLacking(sent, running, NOON)).toBeNull();
});
