/*
 * Shows a word segment by segment, each with room for a mark below or beside its text as the
 * styles decide. The marks are always rendered; `marks` only switches the `data-marks` attribute,
 * which leaves the hiding to the stylesheet.
 */
import type { MarkedWord } from '../../rules/course/words/sound-buttons.ts';
import { classNames } from '../../ui/class-names.ts';
import styles from './DotDashHeartWord.module.css';

interface DotDashHeartWordProps {
  word: MarkedWord;
  /** Hidden marks keep their room, so the word does not move. */
  marks?: boolean;
  /** Highlights the part that must be learnt by heart. */
  tricky?: boolean;
  /** For one word that fills the screen. */
  hero?: boolean;
}

const HEART = 'M11 20 C-6 9 1 -5 11 4 C21 -5 28 9 11 20 Z';

export function DotDashHeartWord(props: DotDashHeartWordProps) {
  const { word, marks = true, tricky = false, hero = false } = props;
  const parts = word.segments.map(({ text, mark }, index) => (
    <span
      key={index}
      class={classNames(styles.segment, tricky && mark === 'heart' && 'tricky-mark')}
      data-testid="ddh-seg"
      data-m={mark}
    >
      {text}
      <span class={styles.mark} aria-hidden="true">
        {mark === 'heart' && (
          <svg viewBox="0 0 22 20">
            <path d={HEART} />
          </svg>
        )}
      </span>
    </span>
  ));
  // The first two arcs are the ends of a magic e. In c-a-k-e with arcs on a and e, `from` is 1 and
  // `to` is 3, so a, k and e are wrapped together and c stays outside. With fewer than two arcs
  // `to` is undefined and nothing is wrapped.
  const [from, to] = word.segments.flatMap(({ mark }, index) => (mark === 'arc' ? index : []));
  return (
    <span
      class={classNames(styles.word, hero && styles.hero)}
      data-testid="ddh-word"
      data-word={word.word}
      data-marks={marks ? 'on' : 'off'}
    >
      {to === undefined ? (
        parts
      ) : (
        <>
          {parts.slice(0, from)}
          <span class={styles.magicE}>{parts.slice(from, to + 1)}</span>
          {parts.slice(to + 1)}
        </>
      )}
    </span>
  );
}
