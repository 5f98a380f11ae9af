/*
 * Checks which class names are put beside a task that speaks of levels by their short or full
 * name. The names follow the order of the tracks and not of the text, and a level without a class
 * is left out.
 */
import { expect, test } from 'vitest';
import { aClass, aSession } from '../../../testing/club/club.ts';
import type { Team } from '../../model/team.ts';
import { classesInTask } from './task-classes.ts';

const day = {
  session: aSession(),
  records: {
    students: [],
    sessions: [],
    teachers: [],
    teams: (
      [
        ['Comets', 'B2'],
        ['Drums', 'INT'],
        ['Kites', 'B2'],
      ] as const
    ).map(([name, level]): Team => aClass({ team_id: name, name, level })),
  },
};

test.each([
  ['Put partners of F2 in front of the mirror', 'F2: Comets, Kites'],
  ['Intermediate: fill the map. F2 watches.', 'F2: Comets, Kites · INT: Drums'],
  ['F1 reads. ADV prints.', ''],
  ['Dance every action', ''],
])('with the task “%s” stand the names of its classes', (task, classes) => {
  expect(classesInTask(day, task)).toBe(classes);
});

// `teams` replaces the list of its own level only, so Comets is gone while the intermediate class
// is still named.
test('in a part for one class the others of its level are not named', () => {
  const teams = day.records.teams.filter(({ name }) => name === 'Kites');
  expect(classesInTask(day, 'F2 reads. Intermediate writes.', { level: 'B2', teams })).toBe(
    'F2: Kites · INT: Drums',
  );
});
