/*
 * Finds the session that the address names and shows its lesson, or says why it can't.
 * LessonCompanion reads the id and waits for the club, and ClubLesson loads the club's records. It
 * then passes through three states: no records yet, no such session, and the lesson itself. The
 * records object goes down with the data, so that parts below can change what is shown.
 */
import { useEffect } from 'preact/hooks';
import { type CompanionData, loadCompanionData } from '../../data/planning/quiz-attempts.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { MessagePage } from '../../shell/routing/MessagePage.tsx';
import { addressParams, router } from '../../shell/routing/router.ts';
import { useRecords } from '../../shell/use-records.ts';
import { WithClub } from '../../shell/WithClub.tsx';
import { onSeenAgain } from '../../shell/windows/window-return.ts';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { Loaded } from '../../ui/status/Loaded.tsx';
import { SessionLesson } from './SessionLesson.tsx';

/** The lesson on a teacher's phone: what is taught, what runs now, and a score for a child in two taps. */
export function LessonCompanion() {
  // The phone remote names its session in the address without a move.
  const sessionId = router.query.get('session') ?? addressParams().get('session');
  return (
    <WithClub title="Lesson" icon="teach">
      {club => <ClubLesson club={club} sessionId={sessionId} />}
    </WithClub>
  );
}

function ClubLesson({ club, sessionId }: { club: Cohort; sessionId: string | null }) {
  // Loads anew when the club changes; the session is picked from the result below.
  const records = useRecords<CompanionData>(
    () => loadCompanionData(club.cohort_id),
    [club.cohort_id],
  );
  // What another device or window has changed comes in when this one is seen again.
  useEffect(() => onSeenAgain(records.read), [records]);

  const data = records.value;
  // Loaded reports on the records here. Its child draws nothing because this branch is left as
  // soon as there is a value.
  if (!data) {
    return (
      <div class="page">
        <PageHeader title="Lesson" />
        <Loaded records={records} what="the club">
          {() => null}
        </Loaded>
      </div>
    );
  }
  // Without an id in the address nothing matches, which ends in the same message as an unknown id.
  const classSession = data.sessions.find(({ class_session_id }) => class_session_id === sessionId);
  if (!classSession) {
    return (
      <MessagePage
        icon="calendar"
        title="Lesson"
        way={{ path: '/sessions', label: 'All sessions' }}
      >
        This session is not on this device.
      </MessagePage>
    );
  }
  // The key mounts the lesson afresh for another session, so choices made for one are not carried
  // into the next.
  return (
    <SessionLesson
      key={sessionId}
      club={club}
      classSession={classSession}
      data={data}
      records={records}
    />
  );
}
