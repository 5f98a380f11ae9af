import type { ComponentChildren } from 'preact';
import { Mascot, type MascotProps } from '../../media/mascots/Mascot.tsx';
import { classNames } from '../../ui/class-names.ts';
import { FitText } from './FitText.tsx';
import look from './look.module.css';
import styles from './Speech.module.css';

interface SpeechProps {
  mascot: MascotProps;
  /** Stands under the mascot. */
  aside?: ComponentChildren;
  /** Sized in `em`, it shrinks to fit the bubble. */
  children: ComponentChildren;
}

/** A mascot with a speech bubble that fills the screen. */
export function Speech({ mascot, aside, children }: SpeechProps) {
  return (
    <div class={styles.speech}>
      <div class={styles.speaker}>
        <span class={look.spotlight}>
          <Mascot {...mascot} />
        </span>
        <div class={styles.aside}>{aside}</div>
      </div>
      <div class={classNames(look.board, styles.bubble)}>
        <FitText class={styles.words}>
          <div class={styles.lines}>{children}</div>
        </FitText>
      </div>
    </div>
  );
}
