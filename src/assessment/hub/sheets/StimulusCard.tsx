import { classNames } from '../../../ui/class-names.ts';
import styles from './StimulusCard.module.css';

/** How large a card's text is printed, and how it stands in its lines. */
export interface CardType {
  points: number;
  lineHeight: number;
  /** So many equal columns; without them the words follow each other as in a text. */
  columns?: number;
  wordGapEm?: number;
  lineGapMm?: number;
}

export const FIVE_WORDS: CardType = { points: 50, lineHeight: 1.5, columns: 5 };
export const FIVE_LETTERS: CardType = { points: 84, lineHeight: 1.6, columns: 5, lineGapMm: 6 };

interface Props {
  /** Stands in the corner; the run pages ask for the card by it. */
  tag: string;
  /** For screen readers, where it is not the tag. */
  name?: string;
  /** What the card holds, such as `REAL_WORD`. */
  holds: string;
  type: CardType;
  lines: readonly string[][];
  practice?: string;
  practiceLabel?: string;
  /** The item number of each line. */
  numbers?: readonly number[];
  /** The index of a line that stands apart from the one above it. */
  gapBefore?: number;
  [data: `data-${string}`]: string | number;
}

/** One A4 landscape page that a child reads from. */
export function StimulusCard(props: Props) {
  const { tag, name = tag, holds, type, lines, ...more } = props;
  const { practice, practiceLabel, numbers, gapBefore, ...data } = more;
  const look = {
    fontSize: `${type.points}pt`,
    lineHeight: type.lineHeight,
    '--columns': type.columns,
    '--word-gap': `${type.wordGapEm ?? 0}em`,
    '--line-gap': `${type.lineGapMm ?? 0}mm`,
  };
  return (
    <section
      {...data}
      class={`print-page stimulus-card ${styles.card}`}
      aria-label={`${name} card`}
    >
      <p class={styles.tag}>{tag}</p>
      <div class={`${styles.body} ${holds.toLowerCase().replace('_', '-')}`} style={look}>
        {practice && (
          <p class={styles.practice}>
            {practiceLabel && <span class={styles.practiceLabel}>{practiceLabel} </span>}
            <span class={styles.practiceItem}>{practice}</span>
          </p>
        )}
        {lines.map((line, index) => (
          <p
            key={index}
            class={classNames(
              type.columns ? styles.columns : styles.text,
              index === gapBefore && styles.apart,
            )}
          >
            {numbers && <span class={styles.number}>{numbers[index]} </span>}
            {line.map((text, position) => (
              <span key={position}>{text} </span>
            ))}
          </p>
        ))}
      </div>
    </section>
  );
}
