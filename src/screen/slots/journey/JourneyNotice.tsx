import type { ComponentChildren } from 'preact';
import { Mascot } from '../../../media/mascots/Mascot.tsx';
import styles from './JourneyNotice.module.css';
import { lettersOf } from './journey-step.ts';

interface JourneyNoticeProps {
  sound: string;
  testid?: string;
  children: ComponentChildren;
}

/** A step without its story: the line is for the adult, and the children keep their sound. */
export function JourneyNotice({ sound, testid, children }: JourneyNoticeProps) {
  return (
    <div class={styles.notice}>
      <div class={styles.picture} aria-hidden="true">
        <Mascot id="MASCOT_DEZ" pose="idle_smile" size="16rem" />
        <b class={styles.bubble}>{lettersOf(sound)}</b>
      </div>
      <p data-testid={testid}>{children}</p>
    </div>
  );
}
