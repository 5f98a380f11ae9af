import type { ColourBand } from '../../rules/model/club-constants.ts';
import { BOOK_COLOURS } from '../../rules/stories/bank/bank-book.ts';
import styles from './ColourChip.module.css';

/** A paper book's level, as the sticker on its spine shows it. */
export function ColourChip({ colour }: { colour: ColourBand }) {
  return (
    <span class={styles.chip} data-level={colour}>
      <span class={styles.swatch} aria-hidden="true" />
      {BOOK_COLOURS[colour]}
    </span>
  );
}
