import { RadioGroup } from '../../../ui/RadioGroup.tsx';

export type Reading = 'fluent' | 'other';

export interface ReadingChoiceProps {
  /** What each of the two choices is called here. */
  fluent: string;
  other: string;
  /** Null until the adult picks one. */
  value: Reading | null;
  onValue: (value: Reading) => void;
}

export function ReadingChoice({ fluent, other, value, onValue }: ReadingChoiceProps) {
  return (
    <RadioGroup<Reading>
      label="How did they read? Pick one."
      segments
      value={value}
      onValue={onValue}
      options={[
        { value: 'fluent', label: fluent },
        { value: 'other', label: other },
      ]}
      data-testid="reading-choice"
    />
  );
}
