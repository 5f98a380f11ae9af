import { isCalendarDate } from '../../base/dates.ts';
import { parseFragment } from '../../shell/routing/router.ts';

/** What an address asks of the Sessions screen. */
export type SessionsAddress =
  | { kind: 'calendar' }
  | { kind: 'new'; date: string | null }
  | { kind: 'check-in'; id: string }
  | { kind: 'edit'; id: string };

export function sessionsAddress(fragment: string): SessionsAddress {
  const { path, query } = parseFragment(fragment);
  if (path === '/sessions/new') {
    const date = query.get('date') ?? '';
    return { kind: 'new', date: isCalendarDate(date) ? date : null };
  }
  const id = query.get('id');
  if (!id) return { kind: 'calendar' };
  return { kind: path === '/checkin' ? 'check-in' : 'edit', id };
}
