/*
 * Checks which level and which classes are suggested for children without a class, using one B2
 * class and six children who differ in group, result and class. A child who is already in a class,
 * or has neither group nor result, must not appear in the suggestions.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aChild, aClass } from '../../../testing/club/club.ts';
import { placementSuggestions } from './team-placement.ts';

const comets = aClass({ team_id: 'comets', name: 'Comets', level: 'B2' });

test('children in no class are sent to the classes of their group, else of their result', () => {
  const inGroup = (student_id: string, current_group: 'UGO_A1' | 'UGO_A' | 'MIXED_BC' | null) =>
    aChild({ student_id, learner_code: student_id, current_group });
  const children = [
    inGroup('a chosen', 'UGO_A1'),
    inGroup('b old group', 'UGO_A'),
    inGroup('c old group, no result', 'UGO_A'),
    inGroup('d mixed', 'MIXED_BC'),
    inGroup('e not placed', null),
    { ...inGroup('f in class', 'UGO_A1'), team_id: 'comets' },
  ];
  // The first letter of the id picks who has an L2 result: a, b, d and f. So a shows that UGO_A1
  // outweighs a result, and c shows UGO_A falling back to B1 without one.
  const results = children
    .filter(({ student_id }) => /^[abdf]/.test(student_id))
    .map(({ student_id }) => aPlacement({ student_id, result: { assigned_level: 'L2' } }));
  const found = placementSuggestions(children, [comets], results);
  expect(found.map(({ student_id, level, options }) => [student_id, level, options])).toEqual([
    ['a chosen', 'B1', []],
    ['b old group', 'B2', [comets]],
    ['c old group, no result', 'B1', []],
    ['d mixed', 'B2', [comets]],
  ]);
});
