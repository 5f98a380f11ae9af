import { compareCodeUnits } from '../../base/compare.ts';
import { localDate } from '../../base/dates.ts';
import { currentSession } from '../../rules/club/sessions/session-days.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { sessionLabel } from '../../rules/model/session-label.ts';
import { href, openRoute, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { Alert } from '../../ui/Alert.tsx';
import { EmptyState } from '../../ui/EmptyState.tsx';
import { LinkButton } from '../../ui/LinkButton.tsx';
import { Loading } from '../../ui/Loading.tsx';
import { SelectField } from '../../ui/SelectField.tsx';
import { CheckIn } from './CheckIn.tsx';
import { NoSessionToday } from './NoSessionToday.tsx';
import { useClubDays } from './use-club-days.ts';

/** Check-in alone, for the adult at the door with a phone. */
export function PhoneCheckIn() {
  const { cohort } = session;
  return (
    <div class="page">
      <h1 class="visually-hidden">Check-in</h1>
      {cohort ? <CheckInOfClub key={cohort.cohort_id} cohort={cohort} /> : <NoClub />}
    </div>
  );
}

function NoClub() {
  return (
    <EmptyState
      icon="students"
      title="There is no club on this device yet. Import the children's list first."
      actions={
        <LinkButton variant="primary" href={href('/import')}>
          Import the children's list
        </LinkButton>
      }
    />
  );
}

function CheckInOfClub({ cohort }: { cohort: Cohort }) {
  const club = useClubDays(cohort.cohort_id);
  const asked = router.query.get('id');
  const { records, failure } = club;
  if (!records) {
    return failure ? <Alert tone="alert">Could not read the club: {failure}</Alert> : <Loading />;
  }
  const { sessions } = records;
  const picked = asked ?? currentSession(sessions, localDate())?.class_session_id;
  if (!picked) return <NoSession />;
  const newestFirst = [...sessions].sort((a, b) =>
    compareCodeUnits(b.session_date, a.session_date),
  );
  return (
    <>
      <SelectField
        label="Session"
        beside
        value={picked}
        options={newestFirst.map(held => ({
          value: held.class_session_id,
          label: sessionLabel(held),
        }))}
        onValue={id => openRoute('/phone/checkin', { id })}
      />
      {!asked && <NoSessionToday club={cohort} sessions={sessions} />}
      <CheckIn
        key={picked}
        club={club}
        sessionId={picked}
        onEdit={() => openRoute('/session', { id: picked })}
      />
    </>
  );
}

function NoSession() {
  return (
    <EmptyState
      icon="calendar"
      title="There is no session yet. Add one in Teach › Sessions, then come back."
      actions={
        <LinkButton variant="primary" href={href('/sessions/new')}>
          Add one in Teach › Sessions
        </LinkButton>
      }
    />
  );
}
