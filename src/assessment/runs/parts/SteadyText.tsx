import type { ComponentChildren } from 'preact';
import styles from './SteadyText.module.css';

interface SteadyTextProps<Name extends string> {
  texts: Readonly<Record<Name, ComponentChildren>>;
  shown: Name;
}

/** One of several texts, in the room that the longest needs: the items below it never move. */
export function SteadyText<Name extends string>({ texts, shown }: SteadyTextProps<Name>) {
  return (
    <div class={styles.texts}>
      {Object.entries<ComponentChildren>(texts).map(([name, text]) => (
        <p key={name} class={name === shown ? undefined : styles.waiting}>
          {text}
        </p>
      ))}
    </div>
  );
}
