/*
 * Draws one card's lines, or an empty panel in their place, and holds the font size in a signal.
 * keepCardFitted measures the drawn text and hands each size to that signal, which renders the
 * card again. Until the first size comes, the text has a provisional size and the unfitted class.
 */
import { useSignal } from '@preact/signals';
import { useLayoutEffect, useRef } from 'preact/hooks';
import type { ScreenCard } from '../../../rules/assessment/cards/card-sets.ts';
import { classNames } from '../../../ui/class-names.ts';
import styles from './CardStage.module.css';
import { keepCardFitted } from './fit-card-text.ts';

const SIZE_BEFORE_FIT = 48;

/** The card's text, as large as the window allows. */
export function CardStage({ card, isBlank }: { card: ScreenCard; isBlank: boolean }) {
  const stage = useRef<HTMLDivElement>(null);
  const body = useRef<HTMLDivElement>(null);
  // Null until the first measurement. A later card starts from the size of the one before, so the
  // unfitted class doesn't come back.
  const fitted = useSignal<number | null>(null);
  const size = fitted.value ?? SIZE_BEFORE_FIT;

  // Has to run again after a blank: the two keys make Preact build a new body element, and the
  // earlier fit would go on measuring the removed one.
  useLayoutEffect(() => {
    // While the screen is blank there is no body element, so nothing is measured.
    if (!stage.current || !body.current) return;
    return keepCardFitted(stage.current, body.current, card.letters, pixels => {
      fitted.value = pixels;
    });
  }, [card, isBlank]);

  return (
    <div ref={stage} class={styles.stage}>
      {isBlank ? (
        <div
          key="blank"
          class={styles.blank}
          role="img"
          aria-label="Blank screen"
          data-testid="card-blank"
        />
      ) : (
        <div
          key="body"
          ref={body}
          class={classNames(
            styles.body,
            fitted.value === null && styles.unfitted,
            `layout-${card.layout}`,
            card.letters && 'letters',
          )}
          style={{ '--columns': card.cols, fontSize: `${size}px` }}
          data-testid="card-body"
          data-size={size}
        >
          {card.practice && (
            <div class={styles.practice} data-testid="card-practice">
              {card.practice}
            </div>
          )}
          {card.lines.map((line, index) => (
            <div
              key={index}
              class={classNames(styles.line, index === card.gapBefore && styles.apart)}
              data-testid="card-line"
            >
              {card.numbers && <span class={styles.number}>{card.numbers[index]} </span>}
              {line.map((text, position) => (
                <span key={position}>{text} </span>
              ))}
            </div>
          ))}
        </div>
      )}
    </div>
  );
}
