import { baselineListOf } from '../../../rules/assessment/queue/baseline-waves.ts';
import { session } from '../../../shell/session/session.ts';
import { SelectField } from '../../../ui/fields/SelectField.tsx';
import type { OpenBoard } from './open-board.ts';
import { listLabel } from './week-one-lists.ts';

interface ListSelectProps {
  open: OpenBoard;
  studentId: string;
  /** For screen readers; it names the child. */
  label: string;
  prompt: string;
}

/** Puts a child on one of the week-1 lists that it is not on. */
export function ListSelect({ open, studentId, prompt, ...rest }: ListSelectProps) {
  const lists = open.board.session?.lists ?? [];
  const own = baselineListOf(lists, studentId);
  const others = lists.flatMap((list, index) =>
    index === own ? [] : { value: String(index), label: listLabel(list) },
  );
  // The laptop makes the lists.
  if (others.length === 0 || session.followsLaptop) return null;
  return (
    <SelectField
      {...rest}
      labelHidden
      value=""
      options={[{ value: '', label: prompt, disabled: true }, ...others]}
      disabled={open.isBusy}
      onValue={index => open.moveChild(studentId, Number(index))}
    />
  );
}
