/*
 * Lays out one panel of a story, with the picture on one side and the text on the other, above the
 * speaking mascot and a short list of Igbo words with their English. It keeps no state: the word
 * to point at comes in from outside and goes on to `PointerText`.
 */
import { Mascot } from '../../../media/mascots/Mascot.tsx';
import type { StoryPanel } from '../../../rules/lessons/records/lesson-record.ts';
import type { MascotId } from '../../../rules/media/mascots/mascot-def.ts';
import { classNames } from '../../../ui/class-names.ts';
import { BookPicture } from '../../../ui/stories/BookPicture.tsx';
import { PointerText } from '../../../ui/stories/PointerText.tsx';
import { FitText } from '../../frame/FitText.tsx';
import { dotsClass, Igbo } from '../../frame/Igbo.tsx';
import look from '../../frame/look.module.css';
import styles from './steps.module.css';

interface StoryPanelViewProps {
  panel: StoryPanel;
  host: MascotId;
  /**
   * Null while no word is pointed at.
   */
  activeWord: number | null;
}

export function StoryPanelView({ panel, host, activeWord }: StoryPanelViewProps) {
  // A panel without Igbo words counts as having an empty list, and then the list is left out
  // altogether. The English text is each entry's key, so within one panel no two entries may share
  // it.
  const { picture, text_en, igbo_words = [] } = panel;
  return (
    <div class={classNames(styles.sideBySide, styles.panel)} data-testid="lesson-panel">
      <div class={styles.panelPicture}>
        <div class={look.board}>
          <BookPicture id={picture} />
        </div>
      </div>
      <div class={styles.panelWords}>
        <FitText class={styles.panelText}>
          <div class={dotsClass(text_en)}>
            <PointerText text={text_en} active={activeWord} />
          </div>
        </FitText>
        <div class={styles.panelFoot}>
          <Mascot id={host} state="SPEAK" size="16vh" />
          {igbo_words.length > 0 && (
            <ul class={classNames(look.list, styles.glosses)} aria-label="Igbo words">
              {igbo_words.map(({ igbo, en }) => (
                <li key={en}>
                  <Igbo text={igbo} /> = {en}
                </li>
              ))}
            </ul>
          )}
        </div>
      </div>
    </div>
  );
}
