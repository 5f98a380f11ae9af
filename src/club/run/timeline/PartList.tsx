/*
 * Lists the parts of the session for one seat, marks the running one and offers a jump to the
 * others. Rows are grouped under phase headings when at least one of them has a name; otherwise
 * they form a single list. Both ways draw the same item, which compares its own index with the
 * current one. The list changes nothing itself: a press only passes the index to the function it
 * was given.
 */
import { seatName } from '../../../rules/club/sessions/session-adults.ts';
import { phaseKind, phaseName } from '../../../rules/course/plan/block-types/block-names.ts';
import { runPhaseSpans } from '../../../rules/course/plan/plan-timing.ts';
import type { RunStatus } from '../../../rules/course/run/session-clock.ts';
import type { Seat } from '../../../rules/model/club-constants.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import phases from '../phases.module.css';
import type { RunDay } from '../run-day.ts';
import { AssessLink } from './AssessLink.tsx';
import styles from './PartList.module.css';
import type { PartRow } from './part-rows.ts';

interface PartListProps {
  day: RunDay;
  status: RunStatus;
  seat: Seat;
  /**
   * Looked up by part index when the list is grouped, so the order has to be that of the status
   * segments.
   */
  rows: readonly PartRow[];
  isSaving: boolean;
  /** Null for a run that can't be moved from here. */
  goTo: ((index: number) => void) | null;
}

export function PartList(props: PartListProps) {
  const { day, status, seat, rows } = props;
  const { session, records } = day;
  // Each phase gets an ordered list of its own, so the visible number comes from the row's index
  // and runs on across phases: a phase that starts at index 3 begins with 4.
  const listOf = (shown: readonly PartRow[]) => (
    <ol class={styles.parts}>
      {shown.map(row => (
        <Part key={row.index} {...props} row={row} />
      ))}
    </ol>
  );
  // One named row is enough to group them all. In the grouped list an index without a row is
  // dropped by the empty array instead of drawing a broken item.
  const hasPhases = rows.some(({ name }) => name !== null);
  return (
    <Card
      title={`Today's parts · ${seatName(session, seat, records.teachers)}`}
      class={styles.card}
    >
      {hasPhases
        ? runPhaseSpans(day.timeline.pacing, status.segments).map(({ phase, indices }) => (
            <div key={indices[0]} class={phases.phase} data-phase={phaseKind(phase)}>
              <h3 class={styles.phaseName}>{phaseName(phase)}</h3>
              {listOf(indices.flatMap(index => rows[index] ?? []))}
            </div>
          ))
        : listOf(rows)}
    </Card>
  );
}

/**
 * With current index 2, parts 0 and 1 are marked done; with no current part, all of them are. The
 * item takes focus from script only, which RunningView uses when a pressed button has gone.
 * Without goTo there is neither a button nor the "Now" mark, but aria-current still tells which
 * part runs.
 */
function Part({ day, status, row, isSaving, goTo }: PartListProps & { row: PartRow }) {
  const { index, name, label, doneTag } = row;
  const isCurrent = status.current?.index === index;
  return (
    <li
      class={styles.part}
      tabIndex={-1}
      aria-current={isCurrent ? 'step' : undefined}
      data-testid="timeline-part"
      data-done={!status.current || index < status.current.index}
    >
      <span class={styles.number}>{index + 1}</span>
      <div class={styles.words}>
        <p>
          {name && <b class={styles.name}>{name} </b>}
          {label}
        </p>
        {doneTag && (
          <p class={styles.doneTag} data-testid="timeline-part-done">
            {doneTag}
          </p>
        )}
        <AssessLink
          sessionId={day.session.class_session_id}
          row={row}
          size="small"
          data-testid="timeline-part-assess"
        />
      </div>
      {goTo && !isCurrent && (
        <Button
          size="small"
          disabled={isSaving}
          aria-label={`Go here: block ${index + 1}`}
          data-testid="timeline-goto"
          onClick={() => goTo(index)}
        >
          Go here
        </Button>
      )}
      {goTo && isCurrent && <span class={styles.now}>Now</span>}
    </li>
  );
}
