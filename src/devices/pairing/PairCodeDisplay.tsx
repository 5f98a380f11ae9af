/*
 * Shows a pairing code as one QR picture, or as several that take turns, with the same chunks as
 * selectable text underneath. A timer raises a counter, and the picture and its caption both
 * follow from that counter.
 */
import { useSignal } from '@preact/signals';
import { useEffect, useMemo } from 'preact/hooks';
import { qrImageUrl } from '../../base/qr-picture.ts';
import { useAwakeScreen } from '../../shell/use-awake-screen.ts';
import { TextField } from '../../ui/fields/TextField.tsx';
import { Fold } from '../../ui/layout/Fold.tsx';
import styles from './PairCode.module.css';

const TURN_MS = 1500;

interface PairCodeDisplayProps {
  chunks: readonly string[];
  label: string;
  /** To be read from across a room. */
  big?: boolean;
}

export function PairCodeDisplay({ chunks, label, big = false }: PairCodeDisplayProps) {
  const turns = useSignal(0);
  const total = chunks.length;
  // The counter keeps rising and the remainder picks the chunk: with 3 chunks, turn 4 gives index
  // 1, shown as "2 of 3". `chunks` must hold at least one entry.
  const index = turns.value % total;
  const picture = useMemo(() => qrImageUrl(chunks[index]!), [chunks, index]);

  // A single chunk needs no timer. New chunks of the same count keep the running timer and the
  // counter.
  useEffect(() => {
    if (total < 2) return;
    const timer = setInterval(() => (turns.value += 1), TURN_MS);
    return () => clearInterval(timer);
  }, [total]);
  useAwakeScreen(true);

  const place = `${index + 1} of ${total}`;
  return (
    <div class={styles.code} data-testid="pair-code" data-count={total}>
      <figure class={big ? styles.big : styles.picture}>
        <img src={picture} alt={total > 1 ? `${label}, code ${place}` : label} />
        {total > 1 && <figcaption>Code {place} · turns by itself</figcaption>}
      </figure>
      <Fold title="Show the code as text">
        <TextField
          label={`${label} as text`}
          labelHidden
          readOnly
          rows={4}
          igbo={false}
          value={chunks.join('\n')}
          onValue={() => undefined}
          onFocus={event => event.currentTarget.select()}
          data-testid="pair-code-text"
        />
      </Fold>
    </div>
  );
}
