import { PinChooser } from '../../shell/setup/PinChooser.tsx';
import { Button } from '../../ui/buttons/Button.tsx';
import styles from './teachers.module.css';

interface Props {
  label: string;
  autoFill?: boolean;
  isSaving: boolean;
  onDone: (pin: string) => void;
  onCancel: () => void;
}

/** The pad is gone while its PIN is saved: it would begin to ask for another one. */
export function ChoosePin({ label, autoFill, isSaving, onDone, onCancel }: Props) {
  if (isSaving) return <p role="status">Saving…</p>;
  return (
    <div class={styles.pad}>
      <PinChooser label={label} autoFill={autoFill} onDone={onDone} />
      <Button onClick={onCancel}>Cancel</Button>
    </div>
  );
}
