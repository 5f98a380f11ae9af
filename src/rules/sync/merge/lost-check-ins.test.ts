/*
 * Checks which children are named when one device has deleted a session that another has checked
 * in. The sessions made without an id of their own share one, which the tombstone names too, so
 * each case turns on the times of the marks and on what a session made in its place says. Local
 * state and bundle swap roles between phone and laptop.
 */
import { expect, test } from 'vitest';
import { aChild, aSession, marks } from '../../../testing/club/club.ts';
import { aBundle, aState, at } from '../../../testing/sync/states.ts';
import { markUnmarked } from '../../club/sessions/attendance.ts';
import { lostCheckIns } from './lost-check-ins.ts';

const students = ['Ada', 'Obi', 'Uche'].map(name =>
  aChild({ student_id: name, display_name: name, learner_code: name }),
);
const checkedInAt = (time: string) =>
  aSession({
    attendance_records: marks({ Ada: 'P', Obi: 'P', Uche: 'A' }).map(mark => ({
      ...mark,
      updated_at: at(time),
    })),
  });
const { class_session_id } = checkedInAt('10:00');
/**
 * Marks from 10:00 are later than this deletion and count as lost, while those from 08:00 were
 * there when the session was deleted.
 */
const deleted = { session_tombstones: [{ class_session_id, deleted_at: at('09:00') }] };

test('whoever was checked in for a deleted session is named on both devices', () => {
  const session = { class_sessions: [checkedInAt('10:00')] };
  const onPhone = lostCheckIns({
    local: aState({ students, ...session }),
    bundle: aBundle(deleted, 'ROSTER'),
  });
  expect(onPhone).toEqual([expect.stringContaining('Sat 17 Jan 2026 was deleted')]);
  // Uche was marked absent, so there is no check-in of hers or his to lose.
  expect(onPhone[0]).toContain('Present: Ada and Obi.');
  const onLaptop = lostCheckIns({
    local: aState({ students, ...deleted }),
    bundle: aBundle(session, 'RESULTS_SUMMARY'),
  });
  expect(onLaptop).toEqual(onPhone);
});

test('nor is a check-in lost in silence that marked everybody with one press', () => {
  const context = { sessions: [], now: at('10:00'), device_id: 'phone' };
  const attendance_records = markUnmarked(aSession(), ['Ada', 'Obi'], 'P', context);
  const [tombstone] = deleted.session_tombstones;
  // With `was_unmarked` the time of a mark is not compared with the deletion, so a present mark
  // counts as lost whatever stamp the one press gave it.
  const lost = lostCheckIns({
    local: aState({ students, session_tombstones: [{ ...tombstone!, was_unmarked: true }] }),
    bundle: aBundle({ class_sessions: [aSession({ attendance_records })] }, 'RESULTS_SUMMARY'),
  });
  expect(lost).toEqual([expect.stringContaining('Present: Ada and Obi.')]);
});

test('nothing is said of a check-in that was deleted with its session', () => {
  const local = aState({ students, class_sessions: [checkedInAt('08:00')] });
  expect(lostCheckIns({ local, bundle: aBundle(deleted, 'ROSTER') })).toEqual([]);
});

test('whoever is checked in again in a new session of that day is not asked for', () => {
  // The same day under another id takes the old session's place. Ada is present in it and drops
  // out, while Obi has no mark there and is still named.
  const again = aSession({ class_session_id: 'again', attendance_records: marks({ Ada: 'P' }) });
  const lost = lostCheckIns({
    local: aState({ students, ...deleted, class_sessions: [again] }),
    bundle: aBundle({ class_sessions: [checkedInAt('10:00')] }, 'RESULTS_SUMMARY'),
  });
  expect(lost).toEqual([
    expect.stringContaining('Present: Obi. If they came, mark them in the session that took its'),
  ]);
});

test('an absence by name in the new session counts before a press for everybody', () => {
  // Ada is present here, which is enough by itself. Obi's absence settles the matter only because
  // its stamp beats that of the press for everybody.
  const again = aSession({
    class_session_id: 'again',
    attendance_records: marks({ Ada: 'P', Obi: 'A' }, '2026-01-17'),
  });
  const context = { sessions: [], now: at('10:00'), device_id: 'phone' };
  const attendance_records = markUnmarked(aSession(), ['Ada', 'Obi'], 'P', context);
  const lost = lostCheckIns({
    local: aState({ students, ...deleted, class_sessions: [again] }),
    bundle: aBundle({ class_sessions: [aSession({ attendance_records })] }, 'RESULTS_SUMMARY'),
  });
  expect(lost).toEqual([]);
});

test('nobody is asked for whom a phone marked on the day to which the club was moved', () => {
  const sunday = aSession({
    class_session_id: 'sunday',
    session_date: '2026-01-18',
    attendance_records: marks({ Ada: 'P', Obi: 'P' }, '2026-01-18'),
  });
  // The day of the mark, 18 January, is what ties the old Saturday session to the Sunday one,
  // together with their shared week.
  const onSunday = checkedInAt('10:00').attendance_records.map(mark => ({
    ...mark,
    updated_at: '2026-01-18T10:00:00.000Z',
  }));
  const noticesOf = (attendance_records: typeof onSunday) =>
    lostCheckIns({
      local: aState({ students, ...deleted, class_sessions: [sunday] }),
      bundle: aBundle({ class_sessions: [aSession({ attendance_records })] }, 'RESULTS_SUMMARY'),
    });
  expect(noticesOf(onSunday)).toEqual([]);
  // Nobody may make the old day again for a child who came late.
  const late = onSunday.map(mark => ({ ...mark, status: 'P' as const }));
  expect(noticesOf(late)).toEqual([
    expect.stringMatching(/Present: Uche\. .* took its place: Sun 18 Jan 2026\.$/),
  ]);
  // These marks were not made on the Sunday, so that session doesn't take the old one's place, and
  // its marks for Ada and Obi don't silence the notice.
  expect(noticesOf(checkedInAt('10:00').attendance_records)).toHaveLength(1);
});
