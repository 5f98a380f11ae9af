import { formatDate } from '../../../base/dates.ts';
import type { PlacementRow } from '../../../rules/club/assess-tabs/placement-rows.ts';
import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { type Column, DataTable } from '../../../ui/layout/DataTable.tsx';
import { StatusPill } from '../../../ui/status/StatusPill.tsx';
import { TeamBadge } from '../../../ui/teams/TeamBadge.tsx';
import styles from './RecentPlacements.module.css';

const TITLE = 'Recent placements';

const COLUMNS: readonly Column<PlacementRow>[] = [
  {
    label: 'Child',
    cell: row => (
      <a class="tap-link" href={linkOf(row)}>
        <b>{row.student.display_name}</b>
      </a>
    ),
  },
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

export function RecentPlacements({ rows }: { rows: readonly PlacementRow[] }) {
  return (
    <Card title={TITLE} data-testid="recent-placements">
      <DataTable
        class={styles.table}
        label={TITLE}
        columns={COLUMNS}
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
  if (!session.can('assessment.run')) return href('/student', { id: student.student_id });
  return big ? href('/assess/wave', { id }) : href('/assess', { id, back: 'placement' });
}
