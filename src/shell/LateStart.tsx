import { localDate } from '../base/dates.ts';
import type { ClubDate } from '../rules/club/classes/session-lessons.ts';
import { lateStartText, START_DATE_PLACE } from '../rules/club/sessions/start-date.ts';
import type { ClassSession } from '../rules/model/class-session.ts';
import { Alert } from '../ui/status/Alert.tsx';
import { LinkButton } from './routing/LinkButton.tsx';
import { href } from './routing/router.ts';
import { mayOpenPath } from './session/permissions.ts';
import { session } from './session/session.ts';

interface LateStartProps {
  /** A club day that is planned or about to be made. */
  day: ClubDate;
  sessions: readonly ClassSession[];
}

/** Says that a club's first day lies after week 1, while that can still be put right. */
export function LateStart({ day, sessions }: LateStartProps) {
  const text = lateStartText(day, sessions, localDate());
  // An old children's list has none of the days since: there the club only seems not to have begun.
  if (!text || session.followsLaptop) return null;
  const settings = '/settings/cohort';
  return (
    <Alert
      tone="careful"
      actions={
        mayOpenPath(settings) && <LinkButton href={href(settings)}>{START_DATE_PLACE}</LinkButton>
      }
      data-testid="late-start"
    >
      {text}
    </Alert>
  );
}
