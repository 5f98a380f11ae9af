/*
 * Turns the alerts that are due at the current status into notices with links to the pages where
 * the work is done. Each alert's kind is matched to a text, and kinds without one are dropped.
 * What a notice offers depends on the rights of the signed-in adult, on whether this device
 * follows a laptop, and on whether classes exist already.
 */
import { timerAlerts } from '../../../rules/course/plan/classes/class-timeline.ts';
import type { RunStatus } from '../../../rules/course/run/session-clock.ts';
import { isLiveTeam } from '../../../rules/model/team.ts';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { Alert, type AlertProps } from '../../../ui/status/Alert.tsx';
import type { RunDay } from '../run-day.ts';

/** What is due for the adults at this point of the session. Bells are the big screen's. */
export function RunNotices({ status, day }: { status: RunStatus; day: RunDay }) {
  // The time is part of the key, so two alerts of one kind at different seconds stay separate
  // notices.
  return timerAlerts(status).map(alert => {
    const notice = noticeOf(alert.kind, day);
    if (!notice || !('event' in alert)) return null;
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
}

/**
 * The session being run is renamed to held, because session here means the sign-in, which is asked
 * for rights.
 */
function noticeOf(kind: string, { session: held, records }: RunDay): AlertProps | null {
  const ofSession = { session: held.class_session_id };
  switch (kind) {
    // Without the right to assess, the notice still appears, but has no button.
    case 'BASELINE_GAP_CHECK':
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
      // Once there are classes, every child joins one by itself.
      if (records.teams.some(isLiveTeam)) return null;
      // The title is the same for everyone; mergeWays adds the buttons that this adult can use.
      return {
        title: 'Time to merge the results and put the children in classes.',
        ...mergeWays(),
      };
    case 'HUDDLE_PROMPT':
      return {
        title: 'Time for the 5-minute adults’ meeting.',
        actions: (
          <LinkButton href={href('/huddle', ofSession)} data-testid="notice-review">
            Open session review
          </LinkButton>
        ),
      };
    default:
      return null;
  }
}

/**
 * Following a laptop is enough to be sent to the sending page, even with the right to merge. Only
 * an adult who has that right on a device that follows no laptop gets the merge and class buttons.
 */
function mergeWays(): AlertProps {
  if (session.followsLaptop || !session.can('bundle.merge_results')) {
    return {
      children: 'Send your results to the lead teacher.',
      actions: (
        <LinkButton
          href={href(session.followsLaptop ? '/teacher/sync' : '/export')}
          data-testid="notice-send"
        >
          Send to another device
        </LinkButton>
      ),
    };
  }
  return {
    actions: (
      <>
        <LinkButton
          href={href('/import', { next: 'groups' })}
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
