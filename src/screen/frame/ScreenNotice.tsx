/*
 * Stacks the mascot, a heading and then any children, which can add details or buttons under the
 * title.
 */
import type { ComponentChildren } from 'preact';
import { Mascot } from '../../media/mascots/Mascot.tsx';
import type { MascotState } from '../../rules/media/mascots/mascot-def.ts';
import look from './look.module.css';
import styles from './ScreenNotice.module.css';

export interface ScreenNoticeProps {
  title: string;
  mood?: MascotState;
  /**
   * Goes on the heading, not on the wrapper, so a test that finds it reads the title alone.
   */
  testid?: string;
  children?: ComponentChildren;
}

/** A whole screen that has one thing to say. */
export function ScreenNotice({ title, mood, testid, children }: ScreenNoticeProps) {
  return (
    <div class={styles.notice}>
      <span class={look.spotlight}>
        <Mascot id="MASCOT_DEZ" state={mood} size="28vh" />
      </span>
      <h1 class={look.title} data-testid={testid}>
        {title}
      </h1>
      {children}
    </div>
  );
}
