/*
 * Draws a page's text with its key words as buttons, and a bubble with the Igbo under each word
 * that is open. Bubbles are drawn first and measured afterwards: `placeBubbles` reads their sizes
 * from the page, writes the places to a signal, and the caption is drawn again with them. A token
 * is known by its index throughout, in `open`, in the places and in the `data-key` that carries it
 * through the page.
 */
import { useSignal } from '@preact/signals';
import { useRef } from 'preact/hooks';
import { clamp } from '../../../base/clamp.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import type { GlossToken } from '../../../rules/course/board/gloss-tokens.ts';
import { layoutLabels } from '../../../rules/course/board/label-layout.ts';
import type { StoryPage } from '../../../rules/course/lesson/lesson-script.ts';
import { classNames } from '../../../ui/class-names.ts';
import { Icon } from '../../../ui/Icon.tsx';
import { FitText } from '../../frame/FitText.tsx';
import look from '../pieces/look.module.css';
import { useMeasure } from '../pieces/use-measure.ts';
import { withMarks } from '../pieces/with-marks.tsx';
import styles from './BookCaption.module.css';

interface BookCaptionProps {
  page: StoryPage;
  /**
   * Their order is their identity: the index of a token is what `open` lists and `ontoggle`
   * reports.
   */
  tokens: readonly GlossToken[];
  /** The tokens whose bubble is open. */
  open: readonly number[];
  ontoggle(token: number): void;
  /** Whether the Igbo of a word can be heard. */
  isRecorded(word: string): boolean;
  onplay(word: string): void;
}

/** In pixels: the bubble's left edge from its word's, and its pointer from its own left edge. */
type BubblePlaces = ReadonlyMap<number, { left: number; tail: number; scale: number }>;

/** The text of a page, with room between its lines for the Igbo of its key words. */
export function BookCaption({
  page,
  tokens,
  open,
  ontoggle,
  isRecorded,
  onplay,
}: BookCaptionProps) {
  const card = useRef<HTMLDivElement>(null);
  // Empty until the first measurement. A bubble without a place is drawn without the inline style
  // and without `data-placed`.
  const places = useSignal<BubblePlaces>(new Map());
  // The open tokens are joined to a string, such as "2,5", because a new array with the same
  // numbers would count as a change.
  useMeasure([card], () => {
    places.value = placeBubbles(card.current!);
  }, [open.join(), page.text]);
  // Also part of the `of` text below, so that a change in the room between lines counts as a
  // change of the text to fit.
  const isGlossed = tokens.some(({ gloss }) => gloss !== null);

  return (
    <div ref={card} class={classNames(look.panel, styles.card)} data-testid="story-caption-card">
      <FitText
        of={`${isGlossed} ${page.text}`}
        class={classNames(styles.text, isGlossed && styles.glossed)}
      >
        <p data-testid="story-caption">
          {withMarks(
            tokens.map(({ text, gloss: index }, token) => {
              // A token without a gloss, or with an index the page does not have, stays plain
              // text.
              const gloss = index === null ? undefined : page.glosses?.[index];
              if (!gloss) return text;
              const place = places.value.get(token);
              return (
                <span key={token} class={styles.key} data-key={token}>
                  <button
                    type="button"
                    class={classNames(look.bare, look.keyword)}
                    data-testid="story-keyword"
                    aria-label={`${text}: Igbo meaning`}
                    aria-expanded={open.includes(token)}
                    onClick={() => ontoggle(token)}
                  >
                    {text}
                  </button>
                  {open.includes(token) && (
                    <button
                      type="button"
                      class={styles.bubble}
                      style={
                        place && {
                          left: `${place.left}px`,
                          scale: String(place.scale),
                          '--tail': `${place.tail}px`,
                        }
                      }
                      data-testid="story-gloss"
                      data-word={gloss.word}
                      data-placed={place && ''}
                      aria-label={`Igbo: ${gloss.ig}. Play`}
                      onClick={() => onplay(gloss.word)}
                    >
                      <small>Igbo: </small>
                      <b lang="ig">{gloss.ig}</b>
                      {isRecorded(gloss.word) && <Icon name="sound" />}
                    </button>
                  )}
                </span>
              );
            }),
          )}
        </p>
      </FitText>
    </div>
  );
}

/** Each line's bubbles stand side by side inside the card, each as near to its word as may be. */
function placeBubbles(card: HTMLElement): BubblePlaces {
  // Works in window coordinates and turns them into distances from each word at the end. With no
  // bubble open the result is an empty map.
  const { left, right, width } = card.getBoundingClientRect();
  // For a card 1000 pixels wide this is 12.
  const margin = 0.012 * width;
  const bubbles = [...card.querySelectorAll<HTMLElement>('[data-testid="story-gloss"]')].map(
    bubble => {
      // The bubble must stay a direct child of the span with `data-key`, which gives both the
      // token and the place of the word.
      const key = bubble.parentElement!;
      const word = key.getBoundingClientRect();
      // `offsetWidth` ignores the `scale` set by an earlier round; a bounding rectangle would
      // include it and shrink the bubble again at each measurement.
      return {
        token: Number(key.dataset['key']),
        word,
        center: word.left + word.width / 2,
        width: bubble.offsetWidth,
      };
    },
  );
  // Words whose tops round to the same pixel share a line: 99.8 and 100.2 both give 100.
  const lines = groupedBy(bubbles, ({ word }) => Math.round(word.top));
  return new Map(
    [...lines.values()].flatMap(line => {
      // Long words of a club's own book can be too much for one line: then all of it is smaller.
      const room = width - margin * (line.length + 1);
      // In a card of 1000 pixels, two bubbles of 600 have a room of 1000 - 3 * 12 = 964, so the
      // scale is 964 / 1200, about 0.8. Bubbles that fit keep 1, as they are never enlarged.
      const scale = Math.min(1, room / line.reduce((sum, bubble) => sum + bubble.width, 0));
      const labels = line.map(({ center, width }) => ({ center, width: scale * width }));
      // Gets the widths after scaling, and limits one margin inside the card's edges.
      const placed = layoutLabels(labels, left + margin, right - margin, margin).left;
      return line.map(({ token, word, center, width }, index) => {
        const start = placed[index]!;
        // The pointer aims at the middle of the word, in the bubble's unscaled pixels, hence the
        // division: center 300, start 200 and scale 0.8 give 125. It keeps 15 percent away from
        // either end, even when the bubble had to move far from its word.
        const tail = clamp((center - start) / scale, 0.15 * width, 0.85 * width);
        // Negative when the bubble begins before its word: start 200 and a word at 260 give -60.
        return [token, { left: start - word.left, tail, scale }] as const;
      });
    }),
  );
}
