/*
 * Shows the club's settings as a form and saves them. Two signals carry the state: the draft holds
 * what is on the screen, and the filled copy holds what the fields started from. Comparing the two
 * tells which fields the adult touched, so a save or a refresh can keep those and take the stored
 * club's value for the rest. Problems returned by a save go to the field of their setting, or to
 * an alert if the form has no such field.
 */
import { useSignal } from '@preact/signals';
import { useEffect, useLayoutEffect, useRef } from 'preact/hooks';
import { localDate } from '../../base/dates.ts';
import { type ClubSettingsProblems, saveClubSettings } from '../../data/settings/club-settings.ts';
import { cycleForWeek } from '../../rules/course/calendar/club-cycles.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { weekNumberOf } from '../../rules/model/club-weeks.ts';
import { session } from '../../shell/session/session.ts';
import { useKeptSignal } from '../../shell/session/use-kept.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { CheckboxField } from '../../ui/fields/CheckboxField.tsx';
import { FormActions } from '../../ui/fields/FormActions.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { StatusPill } from '../../ui/status/StatusPill.tsx';
import { useAction } from '../../ui/use-action.ts';
import styles from './club.module.css';
import {
  configWithDraft,
  draftOfClub,
  draftOverClub,
  NUMBER_FIELDS,
  NUMBER_KEYS,
  type NumberKey,
  type SettingsDraft,
  settingOf,
} from './settings-draft.ts';
import { WaveFields } from './WaveFields.tsx';

/**
 * The first two of NUMBER_KEYS, the lock time and the storage warning, stand above the "More
 * settings" heading, so the order in NUMBER_FIELDS decides which ones do.
 */
const FIRST_NUMBERS = 2;
/**
 * Settings whose problems have a place in the form. Both group fields map to group_size_ref, which
 * the set holds once.
 */
const SHOWN = new Set(['name', 'wave_windows', ...NUMBER_KEYS.map(settingOf)]);

/** Filled once: a newer copy of the same club leaves what was typed as it is. */
export function ClubFields({ club }: { club: Cohort }) {
  const filled = useKeptSignal('stored settings', draftOfClub(club));
  const draft = useKeptSignal('settings', filled.value);
  // The club may have changed behind a lock.
  useLayoutEffect(() => {
    // The draft must be renewed before the filled copy is. With the new club already in the filled
    // copy, an untouched field that still holds the old value would look typed and would overwrite
    // the newer one.
    draft.value = draftOverClub(draft.value, filled.value, club);
    filled.value = draftOfClub(club);
  }, []);
  const problems = useSignal<ClubSettingsProblems>({});
  const isSaved = useSignal(false);
  const saving = useAction();
  const form = useRef<HTMLFormElement>(null);
  const { name, hesitation_bar, numbers } = draft.value;
  // A problem without a field here would otherwise stop the save with nothing on the screen to say
  // why.
  const unseen = Object.entries(problems.value).filter(([key]) => !SHOWN.has(key));

  // The button is far below most fields.
  useEffect(() => {
    // Takes the first invalid field in page order. With no such field, as on the first run, the
    // focus stays where it is.
    form.current?.querySelector<HTMLElement>('[aria-invalid="true"]')?.focus();
  }, [problems.value]);

  // Puts a new object in place of the draft with each edit. The save relies on this to notice
  // typing that went on while it ran.
  function change(fields: Partial<SettingsDraft>): void {
    draft.value = { ...draft.value, ...fields };
    isSaved.value = false;
  }

  function save(event: Event): void {
    event.preventDefault();
    // The draft as it was when the button was pressed; the fields can still change during the
    // awaits below.
    const typed = draft.value;
    void saving.run('save', async () => {
      isSaved.value = false;
      problems.value = await saveClubSettings(club.cohort_id, stored => {
        // The typed fields are laid over the club handed to this callback, not over the club prop,
        // which may be older. The name is split off because it stands beside the config, not in
        // it.
        const { name, ...settings } = draftOverClub(typed, filled.value, stored);
        return { name, config: configWithDraft(stored.config, settings) };
      });
      // After a refusal the filled copy stays as it was, so the draft still counts as typed over
      // it.
      if (Object.keys(problems.value).length > 0) return;
      const before = filled.value;
      // Set before the refresh, so what was saved is the new starting point even if no club comes
      // back. The older copy is kept for the two comparisons below.
      filled.value = typed;
      await session.refreshCohort();
      const stored = session.cohort;
      if (!stored) return;
      // Another window may have changed what this one left alone, and "Saved" is said of all that is shown.
      filled.value = draftOverClub(typed, before, stored);
      // Compares object identity, so an edit made during the save keeps "Saved" away. It has to
      // come before the next line, which always puts a new object in the draft.
      isSaved.value = draft.value === typed;
      draft.value = draftOverClub(draft.value, before, stored);
    });
  }

  // Both group fields show the one problem of group_size_ref, as settingOf gives the same setting
  // for each.
  const numberField = (key: NumberKey) => (
    <TextField
      key={key}
      {...NUMBER_FIELDS[key]}
      id={`cfg-${key}`}
      data-testid={`cfg-${key}`}
      class={styles.number}
      inputMode="decimal"
      igbo={false}
      value={numbers[key]}
      error={problems.value[settingOf(key)]}
      onValue={text => change({ numbers: { ...draft.value.numbers, [key]: text } })}
    />
  );

  return (
    <form ref={form} class={styles.form} noValidate onSubmit={save}>
      <TextField
        label="Club name"
        id="cfg-name"
        data-testid="cfg-name"
        maxLength={80}
        value={name}
        error={problems.value.name}
        onValue={name => change({ name })}
      />
      <CheckboxField
        label={
          <span>
            <strong>3-second pace bar</strong> — shows during reading so the assessor knows when 3
            seconds have passed.
          </span>
        }
        data-testid="cfg-hesitation_bar"
        checked={hesitation_bar}
        onValue={hesitation_bar => change({ hesitation_bar })}
      />
      <div class={styles.numbers}>{NUMBER_KEYS.slice(0, FIRST_NUMBERS).map(numberField)}</div>
      <h3>More settings</h3>
      <div class={styles.numbers}>{NUMBER_KEYS.slice(FIRST_NUMBERS).map(numberField)}</div>
      <WaveFields
        draft={draft.value}
        problem={problems.value.wave_windows}
        weekNow={
          cycleForWeek(club.config, weekNumberOf(localDate(), club.start_date))?.session ?? null
        }
        onChange={change}
      />
      {unseen.map(([key, problem]) => (
        <Alert key={key} tone="alert">
          Could not save: the setting “{key.replaceAll('_', ' ')}”, which is made on another page,
          is not valid. {problem}
        </Alert>
      ))}
      {saving.failure && <Alert tone="alert">{saving.failure}</Alert>}
      <FormActions>
        <Button type="submit" variant="primary" data-testid="cfg-save">
          Save club settings
        </Button>
        <span role="status">{isSaved.value && <StatusPill tone="good">✓ Saved</StatusPill>}</span>
      </FormActions>
    </form>
  );
}
