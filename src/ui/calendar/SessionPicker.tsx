/*
 * Shows one week as a strip of days, in which each session is a button, with arrows to other weeks
 * and, on request, a button for the template. The value belongs to the caller: a pick only reports
 * an id through onValue. The one thing kept here is how far somebody has browsed, and it holds
 * only as long as the value it started from.
 */
import { useSignal } from '@preact/signals';
import { localDate, WEEKDAY_NAMES } from '../../base/dates.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { labelAmong } from '../../rules/model/session-label.ts';
import { Button } from '../buttons/Button.tsx';
import { EVERY_PRESS_COUNTS } from '../buttons/double-press.ts';
import { IconButton } from '../buttons/IconButton.tsx';
import { classNames } from '../class-names.ts';
import { monthOf, shiftWeeks, shortMonthTitle, weekOf } from './month-calendar.ts';
import styles from './SessionPicker.module.css';

interface SessionPickerProps {
  /** The club's sessions. */
  sessions: readonly ClassSession[];
  /** The id of the picked session, empty for none. */
  value: string;
  onValue: (id: string) => void;
  /** Offers the template, which belongs to no session, as the empty value. */
  template?: boolean;
  'data-testid'?: string;
}

/**
 * Serves both as the button's accessible name and as the hidden text that says what is picked.
 */
const TEMPLATE = 'Template (no session)';

/** Chooses a session from a strip of one week. */
export function SessionPicker(props: SessionPickerProps) {
  const { sessions, value, onValue, template = false } = props;
  // Remembers the value at the time of browsing. Once another value comes in, from here or from
  // the caller, the entry no longer matches and is ignored, so nothing has to reset it.
  const browsed = useSignal<{ from: string; day: string } | null>(null);
  const picked = sessions.find(session => session.class_session_id === value);
  const today = localDate();
  // First the browsed day, then the picked session's date, then today, also when the value matches
  // no session.
  const day = browsed.value?.from === value ? browsed.value.day : (picked?.session_date ?? today);

  const browse = (weeks: number) => {
    // Counts from the day on show, so presses add up: from 17 January, two steps forward lead to
    // 31 January.
    browsed.value = { from: value, day: shiftWeeks(day, weeks) };
  };
  const pick = (id: string) => {
    // Pressing what is already picked reports nothing.
    if (id !== value) onValue(id);
  };
  // An empty value means the template only where that is offered; elsewhere it is a choice still
  // to be made.
  const nothingPicked = template && !value ? TEMPLATE : 'Choose a session';

  return (
    <div role="group" aria-label="Session" class={styles.picker} data-testid={props['data-testid']}>
      <span class="visually-hidden">{picked ? labelAmong(picked, sessions) : nothingPicked}</span>
      <span class={styles.month} aria-live="polite">
        {shortMonthTitle(monthOf(day))}
      </span>
      <IconButton
        {...EVERY_PRESS_COUNTS}
        icon="back"
        label="Previous week"
        class={styles.back}
        onClick={() => browse(-1)}
      />
      <div class={styles.week}>
        {weekOf(day).map((date, index) => (
          <PickerDay
            key={date}
            weekday={WEEKDAY_NAMES[index]!}
            date={date}
            isToday={date === today}
            sessions={sessions.filter(session => session.session_date === date)}
            value={value}
            onPick={pick}
          />
        ))}
      </div>
      <IconButton
        {...EVERY_PRESS_COUNTS}
        icon="next"
        label="Next week"
        class={styles.next}
        onClick={() => browse(1)}
      />
      {template && (
        <Button
          aria-label={TEMPLATE}
          aria-pressed={!value}
          class={styles.template}
          onClick={() => pick('')}
        >
          Template
        </Button>
      )}
    </div>
  );
}

interface PickerDayProps {
  weekday: string;
  date: string;
  isToday: boolean;
  sessions: readonly ClassSession[];
  value: string;
  onPick: (id: string) => void;
}

/**
 * A day with several sessions becomes as many buttons that look alike; their labels, made with the
 * day's other sessions in view, are there to tell them apart.
 */
function PickerDay({ weekday, date, isToday, sessions, value, onPick }: PickerDayProps) {
  const look = classNames(styles.day, isToday && styles.today);
  // The date's last two digits, as a number to lose the leading zero: 2026-01-07 shows 7.
  const words = (
    <>
      <span class={styles.weekday}>{weekday}</span> <span>{Number(date.slice(8))}</span>
    </>
  );
  // Without a session there is nothing to press, so the day is plain text.
  if (sessions.length === 0) return <span class={look}>{words}</span>;
  return (
    <>
      {sessions.map(session => (
        <button
          key={session.class_session_id}
          type="button"
          class={look}
          aria-label={labelAmong(session, sessions)}
          aria-current={session.class_session_id === value}
          title={labelAmong(session, sessions)}
          onClick={() => onPick(session.class_session_id)}
        >
          {words}
        </button>
      ))}
    </>
  );
}
