import type { ComponentChildren } from 'preact';
import { Fragment } from 'preact';
import styles from './KeyLine.module.css';

/** The keys, with blanks between them, and what they do. */
export type KeyHint = readonly [keys: string, words: string];

export function KeyCap({ children }: { children: ComponentChildren }) {
  return <kbd class={styles.cap}>{children}</kbd>;
}

interface KeyLineProps {
  hints: readonly (KeyHint | false)[];
  /** Words that end the line. */
  note?: string;
  testid?: string;
}

/** For the adult at the laptop: small and quiet, so that the class looks past it. */
export function KeyLine({ hints, note, testid = 'key-line' }: KeyLineProps) {
  return (
    <p class={styles.line} data-testid={testid}>
      {hints
        .filter(hint => hint !== false)
        .map(([keys, words], index) => (
          <Fragment key={keys}>
            {index > 0 && ' · '}
            <span class={styles.hint}>
              {keys.split(' ').map(key => (
                <Fragment key={key}>{key === 'or' ? key : <KeyCap>{key}</KeyCap>} </Fragment>
              ))}
              {words}
            </span>
          </Fragment>
        ))}
      {note && ` · ${note}`}
    </p>
  );
}
