import { describe, expect, test } from 'vitest';
import { dateOfDay, dayNumberOf } from '../../../base/dates.ts';
import { marks } from '../../../testing/club/club.ts';
import {
  currentSession,
  lastSessionBefore,
  nextOpenSession,
  suggestedSessionDate,
  todaysSession,
} from './session-days.ts';

const on = (session_date: string, created_at = '', ended_at?: string) => ({
  session_date,
  created_at,
  ...(ended_at && { ended_at }),
});

describe('the session that is meant', () => {
  const lastWeek = on('2026-03-07', 'a', 'ended');
  const tomorrow = on('2026-03-15', 'b');
  const nextWeek = on('2026-03-21', 'c');
  const sessions = [nextWeek, lastWeek, tomorrow];

  test('between two club days, the last one is current and the coming one is next', () => {
    expect(currentSession(sessions, '2026-03-14')).toBe(lastWeek);
    expect(nextOpenSession(sessions, '2026-03-14')).toBe(tomorrow);
  });

  test('before the first club day, the first one is current', () => {
    expect(currentSession([nextWeek, tomorrow], '2026-01-01')).toBe(tomorrow);
    expect(currentSession([], '2026-01-01')).toBeNull();
    const tried = on('2026-03-07', '', '2026-01-01T10:00:00.000Z');
    expect(currentSession([nextWeek, tried], '2026-01-01')).toBe(tried);
  });

  test('on a laptop whose clock starts years ago, it is the one after the last that has ended', () => {
    const clock = '2015-01-01';
    const neverEnded = on('2026-02-21');
    const held = [neverEnded, on('2026-02-28', '', '2026-02-28T11:00:00.000Z')];
    const today = on('2026-03-14');
    for (const find of [currentSession, nextOpenSession]) {
      expect(find([nextWeek, today, ...held], clock)).toBe(today);
    }
    expect(currentSession(held, clock)).toBe(held[1]);
    expect(nextOpenSession(held, clock)).toBeNull();
    expect(suggestedSessionDate(held, clock, '2026-01-05')).toBe('2026-03-07');

    const ended = { ...today, ended_at: '2015-01-01T11:00:00.000Z' };
    expect(currentSession([ended, ...held], clock)).toBe(ended);
    expect(nextOpenSession([nextWeek, ended, ...held], clock)).toBe(nextWeek);

    const [before, begun] = [on('2026-03-07'), today].map(day => ({
      ...day,
      attendance_records: marks({ ada: 'P' }),
    }));
    for (const find of [currentSession, nextOpenSession]) {
      expect(find([nextWeek, begun!, before!, ...held], clock)).toBe(begun);
      expect(find([nextWeek, begun!, before!], clock)).toBe(begun);
    }
  });

  test('of two on one day the later made counts; only the day itself asks for the first made', () => {
    const first = on('2026-03-14', '08:00');
    const second = on('2026-03-14', '09:00');
    expect(currentSession([second, first], '2026-03-14')).toBe(second);
    expect(nextOpenSession([first, second], '2026-03-14')).toBe(second);
    expect(todaysSession([second, first], '2026-03-14')).toBe(first);
  });

  test('what a phone made once more for a day that was planned or held is neither', () => {
    const spare = on('2026-03-14', '11:00');
    const planned = { ...on('2026-03-14', '08:00'), club_plan: {} };
    const held = on('2026-03-14', '08:00', 'ended');
    for (const laptops of [planned, held]) {
      expect(currentSession([laptops, spare], '2026-03-14')).toBe(laptops);
    }
    expect(nextOpenSession([planned, spare], '2026-03-14')).toBe(planned);
    expect(nextOpenSession([held, spare, nextWeek], '2026-03-14')).toBe(nextWeek);
  });

  test('a day that a phone has held in a session of its own is over, though the laptop’s plan was never opened', () => {
    const planned = { ...on('2026-03-14', '08:00'), club_plan: {} };
    const attendance_records = marks({ ada: 'P' });
    const held = { ...on('2026-03-14', '09:00', '12:00'), attendance_records };
    expect(nextOpenSession([planned, held, nextWeek], '2026-03-14')).toBe(nextWeek);
    expect(currentSession([{ ...planned, created_at: '10:00' }, held], '2026-03-14')).toBe(held);

    const wordSent = { ...planned, attendance_records: marks({ obi: 'A' }, '2026-03-11') };
    expect(nextOpenSession([wordSent, held, nextWeek], '2026-03-14')).toBe(nextWeek);

    const again = { ...planned, created_at: '13:00' };
    const marked = { ...planned, attendance_records };
    const endedByMistake = { ...held, attendance_records: [] };
    for (const day of [
      [again, held],
      [marked, held],
      [planned, endedByMistake],
    ] as const) {
      expect(nextOpenSession([...day, nextWeek], '2026-03-14')).toBe(day[0]);
    }
  });

  test('a day still to be held is not the last one, also when another device made it once more', () => {
    const planned = { ...on('2026-03-14', '08:00'), club_plan: {} };
    for (const today of [planned, on('2026-03-14', '08:00')]) {
      const days = [lastWeek, today, on('2026-03-14', '07:00'), nextWeek];
      const next = nextOpenSession(days, '2026-03-14');
      expect(next).toBe(today);
      expect(lastSessionBefore(days, '2026-03-14', next)).toBe(lastWeek);
    }
    const held = on('2026-03-14', '08:00', 'ended');
    const days = [lastWeek, held, on('2026-03-14', '09:00'), nextWeek];
    expect(lastSessionBefore(days, '2026-03-14', nextWeek)).toBe(held);
  });

  test('an ended session is never next', () => {
    const today = on('2026-03-14', 'a', 'ended');
    expect(nextOpenSession([today, nextWeek], '2026-03-14')).toBe(nextWeek);
  });
});

describe('the day proposed for a new session', () => {
  test('is a Saturday for a club without recent sessions, not before its first week', () => {
    expect(suggestedSessionDate([], '2026-03-11', '2026-01-05')).toBe('2026-03-14');
    expect(suggestedSessionDate([], '2026-03-11', '2026-03-23')).toBe('2026-03-28');
    expect(suggestedSessionDate([on('2026-02-25')], '2026-03-12', '2026-01-05')).toBe('2026-03-14');
  });

  test.each([
    ['a Friday that stood in for a Saturday', [17, 24, 30], 32, '2026-02-07'],
    ['the same, with the next Saturday held since', [17, 24, 30, 38], 38, '2026-02-14'],
    ['a Friday in the club’s second week', [10, 16, 24], 26, '2026-01-31'],
    ['a first Sunday, a week later: the club may have moved', [17, 24, 32], 39, '2026-02-08'],
    ['a club’s second weekday', [20, 27, 29], 32, '2026-02-03'],
    ['the same, after its Tuesday', [20, 27, 29, 34], 34, '2026-02-05'],
  ])('after %s', (_, days, today, expected) => {
    const dateOf = (day: number) => dateOfDay(dayNumberOf('2025-12-31') + day);
    const held = days.map(day => on(dateOf(day)));
    expect(suggestedSessionDate(held, dateOf(today), '2026-01-05')).toBe(expected);
  });

  test('a Saturday that was rained off leaves its Sunday a make-up day', () => {
    const attendance_records = marks({ ada: 'P' });
    const held = ['2026-01-10', '2026-01-17', '2026-01-25', '2026-01-31'].map(date => ({
      ...on(date),
      attendance_records,
    }));
    const days = [...held, on('2026-01-24')];
    expect(suggestedSessionDate(days, '2026-01-31', '2026-01-05')).toBe('2026-02-07');
  });

  test('follows the weekdays of the last two weeks and skips taken days', () => {
    const friday = on('2026-03-06');
    const saturday = on('2026-03-07');
    const today = '2026-03-14';
    expect(suggestedSessionDate([friday, saturday], today, '2026-01-05')).toBe(today);
    expect(suggestedSessionDate([friday, saturday, on(today)], today, '2026-01-05')).toBe(
      '2026-03-20',
    );
  });
});
