import type { Signal } from '@preact/signals';
import { RadioGroup } from '../../../ui/fields/RadioGroup.tsx';

export type Reading = 'fluent' | 'other';

interface ReadingChoiceProps {
  /** What each of the two choices is called here. */
  fluent: string;
  other: string;
  /** Null until the adult picks one. */
  reading: Signal<Reading | null>;
}

export function ReadingChoice({ fluent, other, reading }: ReadingChoiceProps) {
  return (
    <RadioGroup<Reading>
      label="How did they read? Pick one."
      segments
      value={reading.value}
      onValue={picked => {
        reading.value = picked;
      }}
      options={[
        { value: 'fluent', label: fluent },
        { value: 'other', label: other },
      ]}
      data-testid="reading-choice"
    />
  );
}
