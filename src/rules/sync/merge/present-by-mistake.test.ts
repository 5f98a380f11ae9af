/*
 * Checks when a result that was taken out on a phone leads to a question about the child's
 * check-in here. Each row combines a check-in, the results held here and the incoming ones, and
 * states how many notices are due. The real `mergeBundle` runs first, because `presentByMistake`
 * looks in the merged state for other results of that day.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aChild, aSession, marks } from '../../../testing/club/club.ts';
import { aBundle, aState, at } from '../../../testing/sync/states.ts';
import { removeResult } from '../../assessment/placement/removed-results.ts';
import { markUnmarked } from '../../club/sessions/attendance.ts';
import { mergeBundle } from './merge-bundle.ts';
import { presentByMistake } from './present-by-mistake.ts';

const read = aPlacement({ result: { assigned_level: 'L2' } });
const takenOut = removeResult(read, at('12:00'))!;
/**
 * Same child and day under another id, so it survives the removal of `read` and still shows that
 * the child was there.
 */
const again = { ...read, assessment_id: 'again' };

const [present, absent] = (['P', 'A'] as const).map(status => marks({ [read.student_id]: status }));
/**
 * The rows with 09:00 and 11:00 differ only in this time: a mark from before the result was
 * finished can't stem from it.
 */
const amongAllAt = (time: string) =>
  markUnmarked(aSession(), [read.student_id], 'P', {
    sessions: [],
    now: at(time),
    device_id: 'laptop',
  });

test.each([
  ['is asked about once', present, [read], [takenOut], 1],
  ['is not asked about where the removal is known', present, [takenOut], [takenOut], 0],
  ['came, where another result of that day stays', present, [read, again], [takenOut], 0],
  ['came, where it was read to again', present, [read], [takenOut, again], 0],
  ['came, where all were marked present before', amongAllAt('09:00'), [read], [takenOut], 0],
  ['may have been marked for that result', amongAllAt('11:00'), [read], [takenOut], 1],
  ['may be marked absent already', absent, [read], [takenOut], 0],
])('a child whose result was taken out on a phone %s', (_, came, held, assessments, count) => {
  // The session must fall on the day of the result, or no check-in would be found to ask about.
  const session = aSession({ session_date: read.assessed_on, attendance_records: came });
  const local = aState({
    students: [aChild({ display_name: 'Obi' })],
    assessments: held,
    class_sessions: [session],
  });
  const noticesOf = (kind: 'RESULTS_SUMMARY' | 'ROSTER') => {
    const bundle = aBundle({ assessments }, kind);
    return presentByMistake({ local, bundle, result: mergeBundle(local, bundle) });
  };
  // A count of 0 makes this an empty array, so the same line also checks that nothing is said.
  expect(noticesOf('RESULTS_SUMMARY')).toEqual(
    Array(count).fill(expect.stringMatching(/^Obi’s result of Sat 17 Jan 2026/)),
  );
  // There the phone takes the laptop's correction.
  expect(noticesOf('ROSTER')).toEqual([]);
});
