/*
 * Draws one page of quick cards, each with the letters of a sound in large type and a small line
 * with its label and action cue. The caller divides the sounds into pages and gives the page
 * number for the label.
 */
import { phonemeCardLabel } from '../../../rules/course/board/sound-cards.ts';
import { PHONEMES, type Phoneme } from '../../../rules/course/words/phonemes.ts';
import { KitSheet } from '../../frame/KitSheet.tsx';
import styles from './QuickCardPage.module.css';

interface QuickCardPageProps {
  sounds: readonly Phoneme[];
  /** From 1. */
  page: number;
}

/** To cut apart. The small line is for the adult who holds the card up. */
export function QuickCardPage({ sounds, page }: QuickCardPageProps) {
  // The label is worked out against the whole `PHONEMES` list, not just the sounds on this page.
  return (
    <KitSheet kind="mission" label={`Quick cards, page ${page}`} points={12}>
      <div class={styles.cards}>
        {sounds.map(({ id, grapheme, action_cue }) => (
          <div key={id} class={styles.card} data-sound={id}>
            <b class={styles.letters}>{grapheme}</b>
            <p>
              <b>{phonemeCardLabel(id, PHONEMES)}</b> · {action_cue}
            </p>
          </div>
        ))}
      </div>
    </KitSheet>
  );
}
