/*
 * Draws words split into syllables, with the stressed ones marked, beside a drumming mascot and
 * above a legend. It is a plain picture of its item: it has no callback and no revealed state. The
 * beats are wrapped so that a long phrase is fitted to its room.
 */
import { Fragment } from 'preact';
import { Mascot } from '../../../media/mascots/Mascot.tsx';
import type { StressTrap } from '../../../rules/course/words/trap-drills.ts';
import { classNames } from '../../../ui/class-names.ts';
import { FitText } from '../../frame/FitText.tsx';
import look from '../../frame/look.module.css';
import styles from './traps.module.css';

/** The big and small beats of words, to clap. */
export function StressCard({ item }: { item: StressTrap }) {
  // Syllables "ba", "na", "na" with the second stressed read ba·na·na, and only the second carries
  // data-stressed "true"; the dot comes before each syllable but the first. Keys are positions, as
  // a phrase may repeat a word. The image role gives a screen reader the item's id in place of the
  // loose pieces.
  return (
    <div class={look.page} data-testid="trap-stress">
      <h1 class={look.heading}>Big beat, small beat</h1>
      <div class={classNames(look.board, styles.drumming)}>
        <Mascot id="MASCOT_DEZ" pose="celebrate_drum" size="20vh" />
        <FitText class={styles.beats}>
          <p role="img" aria-label={item.id}>
            {item.words.map(({ syllables, punct }, index) => (
              <span key={index} class={styles.beatWord}>
                {syllables.map(({ text, stressed }, place) => (
                  <Fragment key={place}>
                    {place > 0 && <span class={look.muted}>·</span>}
                    <span
                      class={styles.syllable}
                      data-testid="trap-syllable"
                      data-stressed={String(stressed)}
                    >
                      {text}
                    </span>
                  </Fragment>
                ))}
                {punct}
              </span>
            ))}
          </p>
        </FitText>
      </div>
      <p class={classNames(look.muted, styles.legend)}>
        <i data-stressed="true" /> big beat · <i /> small beat · clap on the big beats
      </p>
    </div>
  );
}
