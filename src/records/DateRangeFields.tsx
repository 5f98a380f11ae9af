import type { Signal } from '@preact/signals';
import { type DateRange, isRangeInverted } from '../rules/records/date-range.ts';
import { TextField } from '../ui/fields/TextField.tsx';
import { Alert } from '../ui/status/Alert.tsx';
import styles from './DateRangeFields.module.css';

/** Without a last day a date field takes years of six digits, which don't sort as text. */
const LAST_DAY = '9999-12-31';

const ENDS = [
  ['from', 'From'],
  ['to', 'To'],
] as const;

interface Props {
  /** `csv` gives the fields the ids `csv-from` and `csv-to`. */
  name: string;
  range: Signal<DateRange>;
}

/** "From" and "To"; an empty field is no limit. */
export function DateRangeFields({ name, range }: Props) {
  return (
    <>
      <div class={styles.fields}>
        {ENDS.map(([end, label]) => (
          <TextField
            key={end}
            type="date"
            label={label}
            id={`${name}-${end}`}
            data-testid={`${name}-${end}`}
            igbo={false}
            max={LAST_DAY}
            value={range.value[end] ?? ''}
            onValue={day => {
              range.value = { ...range.value, [end]: day || null };
            }}
          />
        ))}
      </div>
      {isRangeInverted(range.value) && <Alert tone="alert">“From” is after “To”.</Alert>}
    </>
  );
}
