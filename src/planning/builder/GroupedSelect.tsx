import type { ComponentChildren } from 'preact';
import { classNames } from '../../ui/class-names.ts';
import fieldStyles from '../../ui/fields/Field.module.css';
import { useChange } from '../../ui/fields/Field.tsx';

interface GroupedSelectProps {
  value: string;
  onValue: (value: string) => void;
  id?: string;
  'aria-label'?: string;
  'data-testid'?: string;
  'data-changed'?: boolean;
  /** Options and groups of them. */
  children: ComponentChildren;
}

/** A bare select in the look of a field, for options that come in groups. */
export function GroupedSelect({ onValue, ...native }: GroupedSelectProps) {
  const change = useChange(onValue);
  return (
    <select
      {...native}
      class={classNames(fieldStyles.control, fieldStyles.select)}
      onChange={event => change(event.currentTarget.value)}
    />
  );
}
