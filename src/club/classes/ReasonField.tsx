import type { Signal } from '@preact/signals';
import { TextField, type TextFieldProps } from '../../ui/fields/TextField.tsx';

const REASON_MAX = 200;

interface Props {
  hint: string;
  reason: Signal<string>;
  ref?: TextFieldProps['ref'];
}

/** Why a child changes level: read later beside the assessment that said otherwise. */
export function ReasonField({ hint, reason, ref }: Props) {
  return (
    <TextField
      ref={ref}
      label="Why?"
      hint={hint}
      maxLength={REASON_MAX}
      value={reason.value}
      onValue={text => {
        reason.value = text;
      }}
    />
  );
}
