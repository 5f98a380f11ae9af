import { expect, onTestFinished, test, vi } from 'vitest';
import { aPlacementRun } from '../../../testing/assessment/placement-runs.ts';
import { aChild, aClass } from '../../../testing/club/club.ts';
import {
  classesOnDay,
  defaultTeam,
  joinFirstTeams,
  migrateTeams,
  migrateTeamsAt,
} from './default-teams.ts';

const JOINED = '2026-01-10T00:00:00.000Z';
const f1 = aClass();
const int = aClass({ team_id: 'class-int', name: 'Drummers', level: 'INT' });

test('the first placed children make the classes of their levels, the same on every device', () => {
  const children = [
    aChild({ student_id: 'ada', current_group: 'UGO_A1', group_assigned_at: JOINED }),
    aChild({ student_id: 'obi', current_group: 'ODUM_B', group_assigned_at: JOINED }),
    aChild({ student_id: 'paused', current_group: 'ENYI_C', active: false }),
    aChild({ student_id: 'new' }),
  ];
  const { teams, students } = migrateTeams('club-1', [], children);
  expect(teams).toMatchObject([
    {
      team_id: 'team-b1-club-1',
      name: 'Sunrise',
      updated_at: '2000-01-01T00:00:00.000Z',
      updated_by_device: 'auto-teams',
    },
    { team_id: 'team-int-club-1', name: 'Drummers' },
  ]);
  expect(students).toEqual([
    { ...children[0], team_id: 'team-b1-club-1' },
    { ...children[1], team_id: 'team-int-club-1' },
  ]);
  expect(migrateTeams('club-1', teams, students)).toEqual({ teams: [], students: [] });
});

test('papers printed right after the first tests are typed in have the classes of the next day', () => {
  const placed = { current_group: 'UGO_A1', group_assigned_at: JOINED } as const;
  const students = [aChild({ student_id: 'ada', ...placed }), aChild({ student_id: 'new' })];
  const next = { session_date: '2026-01-17', cohort_id: 'club-1' };
  expect(classesOnDay({ teams: [], students }, next)).toMatchObject({
    teams: [{ team_id: 'team-b1-club-1' }],
    students: [{ student_id: 'ada', team_id: 'team-b1-club-1' }, { student_id: 'new' }],
  });
});

test("of the first day's children only those that no adult has arranged join the first classes", () => {
  const sunrise = defaultTeam('club-1', 'B1', [], '');
  const comets = { ...defaultTeam('club-1', 'B2', [], ''), deleted_at: JOINED };
  const placed = { current_group: 'UGO_A1', group_assigned_at: JOINED } as const;
  const joins = aChild({ student_id: 'joins', ...placed });
  const children = [
    joins,
    aChild({ student_id: 'later', ...placed, group_assigned_at: '2026-01-17T10:00:00.000Z' }),
    aChild({ student_id: 'taken-out', ...placed, team_id: null }),
    aChild({ student_id: 'of-deleted-class', ...placed, current_group: 'UGO_A2' }),
    aChild({ student_id: 'of-own-class', ...placed, current_group: 'ODUM_B' }),
  ];
  expect(joinFirstTeams('club-1', [sunrise, comets, int], children, [], [])).toEqual({
    teams: [],
    students: [{ ...joins, team_id: sunrise.team_id }],
  });
  expect(joinFirstTeams('club-1', [f1], children, [], [])).toEqual({ teams: [], students: [] });
});

test("a later day never becomes the first, though all the first day's children have moved up", () => {
  const sunrise = defaultTeam('club-1', 'B1', [], '');
  const first = aPlacementRun('L1', { student_id: 'moved', completed_at: JOINED });
  const children = [
    aChild({
      student_id: 'moved',
      current_group: 'UGO_A2',
      group_assigned_at: '2026-01-31T10:00:00.000Z',
      team_id: null,
    }),
    aChild({
      student_id: 'later',
      current_group: 'UGO_A1',
      group_assigned_at: '2026-01-24T10:00:00.000Z',
    }),
  ];
  expect(joinFirstTeams('club-1', [sunrise], children, [first], [])).toEqual({
    teams: [],
    students: [],
  });
});

test('a club that deleted its classes gets no new ones, and its children leave them', () => {
  const gone = { ...f1, deleted_at: JOINED };
  const child = aChild({ team_id: 'class-1', current_group: 'UGO_A1' });
  expect(migrateTeams('club-1', [gone], [child])).toEqual({
    teams: [],
    students: [{ ...child, team_id: null }],
  });
});

test('a child whose group moved up follows it into a class of that level, or leaves its class', () => {
  const child = aChild({ team_id: 'class-1', current_group: 'ODUM_B' });
  expect(migrateTeams('club-1', [f1, int], [child]).students).toEqual([
    { ...child, team_id: 'class-int' },
  ]);
  expect(migrateTeams('club-1', [f1], [child]).students).toEqual([{ ...child, team_id: null }]);
});

test.each([
  ['on Saturday', '2027-01-02T11:00:00Z', 'class-1'],
  ['late on Sunday', '2027-01-03T22:50:00Z', 'class-1'],
  ['just after midnight in Lagos', '2027-01-03T23:10:00Z', 'class-int'],
  ['on a laptop that lost its clock', '2015-01-01T09:00:00Z', 'class-int'],
])('%s, at %s, a child who moves up on Monday the 4th is in %s', (_, now, team_id) => {
  vi.stubEnv('TZ', 'Africa/Lagos');
  onTestFinished(() => void vi.unstubAllEnvs());
  const group_assigned_at = '2027-01-04T00:00:00.000Z';
  const child = aChild({ team_id: 'class-1', current_group: 'ODUM_B', group_assigned_at });
  const [moved = child] = migrateTeamsAt(now, 'club-1', [f1, int], [child]).students;
  expect(moved).toEqual({ ...child, team_id });
});

test('a member without a clear group gets that of its class', () => {
  const child = aChild({ team_id: 'class-int', current_group: 'MIXED_BC' });
  expect(migrateTeams('club-1', [int], [child]).students).toMatchObject([
    { current_group: 'ODUM_B' },
  ]);
});

test('a class that this device does not have yet keeps its children', () => {
  const child = aChild({ team_id: 'class-elsewhere', current_group: 'UGO_A1' });
  expect(migrateTeams('club-1', [f1], [child]).students).toEqual([]);
});

test('a default class takes the next free name and an id that nobody has', () => {
  const comets = aClass({ team_id: 'team-b2-club-1', name: 'comets 2', level: 'B2' });
  const named = aClass({ team_id: 'class-5', name: 'Comets', level: 'B2' });
  expect(defaultTeam('club-1', 'B2', [comets, named], 'spare-id')).toMatchObject({
    team_id: 'spare-id',
    name: 'Comets 3',
  });
});
