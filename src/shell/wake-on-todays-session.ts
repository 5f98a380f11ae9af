import { useEffect, useRef } from 'preact/hooks';
import { localDate } from '../base/dates.ts';
import { href, parseFragment } from './routing/router.ts';
import { sessionAnchors } from './session-anchors.ts';

/** On which a session is prepared and held; the parameter `session` names it, or `id` on the check-ins. */
const PAGES = /^.(class|schedule|lesson|buddies|assessment|teacher.*|(phone.)?checkin|sessions)$/;

/** The day of this window's last unlock. A browser that comes back after a flat battery still has it. */
const DAY_KEY = 'qv-unlocked-on';

/**
 * A laptop that has slept or was off since the last club day wakes on that day's page. Unlocked on the next one, it
 * goes on to today's session: today's children would otherwise be marked in the last one.
 */
export function useWakeOnTodaysSession(clubId: string | null): void {
  const { current } = sessionAnchors;
  const wasLocked = useRef(false);
  useEffect(() => {
    if (clubId === null) wasLocked.current = true;
    if (clubId === null || !current || !wasLocked.current) return;
    wasLocked.current = false;
    const today = localDate();
    const before = swapDay(today);
    if (before === null || before === today || current.session_date !== today) return;
    // The window's address and not the router's: a day picked in the calendar is only there.
    const { path, query } = parseFragment(location.hash);
    const named = PAGES.test(path) && (query.get('session') ?? query.get('id'));
    const shown = named && sessionAnchors.find(named);
    if (shown && shown.session_date >= today) return;
    // There the last session's dialog may still be open, with or without its id in the address.
    if (path === '/sessions') location.replace(href('/checkin', { id: current.class_session_id }));
    else if (shown) location.replace(location.hash.replace(named, current.class_session_id));
  }, [clubId, current]);
}

function swapDay(today: string): string | null {
  try {
    const before = sessionStorage.getItem(DAY_KEY);
    sessionStorage.setItem(DAY_KEY, today);
    return before;
  } catch {
    return null;
  }
}
