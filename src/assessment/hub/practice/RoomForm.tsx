/*
 * Asks for a room code and passes it on once it is valid. Typing is not checked; submitting is,
 * and what goes out is the normalised code and not the typed text.
 */
import { useSignal } from '@preact/signals';
import { normaliseRoomCode } from '../../../rules/assessment/practice/scoring-practice.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { TextField } from '../../../ui/fields/TextField.tsx';
import styles from './Practice.module.css';

interface Props {
  asked: string;
  /** What the button says. */
  label: string;
  onRoom: (code: string) => void;
}

export function RoomForm({ asked, label, onRoom }: Props) {
  const typed = useSignal(asked);
  const error = useSignal<string | null>(null);

  function submit(event: Event): void {
    // Without this the browser would send the form itself and load the page again.
    event.preventDefault();
    // "04-17" goes out as "0417". "123" gives no code, so the error shows and onRoom is not
    // called.
    const code = normaliseRoomCode(typed.value);
    error.value = code ? null : 'The room code is 4 numbers. Ask the lead teacher.';
    if (code) onRoom(code);
  }

  return (
    <form class={`form ${styles.roomForm}`} onSubmit={submit}>
      <TextField
        label="Room code"
        value={typed.value}
        error={error.value}
        inputMode="numeric"
        maxLength={9}
        igbo={false}
        onValue={text => {
          typed.value = text;
        }}
      />
      <Button type="submit" variant="primary">
        {label}
      </Button>
    </form>
  );
}
