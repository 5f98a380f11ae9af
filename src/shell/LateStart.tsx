import { localDate } from '../base/dates.ts';
import type { ClubDate } from '../rules/club/classes/session-lessons.ts';
import { lateStartText, START_DATE_PLACE } from '../rules/club/sessions/start-date.ts';
import type { ClassSession } from '../rules/model/class-session.ts';
import { Alert } from '../ui/status/Alert.tsx';
import { loadIsFollowing } from './phones/is-following.ts';
import { LinkButton } from './routing/LinkButton.tsx';
import { href } from './routing/router.ts';
import { mayOpenPath } from './session/permissions.ts';
import { useRecords } from './use-records.ts';

interface LateStartProps {
  /** A club day that is planned or about to be made. */
  day: ClubDate;
  sessions: readonly ClassSession[];
}

/** Says that a club's first day lies after week 1, while that can still be put right. */
export function LateStart({ day, sessions }: LateStartProps) {
  const text = lateStartText(day, sessions, localDate());
  return text && <Doubt text={text} />;
}

function Doubt({ text }: { text: string }) {
  // An old children's list has none of the days since: there the club only seems not to have begun.
  const isFollowing = useRecords(loadIsFollowing, []).value;
  if (isFollowing !== false) return null;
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
