/*
 * Gives one notice for each further session on the date of the one shown, with its own counts and
 * a link to it. The notices only inform: the marks of the two sessions are not joined here.
 */
import type { ClubDayRecords } from '../../data/club/club-days.ts';
import { attendanceCounts } from '../../rules/club/sessions/attendance.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { timeMade } from '../../rules/model/session-label.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href, router } from '../../shell/routing/router.ts';
import { Alert } from '../../ui/status/Alert.tsx';

interface Props {
  session: ClassSession;
  days: ClubDayRecords;
}

/** Two devices that made a session for the same day each have some of its marks. */
export function OtherSessionOfDay({ session, days: { sessions, students } }: Props) {
  // Matching on the date alone would list the shown session too, hence the id check. Three
  // sessions on one day give two notices; a single one gives an empty list, which draws nothing.
  const others = sessions.filter(
    other =>
      other.session_date === session.session_date &&
      other.class_session_id !== session.class_session_id,
  );
  // Someone on the phone page stays on it; every other route leads to the full check-in.
  const path = router.path === '/phone/checkin' ? router.path : '/checkin';
  return others.map(other => {
    const { present, absent } = attendanceCounts(other, students);
    return (
      <Alert
        key={other.class_session_id}
        tone="careful"
        data-testid="other-session"
        actions={
          <LinkButton size="small" href={href(path, { id: other.class_session_id })}>
            Open the other check-in
          </LinkButton>
        }
      >
        This day has a second session, made at {timeMade(other)}: {present} present, {absent} absent
        there. Those marks do not count in the list below.
      </Alert>
    );
  });
}
