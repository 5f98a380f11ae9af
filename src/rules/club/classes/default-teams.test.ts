/*
 * Checks how children and classes are matched by level: who joins a class, who waits, who stays,
 * and when a default class is made. Most tests pass classes and children to `migrateTeams`, which
 * returns only what has to be written, so a child missing from the expected list is one left
 * unchanged. The others check the whole club that `classesOnDay` builds from those changes, and
 * the name and id of a default class.
 */
import { expect, test } from 'vitest';
import { aChild, aClass } from '../../../testing/club/club.ts';
import { classesOnDay, defaultTeam, migrateTeams } from './default-teams.ts';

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
  // Only active children call for a class, so the paused one brings no ADV class, and the one
  // without a group stays as it is.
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
  // A second run on its own result must find nothing to write. That needs `assignToTeam` to hand
  // back the same object for a settled child, because changes are told by identity.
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

test('a child joins the first class of its level, unless an adult took it out of one', () => {
  const kites = aClass({ team_id: 'kites', name: 'Kites' });
  // The first class is the first in the order of `sortLiveTeams`, not of this list: `f1` stands
  // before `kites`, yet the new child joins `kites`.
  const known = [f1, kites, int];
  const placed = { current_group: 'UGO_A1', group_assigned_at: JOINED } as const;
  const children = [
    aChild({ student_id: 'new', ...placed }),
    aChild({ student_id: 'taken-out', ...placed, team_id: null }),
    aChild({ student_id: 'member', ...placed, team_id: 'class-1' }),
    aChild({ student_id: 'moved-up', ...placed, current_group: 'ODUM_B', team_id: 'class-1' }),
    aChild({ student_id: 'first-of-level', ...placed, current_group: 'ENYI_C' }),
  ];
  const { teams, students } = migrateTeams('club-1', known, children);
  expect(teams).toMatchObject([{ team_id: 'team-adv-club-1', name: 'Bookworms' }]);
  expect(students.map(child => [child.student_id, child.team_id, child.group_assigned_at])).toEqual(
    [
      ['new', 'kites', JOINED],
      ['moved-up', 'class-int', JOINED],
      ['first-of-level', 'team-adv-club-1', JOINED],
    ],
  );
});

test('a deleted class is not made again: its children wait for the next one of their level', () => {
  const gone = { ...f1, deleted_at: JOINED };
  const child = aChild({ team_id: 'class-1', current_group: 'UGO_A1' });
  // The field has to go, not turn null, or the child could not join `kites` below.
  const { team_id: _, ...waiting } = child;
  // The deleted class still counts as one that B1 has had, so no default class replaces it.
  expect(migrateTeams('club-1', [gone, int], [child])).toEqual({ teams: [], students: [waiting] });
  const kites = aClass({ team_id: 'kites', name: 'Kites' });
  expect(migrateTeams('club-1', [gone, int, kites], [waiting]).students).toEqual([
    { ...child, team_id: 'kites' },
  ]);
});

test('a member without a clear group gets that of its class', () => {
  const child = aChild({ team_id: 'class-int', current_group: 'MIXED_BC' });
  // The mixed group names no other level to move to, so the child stays in its INT class and takes
  // the group of that.
  expect(migrateTeams('club-1', [int], [child]).students).toMatchObject([
    { current_group: 'ODUM_B' },
  ]);
});

test('a class that this device does not have yet keeps its children', () => {
  const child = aChild({ team_id: 'class-elsewhere', current_group: 'UGO_A1' });
  // An unknown class id is neither cleared nor replaced, although `f1` has the child's level.
  expect(migrateTeams('club-1', [f1], [child]).students).toEqual([]);
});

test('a default class takes the next free name and an id that nobody has', () => {
  // This class holds the default id, which forces the spare one, and its name blocks “Comets 2”
  // despite the small letter. With “Comets” taken too, 3 is the first free number.
  const comets = aClass({ team_id: 'team-b2-club-1', name: 'comets 2', level: 'B2' });
  const named = aClass({ team_id: 'class-5', name: 'Comets', level: 'B2' });
  expect(defaultTeam('club-1', 'B2', [comets, named], 'spare-id')).toMatchObject({
    team_id: 'spare-id',
    name: 'Comets 3',
  });
});
