import { PLAN_STATUS_LABELS } from '../../rules/assessment/big/assessment-windows.ts';
import { planStatusOf } from '../../rules/club/sessions/session-days.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import {
  formatSessionDate,
  labelAmong,
  normalizeSessionName,
} from '../../rules/model/session-label.ts';
import { EVERY_PRESS_COUNTS } from '../../ui/buttons/double-press.ts';
import styles from './CalendarDay.module.css';

export interface CalendarDayProps {
  date: string;
  session: ClassSession | null;
  /** All of the club: another device may have made a second one for the day. */
  sessions: readonly ClassSession[];
  isToday: boolean;
  isSelected: boolean;
  /** Before the club's first day. */
  isClosed: boolean;
  /** `clicks` counts the pointer's clicks: none for a key, two for the second of a double click. */
  onPick: (session: ClassSession, clicks: number) => void;
  /** Edits the day's session, or makes one. */
  onOpen: (date: string, session: ClassSession | null) => void;
}

export function CalendarDay(props: CalendarDayProps) {
  const { date, session, sessions, isToday, isSelected, isClosed, onPick, onOpen } = props;
  const shared = {
    type: 'button' as const,
    ...EVERY_PRESS_COUNTS,
    class: styles.day,
    'data-today': isToday ? '' : undefined,
    onDblClick: () => onOpen(date, session),
  };
  const dayNumber = Number(date.slice(8));
  if (!session) {
    return (
      <button
        {...shared}
        aria-label={`Add a session on ${formatSessionDate(date)}`}
        disabled={isClosed}
        onClick={event => {
          if (event.detail === 0) onOpen(date, null);
        }}
      >
        {dayNumber}
      </button>
    );
  }
  const status = planStatusOf(session);
  const label = labelAmong(session, sessions);
  return (
    <button
      {...shared}
      data-status={status}
      aria-label={`${label}, ${PLAN_STATUS_LABELS[status]}`}
      aria-pressed={isSelected}
      title={`${label} · ${PLAN_STATUS_LABELS[status]}`}
      onClick={event => onPick(session, event.detail)}
    >
      <span>
        {dayNumber}
        {status === 'ENDED' && ' ✓'}
      </span>
      <span class={styles.name}>{normalizeSessionName(session.session_name)}</span>
    </button>
  );
}
