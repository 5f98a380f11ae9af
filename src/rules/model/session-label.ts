import { dayNumberOf, formatDate, weekdayIndex } from '../../base/dates.ts';
import type { ClassSession } from './class-session.ts';
import { normalizeName } from './club-config.ts';

const NAME_MAX = 60;

export const DAY_KIND_LABELS = { FRI: 'Fri', SAT: 'Sat', OTHER: 'Other day' } as const;

const WEEKDAYS = ['Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat', 'Sun'];

/** `2025-01-05` as Sun 5 Jan 2025. */
export function formatSessionDate(date: string): string {
  return `${WEEKDAYS[weekdayIndex(dayNumberOf(date))]} ${formatDate(date)}`;
}

/** Empty for no name. */
export function normalizeSessionName(typed: string | null | undefined): string {
  const spaced = normalizeName(typed ?? '').replace(/\s+/g, ' ');
  return [...spaced].slice(0, NAME_MAX).join('').trim();
}

export function sessionLabel(session: Pick<ClassSession, 'session_date' | 'session_name'>): string {
  const date = formatSessionDate(session.session_date);
  const name = normalizeSessionName(session.session_name);
  return name ? `${date} · ${name}` : date;
}

export const sessionLabelText = sessionLabel;

/** The same session when the name stays; an empty name removes it. */
export function applySessionName(
  session: ClassSession,
  typed: string | null | undefined,
): ClassSession {
  const name = normalizeSessionName(typed);
  if (name === (session.session_name ?? '')) return session;
  const { session_name: _, ...rest } = session;
  return name ? { ...rest, session_name: name } : rest;
}
