/*
 * The setup step that takes the first teacher's profile and lets it through to the PIN once it has
 * a name and the admin role. The fields write straight into the shared setup draft, so going back
 * or on loses nothing typed.
 */
import { normalizeName } from '../../rules/model/club-config.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import styles from './setup.module.css';
import { setupDraft } from './setup-draft.ts';
import type { StepProps } from './steps.ts';
import { TeacherFields } from './TeacherFields.tsx';

export function TeacherStep({ problem, onStep }: StepProps) {
  const { teacher } = setupDraft;

  function next(event: Event): void {
    event.preventDefault();
    const { display_name, roles } = teacher.value;
    // The first failed check wins: the step then names itself as the next one, together with the
    // line to show, so the adult stays here.
    if (normalizeName(display_name) === '') onStep('teacher', 'Enter your name.');
    else if (!roles.includes('ADMIN')) onStep('teacher', 'The first profile must be an admin.');
    else onStep('pin');
  }

  return (
    <form class={styles.form} onSubmit={next}>
      <TeacherFields
        adminLocked
        value={teacher.value}
        onValue={value => {
          teacher.value = value;
        }}
      />
      {problem}
      <div class={styles.actions}>
        <Button onClick={() => onStep('device')}>Back</Button>
        <Button type="submit" variant="primary">
          Next
        </Button>
      </div>
    </form>
  );
}
