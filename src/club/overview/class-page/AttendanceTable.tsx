/*
 * Draws a grid of children against sessions, with a mark in each cell, a total under each column
 * and a legend below. attendanceGrid works out the rows and totals, and the table lays them over
 * roster and columns by position, so the orders have to agree. Clicking a column head hands that
 * session's id to the caller.
 */
import { cycleDateLabel } from '../../../rules/assessment/big/assessment-windows.ts';
import type { SessionMark } from '../../../rules/club/figures/classes-overview.ts';
import { attendanceGrid, missedText } from '../../../rules/club/overview/class-attendance.ts';
import type { ClassSession } from '../../../rules/model/class-session.ts';
import type { Student } from '../../../rules/model/student.ts';
import shared from '../shared.module.css';
import styles from './AttendanceTable.module.css';
import { ChildChip } from './ChildChip.tsx';

/**
 * The symbol is what is seen; the label serves as tooltip and accessible name, and is all that
 * explains a NONE cell, whose symbol is empty.
 */
const MARKS: Readonly<Record<SessionMark, { symbol: string; label: string }>> = {
  HERE: { symbol: '●', label: 'Here' },
  RETURNEE: { symbol: 'R', label: 'Back after missing' },
  AWAY: { symbol: '○', label: 'Absent' },
  NOT_YET: { symbol: '–', label: 'Not in the club yet' },
  NONE: { symbol: '', label: 'Not checked in' },
};
/**
 * NONE is left out because the legend would show its label with no symbol beside it.
 */
const IN_LEGEND = ['HERE', 'RETURNEE', 'AWAY', 'NOT_YET'] as const;

interface AttendanceTableProps {
  /**
   * Rows are matched to children by index, so attendanceGrid has to give one row per child in this
   * order.
   */
  roster: readonly Student[];
  /** Oldest first. */
  columns: readonly ClassSession[];
  /** Newest first. */
  done: readonly ClassSession[];
  /**
   * Goes to attendanceGrid together with done; only the sessions in columns are drawn.
   */
  sessions: readonly ClassSession[];
  onPick: (sessionId: string) => void;
}

export function AttendanceTable(props: AttendanceTableProps) {
  const { roster, columns, done, sessions, onPick } = props;
  if (columns.length === 0) return <p class="muted">No sessions yet.</p>;
  // A total with here at 5 and of at 8 reads 5/8. Without a check-in, or with of at 0, the foot
  // cell stays blank instead of showing 0/0.
  const { rows, totals } = attendanceGrid(roster, columns, done, sessions);
  // Marks and totals carry no session id, so a cell finds its key through its position. The
  // assertion holds as long as there are no more marks in a row, and no more totals, than there
  // are columns.
  const keyAt = (column: number) => columns[column]!.class_session_id;
  return (
    <>
      <table class={styles.table} data-testid="attendance-grid">
        <thead>
          <tr>
            <th scope="col">Child</th>
            {columns.map(session => (
              <DayHead key={session.class_session_id} session={session} onPick={onPick} />
            ))}
          </tr>
        </thead>
        <tbody>
          {rows.map(({ student_id, marks, missed }, row) => (
            <tr key={student_id} data-testid="attendance-row">
              <th scope="row">
                <ChildChip child={roster[row]!} among={roster} />{' '}
                <small class={styles.missed}>{missedText(missed)}</small>
              </th>
              {marks.map((mark, column) => {
                const { label } = MARKS[mark];
                return (
                  <td key={keyAt(column)} title={label} data-mark={mark}>
                    <span role="img" aria-label={label}>
                      {MARKS[mark].symbol}
                    </span>
                  </td>
                );
              })}
            </tr>
          ))}
        </tbody>
        <tfoot>
          <tr>
            <th scope="row">Here</th>
            {totals.map(({ here, of, checked_in }, column) => (
              <td key={keyAt(column)} data-testid="attendance-total">
                {checked_in && of > 0 && `${here}/${of}`}
              </td>
            ))}
          </tr>
        </tfoot>
      </table>
      <p class={shared.note}>
        {IN_LEGEND.map(mark => (
          <span key={mark} class={styles.legend}>
            <span data-mark={mark}>{MARKS[mark].symbol}</span> {MARKS[
              mark
            ].label.toLowerCase()}{' '}
          </span>
        ))}
      </p>
    </>
  );
}

function DayHead({ session, onPick }: { session: ClassSession; onPick: (id: string) => void }) {
  // Splits off the first word so that only the rest is bold. A label of three words gives one word
  // and a two-word rest, joined again with a space.
  const [weekday, ...day] = cycleDateLabel(session.session_date).split(' ');
  return (
    <th scope="col">
      <button
        type="button"
        data-testid="attendance-col"
        onClick={() => onPick(session.class_session_id)}
      >
        {weekday} <b>{day.join(' ')}</b>
      </button>
    </th>
  );
}
