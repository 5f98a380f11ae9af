import { type ComponentChildren, toChildArray } from 'preact';
import styles from './Button.module.css';

const LONG_WORD = /\S{20}/;

/**
 * A button's content. A name longer than a phone's line may break anywhere; other words never do, or
 * a tight row would break the words of its buttons.
 */
export function ButtonWords({ children }: { children?: ComponentChildren }) {
  const hasLongWord = toChildArray(children).some(
    part => typeof part === 'string' && LONG_WORD.test(part),
  );
  return hasLongWord ? <span class={styles.longWords}>{children}</span> : children;
}
