import { useSignal } from '@preact/signals';
import { useEffect, useRef } from 'preact/hooks';
import { loadClub } from '../../data/load-club.ts';
import { usualSeatOf } from '../../rules/club/sessions/session-adults.ts';
import { normalizeName } from '../../rules/model/club-config.ts';
import { SEATS, type Seat } from '../../rules/model/club-constants.ts';
import { seatLabel } from '../../rules/model/seats.ts';
import { mayTeach } from '../../rules/model/teacher-list.ts';
import { session } from '../../shell/session/session.ts';
import { useKeptSignal } from '../../shell/session/use-kept.ts';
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
  const freeSeats = SEATS.filter(each => !teachers.some(teacher => teacher.seat === each));

  const sessions = useRecords(loadSessions, []).value ?? [];
  const usualSeat = usualSeatOf(name, sessions);
  const knownSeat = freeSeats.find(each => each === usualSeat) ?? null;
  const isTeaching = mayTeach({ seat: null, roles: profile.value.roles });
  const filledIn = useRef(seat);
  useEffect(() => {
    // The seat that the adult has on another device, unless one was chosen here. None for whoever only looks after the
    // device: a seat would give them children to test, and take the place of an adult who comes.
    if (profile.peek().seat !== filledIn.current) return;
    filledIn.current = isTeaching ? (knownSeat ?? seat) : null;
    profile.value = { ...profile.peek(), seat: filledIn.current };
  }, [knownSeat, isTeaching]);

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
        <p class="muted">
          {freeSeats.length > 0
            ? `Comes most weeks? Choose a free seat (${freeSeats.map(seatLabel).join(' or ')}): it is then theirs in every session.`
            : 'All three seats are taken. Without one, an adult can still test children or help a group.'}
        </p>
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
