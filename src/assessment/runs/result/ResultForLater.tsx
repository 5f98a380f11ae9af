import { useSignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { useLayoutEffect, useRef, useState } from 'preact/hooks';
import { publicNameOf } from '../../../rules/model/public-name.ts';
import type { Student } from '../../../rules/model/student.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { childLooksOn, noteChild } from './child-looks-on.ts';
import styles from './ResultForLater.module.css';

interface ResultForLaterProps {
  /** Left out where another child's records follow. */
  child?: Pick<Student, 'display_name'>;
  /** What the child may see as well: whether it is saved. */
  news?: ComponentChildren;
  /** Names what waits behind the button. */
  show?: string;
  /** Other ways to what the child must not see. */
  ways?: ComponentChildren;
  /** Of the page's column. */
  class?: string;
  /** Levels and scores. */
  children: ComponentChildren;
}

/** A child who has just read sees a thank-you, not a level: the result waits behind a button. */
export function ResultForLater(props: ResultForLaterProps) {
  const { child, news, show = 'Show the result', ways, children } = props;
  // Not read again: while the next page opens, the result would be in sight for a moment.
  const [isLater] = useState(childLooksOn);
  const isAskedFor = useSignal(false);
  const result = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    if (isAskedFor.value) result.current?.focus({ preventScroll: true });
  }, [isAskedFor.value]);
  if (!isLater || isAskedFor.value) {
    return (
      <div ref={result} tabIndex={-1} class={props.class ?? styles.result}>
        {children}
      </div>
    );
  }
  return (
    <Card
      title={child ? `Thank you, ${publicNameOf(child)}!` : 'Thank you!'}
      data-testid="thank-you"
    >
      {news}
      <p class="row">
        <span class="muted">For teachers only, once the child has left:</span>
        <Button
          onClick={() => {
            noteChild(false);
            isAskedFor.value = true;
          }}
        >
          {show}
        </Button>
        {ways}
      </p>
    </Card>
  );
}
