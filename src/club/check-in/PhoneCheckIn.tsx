/*
 * Takes the phone page from club to records to session. `WithClub` supplies the club,
 * `CheckInOfClub` obtains its records, and `PickedSession` draws the check-in for one session.
 * Which session that is stands in the address, not in component state: choosing another in the
 * list opens a new address, and the choice is read from there.
 */
import { compareCodeUnits } from '../../base/compare.ts';
import { localDate } from '../../base/dates.ts';
import { currentSession } from '../../rules/club/sessions/session-days.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { labelAmong } from '../../rules/model/session-label.ts';
import { GetTheList } from '../../shell/phones/GetTheList.tsx';
import { PhoneHint } from '../../shell/phones/PhoneHint.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href, openRoute, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { NO_CLUB, WithClub } from '../../shell/WithClub.tsx';
import { SelectField } from '../../ui/fields/SelectField.tsx';
import { EmptyState } from '../../ui/status/EmptyState.tsx';
import { Loaded } from '../../ui/status/Loaded.tsx';
import { CheckIn } from './CheckIn.tsx';
import { type ClubDays, useClubDays } from './use-club-days.ts';

/** Check-in alone, for the adult at the door with a phone. */
export function PhoneCheckIn() {
  return (
    <WithClub
      title="Check-in"
      icon="students"
      words={`${NO_CLUB} Import the children's list first.`}
      way={{ path: '/import', label: "Import the children's list" }}
    >
      {cohort => <CheckInOfClub cohort={cohort} />}
    </WithClub>
  );
}

/**
 * Obtains the records above the choice of a session, so the list of sessions and the check-in
 * share one `ClubDays`. `PickedSession` is made inside the function given to `Loaded`, because it
 * reads `days.value!` and needs the records to be there.
 */
function CheckInOfClub({ cohort }: { cohort: Cohort }) {
  const days = useClubDays(cohort.cohort_id);
  return (
    <div class="page">
      <h1 class="visually-hidden">Check-in</h1>
      <PhoneHint />
      <Loaded records={days} what="the club">
        {() => <PickedSession days={days} />}
      </Loaded>
    </div>
  );
}

function PickedSession({ days }: { days: ClubDays }) {
  const asked = router.query.get('id');
  const { sessions } = days.value!;
  // An id in the address wins over the current session. It is passed on without being looked up in
  // `sessions`, so `CheckIn` can be given an id that is not among them.
  const picked = asked ?? currentSession(sessions, localDate())?.class_session_id;
  if (!picked) return <NoSession />;
  // Sorting works in place, so a copy is sorted and the held records keep their order. With `b`
  // before `a` the latest date comes first: 2026-01-10 stands above 2026-01-03. Sessions of one
  // date keep the order they had.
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
          label: labelAmong(held, sessions),
        }))}
        onValue={id => openRoute('/phone/checkin', { id })}
      />
      <CheckIn
        days={days}
        sessionId={picked}
        onEdit={() => openRoute('/session', { id: picked })}
      />
    </>
  );
}

/**
 * Shown when the address names no session and no current one is found. A device that follows the
 * laptop gets both ways out: fetching the list and adding a session.
 */
function NoSession() {
  return (
    <EmptyState
      icon="calendar"
      title="There is no session yet. Add one in Teach › Sessions, then come back."
      actions={
        <>
          {session.followsLaptop && <GetTheList />}
          <LinkButton href={href('/sessions/new')}>Add one in Teach › Sessions</LinkButton>
        </>
      }
    />
  );
}
