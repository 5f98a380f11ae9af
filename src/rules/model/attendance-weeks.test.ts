/*
 * Builds small registers by week and checks what is counted from them: presence in a week,
 * absences in a row, a child's return and whom to ask after. Sessions are bare records, so each
 * case shows in its marks all that the result rests on.
 */
import { describe, expect, it } from 'vitest';
import {
  type AttendanceSession,
  type AttendanceStatus,
  absenceFollowUps,
  attendanceByWeek,
  consecutiveAbsences,
  isReturningAfterAbsence,
  presentWeeksOf,
} from './attendance-weeks.ts';

/** `held(5, 'fri', { ada: 'A' })`: a session of week 5. */
function held(
  week: number,
  id: string,
  marks: Record<string, AttendanceStatus>,
): AttendanceSession {
  // Sessions of one week share a date, so only their ids put them in order: 5-a comes before 5-b.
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
    // Week 3 counts once although it had two sessions, and week 4 adds the second.
    expect(presentWeeksOf('ada', [...sessions, held(4, 'a', { ada: 'P' })])).toBe(2);
  });

  it('absences in a row are counted back from the latest week and skip unmarked weeks', () => {
    const sessions = [
      held(1, 'a', { ada: 'A', obi: 'A', ngozi: 'A' }),
      held(3, 'a', { ada: 'P', obi: 'A' }),
      held(4, 'a', { ada: 'A', ngozi: 'P' }),
      held(5, 'a', { ada: 'A', obi: 'A', ngozi: 'P' }),
    ];
    // Obi is absent in weeks 5, 3 and 1 and unmarked in 4, which makes 3; Ada's row ends at her
    // presence in week 3.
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
    // The list is out of order on purpose: the result must come from dates and ids.
    const all = [second, first, away];
    expect(isReturningAfterAbsence('ada', first, all)).toBe(true);
    expect(isReturningAfterAbsence('ada', second, all)).toBe(false);
    expect(isReturningAfterAbsence('obi', first, all)).toBe(false);
    // Without a register of week 4 there is no absence to return from.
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
    // A9 has missed too few weeks and D is inactive; B2 precedes b1 because capitals have the
    // lower code units.
    expect(absenceFollowUps(children).map(c => c.learner_code)).toEqual(['C1', 'B2', 'b1']);
  });
});
