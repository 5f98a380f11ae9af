/*
 * Frames one numbered step as a section named by its own heading; the generated id ties the two
 * together and differs for each step.
 */
import type { ComponentChildren } from 'preact';
import { useId } from 'preact/hooks';
import styles from './steps.module.css';

interface Props {
  number: number;
  title: string;
  children: ComponentChildren;
}

export function NoteStep({ number, title, children }: Props) {
  const id = useId();
  return (
    <section class={styles.step} aria-labelledby={id}>
      <h2 id={id} class={styles.heading} data-step={number}>
        {title}
      </h2>
      {children}
    </section>
  );
}
