import { useSignal } from '@preact/signals';
import type { StaffRole } from '../../rules/model/club-constants.ts';
import { useKept, useKeptSignal } from '../../shell/session/use-kept.ts';
import type { TeacherProfile } from '../../store/profiles.ts';
import { useAction } from '../../ui/use-action.ts';
import { Step } from '../Step.tsx';
import { ProfileForm } from './ProfileForm.tsx';
import { editProfile, profileProblem } from './profile-changes.ts';
import type { RowTaskProps } from './TeacherList.tsx';

export function EditTeacher({ teacher, teachers, onEnd }: RowTaskProps) {
  const { display_name, seat, roles } = teacher;
  const filled = useKept<TeacherProfile>(`filled ${teacher.teacher_id}`, () => ({
    display_name,
    seat,
    roles,
  }));
  const profile = useKeptSignal(`profile ${teacher.teacher_id}`, filled);
  const problem = useSignal<string | null>(null);
  const saving = useAction();
  const isOnly = (role: StaffRole) =>
    !teachers.some(other => other.teacher_id !== teacher.teacher_id && other.roles.includes(role));

  function save(): void {
    problem.value = profileProblem(teachers, profile.value, teacher);
    if (problem.value) return;
    void saving.run('save', async () => onEnd(await editProfile(teacher, filled, profile.value)));
  }

  return (
    <Step title={`Edit ${display_name}`}>
      <ProfileForm
        profile={profile}
        problem={problem.value ?? saving.failure}
        submit="Save"
        adminLocked={isOnly('ADMIN') && profile.value.roles.includes('ADMIN')}
        isOnlyLead={isOnly('LEAD_TEACHER')}
        busy={saving.isBusy}
        onSubmit={save}
        onCancel={() => onEnd()}
      />
    </Step>
  );
}
