import { isClubTemplate } from '../../../rules/course/plan/session-templates.ts';
import type { RunStatus } from '../../../rules/course/run/session-clock.ts';
import { currentViewOf } from '../../../rules/course/run/view-navigation.ts';
import { viewLabelOf, withScreenNumber } from '../../../rules/screen/club/view-label.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import type { RunDay } from '../run-day.ts';
import { AssessLink } from './AssessLink.tsx';
import styles from './NowPanel.module.css';
import type { PartRow } from './part-rows.ts';

interface NowPanelProps {
  day: RunDay;
  status: RunStatus;
  rows: readonly PartRow[];
}

/** What the chosen adult does now and next. */
export function NowPanel({ day, status, rows }: NowPanelProps) {
  const current = status.current && rows[status.current.index];
  const next = status.next && rows[status.next.index];
  const shown = current && clubScreenText(day, status, current.index);
  return (
    <Card tone="accent" aria-label="Now" class={styles.now} data-status={status.status}>
      <div class={styles.head} aria-live="polite">
        <p class={styles.count} data-testid="timeline-status">
          {current ? `Block ${current.index + 1} of ${rows.length}` : 'Class over'}
        </p>
        {status.status === 'PAUSED' && <p>Paused</p>}
        {shown && <p data-testid="timeline-club-screen">Big screen: {shown}</p>}
      </div>
      {current ? (
        <>
          <p class={styles.task} data-testid="timeline-now">
            {current.label}
          </p>
          <AssessLink
            sessionId={day.session.class_session_id}
            row={current}
            icon="assess"
            data-testid="timeline-start-assessment"
          />
          <p class={styles.next} data-testid={next ? 'timeline-next' : undefined}>
            {next ? `Next: ${next.label}` : 'This is the last part.'}
          </p>
        </>
      ) : (
        <p class={styles.task}>The class is over.</p>
      )}
    </Card>
  );
}

function clubScreenText({ config, timeline }: RunDay, status: RunStatus, index: number) {
  const { template, pacing, blocks } = timeline;
  const view = isClubTemplate(template) && currentViewOf(pacing, status);
  if (!view) return null;
  const blockId = pacing.segments[index]?.club_instance;
  const block = blocks?.find(({ instance_id }) => instance_id === blockId) ?? null;
  return withScreenNumber(view, viewLabelOf(config, block, view));
}
