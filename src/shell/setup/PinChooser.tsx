/*
 * Asks for a PIN in two rounds and calls onDone only if both entries match. Whether a first entry
 * is held decides which pad is shown.
 */
import { useSignal } from '@preact/signals';
import { PinPad } from '../lock/PinPad.tsx';

interface Props {
  label?: string;
  autoFill?: boolean;
  onDone: (pin: string) => void;
}

/** Takes a new PIN twice, so that a slip of the finger does not lock the adult out. */
export function PinChooser({ label = 'Choose a 6-digit PIN', autoFill = true, onDone }: Props) {
  const first = useSignal<string | null>(null);
  const message = useSignal<string | null>(null);

  async function choose(pin: string): Promise<void> {
    first.value = pin;
    message.value = null;
  }

  async function repeat(pin: string): Promise<void> {
    const isSame = pin === first.value;
    // Cleared whether or not the two match: after 102938 and then 111111 the first pad comes back
    // with the message, and a matching PIN is not held here any longer.
    first.value = null;
    if (isSame) onDone(pin);
    else message.value = 'The two PINs were different. Choose a PIN again.';
  }

  return first.value === null ? (
    <PinPad
      key="first"
      label={label}
      autoFill={autoFill}
      message={message.value}
      onComplete={choose}
    />
  ) : (
    <PinPad key="second" label="Enter the same PIN again" autoFill={autoFill} onComplete={repeat} />
  );
}
