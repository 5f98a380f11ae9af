import { expect, test } from 'vitest';
import { aChild, aClub, aSession, marks } from '../../../testing/club/club.ts';
import { DEFAULT_WAVE_WINDOWS } from '../../assessment/big/assessment-windows.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { countsOfTests } from './children-to-test.ts';

test.each<[string, Partial<ClassSession>, number]>([
  ['on the first day everybody', { week_number: 1, mode: 'WEEK1_BASELINE' }, 3],
  ['two weeks later the new child', { week_number: 3 }, 1],
  ['in a big assessment everybody', { week_number: 12 }, 3],
])('%s who came is tested', (_, fields, present) => {
  const last_assessed_at = '2026-01-10T10:00:00.000Z';
  const students = [
    ...['ada', 'obi'].map(student_id => aChild({ student_id, last_assessed_at })),
    ...['uche', 'away'].map(student_id => aChild({ student_id })),
  ];
  const attendance_records = marks({ ada: 'P', obi: 'P', uche: 'P', away: 'A' });
  const session = aSession({ attendance_records, ...fields });
  const config = { ...aClub().config, wave_windows: DEFAULT_WAVE_WINDOWS };
  const day = { config, session, students };
  const counts = { present: 3, queue: 0 };
  expect(countsOfTests(counts, { block_type: 'one_to_one_tests' }, day).present).toBe(present);
  expect(countsOfTests(counts, { block_type: 'storytelling' }, day).present).toBe(3);
});
