import { describe, expect, it } from 'vitest';
import { marks } from '../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../testing/club/club-weeks.ts';
import {
  type AttendanceSession,
  type AttendanceStatus,
  absenceFollowUps,
  attendanceByWeek,
  consecutiveAbsences,
  isReturningAfterAbsence,
  presentWeeksOf,
} from './attendance-weeks.ts';
import type { ClassSession } from './class-session.ts';

/** `held(5, 'fri', { ada: 'A' })`: a session of week 5. */
function held(
  week: number,
  id: string,
  marks: Record<string, AttendanceStatus>,
): AttendanceSession {
  return {
    class_session_id: `${week}-${id}`,
    week_number: week,
    session_date: `2026-03-${String(week).padStart(2, '0')}`,
    attendance_records: Object.entries(marks).map(([student_id, status]) => ({
      student_id,
      status,
    })),
  };
}

describe('attendance by week', () => {
  it('a child who came to one of two sessions was there that week', () => {
    const sessions = [held(3, 'a', { ada: 'P', obi: 'A' }), held(3, 'b', { ada: 'A', obi: 'P' })];
    expect(attendanceByWeek(sessions).get(3)).toEqual(
      new Map([
        ['ada', 'P'],
        ['obi', 'P'],
      ]),
    );
    expect(presentWeeksOf('ada', [...sessions, held(4, 'a', { ada: 'P' })])).toBe(2);
  });

  it('absences in a row are counted back from the latest week and skip unmarked weeks', () => {
    const sessions = [
      held(1, 'a', { ada: 'A', obi: 'A', ngozi: 'A' }),
      held(3, 'a', { ada: 'P', obi: 'A' }),
      held(4, 'a', { ada: 'A', ngozi: 'P' }),
      held(5, 'a', { ada: 'A', obi: 'A', ngozi: 'P' }),
    ];
    expect(consecutiveAbsences(sessions)).toEqual(
      new Map([
        ['ada', 2],
        ['obi', 3],
        ['ngozi', 0],
      ]),
    );
  });

  it('a child is welcomed back once, at the first session after a week away', () => {
    const away = held(4, 'a', { ada: 'A', obi: 'P' });
    const first = held(5, 'a', { ada: 'P', obi: 'P' });
    const second = held(5, 'b', { ada: 'P' });
    const all = [second, first, away];
    expect(isReturningAfterAbsence('ada', first, all)).toBe(true);
    expect(isReturningAfterAbsence('ada', second, all)).toBe(false);
    expect(isReturningAfterAbsence('obi', first, all)).toBe(false);
    expect(isReturningAfterAbsence('ada', first, [first])).toBe(false);
  });

  it('children away the longest are asked after first', () => {
    const child = (learner_code: string, consecutive_absences: number, active = true) => ({
      student_id: learner_code,
      learner_code,
      consecutive_absences,
      active,
    });
    const children = [
      child('B2', 2),
      child('A9', 1),
      child('b1', 2),
      child('C1', 4),
      child('D', 9, false),
    ];
    expect(absenceFollowUps(children, []).map(c => c.learner_code)).toEqual(['C1', 'B2', 'b1']);

    // Two families send word for a day to come: those weeks are not missed yet.
    const attendance_records = marks({ b1: 'A', C1: 'A' }, saturdayOf(3));
    const sessions = [
      sessionOfWeek(3, { B2: 'A', b1: 'A', C1: 'A' }),
      sessionOfWeek(4, {}, { attendance_records }),
    ];
    const asked = (...more: ClassSession[]) =>
      absenceFollowUps(children, [...sessions, ...more]).map(
        ({ learner_code, consecutive_absences }) => `${learner_code} ${consecutive_absences}`,
      );
    expect(asked()).toEqual(['C1 3', 'B2 2']);
    // Then a phone made its own session of that day for the check-in.
    const ofPhone = sessionOfWeek(4, { A9: 'P' }, { class_session_id: 'phone' });
    expect(asked(ofPhone)).toEqual(['C1 4', 'B2 2', 'b1 2']);
  });
});
