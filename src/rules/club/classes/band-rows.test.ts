/*
 * Checks how a club's classes become rows and chips for the big screen and keys for a session
 * plan. The teams come from `named`, whose ids start with `id-`, so that a leaked id can be found
 * in the output. Most checks go through `classesByBand`, whose rows then feed the functions that
 * join names.
 */
import { expect, test } from 'vitest';
import { aClass } from '../../../testing/club/club.ts';
import {
  bandClassNames,
  classesByBand,
  classKeys,
  classNamesForGroup,
  groupFullName,
  planClasses,
  questionCardChips,
} from './band-rows.ts';

const named = (name: string, level: 'B1' | 'B2' | 'INT' | 'ADV', fields = {}) =>
  aClass({ team_id: `id-${name}`, name, level, ...fields });

/**
 * Stars stands before comets and Old is deleted, so the expected lists hold only if names are
 * sorted and deleted classes dropped.
 */
const classes = [
  named('Stars', 'B2'),
  named('Sunrise', 'B1'),
  named('comets', 'B2'),
  named('Old', 'ADV', { deleted_at: '2026-01-17T10:00:00.000Z' }),
];

test('the big screen gets names and logos only', () => {
  const rows = classesByBand([...classes, named('  ', 'INT')]);
  expect(rows.map(row => row.classes.map(({ name }) => name))).toEqual([
    ['Sunrise'],
    ['comets', 'Stars'],
    [],
    [],
  ]);
  expect(JSON.stringify(rows)).not.toContain('id-');
});

test('a class whose name tells its level is known by its logo alone', () => {
  const rows = classesByBand([...classes, named('Level 1 beginners', 'B1')]);
  // Sunrise and the class with the emptied name both count here, while the joined names skip the
  // empty one.
  expect(rows[0]!.classes).toHaveLength(2);
  expect(bandClassNames(rows, 'UGO')).toBe('Sunrise · comets · Stars');
  expect(JSON.stringify(rows)).not.toContain('Level');
});

test('the older groups are named by the classes of their levels', () => {
  const rows = classesByBand(classes);
  const namesOf = classNamesForGroup(rows);
  expect(['UGO_A2', 'UGO_A', 'ODUM_B', 'MIXED_BC', 'OTHER'].map(namesOf)).toEqual([
    'comets · Stars',
    'Sunrise',
    null,
    null,
    null,
  ]);
  expect(bandClassNames(rows, 'UGO')).toBe('Sunrise · comets · Stars');
  expect(groupFullName('MIXED_BC')).toBe('Intermediate + Advanced');
  expect(groupFullName('OTHER')).toBeNull();
});

test('four classes get a tile each, five share one for each level', () => {
  const four = [...classes, named('Drummers', 'INT')];
  // Four tiles are the limit. A fifth makes the rows come back instead, and ADV has none because
  // its one class is deleted.
  expect(questionCardChips(four)).toHaveLength(4);
  expect(questionCardChips([...four, named('Kites', 'INT')]).map(({ band }) => band)).toEqual([
    'B1',
    'B2',
    'INT',
  ]);
});

test('a plan has every class and stands in for a level without one', () => {
  // A level without a class is keyed by the level itself.
  expect(classKeys([named('Drummers', 'INT')], true)).toEqual([
    { key: 'B1', level: 'B1' },
    { key: 'B2', level: 'B2' },
    { key: 'id-Drummers', level: 'INT' },
    { key: 'ADV', level: 'ADV' },
    { key: 'MENTOR', level: 'MENTOR' },
  ]);
  expect(planClasses([named('Drummers', 'INT')])[2]).toMatchObject({ name: 'Drummers' });
});
