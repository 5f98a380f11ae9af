/*
 * Draws a word as a run of letter caps that the class glues together: opening consonants, a
 * middle, and sometimes a stopped last sound. The whole board is one button that reports a click
 * through the callback; whether the word is glued comes back as a prop. That prop decides the
 * separators between the consonants, the shield on the last sound and the hint below. An item
 * without opening consonants gets another heading and no separators.
 */
import { Fragment } from 'preact';
import { LetterCaps } from '../../../media/widgets/LetterCaps.tsx';
import { PHONICS_LEXICON } from '../../../rules/course/words/lists/phonics-lexicon.ts';
import type { ClusterTrap } from '../../../rules/course/words/trap-drills.ts';
import { markWordSegments } from '../../../rules/media/dot-dash-heart.ts';
import { classNames } from '../../../ui/class-names.ts';
import { Igbo } from '../../frame/Igbo.tsx';
import look from '../../frame/look.module.css';
import { useHasChanged } from '../use-has-changed.ts';
import styles from './ClusterCard.module.css';
import traps from './traps.module.css';

interface ClusterCardProps {
  item: ClusterTrap;
  revealed: boolean;
  onGo: () => void;
}

/** Consonants with no vowel between them, and a last sound with none after it. */
export function ClusterCard({ item, revealed, onGo }: ClusterCardProps) {
  const { id, onset, middle, stop, hints } = item;
  // The word's span is keyed by the revealed value, so each switch builds a new element and a
  // style that animates starts afresh. This flag adds the snapping class only once a switch has
  // happened here; a card that opens already revealed is simply glued.
  const isSnapping = useHasChanged(revealed);
  // Two consonants have one gap and three have two; an empty onset would give -1, hence the floor
  // of 0. Each gap counts as half a cap in the width figure: "stop" with the onset s, t gives 4 +
  // 1 / 2 = 4.5. In the onset, --gaps is the number of gaps before that letter, and the middle
  // takes the full count.
  const gaps = Math.max(0, onset.length - 1);
  // The middle is joined and cut again by the lexicon, so that letters which spell one sound
  // together can share a part instead of standing on separate caps.
  const middleParts = markWordSegments(middle.join(''), PHONICS_LEXICON).segments;
  return (
    <div
      class={look.page}
      data-testid="trap-cluster"
      data-word={id}
      data-revealed={String(revealed)}
    >
      <h1 class={look.heading}>{onset.length > 0 ? 'Glue the sounds' : 'Stop clean'}</h1>
      <button
        type="button"
        class={classNames(look.board, styles.card)}
        style={{ '--caps': id.length + gaps / 2 }}
        aria-label={`${id}: ${revealed ? 'glued' : 'glue the sounds'}`}
        onClick={onGo}
      >
        <span
          key={String(revealed)}
          class={classNames(styles.word, revealed && styles.glued, isSnapping && styles.snapping)}
        >
          {onset.length > 0 && (
            <span class={styles.onset} data-testid="trap-onset">
              {onset.map((letter, place) => (
                <Fragment key={place}>
                  {place > 0 && !revealed && (
                    <span class={styles.noVowel} data-testid="trap-no-i">
                      i
                    </span>
                  )}
                  <span class={styles.part} style={{ '--gaps': place }}>
                    <LetterCaps parts={[letter]} />
                  </span>
                </Fragment>
              ))}
            </span>
          )}
          <span class={styles.part} style={{ '--gaps': gaps }}>
            <LetterCaps parts={middleParts.map(({ text }) => text)} />
            {stop && (
              <span class={styles.stop} data-testid="trap-stop">
                <LetterCaps parts={[stop]} />
                {revealed && <Shield />}
              </span>
            )}
          </span>
        </span>
      </button>
      <div class={classNames(traps.hint, styles.hints)}>
        {onset.length > 0 && <Hint tag="⊘ i" {...hints.no_vowel} />}
        {stop && revealed && <Hint tag={stop} {...hints.brake} testid="trap-brake" />}
      </div>
    </div>
  );
}

/**
 * One hint line: a tag, the English text and the Igbo text under it. The card spreads the item's
 * hint into these props. Without a testid the attribute is left off.
 */
function Hint(hint: { tag: string; en: string; igbo: string; testid?: string }) {
  return (
    <p data-testid={hint.testid}>
      <b>{hint.tag}</b>
      <span>
        {hint.en}
        <br />
        <Igbo text={hint.igbo} />
      </span>
    </p>
  );
}

/**
 * Hidden from screen readers, since the button's label already says whether the word is glued.
 */
function Shield() {
  return (
    <svg class={styles.shield} viewBox="0 0 24 24" aria-hidden="true">
      <path d="M12 1.5 21 5v7c0 5-4 9-9 10.5C7 21 3 17 3 12V5Z" fill="var(--alert)" />
      <path d="M7.5 11.5h9" stroke="var(--card)" stroke-width="3" stroke-linecap="round" />
    </svg>
  );
}
