/*
 * Wraps the content of a slot in the section that carries its name.
 */
import type { ComponentChildren } from 'preact';
import styles from './SlotView.module.css';

export function slotSection(name: string, content: ComponentChildren) {
  return (
    <section class={styles.slot} data-testid="club-slot" data-slot={name}>
      {content}
    </section>
  );
}
