/*
 * Shows a profile's fields, a problem line and two buttons, for both adding and editing. It holds
 * no state: changes go straight into the caller's signal, and the caller checks and saves them.
 */
import type { Signal } from '@preact/signals';
import { TeacherFields } from '../../shell/setup/TeacherFields.tsx';
import type { TeacherProfile } from '../../store/profiles.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { FormActions } from '../../ui/fields/FormActions.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import styles from './teachers.module.css';

interface Props {
  profile: Signal<TeacherProfile>;
  problem: string | null;
  submit: string;
  /**
   * Passed on to the fields; `EditTeacher` sets it for the only admin.
   */
  adminLocked?: boolean;
  busy?: boolean;
  onSubmit: () => void;
  onCancel: () => void;
}

export function ProfileForm({
  profile,
  problem,
  submit,
  adminLocked,
  busy,
  onSubmit,
  onCancel,
}: Props) {
  return (
    <form
      class={styles.profile}
      noValidate
      onSubmit={event => {
        // Otherwise the browser would submit the form itself and load a page.
        event.preventDefault();
        onSubmit();
      }}
    >
      <TeacherFields
        adminLocked={adminLocked}
        value={profile.value}
        onValue={value => {
          // The whole object is replaced, since a signal does not notice a change inside its
          // value.
          profile.value = value;
        }}
      />
      {problem && <Alert tone="alert">{problem}</Alert>}
      <FormActions>
        <Button disabled={busy} onClick={onCancel}>
          Cancel
        </Button>
        <Button type="submit" variant="primary" busy={busy}>
          {submit}
        </Button>
      </FormActions>
    </form>
  );
}
