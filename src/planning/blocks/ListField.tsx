import { useSignal } from '@preact/signals';
import { TextField, type TextFieldProps } from '../../ui/fields/TextField.tsx';

/**
 * A list typed as text. It is handed on when the adult is done with it: tidied at every key, a new
 * line or a space could never be typed.
 */
export function ListField({ value, onValue, ...field }: TextFieldProps) {
  const typed = useSignal<string | null>(null);
  const handOn = () => {
    const text = typed.value;
    typed.value = null;
    if (text !== null) onValue(text);
  };
  return (
    <TextField
      {...field}
      igbo={false}
      value={typed.value ?? value}
      onValue={text => (typed.value = text)}
      onChange={handOn}
      onBlur={handOn}
    />
  );
}
