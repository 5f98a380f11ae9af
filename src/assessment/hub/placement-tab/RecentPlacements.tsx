/*
 * Lists placement results in a table, with the child's name as the link to the record. The columns
 * that need nothing but their own row are fixed in FACTS; the child column is built on each
 * render, because ChildName is also given the other children in the list. Where the link leads
 * depends on the adult's permission and on the kind of record.
 */
import { formatDate } from '../../../base/dates.ts';
import type { PlacementRow } from '../../../rules/club/assess-tabs/placement-rows.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { ChildName } from '../../../ui/ChildName.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { type Column, DataTable } from '../../../ui/layout/DataTable.tsx';
import { StatusPill } from '../../../ui/status/StatusPill.tsx';
import { TeamBadge } from '../../../ui/teams/TeamBadge.tsx';
import styles from './RecentPlacements.module.css';

const TITLE = 'Recent placements';

/**
 * Stands outside the component, so the same column objects serve each render.
 */
const FACTS: readonly Column<PlacementRow>[] = [
  {
    label: 'Class',
    cell: ({ team }) =>
      team ? (
        <span class={styles.team}>
          <TeamBadge team={team} withLevel logoSize="1.25em" />
        </span>
      ) : (
        <span class="muted">—</span>
      ),
  },
  {
    label: 'Date',
    // The name after the date is left out when the row has none, while the form is shown in each
    // row.
    cell: ({ on, by, form }) => (
      <>
        {formatDate(on)}
        {by && ` · ${by}`} <small class={styles.form}>· {form}</small>
      </>
    ),
  },
  {
    label: 'Reading level',
    cell: row => (
      <span class={styles.whole} data-testid="recent-placement-reading">
        {row.reading}
      </span>
    ),
  },
  { label: 'Level', cell: row => <span class={styles.whole}>{row.level}</span> },
  {
    label: <span class="visually-hidden">Hint</span>,
    // A row without a hint leaves the cell empty. Watch is the one hint in the careful tone; a new
    // hint would come out as good unless it is added here.
    cell: ({ hint }) =>
      hint && (
        <StatusPill
          class={styles.whole}
          tone={hint === 'Watch' ? 'careful' : 'good'}
          data-hint={hint}
        >
          {hint}
        </StatusPill>
      ),
  },
];

interface RecentPlacementsProps {
  rows: readonly PlacementRow[];
}

export function RecentPlacements({ rows }: RecentPlacementsProps) {
  // One entry for each row, handed to ChildName so that it can see whom the name stands among.
  const students = rows.map(({ student }) => student);
  const child: Column<PlacementRow> = {
    label: 'Child',
    cell: row => (
      <Link class="tap-link" href={linkOf(row)}>
        <b>
          <ChildName child={row.student} among={students} />
        </b>
      </Link>
    ),
  };
  return (
    <Card title={TITLE} data-testid="recent-placements">
      <DataTable
        class={styles.table}
        label={TITLE}
        columns={[child, ...FACTS]}
        rows={rows}
        rowKey={row => row.id}
        rowProps={row => ({
          'data-testid': 'recent-placement',
          'data-student': row.student.student_id,
        })}
        empty={<p class="muted">No placements yet.</p>}
      />
    </Card>
  );
}

/** A record opens on the page that ran it, which not every adult may see. */
function linkOf({ id, big, student }: PlacementRow): string {
  // Without this permission the link goes to the child's own page, and the record's id isn't used.
  if (!session.can('assessment.run')) return href('/student', { id: student.student_id });
  // The record's id goes to one of two pages, picked by big, and back names the placement tab.
  return href(big ? '/assess/wave' : '/assess', { id, back: 'placement' });
}
