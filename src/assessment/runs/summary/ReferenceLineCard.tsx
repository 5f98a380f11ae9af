import type { Signal } from '@preact/signals';
import { useLayoutEffect, useRef } from 'preact/hooks';
import type { WaveBenchmark } from '../../../rules/assessment/big/wave-summary.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { NumberField } from '../../../ui/fields/NumberField.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { isSameLine, lineInUse, type TypedLine, typedLineOf } from './reference-line.ts';
import styles from './WaveSummary.module.css';

interface ReferenceLineCardProps {
  typed: Signal<TypedLine>;
  club: WaveBenchmark;
}

/** How many words and right answers put a child "at the reference line", for this page only. */
export function ReferenceLineCard({ typed, club }: ReferenceLineCardProps) {
  const { words, percent } = typed.value;
  const type = (change: Partial<TypedLine>) => {
    typed.value = { ...typed.value, ...change };
  };
  const wordsField = useRef<HTMLInputElement>(null);
  const wasEmptied = useRef(false);
  useLayoutEffect(() => {
    if (words === null) type(typedLineOf(club));
    // The club's number came back while the adult was typing: the next digit replaces it.
    else if (wasEmptied.current) wordsField.current?.select();
    wasEmptied.current = words === null;
  }, [words, club]);

  return (
    <Card title="Reference line">
      <p class="muted">
        A child is “at the reference line” with at least this many correct passage words a minute{' '}
        <em>and</em> at least this share of questions right. A guide for teachers, not a pass mark.
        Changing it here is for this page only; the default is in Settings.
      </p>
      <div class={styles.line}>
        <NumberField
          ref={wordsField}
          label="Words a minute"
          min={0}
          max={300}
          value={words}
          onValue={next => type({ words: next })}
        />
        <NumberField
          label="Questions right (%)"
          min={0}
          max={100}
          step={5}
          value={percent}
          onValue={next => type({ percent: next })}
        />
        {!isSameLine(lineInUse(typed.value, club), club) && (
          <Button onClick={() => type(typedLineOf(club))}>Back to the default</Button>
        )}
      </div>
    </Card>
  );
}
