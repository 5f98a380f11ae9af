/*
 * Adds a teacher in two steps: first the name, seat and roles, then a PIN, and only then is
 * anything saved. `asksPin` opens the second step once the fields have no problem, and a failed
 * save brings the fields back with its message. `onEnd` gets the line to show, or nothing on
 * cancel.
 */
import { useSignal } from '@preact/signals';
import { normalizeName } from '../../rules/model/club-config.ts';
import { SEATS } from '../../rules/model/club-constants.ts';
import { useKeptSignal } from '../../shell/session/use-kept.ts';
import type { TeacherProfile } from '../../store/profiles.ts';
import { useAction } from '../../ui/use-action.ts';
import { Step } from '../Step.tsx';
import { ChoosePin } from './ChoosePin.tsx';
import { ProfileForm } from './ProfileForm.tsx';
import { addProfile, profileProblem } from './profile-changes.ts';
import type { RowTaskProps } from './TeacherList.tsx';

export function AddTeacher({ teachers, onEnd }: Omit<RowTaskProps, 'teacher'>) {
  // The suggested seat is the first in `SEATS` that no teacher holds, or null when all are taken.
  const profile = useKeptSignal<TeacherProfile>('profile', {
    display_name: '',
    seat: SEATS.find(seat => teachers.every(other => other.seat !== seat)) ?? null,
    roles: ['TEACHER'],
  });
  const problem = useSignal<string | null>(null);
  const asksPin = useSignal(false);
  const saving = useAction();
  const name = normalizeName(profile.value.display_name);

  function next(): void {
    // An old failure would keep the form open below, even with `asksPin` set, so it is cleared
    // first.
    saving.clearFailure();
    problem.value = profileProblem(teachers, profile.value);
    asksPin.value = problem.value === null;
  }

  // After a failure the form is back, with what was typed.
  if (!asksPin.value || saving.failure) {
    return (
      <Step key="fields" title="New teacher">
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
  // The two steps have different keys, so Preact mounts this one afresh.
  return (
    <Step key="pin" title="New teacher">
      <p>Hand the device to {name} to choose their own PIN.</p>
      <ChoosePin
        label={`PIN for ${name}`}
        isSaving={saving.isBusy}
        onDone={pin => saving.run('save', async () => onEnd(await addProfile(profile.value, pin)))}
        onCancel={() => onEnd()}
      />
    </Step>
  );
}
