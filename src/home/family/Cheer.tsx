/*
 * Shows the closing screen with stars, the mascot, a title and whatever the caller puts beneath.
 * One flag, isCalm, switches the mascot's state and pose together and is passed to the styles as
 * data-calm.
 */
import type { ComponentChildren } from 'preact';
import { useEffect, useRef } from 'preact/hooks';
import { Mascot } from '../../media/mascots/Mascot.tsx';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import { Icon } from '../../ui/Icon.tsx';
import styles from './Cheer.module.css';

interface CheerProps {
  title: string;
  /** The tortoise rests and the stars keep still. */
  isCalm?: boolean;
  testid: string;
  children: ComponentChildren;
}

/** The end of a practice. */
export function Cheer({ title, isCalm = false, testid, children }: CheerProps) {
  const heading = useRef<HTMLHeadingElement>(null);
  // Runs once after the first render, when the ref is filled. The heading's tabIndex of -1 lets a
  // script focus it while keeping it out of the Tab order.
  useEffect(() => focusIfLost(heading.current), []);
  return (
    <section class={styles.cheer} data-testid={testid} data-calm={isCalm}>
      <div class={styles.stars}>
        <Icon name="star" size={44} />
        <Icon name="star" size={64} />
        <Icon name="star" size={44} />
      </div>
      <Mascot
        id="MASCOT_DEZ"
        state={isCalm ? 'IDLE' : 'CELEBRATE'}
        pose={isCalm ? 'idle_smile' : 'celebrate_drum'}
        size={170}
      />
      <h2 ref={heading} tabIndex={-1} class={styles.title}>
        {title}
      </h2>
      {children}
    </section>
  );
}
