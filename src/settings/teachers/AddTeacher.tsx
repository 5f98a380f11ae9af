import { useSignal } from '@preact/signals';
import { loadClub } from '../../data/load-club.ts';
import { seatsElsewhere, usualSeatOf } from '../../rules/club/sessions/session-adults.ts';
import { normalizeName } from '../../rules/model/club-config.ts';
import { SEATS, type Seat } from '../../rules/model/club-constants.ts';
import { seatLabel } from '../../rules/model/seats.ts';
import { isTouchDevice } from '../../shell/device.ts';
import { session } from '../../shell/session/session.ts';
import { useKeptSignal } from '../../shell/session/use-kept.ts';
import { useFilledSeat } from '../../shell/setup/use-filled-seat.ts';
import { useRecords } from '../../shell/use-records.ts';
import type { TeacherProfile } from '../../store/profiles.ts';
import { useAction } from '../../ui/use-action.ts';
import { Step } from '../Step.tsx';
import { ChoosePin } from './ChoosePin.tsx';
import { ProfileForm } from './ProfileForm.tsx';
import { addProfile, profileProblem } from './profile-changes.ts';
import type { RowTaskProps } from './TeacherList.tsx';

async function loadSessions() {
  const { cohort } = session;
  return cohort ? (await loadClub(cohort.cohort_id, ['classSessions'])).classSessions : [];
}

function usualSeatText(name: string, seat: Seat): string {
  return `${name} is ${seatLabel(seat)} in this club’s sessions.`;
}

function freeSeatsText(seats: readonly Seat[]): string {
  return seats.length > 0
    ? `Comes most weeks? Choose a free seat (${seats.map(seatLabel).join(' or ')}): it is then theirs in every session.`
    : 'All three seats are taken. Without one, an adult can still test children or help a group.';
}

interface Props extends Omit<RowTaskProps, 'teacher'> {
  /** To begin with. */
  seat: Seat | null;
}

export function AddTeacher({ seat, teachers, onEnd }: Props) {
  const profile = useKeptSignal<TeacherProfile>('profile', {
    display_name: '',
    seat,
    roles: ['TEACHER'],
  });
  const problem = useSignal<string | null>(null);
  const asksPin = useSignal(false);
  const saving = useAction();
  const name = normalizeName(profile.value.display_name);

  const sessions = useRecords(loadSessions, []).value ?? [];
  const ownSeats = teachers.map(teacher => teacher.seat);
  const elsewhere = seatsElsewhere(sessions, teachers);
  // Where another profile has it, the admin is told: whoever sets up a second laptop begins in the lead teacher's. In
  // this device's own sessions the name may be that profile's former one.
  const usualSeat = usualSeatOf(name, sessions);
  const knownSeat =
    usualSeat && (elsewhere.includes(usualSeat) || !ownSeats.includes(usualSeat))
      ? usualSeat
      : null;
  // A phone has few of the club's adults.
  const taken = isTouchDevice() ? [...ownSeats, ...elsewhere] : ownSeats;
  const freeSeats = SEATS.filter(each => !taken.includes(each));
  useFilledSeat(profile, knownSeat ?? seat);

  function next(): void {
    saving.clearFailure();
    problem.value = profileProblem(teachers, profile.value);
    asksPin.value = problem.value === null;
  }

  // After a failure the form is back, with what was typed.
  if (!asksPin.value || saving.failure) {
    return (
      <Step key="fields" title="New teacher">
        <p class="muted">
          For adults who lead a part of the session or test children: a profile opens every child’s
          level and results. Others who help need none.
        </p>
        <p class="muted">{knownSeat ? usualSeatText(name, knownSeat) : freeSeatsText(freeSeats)}</p>
        <ProfileForm
          profile={profile}
          problem={problem.value ?? saving.failure}
          submit="Next: PIN"
          onSubmit={next}
          onCancel={() => onEnd()}
        />
      </Step>
    );
  }
  return (
    <Step key="pin" title="New teacher">
      <p>Hand the device to {name} to choose their own PIN.</p>
      <p class="muted">
        Not here today? Choose one yourself. Once they are here, press “New PIN” by their name and
        let them choose their own.
      </p>
      <ChoosePin
        label={`PIN for ${name}`}
        isSaving={saving.isBusy}
        onDone={pin => saving.run('save', async () => onEnd(await addProfile(profile.value, pin)))}
        onCancel={() => onEnd()}
      />
    </Step>
  );
}
