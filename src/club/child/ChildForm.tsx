import { useSignal } from '@preact/signals';
import { useEffect, useLayoutEffect, useRef } from 'preact/hooks';
import { localDate } from '../../base/dates.ts';
import {
  AGE_MAX,
  AGE_MIN,
  type DraftProblems,
  LEARNER_CODE_MAX,
  NAME_MAX,
  type StudentDraft,
  validateStudentDraft,
} from '../../rules/club/children/student-draft.ts';
import { normalizeName } from '../../rules/model/club-config.ts';
import { publicNameOf } from '../../rules/model/public-name.ts';
import { DIALECT_LABELS, IGBO_DIALECTS, type Student } from '../../rules/model/student.ts';
import { useKeptSignal } from '../../shell/session/use-kept.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { FormActions } from '../../ui/fields/FormActions.tsx';
import { NumberField } from '../../ui/fields/NumberField.tsx';
import { SelectField } from '../../ui/fields/SelectField.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { useAction } from '../../ui/use-action.ts';
import styles from './ChildForm.module.css';
import { ConsentFields } from './ConsentFields.tsx';
import { KnownChildren } from './KnownChildren.tsx';

interface ChildFormProps {
  /** Fills the fields that nobody has typed in: another adult may take a new child's code meanwhile. */
  initial: StudentDraft;
  /** Only a new child is asked for consent. */
  isNew: boolean;
  /** Learner codes of the club's other children. */
  otherCodes: readonly string[];
  /** All children on the list, for a new child who may be one of them. */
  known?: readonly Student[];
  submitLabel: string;
  /** When it fails, the form says why and keeps everything typed. */
  onSubmit: (draft: StudentDraft) => unknown;
  onCancel?: () => void;
}

const DIALECT_OPTIONS = [
  { value: '' as const, label: 'Not recorded' },
  ...IGBO_DIALECTS.map(value => ({ value, label: DIALECT_LABELS[value] })),
];

/** A child's details, to add a child or to change one. */
export function ChildForm(props: ChildFormProps) {
  const { initial, isNew, otherCodes, known, submitLabel, onSubmit, onCancel } = props;
  const typed = useKeptSignal<Partial<StudentDraft>>('child', {});
  const newest = (): StudentDraft => ({ ...initial, ...typed.value });
  const draft = newest();
  const { run, isBusy, failure } = useAction();
  const tries = useSignal(0);
  const form = useRef<HTMLFormElement>(null);
  const name = useRef<(HTMLInputElement & HTMLTextAreaElement) | null>(null);
  const lastDay = localDate();

  const check = () => validateStudentDraft(newest(), { otherCodes, isNew, today: lastDay });
  const problems: DraftProblems = tries.value > 0 ? check() : {};
  const change = (fields: Partial<StudentDraft>) => {
    typed.value = { ...typed.value, ...fields };
  };

  function submit(event: Event): void {
    event.preventDefault();
    tries.value += 1;
    if (Object.keys(check()).length > 0) return;
    void run('save', async () => onSubmit(newest()));
  }

  // On a phone the first wrong field may lie far above the button.
  useEffect(() => {
    form.current?.querySelector<HTMLElement>('[aria-invalid="true"]')?.focus();
  }, [tries.value]);

  // A club's first children are added one after the other, each by typing its name.
  useLayoutEffect(() => {
    if (isNew) name.current?.focus();
  }, []);

  return (
    <form ref={form} noValidate class={styles.form} onSubmit={submit} data-testid="child-form">
      <div class={isNew ? styles.columns : undefined}>
        <div class={styles.fields}>
          <TextField
            ref={name}
            label="Name"
            hint="The name the child is called in class."
            maxLength={NAME_MAX}
            autocapitalize="words"
            value={draft.display_name}
            onValue={display_name => change({ display_name })}
            error={problems.display_name}
          />
          <NameForOthers name={normalizeName(draft.display_name)} />
          {known && <KnownChildren name={draft.display_name} students={known} />}
          <NumberField
            label="Age"
            min={AGE_MIN}
            max={AGE_MAX}
            value={draft.age_years}
            onValue={age_years => change({ age_years })}
            error={problems.age_years}
          />
          <SelectField
            label="Igbo dialect (optional)"
            options={DIALECT_OPTIONS}
            value={draft.igbo_dialect_note}
            onValue={igbo_dialect_note => change({ igbo_dialect_note })}
          />
          <TextField
            label="Learner code"
            hint="Filled in for you. You can change it; no two children can share a code."
            igbo={false}
            maxLength={LEARNER_CODE_MAX}
            autocapitalize="characters"
            value={draft.learner_code}
            onValue={learner_code => change({ learner_code })}
            error={problems.learner_code}
          />
        </div>
        {isNew && (
          <ConsentFields draft={draft} problems={problems} lastDay={lastDay} onChange={change} />
        )}
      </div>
      <ProblemSummary count={Object.keys(problems).length} />
      {failure && <Alert tone="alert">{failure}</Alert>}
      <FormActions>
        {onCancel && <Button onClick={onCancel}>Cancel</Button>}
        <Button type="submit" variant="primary" busy={isBusy}>
          {submitLabel}
        </Button>
      </FormActions>
    </form>
  );
}

/** What an adult writes beside a name, to tell two children apart, is for adults alone. */
function NameForOthers({ name }: { name: string }) {
  const shown = publicNameOf({ display_name: name });
  return (
    <div role="status" class={styles.known}>
      {shown !== name && (
        <Alert data-testid="name-for-others">
          The big screen and certificates say only “{shown}”. Two children of one name? Add a letter
          of the family name.
        </Alert>
      )}
    </div>
  );
}

function ProblemSummary({ count }: { count: number }) {
  if (count === 0) return null;
  return (
    <Alert tone="alert">
      {count === 1 ? 'Fix the item marked above.' : `Fix the ${count} items marked above.`}
    </Alert>
  );
}
