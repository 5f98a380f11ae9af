import type { Signal } from '@preact/signals';
import { TextField } from '../../ui/fields/TextField.tsx';

export function SessionNameField({ name }: { name: Signal<string> }) {
  return (
    <TextField
      label="Session name (optional)"
      placeholder="e.g. Parents' day"
      maxLength={60}
      value={name.value}
      onValue={typed => {
        name.value = typed;
      }}
    />
  );
}
