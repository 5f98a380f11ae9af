import type { AnchorCategory } from '../../rules/stories/reading/story-stages.ts';
import styles from './GrammarMark.module.css';

/** A grammar word in a story's text. */
export function GrammarMark({ category, word }: { category: AnchorCategory; word: string }) {
  return (
    <mark class={`${styles.mark} ${styles[category]}`} data-anchor={category}>
      {word}
    </mark>
  );
}

/** The same colour and border as a small box, beside the category's name. */
export function GrammarSwatch({ category }: { category: AnchorCategory }) {
  return <span class={`${styles.swatch} ${styles[category]}`} aria-hidden="true" />;
}
