import { parseFragment } from '../../shell/routing/router.ts';

/** What an address asks of the Sessions screen. */
export type SessionsAddress =
  | { kind: 'calendar' }
  | { kind: 'new' }
  | { kind: 'check-in'; id: string }
  | { kind: 'edit'; id: string };

export function sessionsAddress(fragment: string): SessionsAddress {
  const { path, query } = parseFragment(fragment);
  if (path === '/sessions/new') return { kind: 'new' };
  const id = query.get('id');
  if (!id) return { kind: 'calendar' };
  return { kind: path === '/checkin' ? 'check-in' : 'edit', id };
}
