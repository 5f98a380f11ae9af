/*
 * Checks which lines `classLines` writes for three children with one class between them: one is a
 * member, one has a level but no class, one has neither. The same children are then listed for a
 * tester, without classes, and not at all.
 */
import { expect, test } from 'vitest';
import { aChild, aClass } from '../../testing/club/club.ts';
import { classLines } from './class-lines.ts';

test('a newcomer without a class goes by the level, and before the first test with the first class', () => {
  const team = aClass({ name: 'Sunrise', level: 'B1' });
  const last_assessed_at = '2027-01-16T10:00:00.000Z';
  const students = [
    aChild({ student_id: 'ada', display_name: 'Ada', team_id: team.team_id, last_assessed_at }),
    aChild({
      student_id: 'emeka',
      display_name: 'Emeka',
      current_group: 'ENYI_C',
      last_assessed_at,
    }),
    aChild({ student_id: 'uche', display_name: 'Uche', learner_code: 'ZLM-003' }),
  ];
  // Uche stands in two lines on purpose: where to go today, and that a first test is due.
  expect(classLines({ students, teams: [team] })).toEqual([
    { name: 'Sunrise (circle)', children: 'Ada' },
    { name: 'Not in a class yet (diamond)', children: 'Emeka' },
    { name: 'Not in a class yet, with Sunrise (circle)', children: 'Uche' },
    { name: 'Not tested yet', children: 'Uche' },
  ]);
  // Whoever tests children has lists with more than their names, also before there are classes.
  const ofTester = [{ name: 'Not tested yet', children: 'Uche ZLM-003 (Form A)' }];
  // The first three lines stay as they are; the tester's list replaces just the last.
  expect(classLines({ students, teams: [team] }, ofTester).slice(3)).toEqual(ofTester);
  // Uche alone has no known level, so the line that sends children by their sheets appears.
  const withoutClasses = { students: students.slice(-1), teams: [] };
  const bySheet = { name: 'Classes', children: expect.stringContaining('L1 to F1, L2 to F2') };
  expect(classLines(withoutClasses, ofTester)).toEqual([bySheet, ...ofTester]);
  expect(classLines({ students: [], teams: [] })).toEqual([]);
});
