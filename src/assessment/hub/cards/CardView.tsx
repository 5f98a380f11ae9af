/*
 * Shows one card of a form at a time and moves through them by buttons, by keys or from a numbered
 * list. The current index, the blank state and the open list are signals held here; CardStage and
 * CardList get plain values. Key presses become actions in cardKeyAction and go through act, as do
 * the blank button and each move, so the range check stands in one place.
 */
import { useSignal } from '@preact/signals';
import { useEffect, useLayoutEffect, useRef } from 'preact/hooks';
import { type CardAction, cardKeyAction } from '../../../rules/assessment/cards/card-keys.ts';
import type { CardForm, CardKind } from '../../../rules/assessment/cards/card-sets.ts';
import { useAwakeWhileRead } from '../../../shell/use-awake-screen.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { EVERY_PRESS_COUNTS } from '../../../ui/buttons/double-press.ts';
import { focusIfLost } from '../../../ui/focus-if-lost.ts';
import { closeOnBack } from '../../runs/use-child-view.ts';
import { CardStage } from './CardStage.tsx';
import styles from './CardView.module.css';

interface Props {
  kind: CardKind;
  /** Has at least one card. */
  form: CardForm;
  onBack: () => void;
}

/** One card over the whole window, with the adult's buttons at its edges. */
export function CardView({ kind, form, onBack }: Props) {
  const view = useRef<HTMLElement>(null);
  // Counts from zero, while the list button shows it plus one: index 0 of 12 cards reads 1 / 12.
  const index = useSignal(0);
  // Moving to another card leaves this as it is, so a blank screen stays blank until it is
  // toggled.
  const isBlank = useSignal(false);
  const isListOpen = useSignal(false);
  const count = form.cards.length;
  // The assertion holds because a form has at least one card and GO refuses an index that has
  // none.
  const card = form.cards[index.value]!;
  useAwakeWhileRead();
  useLayoutEffect(() => closeOnBack(onBack), []);

  function act(action: CardAction): void {
    switch (action.type) {
      case 'GO':
        // With 12 cards, GO to 12 finds nothing in form.cards, so the index stays at 11. The list
        // closes all the same.
        if (form.cards[action.index]) index.value = action.index;
        isListOpen.value = false;
        break;
      case 'TOGGLE_BLANK':
        isBlank.value = !isBlank.value;
        break;
      case 'CLOSE_LIST':
        isListOpen.value = false;
        break;
      case 'BACK':
        onBack();
    }
  }
  const goTo = (to: number) => act({ type: 'GO', index: to });

  // Without a dependency list the listener is replaced after each render, so it works with the
  // latest count and onBack.
  useLayoutEffect(() => {
    const onKeyDown = (event: KeyboardEvent) => {
      // peek reads the values at the moment of the key press, without a subscription.
      const place = { index: index.peek(), count, isListOpen: isListOpen.peek() };
      const action = cardKeyAction(event, place);
      // A key that means nothing here keeps its effect in the browser.
      if (!action) return;
      event.preventDefault();
      // Held down, B would flicker before the child, and Escape close the list and then the card.
      if (!event.repeat || action.type === 'GO') act(action);
    };
    window.addEventListener('keydown', onKeyDown);
    return () => window.removeEventListener('keydown', onKeyDown);
  });
  // A picked item leaves the page together with its list, and may take the focus with it. The view
  // can receive it because of its tabIndex of -1.
  useEffect(() => focusIfLost(view.current), [isListOpen.value]);

  return (
    <main
      ref={view}
      tabIndex={-1}
      class={styles.view}
      data-testid="card-screen"
      data-kind={kind}
      data-form={form.id}
      data-card={card.key}
      data-index={index.value}
    >
      <div class={styles.top}>
        <h1 class={styles.corner} data-testid="card-corner" aria-live="polite">
          {card.corner}
        </h1>
        <Button variant="quiet" data-testid="cards-back" onClick={onBack}>
          Back
        </Button>
      </div>
      <CardStage card={card} isBlank={isBlank.value} />
      <div class={styles.bottom}>
        <Button
          {...EVERY_PRESS_COUNTS}
          disabled={index.value === 0}
          data-testid="cards-prev"
          onClick={() => goTo(index.value - 1)}
        >
          ‹ Previous
        </Button>
        <Button
          aria-expanded={isListOpen.value}
          data-testid="cards-list-toggle"
          onClick={() => {
            isListOpen.value = !isListOpen.value;
          }}
        >
          {index.value + 1} / {count}
        </Button>
        {isListOpen.value && <CardList form={form} current={index.value} onPick={goTo} />}
        <Button
          class={styles.blank}
          variant={isBlank.value ? 'primary' : 'plain'}
          aria-pressed={isBlank.value}
          data-testid="cards-blank"
          onClick={() => act({ type: 'TOGGLE_BLANK' })}
        >
          {isBlank.value ? 'Show card' : 'Blank'}
        </Button>
        <Button
          {...EVERY_PRESS_COUNTS}
          disabled={index.value === count - 1}
          data-testid="cards-next"
          onClick={() => goTo(index.value + 1)}
        >
          Next ›
        </Button>
      </div>
    </main>
  );
}

/**
 * Hands the zero-based index to onPick, though the numbers on show start at one. On items other
 * than the current one aria-current is left out, not set to false.
 */
function CardList(props: { form: CardForm; current: number; onPick: (index: number) => void }) {
  const { form, current, onPick } = props;
  return (
    <ol class={styles.list} data-testid="cards-list">
      {form.cards.map(({ key, name }, index) => (
        <li key={key}>
          <button
            type="button"
            aria-current={index === current || undefined}
            data-testid="cards-list-item"
            onClick={() => onPick(index)}
          >
            <span class={styles.position}>{index + 1}.</span> {name}
          </button>
        </li>
      ))}
    </ol>
  );
}
