/*
 * Lets a teacher start a form for one time point of a child, by picking the time point, the date
 * and the assessment that suggestions are drawn from. These three live in signals, while the
 * candidates and the automatic pick are worked out again on each render, so a new date can reorder
 * the list and change the source. Creating checks the date, writes the form and then opens it.
 * What goes wrong on the way is thrown inside run and shown as the failure above the button.
 */
import { useSignal } from '@preact/signals';
import { isCalendarDate, localDate } from '../../../base/dates.ts';
import { createVrnhForm } from '../../../data/records/new-vrnh-form.ts';
import type { Assessment } from '../../../rules/assessment/placement/assessment-record.ts';
import type { RealResult } from '../../../rules/club/move-up/move-up-advice.ts';
import type { Student } from '../../../rules/model/student.ts';
import { VRNH_FORM_TYPES, type VrnhFormType } from '../../../rules/model/vrnh-form-record.ts';
import {
  resultsNearestFirst,
  sourceDescription,
  VRNH_FORM_ROUNDS,
  vrnhSourceAssessment,
} from '../../../rules/records/vrnh/source-assessment.ts';
import {
  type FormsByTimePoint,
  VRNH_FORM_TYPE_SHORT,
} from '../../../rules/records/vrnh/time-points.ts';
import { markPlace, openRoute } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { FormActions } from '../../../ui/fields/FormActions.tsx';
import { SelectField } from '../../../ui/fields/SelectField.tsx';
import { TextField } from '../../../ui/fields/TextField.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { useAction } from '../../../ui/use-action.ts';
import styles from './StartForm.module.css';

const AUTOMATIC = 'auto';
const BY_HAND = '';

interface StartFormProps {
  student: Student;
  assessments: readonly Assessment[];
  started: FormsByTimePoint;
  firstType: VrnhFormType;
}

export function StartForm({ student, assessments, started, firstType }: StartFormProps) {
  const today = localDate();
  const type = useSignal(firstType);
  const date = useSignal(today);
  const choice = useSignal(AUTOMATIC);
  const isCreated = useSignal(false);
  const { run, isBusy, failure } = useAction();

  // Time points that are not started are null here, and vrnhSourceAssessment is to get real forms
  // only.
  const forms = Object.values(started).filter(form => form !== null);
  const candidates = resultsNearestFirst(assessments, date.value);
  // An empty or unfinished date gives no automatic source, and the menu then reads "Nearest
  // assessment (none yet)".
  const automatic = isCalendarDate(date.value)
    ? vrnhSourceAssessment(assessments, student.student_id, type.value, date.value, forms)
    : null;
  // The signal holds an id and not the result. An id that is not among the candidates gives null,
  // and so a form without suggestions.
  const chosen = candidates.find(({ assessment_id }) => assessment_id === choice.value) ?? null;
  const source = choice.value === AUTOMATIC ? automatic : chosen;

  const create = () =>
    run(null, async () => {
      const { teacher } = session;
      if (!teacher) return;
      if (!isCalendarDate(date.value)) throw new Error('Choose the date of the assessment.');
      // The dates are compared as text, which works because the year comes first: "2026-01-18" is
      // greater than "2026-01-17". The max of the field does not keep a later date from being
      // typed.
      if (date.value > today) throw new Error('The date of the assessment cannot be after today.');
      // Taken before the write is awaited, so that it stands for the page on which the button was
      // pressed.
      const isStillHere = markPlace();
      const form = await createVrnhForm(
        student,
        type.value,
        date.value,
        teacher.display_name,
        source,
      );
      // An empty result means that the time point was taken after this page had read its forms, so
      // the disabled option could not prevent it.
      if (!form) throw new Error('Another window has already started this form. Open it above.');
      // The button stays off while the page changes: a second press would make a second form.
      isCreated.value = true;
      // The form is stored by now in either case. Someone who has gone to another page meanwhile
      // is not pulled away from it.
      if (isStillHere()) openRoute('/vrnh/form', { id: form.vrnh_form_id });
    });

  return (
    <Card title="Start a form">
      <div class={styles.fields}>
        <SelectField
          id="vrnh-type"
          label="Time point"
          value={type.value}
          onValue={value => {
            type.value = value;
          }}
          options={VRNH_FORM_TYPES.map(value => ({
            value,
            label: VRNH_FORM_TYPE_SHORT[value] + (started[value] ? ' (already started)' : ''),
            disabled: started[value] !== null,
          }))}
        />
        <TextField
          id="vrnh-date"
          label="Date of assessment"
          type="date"
          max={today}
          igbo={false}
          value={date.value}
          onValue={value => {
            date.value = value;
          }}
        />
        <SelectField
          id="vrnh-source"
          label="Fill in suggestions from"
          hint={
            source
              ? 'Some answers are suggested from this assessment. You check each one.'
              : 'No suggestions: you fill in every item yourself.'
          }
          value={choice.value}
          onValue={value => {
            choice.value = value;
          }}
          options={[
            { value: AUTOMATIC, label: automaticLabel(automatic, type.value) },
            ...candidates.map(result => ({
              value: result.assessment_id,
              label: sourceDescription(result),
            })),
            { value: BY_HAND, label: 'Nothing — fill in everything by hand' },
          ]}
        />
        {failure && <Alert tone="alert">{failure}</Alert>}
        <FormActions>
          <Button
            variant="primary"
            busy={isBusy || isCreated.value}
            disabled={started[type.value] !== null}
            onClick={create}
          >
            Create form
          </Button>
        </FormActions>
      </div>
    </Card>
  );
}

function automaticLabel(result: RealResult | null, type: VrnhFormType): string {
  if (!result) return 'Nearest assessment (none yet)';
  // A midline big assessment is the match for a PROGRESS form. For a time point of another round
  // the same result is offered as "Nearest assessment".
  const isOfRound = result.wave?.wave === VRNH_FORM_ROUNDS[type];
  const name = isOfRound ? 'Matching big assessment' : 'Nearest assessment';
  return `${name} (${sourceDescription(result)})`;
}
