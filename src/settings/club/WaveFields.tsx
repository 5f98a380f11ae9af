/*
 * Draws the switch for the big assessments and a row with a first and a last week for each round.
 * It holds no state: values come from the draft, and edits go back through onChange as the changed
 * part of it. Weeks stay text as typed and are read as numbers here just for the note on the last
 * round.
 */
import { WAVE_SHORT_LABELS } from '../../rules/assessment/big/assessment-windows.ts';
import { SESSIONS_PER_CYCLE } from '../../rules/course/calendar/club-cycles.ts';
import { WAVES, type Wave } from '../../rules/model/club-constants.ts';
import { useLinkedSection } from '../../shell/routing/use-linked-section.ts';
import { CheckboxField } from '../../ui/fields/CheckboxField.tsx';
import { FieldError } from '../../ui/fields/Field.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import styles from './club.module.css';
import { type SettingsDraft, typedNumber } from './settings-draft.ts';

/**
 * The windows of all rounds are one setting, wave_windows, so a problem with them can't be told
 * apart by row.
 */
interface Props {
  draft: SettingsDraft;
  /** One message for all rows. */
  problem: string | undefined;
  /** Today's place in the 24 weeks; null before the course starts. */
  weekNow: number | null;
  /**
   * Takes the changed fields alone; the caller lays them over its draft.
   */
  onChange: (fields: Partial<SettingsDraft>) => void;
}

export function WaveFields({ draft: { wavesOn, waves }, problem, weekNow, onChange }: Props) {
  // The name is the id of the fieldset below. The focus goes to its first input without scrolling
  // the page a second time.
  useLinkedSection('waves', section =>
    section.querySelector('input')?.focus({ preventScroll: true }),
  );

  // Copies the other rounds and the other end of this one, as onChange replaces waves as a whole.
  // With the switch off the field is disabled but keeps its text, so the weeks are there when it
  // is turned on again.
  const weekField = (wave: Wave, end: 'from' | 'to') => (
    <TextField
      label={`${end} week`}
      data-testid={`cfg-wave-${wave}-${end}`}
      inputMode="decimal"
      igbo={false}
      disabled={!wavesOn}
      value={waves[wave][end]}
      onValue={text => onChange({ waves: { ...waves, [wave]: { ...waves[wave], [end]: text } } })}
    />
  );

  // The note under ENDLINE is advice and doesn't stop a save. It looks at the last week: 28 brings
  // it up and 24 does not. Text that is no number becomes NaN, which is not greater than anything,
  // so it brings no note.
  return (
    <fieldset id="waves" data-testid="cfg-waves" class={styles.waves}>
      <legend>Big assessment weeks (in every 24 weeks)</legend>
      <CheckboxField
        label={
          <span>
            <strong>Plan the three big assessments</strong> — in these weeks To assess lists every
            child not assessed yet in this round.
          </span>
        }
        data-testid="cfg-waves-on"
        checked={wavesOn}
        onValue={wavesOn => onChange({ wavesOn })}
      />
      <p class="muted small">
        Weeks are counted from the start of each 24 weeks
        {weekNow !== null && `: this is week ${weekNow}`}. Each window is two weeks: children who
        miss the first week do it in the second.
      </p>
      {WAVES.map(wave => (
        <fieldset key={wave} class={styles.round} aria-label={WAVE_SHORT_LABELS[wave]}>
          <strong aria-hidden="true">{WAVE_SHORT_LABELS[wave]}</strong>
          {weekField(wave, 'from')}
          {weekField(wave, 'to')}
          {wavesOn && wave === 'ENDLINE' && typedNumber(waves[wave].to) > SESSIONS_PER_CYCLE && (
            <Alert tone="careful" class={styles.note}>
              These 24 weeks end with week 24. For two weeks choose 23 to 24.
            </Alert>
          )}
        </fieldset>
      ))}
      {problem && (
        <div role="alert">
          <FieldError id="waves">{problem}</FieldError>
        </div>
      )}
    </fieldset>
  );
}
