import { expect, test } from 'vitest';
import { aSession } from '../../testing/club/club.ts';
import { applySessionName, sessionLabel } from './session-label.ts';

test('a session is called by its day and its name', () => {
  const session = aSession({ session_date: '2025-01-05' });
  expect(sessionLabel(session)).toBe('Sun 5 Jan 2025');
  const named = applySessionName(session, '  Parents’   day ');
  expect(sessionLabel(named)).toBe('Sun 5 Jan 2025 · Parents’ day');
  expect(applySessionName(named, 'Parents’ day')).toBe(named);
  expect(applySessionName(named, ' ')).toEqual(session);
  expect(applySessionName(session, 'a'.repeat(70)).session_name).toBe('a'.repeat(60));
});
