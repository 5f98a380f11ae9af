/*
 * Edits a teacher's name, seat and roles in a draft, which is checked against the whole list
 * before it is saved. A broken rule or a failed save shows in the form and leaves the draft as it
 * is.
 */
import { useSignal } from '@preact/signals';
import { useKeptSignal } from '../../shell/session/use-kept.ts';
import type { TeacherProfile } from '../../store/profiles.ts';
import { useAction } from '../../ui/use-action.ts';
import { Step } from '../Step.tsx';
import { ProfileForm } from './ProfileForm.tsx';
import { editProfile, profileProblem } from './profile-changes.ts';
import type { RowTaskProps } from './TeacherList.tsx';

export function EditTeacher({ teacher, teachers, onEnd }: RowTaskProps) {
  const { display_name, seat, roles } = teacher;
  // The id in the key keeps the drafts of two teachers apart.
  const profile = useKeptSignal<TeacherProfile>(`profile ${teacher.teacher_id}`, {
    display_name,
    seat,
    roles,
  });
  const problem = useSignal<string | null>(null);
  const saving = useAction();
  // True when this teacher is an admin and no other is. With one admin and one plain teacher it is
  // true for the admin; for the other, both comparisons fail.
  const isOnlyAdmin = teachers.every(
    other => other.roles.includes('ADMIN') === (other.teacher_id === teacher.teacher_id),
  );

  function save(): void {
    problem.value = profileProblem(teachers, profile.value, teacher);
    if (problem.value) return;
    void saving.run('save', async () => onEnd(await editProfile(teacher, profile.value)));
  }

  return (
    <Step title={`Edit ${display_name}`}>
      <ProfileForm
        profile={profile}
        problem={problem.value ?? saving.failure}
        submit="Save"
        adminLocked={isOnlyAdmin}
        busy={saving.isBusy}
        onSubmit={save}
        onCancel={() => onEnd()}
      />
    </Step>
  );
}
