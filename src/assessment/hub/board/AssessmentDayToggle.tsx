import { useSignal } from '@preact/signals';
import { updateSession } from '../../../data/club/update-session.ts';
import { withAssessmentDay } from '../../../rules/club/sessions/session-changes.ts';
import type { ClassSession } from '../../../rules/model/class-session.ts';
import { session as app } from '../../../shell/session/session.ts';
import { CheckboxField } from '../../../ui/fields/CheckboxField.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { useAction } from '../../../ui/use-action.ts';

const DAY = 'Today is assessment day';
const OTHER_CHILDREN = 'The class teacher decides what the other children do.';

interface AssessmentDayToggleProps {
  session: ClassSession;
  /** Gets the session as it is stored now; not called when the session is gone. */
  onSaved: (session: ClassSession) => unknown;
}

/** Marks a session as a day on which every adult assesses. A phone beside the laptop only tells of it. */
export function AssessmentDayToggle({ session, onSaved }: AssessmentDayToggleProps) {
  if (!app.followsLaptop) return <Toggle session={session} onSaved={onSaved} />;
  return session.assessment_day ? (
    <p data-testid="assessment-day-told">
      <b>{DAY}.</b> {OTHER_CHILDREN}
    </p>
  ) : null;
}

function Toggle({ session, onSaved }: AssessmentDayToggleProps) {
  const { run, isBusy, failure } = useAction();
  const wanted = useSignal(false);
  const save = (isOn: boolean) => {
    wanted.value = isOn;
    void run('save', async () => {
      const id = session.class_session_id;
      const saved = await updateSession(id, stored => withAssessmentDay(stored, isOn));
      if (saved) await onSaved(saved);
    });
  };
  const isTicked = isBusy ? wanted.value : session.assessment_day === true;
  return (
    <>
      <CheckboxField
        label={
          // In bold it would read as a fact, ticked or not.
          <span class={isTicked ? undefined : 'muted'}>
            {isTicked ? <b>{DAY}</b> : DAY}{' '}
            <span class="muted">
              — all three teachers see "assessment" on the timeline. {OTHER_CHILDREN}
            </span>
          </span>
        }
        checked={isTicked}
        disabled={isBusy}
        onValue={save}
        data-testid="assessment-day"
      />
      {failure && <Alert tone="alert">{failure}</Alert>}
    </>
  );
}
