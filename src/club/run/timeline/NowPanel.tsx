/*
 * Shows the running part of the session and the part after it, with a line about the big screen
 * while a club template runs. The status gives the indices, the rows give the wording, and the
 * view reported from the screen is preferred to the planned one only if it belongs to the running
 * part. Nothing is kept between renders, and with no current row the panel says that the class is
 * over.
 */
import { isOneOf } from '../../../base/fields.ts';
import { blockOfPart, isFirstLessonPart } from '../../../rules/club/run/session-timeline.ts';
import type { BlockView } from '../../../rules/course/plan/block-types/block-catalogue.ts';
import { isClubTemplate } from '../../../rules/course/plan/session-templates.ts';
import { VIEW_NAMES } from '../../../rules/course/run/script-adults.ts';
import type { RunStatus } from '../../../rules/course/run/session-clock.ts';
import { currentViewOf } from '../../../rules/course/run/view-navigation.ts';
import { viewLabelOf, withScreenNumber } from '../../../rules/screen/club/view-label.ts';
import type { ShownView } from '../../../shell/windows/club-view-channel.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import type { RunDay } from '../run-day.ts';
import { AssessLink } from './AssessLink.tsx';
import styles from './NowPanel.module.css';
import type { PartRow } from './part-rows.ts';

/**
 * Object.keys gives plain strings, hence the cast. The list is what a reported view is checked
 * against before its label is looked up.
 */
const VIEWS = Object.keys(VIEW_NAMES) as BlockView[];

interface NowPanelProps {
  day: RunDay;
  status: RunStatus;
  /**
   * The position in this list has to equal the part's index in the status, because the current and
   * next rows are looked up by it.
   */
  rows: readonly PartRow[];
  onScreen: ShownView | null;
}

/** What the chosen adult does now and next. */
export function NowPanel({ day, status, rows, onScreen }: NowPanelProps) {
  const current = status.current && rows[status.current.index];
  const next = status.next && rows[status.next.index];
  const shown = current && clubScreenText(day, status, current.index, onScreen);
  // A custom card doesn't count as the lesson, so the hint to press → stays while one is up. A
  // view reported for another part doesn't count either: segment 1 against current index 2 leaves
  // the hint in place.
  const isLessonUp = onScreen?.segment === current?.index && onScreen?.view !== 'CUSTOM';
  return (
    <Card tone="accent" aria-label="Now" class={styles.now} data-status={status.status}>
      <div class={styles.head} aria-live="polite">
        <p class={styles.count} data-testid="timeline-status">
          {current ? `Block ${current.index + 1} of ${rows.length}` : 'Class over'}
        </p>
        {status.status === 'PAUSED' && <p>Paused</p>}
        {shown && <p data-testid="timeline-club-screen">Big screen: {shown}</p>}
        {shown && onScreen?.segment === current.index && onScreen.line && (
          <p class={styles.line} data-testid="timeline-line">
            {onScreen.line}
          </p>
        )}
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
          <p class={styles.next} data-testid={next ? 'timeline-next' : 'timeline-last'}>
            {next ? `Next: ${next.label}` : 'This is the last part.'}
            {/* No button of this page leads on to it. */}
            {isFirstLessonPart(day.timeline, current.index) &&
              !isLessonUp &&
              ' For the first lesson, press → on the big screen.'}
          </p>
        </>
      ) : (
        <p class={styles.task}>The class is over.</p>
      )}
    </Card>
  );
}

function clubScreenText(day: RunDay, status: RunStatus, index: number, onScreen: ShownView | null) {
  const { config, timeline } = day;
  const { template, pacing } = timeline;
  const planned = isClubTemplate(template) && currentViewOf(pacing, status);
  if (!planned) return null;
  // False when the report is for another part, so a late report from the part just left can't name
  // the new one. False is not among the views either, and the planned view is used.
  const led = onScreen?.segment === index && onScreen.view;
  const view = isOneOf(VIEWS, led) ? led : planned;
  return withScreenNumber(view, viewLabelOf(config, blockOfPart(timeline, index), view));
}
