import { isOneOf } from '../../../base/fields.ts';
import { levelsWithoutChildren } from '../../../rules/club/classes/taught-levels.ts';
import { isEverybodyInClass } from '../../../rules/club/run/everybody-in-class.ts';
import { blockOfPart, isFirstLessonPart } from '../../../rules/club/run/session-timeline.ts';
import type { BlockView } from '../../../rules/course/plan/block-types/block-catalogue.ts';
import { isClubTemplate } from '../../../rules/course/plan/session-templates.ts';
import { VIEW_NAMES } from '../../../rules/course/run/script-adults.ts';
import type { RunStatus } from '../../../rules/course/run/session-clock.ts';
import { currentViewOf } from '../../../rules/course/run/view-navigation.ts';
import { viewLabelOf, withScreenNumber } from '../../../rules/screen/club/view-label.ts';
import { isLedElsewhere } from '../../../shell/phones/led-elsewhere.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import type { ShownView } from '../../../shell/windows/club-view-channel.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import type { RunDay } from '../run-day.ts';
import type { ClubScreenNews } from '../use-club-screen.ts';
import { AssessLink } from './AssessLink.tsx';
import styles from './NowPanel.module.css';
import type { PartRow } from './part-rows.ts';

const VIEWS = Object.keys(VIEW_NAMES) as BlockView[];

interface NowPanelProps {
  day: RunDay;
  status: RunStatus;
  rows: readonly PartRow[];
  screen: ClubScreenNews;
}

/** What the chosen adult does now and next. */
export function NowPanel({ day, status, rows, screen }: NowPanelProps) {
  const current = status.current && rows[status.current.index];
  const next = status.next && rows[status.next.index];
  const { onScreen, isMissing } = screen;
  const isElsewhere = isLedElsewhere(day.session, day.records.device_id);
  const shown = current && clubScreenText(day, status, current.index, onScreen);
  return (
    <Card tone="accent" aria-label="Now" class={styles.now} data-status={status.status}>
      <div class={styles.head} aria-live="polite">
        <p class={styles.count} data-testid="timeline-status">
          {current ? `Block ${current.index + 1} of ${rows.length}` : 'Class over'}
        </p>
        {status.status === 'PAUSED' && <p>Paused</p>}
        {shown && (
          <p data-testid="timeline-club-screen">
            {isMissing
              ? 'The big screen doesn’t show this session. Press “Open on big screen”.'
              : `${isElsewhere ? 'Plan' : 'Big screen'}: ${shown}`}
          </p>
        )}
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
          {current.assessment && (
            <div class="row">
              {current.assessment.byOthers && (
                <span class={styles.testers} data-testid="timeline-testers">
                  {current.assessment.byOthers}
                </span>
              )}
              <AssessLink
                sessionId={day.session.class_session_id}
                assessment={current.assessment}
                icon="assess"
                class={styles.assess}
                data-testid="timeline-start-assessment"
              />
            </div>
          )}
          <p class={styles.next} data-testid={next ? 'timeline-next' : 'timeline-last'}>
            {next ? (
              `Next: ${next.label}`
            ) : (
              <LastPart day={day} part={current.index} onScreen={onScreen} />
            )}
          </p>
        </>
      ) : (
        <p class={styles.task}>The class is over.</p>
      )}
    </Card>
  );
}

interface LastPartProps {
  day: RunDay;
  part: number;
  onScreen: ShownView | null;
}

/** On the first day no button of this page leads on to the lesson: it follows the card on the big screen. */
function LastPart({ day, part, onScreen }: LastPartProps) {
  if (!isFirstLessonPart(day.timeline, part)) return <>This is the last part.</>;
  const hasBegun = onScreen?.segment === part && onScreen.view !== 'CUSTOM';
  if (hasBegun) {
    const idle = levelsWithoutChildren(day.records);
    // The pages of one class are more than fit into half of the time.
    const isF2Next = onScreen.view === 'P3' && !idle.includes('B1') && !idle.includes('B2');
    return (
      <>
        This is the last part: each class has its first lesson.
        {isF2Next &&
          ' Half of the time over? On the big screen, press the last sound, then its last page, then →: F2’s pages follow.'}
      </>
    );
  }
  return (
    <>
      This is the last part.{' '}
      {!session.followsLaptop && isEverybodyInClass(day.session, day.records) && (
        <>
          Nothing to merge: all who came are <Link href={href('/groups')}>in their classes</Link>.{' '}
        </>
      )}
      To start the first lesson, press → in the big screen’s window, or Next on a paired phone. Its
      pages turn the same way.
    </>
  );
}

function clubScreenText(
  { config, timeline }: RunDay,
  status: RunStatus,
  index: number,
  onScreen: ShownView | null,
) {
  const { template, pacing } = timeline;
  const planned = isClubTemplate(template) && currentViewOf(pacing, status);
  if (!planned) return null;
  const led = onScreen?.segment === index && onScreen.view;
  const view = isOneOf(VIEWS, led) ? led : planned;
  return withScreenNumber(view, viewLabelOf(config, blockOfPart(timeline, index), view));
}
