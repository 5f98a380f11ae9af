/*
 * Draws three plain cards for the club screen: a titled text, a single typed word with its place
 * in the list, and a resting scene with a mascot. The first two hand their text to `FitText` both
 * as the content and as the `of` string, so the two must be kept in step. None of them keeps
 * state.
 */
import { Mascot } from '../../../media/mascots/Mascot.tsx';
import type { CardText } from '../../../rules/course/plan/block-types/custom-cards.ts';
import { BREAK_LINE } from '../../../rules/screen/club/stage-slot.ts';
import { classNames } from '../../../ui/class-names.ts';
import { FitText } from '../../frame/FitText.tsx';
import styles from './CustomCard.module.css';

interface CustomCardProps {
  /**
   * Only the words of a card are asked for, so a caller can pass a title and lines without
   * building a full card.
   */
  card: Pick<CardText, 'title' | 'lines'>;
  quiet?: boolean;
}

/** A few lines in the club's own words. */
export function CustomCard({ card: { title, lines }, quiet = false }: CustomCardProps) {
  // An empty title leaves out the heading altogether. The joined string holds the title and each
  // line, so a change to any one of them reaches `FitText`. Lines are keyed by position, since the
  // same line may be typed twice.
  return (
    <section
      class={classNames(styles.card, quiet && styles.quiet)}
      data-testid="club-custom-card"
      data-slot={quiet ? 'quiet' : 'custom'}
    >
      <FitText of={[title, ...lines].join('\n')} class={styles.text}>
        {title && <h1 data-testid="club-custom-title">{title}</h1>}
        {lines.map((line, index) => (
          <p key={index} data-testid="club-custom-line">
            {line}
          </p>
        ))}
      </FitText>
    </section>
  );
}

/** One of the words that the club has typed for a block. */
export function TypedWord({ words, at }: { words: readonly string[]; at: number }) {
  // `at` counts from zero, so 2 in a list of five shows the third word and "3 / 5". An index with
  // no word gives a blank card instead of passing undefined on.
  const word = words[at] ?? '';
  return (
    <div class={styles.card}>
      <FitText of={word} class={styles.word}>
        <span data-testid="club-typed-word">{word}</span>
      </FitText>
      <span class={styles.place} aria-hidden="true">
        {at + 1} / {words.length}
      </span>
    </div>
  );
}

export function BreakCard() {
  // The scene is painted from back to front: sun, clouds, the pale far hill, then the near one
  // over its foot. `slice` fills the box and crops what is too much, and `xMidYMax` holds the
  // bottom edge, so the ground stays in view and the sky is cut first.
  return (
    <div class={styles.rest}>
      <svg
        class={styles.view}
        viewBox="0 0 560 290"
        preserveAspectRatio="xMidYMax slice"
        aria-hidden="true"
      >
        <circle fill="var(--sun)" cx={480} cy={58} r={28} />
        <path
          fill="var(--card)"
          d="M52 78 a15 15 0 0 1 8 -28 a22 22 0 0 1 42 -5 a17 17 0 0 1 14 33 Z M372 112 a10 10 0 0 1 6 -19 a15 15 0 0 1 28 -3 a11 11 0 0 1 10 22 Z"
        />
        <path
          fill="var(--b1)"
          opacity={0.35}
          d="M0 190 Q80 130 180 178 T380 170 T560 165 V290 H0 Z"
        />
        <path fill="var(--good-soft)" d="M0 212 Q280 172 560 212 V290 H0 Z" />
      </svg>
      <Mascot id="MASCOT_DEZ" pose="idle_smile" size="19rem" />
      <p data-testid="club-break-line">{BREAK_LINE}</p>
    </div>
  );
}
