/*
 * Draws one item as a button and boils the shared work down to three booleans, so marking one item
 * leaves the others undrawn. Clicks are not handled here: the grid catches them and finds the item
 * by `data-index`. The button stays out of the tab order, since the grid moves the focus itself.
 */
import { type ReadonlySignal, useComputed } from '@preact/signals';
import type { TimedWork } from '../../../rules/assessment/big/timed-results.ts';
import type { LetterHint } from '../../../rules/assessment/run-view/sound-hints.ts';
import look from '../grid/GridItem.module.css';
import { SoundHint } from '../grid/SoundHint.tsx';

interface TimedItemProps {
  index: number;
  text: string;
  /** What screen readers call it. */
  name: string;
  /**
   * Null for words and for the items of a paper sheet.
   */
  hint: LetterHint | null;
  work: ReadonlySignal<TimedWork>;
  disabled: boolean;
}

/** One item of a timed part: drawn again only when something about itself changes. */
export function TimedItem({ index, text, name, hint, work, disabled }: TimedItemProps) {
  const isWrong = useComputed(() => work.value.incorrect.includes(index)).value;
  const isLast = useComputed(() => work.value.last_index === index).value;
  // Without a last item the index is compared with itself, so nothing is unread. With `last_index`
  // 4, item 5 is unread and item 4 is not.
  const isUnread = useComputed(() => index > (work.value.last_index ?? index)).value;
  return (
    <button
      type="button"
      class={look.item}
      data-index={index}
      data-look={isWrong ? 'error' : undefined}
      data-bracket={isLast ? 'here' : undefined}
      data-unread={isUnread || undefined}
      aria-label={[name, isWrong && 'wrong', isLast && 'last read'].filter(Boolean).join(', ')}
      aria-pressed={isWrong}
      tabIndex={-1}
      disabled={disabled}
    >
      <span class={look.token}>
        {text}
        {isLast && <span class={look.bracket}>]</span>}
      </span>
      {hint && <SoundHint says={hint.says} />}
    </button>
  );
}
