import {
  dayNumberOf,
  formatDate,
  localDateOf,
  shortDay,
  timeOfDay,
  WEEKDAY_NAMES,
  weekdayIndex,
} from '../../base/dates.ts';
import type { ClassSession } from './class-session.ts';
import { normalizeName } from './club-config.ts';

const NAME_MAX = 60;

export const DAY_KIND_LABELS = { FRI: 'Fri', SAT: 'Sat', OTHER: 'Other day' } as const;

/** `2025-01-05` as Sun 5 Jan 2025. */
export function formatSessionDate(date: string): string {
  return `${WEEKDAY_NAMES[weekdayIndex(dayNumberOf(date))]} ${formatDate(date)}`;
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

/** `09:05`, or `17:00 on 15 Oct` for a session made ahead: the time alone would mean its own day. */
function timeMade({ created_at, session_date }: ClassSession): string {
  const time = timeOfDay(created_at);
  const day = localDateOf(created_at);
  return day && day !== session_date ? `${time} on ${shortDay(day)}` : time;
}

/**
 * The label of one of several sessions. Two devices may each have made today's, and nothing but the time
 * of making tells those apart; in one minute their ids, which are the same on every device.
 */
export function labelAmong(session: ClassSession, sessions: readonly ClassSession[]): string {
  const { class_session_id, session_date } = session;
  const label = sessionLabel(session);
  const twins = sessions.filter(
    other =>
      other.session_date === session_date &&
      other.class_session_id !== class_session_id &&
      sessionLabel(other) === label,
  );
  if (twins.length === 0) return label;
  const made = timeMade(session);
  const ofMinute = twins.filter(twin => timeMade(twin) === made);
  if (ofMinute.length === 0) return `${label} · made ${made}`;
  const earlier = ofMinute.filter(twin => twin.class_session_id < class_session_id);
  return `${label} · made ${made} (${earlier.length + 1})`;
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
