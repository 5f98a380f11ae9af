/*
 * Checks the grouping of children by class: the order of the groups, who falls into the one
 * without a class, and what a search changes.
 */
import { expect, test } from 'vitest';
import { activeByName } from '../../rules/model/child-names.ts';
import { aChild, aClass } from '../../testing/club/club.ts';
import { checkInGroups } from './check-in-groups.ts';

test('children stand in their classes by name; those of a deleted class come last', () => {
  const teams = [
    aClass({ team_id: 'int', level: 'INT' }),
    aClass({ team_id: 'b1', level: 'B1' }),
    aClass({ team_id: 'gone', level: 'B1', deleted_at: '2026-01-10T08:00:00.000Z' }),
  ];
  // The name doubles as the id, so each child needs a name of its own here.
  const child = (display_name: string, team_id: string | null, active = true) =>
    aChild({ student_id: display_name, display_name, team_id, active });
  // Paul is inactive and drops out before the grouping, which is why b1 counts 2. Sorting by name
  // puts Ada before obi despite the capital.
  const children = activeByName([
    child('Uche', 'int'),
    child('obi', 'b1'),
    child('Ada', 'b1'),
    child('Ben', 'gone'),
    child('Chi', null),
    child('Paul', 'b1', false),
  ]);
  const names = (search: string) =>
    checkInGroups(children, teams, search).map(({ team, shown, children }) => [
      team?.team_id ?? null,
      shown.map(found => found.display_name).join(' '),
      children.length,
    ]);
  expect(names('')).toEqual([
    ['b1', 'Ada obi', 2],
    ['int', 'Uche', 1],
    [null, 'Ben Chi', 2],
  ]);
  // The search leaves out Ada's row, yet the count stays 2 because `children` still holds the
  // whole class. Groups without a match disappear.
  expect(names('ọbi')).toEqual([['b1', 'obi', 2]]);
});
