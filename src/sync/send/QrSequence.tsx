import { useSignal } from '@preact/signals';
import { useEffect, useMemo, useRef } from 'preact/hooks';
import { qrImageUrl } from '../../base/qr-picture.ts';
import { useAwakeScreen } from '../../shell/use-awake-screen.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { EVERY_PRESS_COUNTS } from '../../ui/buttons/double-press.ts';
import { CheckboxField } from '../../ui/fields/CheckboxField.tsx';
import styles from './QrSequence.module.css';

const TURN_MS = 1500;

interface Props {
  chunks: readonly string[];
  /** What the codes carry, for screen readers. */
  label: string;
  hint: string;
}

/** Shows the codes one after the other, by itself or by hand. Each is drawn when its turn comes. */
export function QrSequence({ chunks, label, hint }: Props) {
  const index = useSignal(0);
  const isTurning = useSignal(true);
  const image = useRef<HTMLImageElement>(null);
  const count = chunks.length;
  const chunk = chunks[index.value]!;
  const picture = useMemo(() => qrImageUrl(chunk), [chunk]);

  function turn(by: number): void {
    index.value = (index.value + by + count) % count;
  }

  const turnByHand = (by: number) => () => {
    isTurning.value = false;
    turn(by);
  };

  useEffect(() => {
    if (!isTurning.value || count < 2) return;
    const timer = setInterval(turn, TURN_MS, 1);
    return () => clearInterval(timer);
  }, [isTurning.value, count]);

  // No camera reads half a code, and on a small phone with large letters its end lies below the edge.
  useEffect(() => {
    const code = image.current!;
    if (code.getBoundingClientRect().bottom > innerHeight)
      code.scrollIntoView({ block: 'nearest' });
  }, []);

  // Nobody touches a phone that is held up to a camera, and its screen would go dark.
  useAwakeScreen(true);

  const place = `${index.value + 1} of ${count}`;
  return (
    <div class={styles.sequence}>
      <p class={styles.counter} data-testid="qr-counter" aria-live="polite">
        Code {place}
      </p>
      <img
        ref={image}
        class={styles.picture}
        data-testid="qr-image"
        data-index={index.value + 1}
        src={picture}
        alt={`QR code ${place} — ${label}`}
      />
      <div class={styles.controls}>
        <p class="muted">{hint}</p>
        <div class={styles.turn}>
          <Button {...EVERY_PRESS_COUNTS} disabled={count < 2} onClick={turnByHand(-1)}>
            Previous
          </Button>
          <Button {...EVERY_PRESS_COUNTS} disabled={count < 2} onClick={turnByHand(1)}>
            Next
          </Button>
        </div>
        <CheckboxField
          label="Turn every 1.5 seconds"
          disabled={count < 2}
          checked={isTurning.value}
          onValue={checked => {
            isTurning.value = checked;
          }}
        />
      </div>
    </div>
  );
}
