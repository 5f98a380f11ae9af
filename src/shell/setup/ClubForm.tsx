import { type Signal, useSignal } from '@preact/signals';
import { useState } from 'preact/hooks';
import { formatDate, isCalendarDate, localDate, nowIso } from '../../base/dates.ts';
import { newId } from '../../base/ids.ts';
import { randomBytes } from '../../base/random-bytes.ts';
import {
  type Cohort,
  checkClubForm,
  defaultClubConfig,
  newTransferCode,
  normalizeName,
  weekOneMonday,
} from '../../rules/model/club-config.ts';
import { getStore } from '../../store/store.ts';
import { Alert } from '../../ui/Alert.tsx';
import { Button } from '../../ui/Button.tsx';
import { TextField } from '../../ui/TextField.tsx';
import { session } from '../session/session.ts';
import { ClubReady } from './ClubReady.tsx';
import styles from './setup.module.css';

export interface ClubDraft {
  name: string;
  start_date: string;
}

export function emptyClubDraft(): ClubDraft {
  return { name: '', start_date: localDate() };
}

interface Props {
  doneLabel?: string;
  onDone: (club: Cohort) => void;
  onCancel?: () => void;
  /** Keeps what was typed when the form goes and comes back. */
  draft?: Signal<ClubDraft>;
}

export function ClubForm({ doneLabel = 'Done', onDone, onCancel, draft }: Props) {
  const ownDraft = useSignal(emptyClubDraft());
  const form = draft ?? ownDraft;
  const errors = useSignal<{ name?: string; start_date?: string }>({});
  const state = useSignal<'editing' | 'saving' | 'failed'>('editing');
  const saved = useSignal<Cohort | null>(null);
  // One id for every try: a save that failed half-way must not leave a second club behind.
  const [identity] = useState(() => ({
    cohort_id: newId(),
    transfer_secret: newTransferCode(randomBytes),
  }));

  async function create(event: Event): Promise<void> {
    event.preventDefault();
    if (state.value === 'saving') return;
    errors.value = checkClubForm(form.value);
    if (Object.keys(errors.value).length > 0) return;
    state.value = 'saving';
    const now = nowIso();
    try {
      const club = await getStore().cohorts.put({
        ...identity,
        name: normalizeName(form.value.name),
        start_date: weekOneMonday(form.value.start_date),
        config: defaultClubConfig(),
        created_at: now,
        updated_at: now,
        updated_by_device: '',
      });
      await session.refreshCohort();
      saved.value = club;
    } catch (error) {
      console.error('Could not save the club', error);
      state.value = 'failed';
    }
  }

  if (saved.value) return <ClubReady club={saved.value} doneLabel={doneLabel} onDone={onDone} />;
  const { name, start_date } = form.value;
  return (
    <form class={styles.form} noValidate onSubmit={create}>
      <TextField
        label="Club name"
        placeholder="Zembri Lumbrel 2026"
        maxLength={80}
        value={name}
        error={errors.value.name}
        onValue={value => {
          form.value = { ...form.value, name: value };
        }}
      />
      <div>
        <TextField
          label="Week 1 starts"
          type="date"
          igbo={false}
          value={start_date}
          error={errors.value.start_date}
          onValue={value => {
            form.value = { ...form.value, start_date: value };
          }}
        />
        {isCalendarDate(start_date) && (
          <p class={styles.hint} aria-live="polite">
            Week 1 is the week of Monday {formatDate(weekOneMonday(start_date))}.
          </p>
        )}
      </div>
      {state.value === 'failed' && (
        <Alert tone="alert">
          The club could not be saved. Nothing you typed is lost: try again.
        </Alert>
      )}
      <div class={styles.actions}>
        {onCancel && <Button onClick={onCancel}>Back</Button>}
        <Button type="submit" variant="primary" busy={state.value === 'saving'}>
          Create club
        </Button>
      </div>
    </form>
  );
}
