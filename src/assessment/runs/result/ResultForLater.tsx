import { useSignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { useKept } from '../../../shell/session/use-kept.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import styles from './ResultForLater.module.css';

interface ResultForLaterProps {
  childName: string;
  /** The child has just read here and looks on. */
  isBesideChild: boolean;
  /** What the child may see as well: whether it is saved, what the adult has to do next. */
  news: ComponentChildren;
  /** Levels and scores. */
  children: ComponentChildren;
}

/** A child who has just read sees a thank-you, not a level: the result waits behind a button. */
export function ResultForLater(props: ResultForLaterProps) {
  const { childName, news, children } = props;
  // Whoever unlocks may still have the child beside them.
  const isBesideChild = useKept('child-looks-on', () => props.isBesideChild);
  const isAskedFor = useSignal(false);
  const result = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    if (isAskedFor.value) result.current?.focus({ preventScroll: true });
  }, [isAskedFor.value]);
  if (!isBesideChild || isAskedFor.value) {
    return (
      <div ref={result} tabIndex={-1} class={styles.result}>
        {children}
      </div>
    );
  }
  return (
    <Card title={`Thank you, ${childName}!`} data-testid="thank-you">
      {news}
      <p class="row">
        <Button
          onClick={() => {
            isAskedFor.value = true;
          }}
        >
          Show the result
        </Button>
        <span class="muted">For teachers only, once the child has left.</span>
      </p>
    </Card>
  );
}
