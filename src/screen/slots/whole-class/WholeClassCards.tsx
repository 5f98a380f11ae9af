/*
 * Shows the current item of a deck as a flash card, a story cover or a story page. The deck signal
 * holds both the place and the opened keyword, and a tap on a keyword sends a new state back
 * through `stepStoryDeck`. Sounds take another path: a tap on a letter goes up to the board, which
 * plays the clip and writes what was played into its data attributes.
 */
import type { Signal } from '@preact/signals';
import { GlossBubble } from '../../../media/audio/GlossBubble.tsx';
import {
  type DeckState,
  deckGlossTokens,
  deckItems,
  stepStoryDeck,
} from '../../../rules/course/board/lesson-deck.ts';
import { flashcardItem } from '../../../rules/course/board/screen-steppers.ts';
import type { WholeClassContent } from '../../../rules/course/lesson/lesson-script.ts';
import { phonemeAudioPath } from '../../../rules/course/words/phoneme-audio.ts';
import { PHONEMES } from '../../../rules/course/words/phonemes.ts';
import { classNames } from '../../../ui/class-names.ts';
import { StoryPicture } from '../../../ui/stories/StoryPicture.tsx';
import { FitText } from '../../frame/FitText.tsx';
import look from '../pieces/look.module.css';
import { useClip } from '../pieces/use-clip.ts';
import { withMarks } from '../pieces/with-marks.tsx';
import styles from './WholeClassCards.module.css';

interface WholeClassCardsProps {
  ui: WholeClassContent;
  /**
   * Shared with the caller: a change from outside redraws the board just as a tap on a keyword
   * does.
   */
  state: Signal<DeckState>;
}

/** One deck of flash cards and, after them, the pages of a story. */
export function WholeClassCards({ ui, state }: WholeClassCardsProps) {
  // The opened keyword is known by its place among the tokens, not by its meaning. If the tokens
  // are "The ", "goat" and " ran" and the goat has gloss 0, it opens as token 1 while its text
  // comes from `glosses[0]`. A word that occurs twice therefore opens only where it was tapped.
  const { at, gloss: openToken } = state.value;
  const item = deckItems(ui)[at];
  const { played, play } = useClip();
  // The keyword and the bubble's own close both come here with the same token, so the open keyword
  // has no second record that could disagree with the deck.
  const toggle = (token: number) => {
    state.value = stepStoryDeck(ui, state.value, { kind: 'gloss', token });
  };

  // At most one of the three branches draws, chosen by the item's kind. With no item at this place
  // the board stays empty and has no `data-kind`. A keyword whose meaning is not found still opens
  // its bubble, with empty text.
  return (
    <div
      class={styles.board}
      data-testid="whole-class"
      data-at={at}
      data-kind={item?.kind}
      data-played={played?.sound}
      data-phoneme={played?.name}
    >
      {item?.kind === 'CARD' && (
        <Flashcard card={item.card} onplay={phoneme => play(phoneme, phonemeAudioPath(phoneme))} />
      )}
      {item?.kind === 'COVER' && (
        <div class={styles.card}>
          <FitText of={item.title} class={styles.cover}>
            <h1 data-testid="wc-cover">{item.title}</h1>
          </FitText>
        </div>
      )}
      {item?.kind === 'PAGE' && (
        <div class={styles.page} data-testid="wc-page" data-page={item.n}>
          <div class={styles.picture}>
            <StoryPicture picture={item.page.picture} />
          </div>
          <FitText of={item.page.text} class={styles.caption}>
            <p data-testid="wc-caption">
              {withMarks(
                deckGlossTokens(ui, state.value).map(({ text, gloss }, token) =>
                  gloss === null ? (
                    text
                  ) : (
                    <span key={token} class={styles.key}>
                      <button
                        type="button"
                        class={classNames(look.bare, look.keyword)}
                        data-testid="wc-keyword"
                        aria-label={`${text}: Igbo meaning`}
                        aria-expanded={token === openToken}
                        onClick={() => toggle(token)}
                      >
                        {text}
                      </button>
                      {token === openToken && (
                        <GlossBubble
                          text={item.page.glosses?.[gloss]?.ig ?? ''}
                          testid="wc-gloss"
                          class={styles.bubble}
                          onclose={() => toggle(token)}
                        />
                      )}
                    </span>
                  ),
                ),
              )}
            </p>
          </FitText>
        </div>
      )}
    </div>
  );
}

function Flashcard({ card, onplay }: { card: string; onplay(phoneme: string): void }) {
  // The face decides whether the card can be tapped: a sound becomes a button with its cue below,
  // and anything else is plain text.
  const face = flashcardItem(card, PHONEMES);
  // The tap passes on `face.phoneme` and not the printed text, because the audio path is built
  // from the phoneme.
  return (
    <div class={styles.card} data-card={card}>
      {face.kind === 'SOUND' ? (
        <>
          <button
            type="button"
            class={classNames(look.bare, styles.sound)}
            data-testid="wc-letter"
            aria-label={`Sound ${face.text}`}
            onClick={() => onplay(face.phoneme)}
          >
            <FitText as="span" of={card} class={styles.letters}>
              {face.text}
            </FitText>
          </button>
          <p class={styles.cue} data-testid="wc-cue">
            {face.cue}
          </p>
        </>
      ) : (
        <FitText of={card} class={styles.letters}>
          <span data-testid="wc-letter">{face.text}</span>
        </FitText>
      )}
    </div>
  );
}
