/*
 * Lays out one setting as a row, with its words on one side and its control on the other.
 * `SwitchRow` builds on `SettingRow`, and the two are tied together by the control's id.
 */
import type { ComponentChildren } from 'preact';
import styles from './SettingRow.module.css';

export const NOT_SAVED =
  'Could not save on this device. The change lasts until you close this window.';

interface RowProps {
  label: string;
  /** The id of the control that the label names; none for a row that only tells something. */
  control?: string;
  hint?: string;
  children: ComponentChildren;
}

/**
 * With a `control` the words become a real label, so a click on them reaches the control; without
 * one they are a plain span.
 */
export function SettingRow({ label, control, hint, children }: RowProps) {
  return (
    <div class={styles.row}>
      <div class={styles.words}>
        {control ? <label for={control}>{label}</label> : <span>{label}</span>}
        {hint && (
          <p id={`${control}-hint`} class="muted small">
            {hint}
          </p>
        )}
      </div>
      <div class={styles.value}>{children}</div>
    </div>
  );
}

interface SwitchProps extends Pick<RowProps, 'label' | 'hint'> {
  id: string;
  checked: boolean;
  onValue: (checked: boolean) => void;
}

/**
 * The id 'music-on' names the input, and a hint gets 'music-on-hint', which the input points to as
 * its description. The switch keeps no state: the caller must pass the new `checked` back.
 */
export function SwitchRow({ id, label, hint, checked, onValue }: SwitchProps) {
  return (
    <SettingRow label={label} control={id} hint={hint}>
      <span class={styles.switch}>
        <input
          id={id}
          data-testid={id}
          type="checkbox"
          role="switch"
          checked={checked}
          aria-checked={checked}
          aria-describedby={hint && `${id}-hint`}
          onChange={event => onValue(event.currentTarget.checked)}
        />
        <span aria-hidden="true">{checked ? 'On' : 'Off'}</span>
      </span>
    </SettingRow>
  );
}
