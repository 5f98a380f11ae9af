/*
 * Checks which lists the groups screen gets and in what order. No teams are passed, so
 * current_group alone decides where a child stands.
 */
import { expect, test } from 'vitest';
import type { Student } from '../model/student.ts';
import { groupNameLists } from './group-names.ts';

const child = (display_name: string, current_group: string | null, active = true) =>
  ({ display_name, current_group, active }) as Student;

test('every level has its list of names', () => {
  // The stored name “F1 Bola (slow)” must appear as “Bola”, and sorting has to follow the public
  // name.
  const ofF1 = [child('Ọla', 'UGO_A1'), child('Ada', 'UGO_A1'), child('F1 Bola (slow)', 'UGO_A1')];
  const basic = [...ofF1, child('Gone', 'UGO_A1', false)];
  expect(groupNameLists(basic, [])).toEqual([
    { band: 'B1', names: ['Ada', 'Bola', 'Ọla'] },
    { band: 'B2', names: [] },
    { band: 'INT', names: [] },
    { band: 'ADV', names: [] },
  ]);
  // MIXED appears between INT and ADV, and the null list last, only once a child belongs there.
  const more = [...basic, child('Chi', 'MIXED_BC'), child('Emeka', null)];
  expect(groupNameLists(more, []).map(({ band }) => band)).toEqual([
    'B1',
    'B2',
    'INT',
    'MIXED',
    'ADV',
    null,
  ]);
});
