/*
 * Checks how filledForDay completes the text of a task. In a block of tests {half} becomes the
 * number of children that one adult tests, which depends on who is here, who is due, how many
 * blocks share the tests and how long they last; in the storytelling block it is half of those
 * present. The word baseline gives way to the name of the open round.
 */
import { expect, test } from 'vitest';
import { aChild, aClub, aSession, marks } from '../../../testing/club/club.ts';
import { aBlock } from '../../../testing/course/plans.ts';
import { DEFAULT_WAVE_WINDOWS } from '../../assessment/big/assessment-windows.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import { filledForDay } from './children-to-test.ts';

const NOBODY = { present: 0, queue: 0 };
const PLACED = ['ada', 'obi', 'ngozi', 'emeka', 'kemi', 'tunde', 'bisi', 'ife'];

const FIRST_DAY = { week_number: 1, mode: 'WEEK1_BASELINE' } as const;

// Ten children are here, eight placed and two new. On a first day all ten count, so two parts
// leave 5 each unless time runs out: 21 minutes are enough for 2. In week 3 only the two new ones
// count, and five minutes still give one child.
test.each<[string, Partial<ClassSession>, number, string, parts?: number]>([
  ['half of all', FIRST_DAY, 60, 'Baseline tests: 5', 2],
  ['all on a first day with one part for tests', FIRST_DAY, 100, 'Baseline tests: 10'],
  ['as many as a first day has time for', FIRST_DAY, 21, 'Baseline tests: 2', 2],
  ['the new ones alone', { week_number: 3 }, 35, 'Baseline tests: 2'],
  ['also those placed long ago', { session_date: '2026-02-07' }, 35, 'Baseline tests: 4'],
  ['as many new ones as there is time for', { week_number: 3 }, 5, 'Baseline tests: 1'],
  ['as many as a big assessment has time for', { week_number: 12 }, 35, 'Midline tests: 4'],
])('one adult tests %s', (_, fields, duration_min, expected, parts = 1) => {
  const last_assessed_at = '2026-01-10T10:00:00.000Z';
  const students = [
    ...PLACED.map(student_id => aChild({ student_id, last_assessed_at })),
    ...['uche', 'zainab', 'away'].map(student_id => aChild({ student_id })),
  ];
  const isHere = [...PLACED, 'uche', 'zainab'].map(id => [id, 'P'] as const);
  const attendance_records = marks({ ...Object.fromEntries(isHere), away: 'A' });
  const session = aSession({ attendance_records, ...fields });
  const config = { ...aClub().config, wave_windows: DEFAULT_WAVE_WINDOWS };
  const tests = aBlock('one_to_one_tests', { duration_min });
  const day = { config, session, students, sessions: [], blocks: Array(parts).fill(tests) };
  const counts = { present: 10, queue: 0 };
  expect(filledForDay('Baseline tests: {half}', counts, tests, day)).toBe(expected);
  const story = aBlock('storytelling');
  // Outside the tests neither time nor parts matter: 10 present make 5.
  expect(filledForDay('Here: {half}', counts, story, day)).toBe('Here: 5');
});

test('on a first day without rounds, who was placed before it is tested by nobody', () => {
  const students = [
    aChild({ student_id: 'thursday', last_assessed_at: '2026-01-15T10:00:00.000Z' }),
    aChild({ student_id: 'today', last_assessed_at: '2026-01-17T10:00:00.000Z' }),
    ...['uche', 'zainab'].map(student_id => aChild({ student_id })),
  ];
  const told = (...here: Student[]) => {
    const attendance_records = marks(
      Object.fromEntries(here.map(child => [child.student_id, 'P'])),
    );
    const session = aSession({ week_number: 1, mode: 'WEEK1_BASELINE', attendance_records });
    const tests = aBlock('one_to_one_tests');
    // No wave_windows are put in here, unlike in the other tests.
    const day = { ...aClub(), session, students, sessions: [], blocks: [tests, tests] };
    const counts = { present: here.length, queue: 0 };
    return filledForDay('Tests (about {half} children)', counts, tests, day);
  };
  // Thursday's child is left out, so three remain for two blocks, and 1.5 is rounded up to 2.
  expect(told(...students)).toBe('Tests (about 2 children)');
  // With nobody left to test the whole bracket goes, not just the number.
  expect(told(students[0]!)).toBe('Tests');
});

test('who joined after the start round takes as long as in a round', () => {
  const config = { ...aClub().config, wave_windows: DEFAULT_WAVE_WINDOWS };
  const created_at = '2026-01-20T10:00:00.000Z';
  const students = ['uche', 'zainab', 'femi'].map(id => aChild({ student_id: id, created_at }));
  const session = aSession({
    week_number: 3,
    attendance_records: marks({ uche: 'P', zainab: 'P', femi: 'P' }),
  });
  const tests = aBlock('one_to_one_tests', { duration_min: 12 });
  const told = (sessions: readonly ClassSession[]) =>
    filledForDay('Baseline tests: {half}', NOBODY, tests, {
      config,
      session,
      students,
      sessions,
      blocks: [tests],
    });
  // Without an earlier session the three belong to the start round, where 12 minutes are enough
  // for all of them.
  expect(told([])).toBe('Baseline tests: 3');
  // A session held before makes them late joiners, and the longer test leaves time for one.
  expect(told([aSession({ attendance_records: marks({ ada: 'P' }) })])).toBe('Baseline tests: 1');
});

test('the tasks beside the tests call them after the open round, too', () => {
  const config = { ...aClub().config, wave_windows: DEFAULT_WAVE_WINDOWS };
  const day = {
    config,
    session: aSession({ week_number: 12 }),
    students: [],
    sessions: [],
    blocks: [],
  };
  // There are no students and no test blocks, so the name of the round comes from the week and the
  // wave windows, and the small letter is kept.
  const told = filledForDay('Get ready to run baseline tests', NOBODY, aBlock('break'), day);
  expect(told).toBe('Get ready to run midline tests');
});
