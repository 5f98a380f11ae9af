/*
 * Takes the name and start date of a new club, saves it, and then gives its own place to
 * ClubReady, which shows the transfer code. What is typed lives in the caller's draft signal if
 * there is one, otherwise in a signal of the form. Submitting checks the values as shown, creates
 * the club, forgets the stored helper address and refreshes the session's cohort, in that order.
 * The caller hears of the club only when the adult leaves ClubReady.
 */
import { type Signal, useSignal } from '@preact/signals';
import { useMemo } from 'preact/hooks';
import { formatDate, isCalendarDate, localDate } from '../../base/dates.ts';
import { newId } from '../../base/ids.ts';
import { randomBytes } from '../../base/random-bytes.ts';
import { createClub } from '../../data/club/create-club.ts';
import {
  type Cohort,
  checkClubForm,
  newTransferCode,
  weekOneMonday,
} from '../../rules/model/club-config.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { useAction } from '../../ui/use-action.ts';
import { storedHelperAddress } from '../phones/helper-address.ts';
import { session } from '../session/session.ts';
import { ClubReady } from './ClubReady.tsx';
import styles from './setup.module.css';

export interface ClubDraft {
  name: string;
  /** Null stands for today: the date may be set right while the setup is open. */
  start_date: string | null;
}

export const EMPTY_CLUB: ClubDraft = { name: '', start_date: null };

interface Props {
  doneLabel?: string;
  onDone: (club: Cohort) => void;
  onCancel?: () => void;
  /** Keeps what was typed when the form goes and comes back. */
  draft?: Signal<ClubDraft>;
}

export function ClubForm({ doneLabel = 'Done', onDone, onCancel, draft }: Props) {
  // Created even when a draft is passed in, because hooks must run in the same order on each
  // render.
  const ownDraft = useSignal(EMPTY_CLUB);
  const form = draft ?? ownDraft;
  const errors = useSignal<{ name?: string; start_date?: string }>({});
  const { name, start_date } = form.value;
  // Today is worked out again at each render while the date is null. An empty string is not null,
  // so a cleared field stays empty instead of jumping back to today.
  const shown = { name, start_date: start_date ?? localDate() };
  const action = useAction();
  const saved = useSignal<Cohort | null>(null);
  // One id for every try: a save that failed half-way must not leave a second club behind.
  const identity = useMemo(
    () => ({
      cohort_id: newId(),
      transfer_secret: newTransferCode(randomBytes),
    }),
    [],
  );

  function create(event: Event): void {
    event.preventDefault();
    // Checks the filled-in values, so an untouched date counts as today. The result is stored even
    // when it is empty, which removes the messages of the try before.
    errors.value = checkClubForm(shown);
    if (Object.keys(errors.value).length > 0) return;
    void action.run('save', async () => {
      const club = await createClub(identity, shown);
      // An erased phone may still know the laptop of the club before, and would look there for this one's sessions.
      storedHelperAddress.write(null);
      await session.refreshCohort();
      // Set last: if a step above fails, the form stays open with its input, and the next try uses
      // the same identity.
      saved.value = club;
    });
  }

  // Must stay below the hooks, since this return skips the rest of the render.
  if (saved.value) return <ClubReady club={saved.value} doneLabel={doneLabel} onDone={onDone} />;
  return (
    <form class={styles.form} noValidate onSubmit={create}>
      <div class={styles.club}>
        <TextField
          label="Club name"
          placeholder="Zembri Lumbrel 2026"
          maxLength={80}
          value={name}
          error={errors.value.name}
          onValue={value => {
            // A new object each time: changing the old one in place would not notify the signal,
            // and would alter the shared EMPTY_CLUB.
            form.value = { ...form.value, name: value };
          }}
        />
        <TextField
          label="Week 1 starts"
          type="date"
          igbo={false}
          value={shown.start_date}
          error={errors.value.start_date}
          onValue={value => {
            // From here on the date is fixed and no longer follows today.
            form.value = { ...form.value, start_date: value };
          }}
        />
        {isCalendarDate(shown.start_date) && (
          <p class={styles.hint} aria-live="polite">
            Week 1 is the week of Monday {formatDate(weekOneMonday(shown.start_date))}.
          </p>
        )}
      </div>
      {action.failure && <Alert tone="alert">{action.failure}</Alert>}
      <div class={styles.actions}>
        {onCancel && <Button onClick={onCancel}>Back</Button>}
        <Button type="submit" variant="primary" busy={action.isBusy}>
          Create club
        </Button>
      </div>
    </form>
  );
}
