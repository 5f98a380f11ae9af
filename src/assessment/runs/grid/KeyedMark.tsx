/*
 * Keeps a hidden live region that names an item and the status of its mark. The text follows both
 * signals, so a later change of that mark is read out too, until the item is set to null.
 */
import type { ReadonlySignal } from '@preact/signals';
import { markAt } from '../../../rules/assessment/marks/marks.ts';
import type { ScoreGridProps } from './grid-props.ts';
import { markView } from './mark-view.ts';

interface KeyedMarkProps extends Pick<ScoreGridProps, 'tokens' | 'marks'> {
  item: ReadonlySignal<number | null>;
}

/** Reads out what a key has just done. */
export function KeyedMark({ item, tokens, marks }: KeyedMarkProps) {
  const index = item.value;
  return (
    <p class="visually-hidden" aria-live="polite" data-testid="grid-announce">
      {index !== null && `${tokens[index]}: ${markView(markAt(marks.value, index)).status}`}
    </p>
  );
}
