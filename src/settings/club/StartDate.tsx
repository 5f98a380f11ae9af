/*
 * Shows which week is the club's week 1 and lets an adult correct it. A kept flag switches between
 * the plain text with its button and the correction form. The form previews the week of the typed
 * date, hands the date to the data layer, and shows a refusal at the field. On success it
 * refreshes the session and then closes, which brings the plain text back.
 */
import { useSignal } from '@preact/signals';
import { formatDate, isCalendarDate, localDate } from '../../base/dates.ts';
import { type Cohort, weekOneMonday } from '../../rules/model/club-config.ts';
import { weekNumberOf } from '../../rules/model/club-weeks.ts';
import { session } from '../../shell/session/session.ts';
import { useKeptSignal } from '../../shell/session/use-kept.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { FormActions } from '../../ui/fields/FormActions.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { useAction } from '../../ui/use-action.ts';
import { Step } from '../Step.tsx';
import styles from './club.module.css';

/** The club's week 1, which may have been picked wrongly or on a device with a wrong clock. */
export function StartDate({ club }: { club: Cohort }) {
  const isOpen = useKeptSignal('correcting the start date', false);
  // Serves both ways out of the form: Cancel, which stores nothing, and the end of a successful
  // save.
  const close = () => {
    isOpen.value = false;
  };
  if (isOpen.value) {
    return (
      <Step key="correct" title="Correct the start date">
        <CorrectStart club={club} onEnd={close} />
      </Step>
    );
  }
  return (
    <Step key="shown">
      <div class={styles.start}>
        <span data-testid="settings-start-date">{weekOneText(club.start_date)}</span>
        <Button
          data-testid="start-date-correct"
          onClick={() => {
            isOpen.value = true;
          }}
        >
          Correct the start date
        </Button>
      </div>
    </Step>
  );
}

function CorrectStart({ club, onEnd }: { club: Cohort; onEnd: () => void }) {
  // Starts from the stored date, so the form opens with a preview of the present week 1.
  const date = useKeptSignal('start date', club.start_date);
  // Holds the refusal of the last save. A failure of the action itself is shown apart from it, in
  // the alert above the buttons.
  const problem = useSignal<string | null>(null);
  const saving = useAction();

  function save(event: Event): void {
    event.preventDefault();
    void saving.run('save', async () => {
      // Loaded at the first save, inside the action, so that a module that can't be loaded fails
      // as part of the save.
      const { correctStartDate } = await import('../../data/settings/start-date.ts');
      // Gives a message if the date is refused and nothing if it was stored. The date is passed as
      // typed, not as the Monday shown in the preview.
      problem.value = await correctStartDate(club.cohort_id, date.value);
      // The form stays open with the typed date, so that it can be corrected.
      if (problem.value) return;
      // Awaited before the form closes, because the text that takes its place is made from the
      // club's start date.
      await session.refreshCohort();
      onEnd();
    });
  }

  return (
    <form class={styles.form} noValidate onSubmit={save}>
      <p>
        All weeks of the club are counted again from this date: sessions, results, seasons and who
        is due. Dates and results stay as they are, and classes go on after the last lesson they
        were taught. Phones follow with the next children's list.
      </p>
      <p>
        A new year needs no new start date: the club goes on as it is, and so do its lessons. For a
        class of beginners, pick lesson 1 in the Schedule Builder.
      </p>
      <TextField
        label="Week 1 starts"
        type="date"
        igbo={false}
        data-testid="start-date"
        value={date.value}
        error={problem.value ?? undefined}
        onValue={typed => {
          date.value = typed;
          // The message spoke of the date before this edit and would be wrong beside the new one.
          problem.value = null;
        }}
      />
      {isCalendarDate(date.value) && <p aria-live="polite">{weekOneText(date.value)}</p>}
      {saving.failure && <Alert tone="alert">{saving.failure}</Alert>}
      <FormActions>
        <Button onClick={onEnd}>Cancel</Button>
        <Button type="submit" variant="primary" busy={saving.isBusy} data-testid="start-date-save">
          Save the start date
        </Button>
      </FormActions>
    </form>
  );
}

/**
 * Any day of the week may be given: for 2026-01-21, a Wednesday, the text names Monday 19 Jan
 * 2026. The form calls this for a typed date once isCalendarDate accepts it, so a half-typed one
 * gets no preview.
 */
function weekOneText(start: string): string {
  const week = weekNumberOf(localDate(), start);
  // Week 1 is the first, so a number below 1 means that the start still lies ahead.
  const now = week < 1 ? 'It has not come yet.' : `This is week ${week}.`;
  return `Week 1 is the week of Monday ${formatDate(weekOneMonday(start))}. ${now}`;
}
