/*
 * Checks that `childrenInSessions` puts a child in the class it had at a past session, although
 * the stored child carries just its class and level of today. Each test builds students, teams,
 * sessions and assessments, asks about a session and reads the `team_id` that comes back. The
 * evidence differs from test to test: the date of the child's group, results, approved moves, or
 * the earlier levels of a class. A null means that the child was in no class then.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aChild, aClass, aClub, anApprovedMove, aSession } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Team } from '../../model/team.ts';
import { lessonTracksOf } from '../move-up/level-history.ts';
import { inNewGroup } from '../move-up/promotions.ts';
import { childrenInSessions } from './children-in-session.ts';
import { classChange } from './class-change.ts';
import { classesOfSession } from './classes-of-session.ts';
import { updateTeam } from './team-edits.ts';
import { setTrackGroup } from './team-members.ts';

// One test sets the time zone, and without this the tests after it would run in that zone too.
afterEach(() => vi.unstubAllEnvs());

// The group dates from 7 February in both cases, after the session. In the first the last result
// has the same moment, so it counts as the first placement and the child had not joined yet. In
// the second the result is older, so the new group date is a change of level and not the day of
// joining.
test.each([
  ['placed since joins no session before', '2026-02-07T10:00:00.000Z', null],
  ['that has changed level since stays in its class', '2026-01-10T10:00:00.000Z', 'class-1'],
])('on a device without the results a child %s', (_, last_assessed_at, team_id) => {
  const held = aSession({ ended_at: '2026-01-17T12:00:00.000Z' });
  const child = aChild({
    team_id: 'class-1',
    current_group: 'UGO_A2',
    group_assigned_at: '2026-02-07T10:00:00.000Z',
    last_assessed_at,
  });
  const teams = [aClass({ level: 'B2' })];
  const club = { students: [child], teams, sessions: [held], assessments: [] };
  expect(childrenInSessions(club)(held)).toMatchObject([{ team_id }]);
});

test('a child whose first paper sheet was typed in later was in the class from the day on the sheet', () => {
  const at = '2026-01-21T10:00:00.000Z';
  const child = aChild({
    team_id: 'class-1',
    group_assigned_at: at,
    last_assessed_at: at,
    last_sheet: { at, assessed_on: '2026-01-17' },
  });
  const teamOn = (session_date: string) => {
    const held = aSession({ session_date, ended_at: `${session_date}T12:00:00.000Z` });
    const club = { students: [child], teams: [aClass()], sessions: [held], assessments: [] };
    return childrenInSessions(club)(held)[0]?.team_id;
  };
  // The sheet was typed in on the 21st but filled in on the 17th. The comparison with the
  // session's day is strict, so a session on the 17th itself already has the child in its class.
  expect(['2026-01-10', '2026-01-17'].map(teamOn)).toEqual([null, 'class-1']);
});

test('a child whose first result turned out to be another’s stays in the class that it had until then', () => {
  const [first, next] = ['2026-01-10', '2026-01-31'].map(assessed_on =>
    aPlacement({ assessment_id: assessed_on, assessed_on, result: { assigned_level: 'L2' } }),
  );
  const since = '2026-01-10T10:00:00.000Z';
  // `seat_before` keeps the group and class that the child had before the result was taken out,
  // and `corrected_at` tells until when it had them.
  const removed = {
    ...first!,
    status: 'ABANDONED',
    seat_before: { current_group: 'UGO_A1', group_assigned_at: since, team_id: 'class-1' },
    corrected_at: '2026-02-07T10:00:00.000Z',
  } as const;
  const child = aChild({
    team_id: 'class-2',
    current_group: 'UGO_A2',
    group_assigned_at: '2026-01-31T10:00:00.000Z',
  });
  // Until the next result, between that and the correction, and after it.
  const sessions = ['2026-01-17', '2026-02-06', '2026-02-14'].map(session_date =>
    aSession({
      class_session_id: session_date,
      session_date,
      ended_at: `${session_date}T12:00:00.000Z`,
    }),
  );
  const teams = [aClass(), aClass({ team_id: 'class-2', name: 'Comets', level: 'B2' })];
  const club = { students: [child], teams, sessions, assessments: [removed, next!] };
  const teamOn = childrenInSessions(club);
  // The middle session is the hard one. The child's group dates from 31 January, so by that date
  // alone it would be in class-2 on 6 February. The seat before the correction lasted until 7
  // February, so class-1 is right.
  expect(sessions.map(held => teamOn(held)[0]?.team_id)).toEqual(['class-1', 'class-1', 'class-2']);
  // The lesson tracks must change at the same session as the classes, or a child would be shown in
  // one class with the level of another.
  const trackAt = lessonTracksOf({ ...club, student: child });
  expect(sessions.map(({ ended_at }) => trackAt(ended_at!))).toEqual(['B1', 'B1', 'B2']);

  // Without another result it waits for a class again.
  const students = [aChild({ current_group: null, group_assigned_at: null })];
  const inNone = childrenInSessions({ ...club, students, assessments: [removed] });
  // The last one is undefined and not null because the child comes back as it is stored, with no
  // class set.
  expect(sessions.map(held => inNone(held)[0]?.team_id)).toEqual(['class-1', 'class-1', undefined]);
});

test('a first result put right in the evening leaves nothing of its class on that day', () => {
  const [wrong, right] = (['L2', 'L1'] as const).map(assigned_level =>
    aPlacement({ assessment_id: assigned_level, result: { assigned_level } }),
  );
  const removed = {
    ...wrong!,
    status: 'ABANDONED',
    seat_before: {
      current_group: 'UGO_A2',
      group_assigned_at: '2026-01-17T09:30:00.000Z',
      team_id: 'class-2',
    },
    corrected_at: '2026-01-17T18:00:00.000Z',
  } as const;
  // By the clock, noon lies between 09:30 and 18:00, when the child was in class-2. The expected
  // class-1 means that a correction on the same day holds for the whole day.
  const held = aSession({ ended_at: '2026-01-17T12:00:00.000Z' });
  const club = {
    students: [aChild({ team_id: 'class-1', group_assigned_at: '2026-01-17T18:05:00.000Z' })],
    teams: [aClass(), aClass({ team_id: 'class-2', name: 'Comets', level: 'B2' })],
    sessions: [held],
    assessments: [removed, right!],
  };
  expect(childrenInSessions(club)(held)).toMatchObject([{ team_id: 'class-1' }]);
});

test('west of Greenwich a move approved on a Sunday does not reach back into its session', () => {
  vi.stubEnv('TZ', 'America/Los_Angeles');
  const session_date = '2026-01-18';
  // Without a zone in the text the time is read as local, so the stub must come first. 17:00 on
  // Sunday in Los Angeles is 01:00 UTC on Monday the 19th, which makes the date inside `ended_at`
  // a day later than `session_date`.
  const ended_at = new Date(`${session_date}T17:00:00`).toISOString();
  const held = aSession({
    session_date,
    ended_at,
    ...anApprovedMove('child-1', 'UGO_A2', ended_at),
  });
  const child = aChild({ team_id: 'class-1', current_group: 'UGO_A1' });
  const moved = inNewGroup(child, 'UGO_A2', ended_at, 2, aClub().start_date);
  const club = {
    // Monday has come, and with it the new class.
    students: [{ ...moved, team_id: 'class-2' }],
    teams: [aClass(), aClass({ team_id: 'class-2', name: 'Comets', level: 'B2' })],
    sessions: [held],
    assessments: [aPlacement({ assessed_on: '2026-01-10' })],
  };
  expect(childrenInSessions(club)(held)).toMatchObject([{ team_id: 'class-1' }]);
});

// The date of the group separates the two cases. On 26 January the level came after the session,
// so the class is looked up by the level before it. On 12 January the child had its level by the
// session's end, so its having no class today holds for that day as well.
test.each([
  ['the lead moved up to a level without a class was in its class before', '2026-01-26', 'class-1'],
  ['an adult took out of its class is in none', '2026-01-12', null],
])('a child whom %s', (_, since, team_id) => {
  const held = aSession({
    ended_at: '2026-01-17T12:00:00.000Z',
    ...anApprovedMove('child-1', 'UGO_A2', '2026-01-17T11:00:00.000Z'),
  });
  const group_assigned_at = `${since}T00:00:00.000Z`;
  // Null, unlike an absent `team_id`, says that the child had a class and left it.
  const child = aChild({ team_id: null, current_group: 'UGO_A2', group_assigned_at });
  const assessments = [aPlacement({ assessed_on: '2026-01-10' })];
  const club = { students: [child], teams: [aClass()], sessions: [held], assessments };
  expect(childrenInSessions(club)(held)).toMatchObject([{ team_id }]);
});

test('a class that changes its level keeps its children in the sessions before', () => {
  const held = aSession({ ended_at: '2026-01-17T12:00:00.000Z' });
  const sunrise = aClass();
  const club = {
    // An adult has put the child below the level that its first placement suggests.
    students: [aChild({ team_id: sunrise.team_id, current_group: 'UGO_A1' })],
    teams: [sunrise, aClass({ team_id: 'class-2', name: 'Comets', level: 'INT' })],
    sessions: [held],
    assessments: [aPlacement({ result: { assigned_level: 'L3' } })],
  };
  const edit = {
    fields: { level: 'B2' },
    added: new Set<string>(),
    removed: new Set<string>(),
    reason: '',
  } as const;
  // A week after the session, so the child's new level is dated later than the session. What keeps
  // it in Sunrise is that the class changed its level too: `cameAlong` looks for an earlier level
  // that ended at the very moment the child got its own.
  const now = '2026-01-24T10:00:00.000Z';
  const changed = classChange(sunrise, edit, club, {
    team_id: sunrise.team_id,
    cohort_id: sunrise.cohort_id,
    now,
    device_id: 'device-1',
  });
  // A refused edit fails here with its own message, and below this line TypeScript knows that the
  // students and the team are there.
  if (!changed.ok) throw new Error(changed.message);
  const { students, team } = changed;
  expect(students).toMatchObject([{ current_group: 'UGO_A2', group_assigned_at: now }]);
  // The changed students and the changed class have to go in together, since their dates are
  // compared with each other.
  const after = { ...club, students, teams: [team, club.teams[1]!] };
  expect(childrenInSessions(after)(held)).toMatchObject([{ team_id: sunrise.team_id }]);
});

test('a class whose wrong level is put right in the evening had its own one at that day’s session', () => {
  const held = aSession({ ended_at: '2026-01-17T12:00:00.000Z' });
  const sunrise = aClass();
  let club = {
    students: [aChild({ team_id: sunrise.team_id, current_group: 'UGO_A1' })],
    teams: [sunrise],
    sessions: [held],
    assessments: [],
  };
  // Each call builds on the club that the last one left, so the calls must come in order of time.
  const setLevel = (level: 'B1' | 'INT', time: string) => {
    const now = `2026-01-17T${time}:00.000Z`;
    const [stored] = club.teams;
    const saved = updateTeam(stored!, { ...stored!, level }, club.teams, club.students, {
      now,
      device_id: 'device-1',
    });
    if (!saved.ok) throw new Error(saved.errors[0]);
    club = { ...club, teams: [saved.team], students: saved.members };
  };
  setLevel('INT', '10:00');
  setLevel('B1', '19:00');
  // The session ended at 12:00, while the class stood at INT from 10:00 to 19:00. A level that was
  // set and put right within the day must not show, neither in the class nor through its children.
  expect(classesOfSession(club.teams, held)).toMatchObject([{ level: 'B1' }]);
  expect(childrenInSessions(club)(held)).toMatchObject([{ team_id: sunrise.team_id }]);
});

test('a move approved before the register of a Saturday is typed in starts after that Saturday', () => {
  const decidedAt = '2026-01-25T10:00:00.000Z';
  const reviewed = sessionOfWeek(2, {}, anApprovedMove('child-1', 'UGO_A2', decidedAt));
  // The session ends on record at 11:00, an hour after the move was decided at 10:00. Comparing
  // those moments alone would put the child in class-2 for a Saturday that it spent in class-1.
  const typedIn = sessionOfWeek(3, { 'child-1': 'P' }, { ended_at: '2026-01-25T11:00:00.000Z' });
  const child = aChild({ team_id: 'class-1', current_group: 'UGO_A1' });
  const moved = inNewGroup(child, 'UGO_A2', decidedAt, 2, aClub().start_date);
  const club = {
    students: [{ ...moved, team_id: 'class-2' }],
    teams: [aClass(), aClass({ team_id: 'class-2', name: 'Comets', level: 'B2' })],
    sessions: [reviewed, typedIn],
    assessments: [aPlacement({ assessed_on: '2026-01-10' })],
  };
  const teamIn = (session: ClassSession) => childrenInSessions(club)(session)[0]?.team_id;
  // The session of week 4 is not among the club's sessions: the function answers for one it was
  // not given, too.
  expect([reviewed, typedIn, sessionOfWeek(4)].map(teamIn)).toEqual([
    'class-1',
    'class-1',
    'class-2',
  ]);
});

test('children who join a class that has got their level were in their own class before', () => {
  const held = aSession({ ended_at: '2026-01-17T12:00:00.000Z' });
  // Sunrise was at B1 until 7 February, while the child has had B2 since 10 January. At the
  // session of the 17th their levels differed, so Sunrise was not its class yet.
  const sunrise = aClass({
    level: 'B2',
    earlier_levels: [{ level: 'B1', until: '2026-02-07T10:00:00.000Z' }],
  });
  const comets = aClass({ team_id: 'class-2', name: 'Comets', level: 'B2' });
  const child = aChild({
    team_id: sunrise.team_id,
    current_group: 'UGO_A2',
    group_assigned_at: '2026-01-10T10:00:00.000Z',
  });
  const club = { students: [child], sessions: [held], assessments: [] };
  const teamOf = (...others: Team[]) =>
    childrenInSessions({ ...club, teams: [sunrise, ...others] })(held)[0]?.team_id;
  // Comets is the one class that had B2 on that day, so the child's level is enough to find it.
  expect(teamOf(comets)).toBe('class-2');
  // Comets was deleted after the session, so it still counts for that day.
  expect(teamOf({ ...comets, deleted_at: '2026-02-07T11:00:00.000Z' })).toBe('class-2');
  // Also once the class has moved up with its new child.
  const until = '2026-03-07T10:00:00.000Z';
  const higher = {
    ...sunrise,
    level: 'INT',
    earlier_levels: [...sunrise.earlier_levels!, { level: 'B2', until }],
  } as const;
  // The child now has INT from the same moment as Sunrise, which looks as if it had always come
  // along with that class. Sunrise's level on the day of the session still rules it out.
  const moved = {
    ...club,
    students: [setTrackGroup(child, 'INT', until)],
    teams: [higher, comets],
  };
  expect(childrenInSessions(moved)(held)[0]?.team_id).toBe('class-2');
  // Of two nothing tells which.
  const stars = aClass({ team_id: 'class-3', name: 'Stars', level: 'B2' });
  // Two classes had B2, and neither an approved move nor a shared change of level points to one,
  // so the child gets none rather than a guess.
  expect(teamOf(comets, stars)).toBe(null);
  // Unless the child had got its level with one of them.
  const earlier_levels = [{ level: 'B1', until: child.group_assigned_at! }] as const;
  // Stars left B1 at exactly the moment the child got its group, so the child came along with it.
  // The two times must be equal to the letter: a near match does not count.
  expect(teamOf(comets, { ...stars, earlier_levels })).toBe('class-3');
});

test('a child who moved up, and up again with its new class, was in the first one before', () => {
  const decidedAt = '2026-01-17T13:00:00.000Z';
  const until = '2026-02-07T10:00:00.000Z';
  const sessions = [
    sessionOfWeek(2, { 'child-1': 'P' }, anApprovedMove('child-1', 'UGO_A2', decidedAt)),
    sessionOfWeek(3, { 'child-1': 'P' }),
  ];
  const child = aChild({ team_id: 'class-1', current_group: 'UGO_A1' });
  const moved = inNewGroup(child, 'UGO_A2', decidedAt, 2, aClub().start_date);
  const comets = aClass({ team_id: 'class-2', name: 'Comets', level: 'B2' });
  const earlier_levels = [{ level: 'B2', until }] as const;
  // The second move gives the child a new level and date, so the first one can be told only from
  // the decision kept in the session of week 2.
  const club = {
    students: [setTrackGroup({ ...moved, team_id: 'class-2' }, 'INT', until)],
    teams: [aClass(), { ...comets, level: 'INT', earlier_levels } as const],
    sessions,
    assessments: [aPlacement({ assessed_on: '2026-01-10' })],
  };
  const childrenIn = childrenInSessions(club);
  // In week 2 the child was still at B1, in class-1. By week 3 the approved move had begun and
  // Comets was still at B2, which it left on 7 February, so class-2 is found although both have
  // INT today.
  expect(sessions.map(held => childrenIn(held)[0]?.team_id)).toEqual(['class-1', 'class-2']);
});
