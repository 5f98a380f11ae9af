import { childrenText } from '../../../base/figure-text.ts';
import { neverPlaced } from '../../../rules/assessment/hub/assessment-blocks.ts';
import {
  isEverybodyInClass,
  isEverybodyPlaced,
  stillWithoutClass,
} from '../../../rules/club/run/everybody-in-class.ts';
import { timerAlerts } from '../../../rules/course/plan/classes/class-timeline.ts';
import type { RunStatus } from '../../../rules/course/run/session-clock.ts';
import { phonesBanner } from '../../../shell/background/phones-banner.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { Alert, type AlertProps } from '../../../ui/status/Alert.tsx';
import type { RunDay } from '../run-day.ts';

const MEETING_SEC = 5 * 60;
const TIME_FOR_MEETING = 'Time for the 5-minute adults’ meeting.';

/** What is due for the adults at this point of the session. Bells are the big screen's. */
export function RunNotices({ status, day }: { status: RunStatus; day: RunDay }) {
  const alerts = timerAlerts(status);
  const notices = alerts.map(alert => {
    const isMerged = !session.followsLaptop && isEverybodyInClass(day.session, day.records);
    if (alert.kind === 'MERGE_PROMPT' && isMerged) return null;
    if (!('event' in alert)) return null;
    const isAhead = status.current !== null && status.total_sec - alert.event.at_sec > MEETING_SEC;
    const notice = noticeOf(alert.kind, day, { isAhead, isReviewNext: isReviewNext(day, status) });
    if (!notice) return null;
    return (
      <Alert
        key={`${alert.kind} ${alert.event.at_sec}`}
        tone="careful"
        role="alert"
        data-kind={alert.kind}
        data-testid={`notice-${alert.kind}`}
        {...notice}
      />
    );
  });
  return <>{notices}</>;
}

/** Whether the adults go on with the session review, which ends with “End session”. */
export function isReviewNext({ session }: RunDay, status: RunStatus): boolean {
  if (session.ended_at || status.next) return false;
  return timerAlerts(status).some(({ kind }) => kind === 'HUDDLE_PROMPT');
}

interface NoticeTime {
  /** It came up before the end of the session, and the children are still here. */
  isAhead: boolean;
  isReviewNext: boolean;
}

function noticeOf(kind: string, day: RunDay, time: NoticeTime): AlertProps | null {
  const ofSession = { session: day.session.class_session_id };
  switch (kind) {
    case 'BASELINE_GAP_CHECK':
      if (isEverybodyPlaced(day.session, day.records)) {
        return {
          tone: 'good',
          title: 'Everybody here has had a first assessment.',
          children: 'You can go on to the next block.',
        };
      }
      return {
        title: 'Check who has not had a first assessment yet.',
        children: 'They can still be assessed in this part.',
        actions: session.can('assessment.run') && (
          <LinkButton href={href('/assessment', ofSession)} data-testid="notice-assess">
            Not assessed yet
          </LinkButton>
        ),
      };
    case 'MERGE_PROMPT':
      return {
        title: 'Time to merge the results and put the children in classes.',
        ...mergeWays(day),
      };
    case 'HUDDLE_PROMPT': {
      // The line about the end leads to the review then.
      if (day.session.ended_at) return null;
      const actions = (
        <LinkButton
          variant={time.isReviewNext ? 'sun' : 'plain'}
          href={href('/huddle', ofSession)}
          data-testid="notice-review"
        >
          Open session review
        </LinkButton>
      );
      if (!time.isAhead) return { title: TIME_FOR_MEETING, actions };
      return {
        tone: 'info',
        children: (
          <p>
            As soon as the last block is over and the children have gone: <b>{TIME_FOR_MEETING}</b>
          </p>
        ),
        actions,
      };
    }
    default:
      return null;
  }
}

function mergeWays(day: RunDay): AlertProps {
  const { session: today, records } = day;
  const mayMerge = session.can('bundle.merge_results');
  if (session.followsLaptop) {
    return {
      children: 'Send your results to the laptop.',
      actions: (
        <LinkButton href={href('/teacher/sync')} data-testid="notice-send">
          Sync with the laptop
        </LinkButton>
      ),
    };
  }
  const waiting = stillWithoutClass(today, records);
  const hasSheets = session.can('assessment.run') && neverPlaced(waiting).length > 0;
  return {
    children: (
      <>
        {/* Once all sheets are typed in, the first classes make themselves. */}
        {!mayMerge && (phonesBanner.count > 0 || !hasSheets) && (
          <p>A lead teacher has to unlock this device for that.</p>
        )}
        {/* After a merge the notice would else look as if nothing had been done. */}
        {waiting.length > 0 && (
          <>Still without a result or a class: {childrenText(waiting.length)}. </>
        )}
        {hasSheets && (
          <>
            Marked on paper? Type in the sheets:{' '}
            <Link href={href('/assessment', { session: today.class_session_id })}>To assess</Link>
          </>
        )}
      </>
    ),
    actions: mayMerge && (
      <>
        <LinkButton
          href={href('/import', {
            via: phonesBanner.count > 0 ? 'phones' : undefined,
            next: 'groups',
          })}
          variant="primary"
          data-testid="notice-merge"
        >
          Merge results
        </LinkButton>
        <LinkButton href={href('/groups')} data-testid="notice-classes">
          Edit classes
        </LinkButton>
      </>
    ),
  };
}
