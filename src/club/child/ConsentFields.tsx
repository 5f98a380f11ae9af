import {
  CONSENT_REF_MAX,
  type DraftProblems,
  type StudentDraft,
} from '../../rules/club/children/student-draft.ts';
import { dateHere } from '../../shell/date-here.ts';
import { CheckboxField } from '../../ui/fields/CheckboxField.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import styles from './ChildForm.module.css';

interface Props {
  draft: StudentDraft;
  problems: DraftProblems;
  lastDay: string;
  onChange: (fields: Partial<StudentDraft>) => void;
}

/** What the signed paper form says; without it no child may be stored. */
export function ConsentFields({ draft, problems, lastDay, onChange }: Props) {
  // On a first day nothing else tells that the device's own date is wrong.
  const whyLater = draft.consent_date > lastDay && dateHere();
  return (
    <fieldset class={styles.consent}>
      <legend>Parent or guardian consent</legend>
      <p class="muted">
        You can only add a child after a parent or guardian has signed the paper consent form. No
        form? Write on paper that the child may come and that the club keeps a record of its
        reading.
      </p>
      <CheckboxField
        label="A parent or guardian signed the consent form"
        checked={draft.consent_checked}
        onValue={consent_checked => onChange({ consent_checked })}
        error={problems.consent_checked}
      />
      <TextField
        label="Consent form number"
        hint="None on the paper? Number your papers: 1, 2, 3…"
        igbo={false}
        maxLength={CONSENT_REF_MAX}
        value={draft.consent_ref}
        onValue={consent_ref => onChange({ consent_ref })}
        error={problems.consent_ref}
      />
      <TextField
        label="Date on the consent form"
        type="date"
        igbo={false}
        max={lastDay}
        value={draft.consent_date}
        onValue={consent_date => onChange({ consent_date })}
        error={problems.consent_date && [problems.consent_date, whyLater].filter(Boolean).join(' ')}
      />
    </fieldset>
  );
}
