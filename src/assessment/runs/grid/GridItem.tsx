/*
 * Draws one item of the grid as a button: its mark, its token, and where given a bracket, a watch
 * note and the expected sound. It has no handlers of its own, as clicks and presses are caught by
 * the grid around it. The look comes from markView, so the mark is the one thing here that changes
 * through a signal.
 */
import type { ReadonlySignal } from '@preact/signals';
import type { ItemMark } from '../../../rules/assessment/marks/marks.ts';
import type { WatchIndex } from '../../../rules/assessment/placement/placement-bundle.ts';
import type { LetterHint } from '../../../rules/assessment/run-view/sound-hints.ts';
import styles from './GridItem.module.css';
import { markView, WRONG_SYMBOL } from './mark-view.ts';

interface GridItemProps {
  index: number;
  token: string;
  /**
   * Handed over as a signal and not as a value, so the parent need not read it, and so need not be
   * drawn for a new mark.
   */
  mark: ReadonlySignal<ItemMark | undefined>;
  watch: WatchIndex | undefined;
  hint: LetterHint | null;
  /**
   * A disabled button cannot be pressed or focused, so the grid itself has to take the focus then.
   */
  disabled: boolean;
  isLastRead: boolean;
  isUnread: boolean;
}

/** One item of a marking grid: drawn again only when its own mark changes. */
export function GridItem(props: GridItemProps) {
  const { index, token, mark, watch, hint, disabled, isLastRead, isUnread } = props;
  const { look, symbol, status, tags } = markView(mark.value);
  // Empty parts are dropped so that no stray spaces stay. With nothing to join, WRONG_SYMBOL takes
  // the place.
  const signs = [symbol, ...tags].filter(Boolean).join(' ');
  return (
    <button
      type="button"
      class={styles.item}
      data-index={index}
      data-look={look}
      data-tagged={tags.length > 0 || undefined}
      data-bracket={isLastRead ? 'here' : undefined}
      data-unread={isUnread || undefined}
      aria-label={token}
      tabIndex={-1}
      title={status}
      disabled={disabled}
    >
      <span class={styles.mark}>{signs || WRONG_SYMBOL}</span>
      <span class={styles.token}>
        {token}
        {isLastRead && (
          <span class={styles.bracket} role="img" aria-label="last word read">
            ]
          </span>
        )}
      </span>
      {watch && (
        <span class={styles.watch} title={watch.note}>
          {watch.tag_hint}
        </span>
      )}
      {hint && (
        <span class={styles.expected} data-testid="expected">
          <b>
            {hint.says
              .split(/( )/)
              .map((part, place) => (part === ' ' ? part : <span key={place}>{part}</span>))}
          </b>
          {hint.note && <span class={styles.note}>{hint.note}</span>}
        </span>
      )}
    </button>
  );
}
