import { TextField } from '../../ui/fields/TextField.tsx';

interface SessionNameFieldProps {
  name: string;
  onName: (typed: string) => void;
}

export function SessionNameField({ name, onName }: SessionNameFieldProps) {
  return (
    <TextField
      label="Session name (optional)"
      placeholder="e.g. Parents' day"
      maxLength={60}
      value={name}
      onValue={onName}
    />
  );
}
