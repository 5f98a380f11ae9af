import { localDate, WEEKDAY_NAMES } from '../../base/dates.ts';
import { groupedBy } from '../../base/grouped-by.ts';
import { PLAN_STATUS_LABELS } from '../../rules/assessment/big/assessment-windows.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { EVERY_PRESS_COUNTS } from '../../ui/buttons/double-press.ts';
import { IconButton } from '../../ui/buttons/IconButton.tsx';
import { monthOf, monthTitle, shiftMonth, weeksOfMonth } from '../../ui/calendar/month-calendar.ts';
import { Card } from '../../ui/layout/Card.tsx';
import { CalendarDay, type CalendarDayProps } from './CalendarDay.tsx';
import styles from './SessionCalendar.module.css';

interface SessionCalendarProps extends Pick<CalendarDayProps, 'onPick' | 'onOpen'> {
  month: string;
  onMonth: (month: string) => void;
  sessions: readonly ClassSession[];
  selectedId: string | null;
  /** The club's first day; no session can be added before it. */
  clubStart: string;
}

export function SessionCalendar(props: SessionCalendarProps) {
  const { month, onMonth, sessions, selectedId, clubStart, onPick, onOpen } = props;
  const today = localDate();
  const byDate = groupedBy(sessions, session => session.session_date);
  return (
    <Card
      title={<span class={styles.title}>{monthTitle(month)}</span>}
      actions={
        <div role="group" aria-label="Months" class={styles.months}>
          <IconButton
            {...EVERY_PRESS_COUNTS}
            icon="back"
            label="Earlier month"
            onClick={() => onMonth(shiftMonth(month, -1))}
          />
          <Button size="small" class={styles.now} onClick={() => onMonth(monthOf(today))}>
            This month
          </Button>
          <IconButton
            {...EVERY_PRESS_COUNTS}
            icon="next"
            label="Later month"
            onClick={() => onMonth(shiftMonth(month, 1))}
          />
        </div>
      }
    >
      <table class={styles.month} aria-label={monthTitle(month)}>
        <thead>
          <tr>
            {WEEKDAY_NAMES.map(name => (
              <th key={name} scope="col">
                {name}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {weeksOfMonth(month).map((week, row) => (
            <tr key={row}>
              {week.map((date, column) => (
                <td key={column}>
                  {date &&
                    (byDate.get(date) ?? [null]).map(session => (
                      <CalendarDay
                        key={session?.class_session_id ?? ''}
                        date={date}
                        session={session}
                        sessions={sessions}
                        isToday={date === today}
                        isSelected={session?.class_session_id === selectedId}
                        isClosed={date < clubStart}
                        onPick={onPick}
                        onOpen={onOpen}
                      />
                    ))}
                </td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
      <ul class={`legend ${styles.legend}`} aria-label="Legend">
        <li data-status="NOT_PLANNED">{PLAN_STATUS_LABELS.NOT_PLANNED}</li>
        <li data-status="PLANNED">{PLAN_STATUS_LABELS.PLANNED}</li>
        <li data-status="ENDED">{PLAN_STATUS_LABELS.ENDED}</li>
        <li data-today="">Today</li>
      </ul>
    </Card>
  );
}
