/*
 * Follows children through their classes: which level counts for a child, what joining, leaving
 * and ticking change, how the roster is filtered, and which group papers show. Two live classes of
 * different levels and a deleted one are shared by the tests, and several cases turn on the
 * deleted one counting as no class.
 */
import { expect, test } from 'vitest';
import { aChild, aClass } from '../../../testing/club/club.ts';
import { sortLiveTeams } from '../../model/team.ts';
import {
  applyTeamMembers,
  assignToTeam,
  filterByTeam,
  teamFilterOptions,
  trackOfStudent,
  withGroupsOfToday,
} from './team-members.ts';

const NOW = '2026-02-01T10:00:00.000Z';
const f1 = aClass();
const f2 = aClass({ team_id: 'class-2', name: 'Comets', level: 'B2' });
const deleted = aClass({ team_id: 'class-3', name: 'Old', deleted_at: NOW });
/**
 * Deliberately out of order, with the deleted class in the middle, so that nothing passes just
 * because the list was already sorted.
 */
const teams = [f2, deleted, f1];

test('classes are listed by level, then by name whatever its accents and capitals', () => {
  // Sorting by plain character codes would put “Obi” before “ada”.
  const names = ['ọzọ', 'Obi', 'ada'].map(name => aClass({ team_id: name, name }));
  expect(sortLiveTeams([f2, ...names]).map(team => team.name)).toEqual([
    'ada',
    'Obi',
    'ọzọ',
    'Comets',
  ]);
});

test('a child’s live class decides its level, and its group when it has none', () => {
  const child = aChild({ team_id: 'class-2', current_group: 'UGO_A1' });
  expect(trackOfStudent(child, teams)).toBe('B2');
  // The class is deleted, so the level comes from the group UGO_A1, which is B1.
  expect(trackOfStudent({ ...child, team_id: 'class-3' }, teams)).toBe('B1');
});

test('joining a class of the same level keeps the date of the group', () => {
  // UGO_A and UGO_A1 belong to the same track, so the code changes while the date stays.
  const child = aChild({ current_group: 'UGO_A', group_assigned_at: '2026-01-10T00:00:00.000Z' });
  const placed = assignToTeam(child, f1, NOW);
  expect(placed).toMatchObject({
    team_id: 'class-1',
    current_group: 'UGO_A1',
    group_assigned_at: '2026-01-10T00:00:00.000Z',
  });
  // Getting the very same object back is how callers see that nothing needs saving.
  expect(assignToTeam(placed, f1, NOW)).toBe(placed);
  expect(assignToTeam(placed, f2, NOW).group_assigned_at).toBe(NOW);
});

test('ticking the members of a class moves children in and out and names those who change level', () => {
  // The child that stays is ticked and already a member, so it is not among the changes. The
  // paused one isn't ticked but keeps its class, because only active children are looked at.
  const children = [
    aChild({ student_id: 'stays', learner_code: 'A', team_id: 'class-2', current_group: 'UGO_A2' }),
    aChild({ student_id: 'leaves', learner_code: 'B', team_id: 'class-2' }),
    aChild({ student_id: 'paused', learner_code: 'C', team_id: 'class-2', active: false }),
    aChild({ student_id: 'climbs', learner_code: 'D', team_id: 'class-1' }),
    aChild({ student_id: 'new', learner_code: 'E' }),
  ];
  const ticked = new Set(['stays', 'climbs', 'new']);
  const { students, cross_level } = applyTeamMembers(f2, ticked, children, teams, NOW);
  // The changes come in the order of the learner codes: B, D, E.
  expect(students.map(child => [child.student_id, child.team_id])).toEqual([
    ['leaves', null],
    ['climbs', 'class-2'],
    ['new', 'class-2'],
  ]);
  // Only this child goes from a B1 class to the B2 class.
  expect(cross_level).toEqual(['climbs']);
});

test('the class filter counts children without a live class and forgets deleted classes', () => {
  const children = [
    aChild({ student_id: 'ada', team_id: 'class-1' }),
    aChild({ student_id: 'obi', team_id: 'class-3' }),
  ];
  // The second child's class is deleted, so it counts under NONE, and that class gets no option of
  // its own.
  expect(teamFilterOptions(children, teams)).toEqual([
    { value: 'ALL', label: 'All classes', n: 2 },
    { value: 'class-1', label: 'Sunrise · F1', n: 1 },
    { value: 'class-2', label: 'Comets · F2', n: 0 },
    { value: 'NONE', label: 'Not in a class yet', n: 1 },
  ]);
  const found = (filter: string) =>
    filterByTeam(children, teams, filter).map(child => child.student_id);
  expect(found('NONE')).toEqual(['obi']);
  expect(found('class-1')).toEqual(['ada']);
  // Filtering by a deleted class shows everybody instead of nobody.
  expect(found('class-3')).toEqual(['ada', 'obi']);
});

test('until its Monday a move up changes no level on papers', () => {
  const inF1 = { team_id: f1.team_id };
  const children = [
    aChild({ ...inF1, current_group: 'UGO_A2' }),
    aChild({ ...inF1, current_group: 'UGO_A' }),
    aChild({ ...inF1, current_group: 'MIXED_BC' }),
    aChild({ current_group: 'ODUM_B' }),
  ];
  // The first child has the group of B2 but sits in a B1 class, so it gets UGO_A1. UGO_A is
  // already of that level and stays as written, and without a class there is nothing to correct
  // by.
  const groups = withGroupsOfToday(children, teams).map(child => child.current_group);
  expect(groups).toEqual(['UGO_A1', 'UGO_A', 'MIXED_BC', 'ODUM_B']);
});
