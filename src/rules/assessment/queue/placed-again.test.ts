/*
 * Checks who is due for a new placement in a given club week, and in which order. The helper
 * inTurn makes one child for each week up to the session's and returns the ids of those named, so
 * a result can be read as the weeks of their last placements. The cases vary how far off the next
 * round is.
 */
import { expect, test } from 'vitest';
import { aChild, aClub } from '../../../testing/club/club.ts';
import { saturdayOf } from '../../../testing/club/club-weeks.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { Student } from '../../model/student.ts';
import { DEFAULT_WAVE_WINDOWS } from '../big/assessment-windows.ts';
import { placedLongAgo } from './placed-again.ts';

const config: ClubConfig = { ...aClub().config, wave_windows: DEFAULT_WAVE_WINDOWS };

/** The children to place again in a club week, each named after the week of its last placement. */
function inTurn(week_number: number, given = config, fields: Partial<Student> = {}): string {
  const students = Array.from({ length: week_number }, (_, i) =>
    aChild({
      student_id: `${i + 1}`,
      learner_code: String.fromCharCode(65 + i),
      last_assessed_at: `${saturdayOf(i + 1)}T10:00:00.000Z`,
      ...fields,
    }),
  );
  const session = { week_number, session_date: saturdayOf(week_number) };
  return placedLongAgo(students, given, session)
    .map(child => child.student_id)
    .join(' ');
}

test('a level stands for four weeks, for up to eight until a round that is near, and always in the week before it', () => {
  // The Middle round opens in week 12.
  expect(inTurn(8)).toBe('1 2 3 4');
  // The round is three weeks off, so a level stands for 8 - 3 = 5 weeks, and children 1 to 4 were
  // placed at least that long ago. In week 10 it is two weeks off and a level stands for six,
  // which names the same four.
  expect(inTurn(9)).toBe('1 2 3 4');
  expect(inTurn(10)).toBe('1 2 3 4');
  expect(inTurn(11)).toBe('');
  expect(inTurn(11, config, { active_flags: ['FLAG_PROMOTION_WATCH'] })).toBe('1 2 3 4 5 6 7');
  // Who was passed over, as it had a big assessment just before, waits for the end of the round.
  expect(inTurn(13)).toBe('');
  // It was missed, as in holidays.
  expect(inTurn(14)).toBe('1 2 3 4 5 6 7 8 9 10');
  // No round is near under this config, so four weeks decide: 11 - 4 = 7.
  expect(inTurn(11, aClub().config)).toBe('1 2 3 4 5 6 7');
});

test('the Start round of the next 24 weeks is near, too', () => {
  const short = { from_week: 11, to_week: 12 };
  const wave_windows = { ...DEFAULT_WAVE_WINDOWS, MIDLINE: { from_week: 6, to_week: 7 } };
  const given = { ...config, wave_windows: { ...wave_windows, ENDLINE: short } };
  // The next Start round begins in week 25. In week 21 that is four weeks off and a level stands
  // for 8 - 4 = 4 weeks; in week 23 it is two weeks off and a level stands for six. Both make 17
  // the last child named.
  expect(inTurn(21, given).split(' ').at(-1)).toBe('17');
  expect(inTurn(23, given).split(' ').at(-1)).toBe('17');
  expect(inTurn(24, given)).toBe('');
});

test('who was left over last time comes first, then who has waited longest', () => {
  const placedIn = (student_id: string, week: number, fields: Partial<Student> = {}) =>
    aChild({
      student_id,
      learner_code: student_id,
      last_assessed_at: `${saturdayOf(week)}T10:00:00.000Z`,
      ...fields,
    });
  const students = [
    placedIn('a', 5),
    placedIn('b', 1),
    placedIn('c', 1),
    placedIn('d', 3, { active_flags: ['FLAG_ABSENT_CATCHUP'] }),
  ];
  // All four were placed five weeks ago or more, so only the order is at stake: d leads by its
  // flag, b and c share week 1, and a was placed last.
  const session = { week_number: 10, session_date: saturdayOf(10) };
  const named = placedLongAgo(students, aClub().config, session).map(child => child.student_id);
  expect(named).toEqual(['d', 'b', 'c', 'a']);
});
