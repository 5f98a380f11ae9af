import { TextField, type TextFieldProps } from '../../ui/fields/TextField.tsx';
import { useTypedText } from './use-typed-text.ts';

/** A text of the plan; `onValue` gets it when the typing is over. */
export function PlanTextField({ value, onValue, ...field }: TextFieldProps) {
  return <TextField {...field} {...useTypedText(value, onValue)} />;
}
