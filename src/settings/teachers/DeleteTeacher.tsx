/*
 * Asks before deleting one teacher's profile. On success the text from `deleteProfile` goes to
 * `onEnd` as the line to show. On failure `onEnd` is not reached, so the question stays with the
 * message below it.
 */
import { InlineQuestion } from '../../ui/dialogs/InlineQuestion.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { useAction } from '../../ui/use-action.ts';
import { deleteProfile, isOwn } from './profile-changes.ts';
import type { RowTaskProps } from './TeacherList.tsx';
import styles from './teachers.module.css';

/**
 * `begin` in `TeacherProfiles` has already asked `deletionProblem` when this step opens.
 */
export function DeleteTeacher({ teacher, onEnd }: RowTaskProps) {
  const deleting = useAction();
  return (
    <>
      <InlineQuestion
        label="Delete this profile"
        confirm="Delete profile"
        confirmTestid="teacher-delete-confirm"
        danger
        busy={deleting.isBusy}
        onConfirm={() => deleting.run('delete', async () => onEnd(await deleteProfile(teacher)))}
        onClose={() => onEnd()}
      >
        <p>Delete {teacher.display_name}'s profile from this device?</p>
        {isOwn(teacher) && <p>This is your own profile. The app will lock straight away.</p>}
        <p class={styles.aside}>Their assessments stay. They can no longer unlock this device.</p>
      </InlineQuestion>
      {deleting.failure && <Alert tone="alert">{deleting.failure}</Alert>}
    </>
  );
}
