/*
 * Covers the label of a single session, the naming of a session, and the additions that keep
 * sessions of one day and name apart.
 */
import { expect, test } from 'vitest';
import { aSession } from '../../testing/club/club.ts';
import { applySessionName, labelAmong, sessionLabel } from './session-label.ts';

test('a session is called by its day and its name', () => {
  const session = aSession({ session_date: '2025-01-05' });
  expect(sessionLabel(session)).toBe('Sun 5 Jan 2025');
  const named = applySessionName(session, '  Parents’   day ');
  expect(sessionLabel(named)).toBe('Sun 5 Jan 2025 · Parents’ day');
  expect(applySessionName(named, 'Parents’ day')).toBe(named);
  expect(applySessionName(named, ' ')).toEqual(session);
  expect(applySessionName(session, 'a'.repeat(70)).session_name).toBe('a'.repeat(60));
});

test('sessions of one day and name are told apart', () => {
  const made = (class_session_id: string, time: string, day = '2025-01-05') =>
    aSession({ class_session_id, session_date: '2025-01-05', created_at: `${day}T${time}` });
  const sessions = [
    made('c', '10:00:40'),
    made('a', '10:00:50'),
    made('b', '10:01:00'),
    made('d', '10:01:00', '2025-01-02'),
  ];
  // The sessions c and a share the minute 10:00, so their ids number them: a gets (1) although it
  // was made ten seconds later. d has the same clock time as b, but its other day already makes
  // the text differ, so neither needs a number.
  expect(sessions.map(session => labelAmong(session, sessions))).toEqual([
    'Sun 5 Jan 2025 · made 10:00 (2)',
    'Sun 5 Jan 2025 · made 10:00 (1)',
    'Sun 5 Jan 2025 · made 10:01',
    'Sun 5 Jan 2025 · made 10:01 on 2 Jan',
  ]);
  expect(labelAmong(sessions[0]!, sessions.slice(0, 1))).toBe('Sun 5 Jan 2025');
});
