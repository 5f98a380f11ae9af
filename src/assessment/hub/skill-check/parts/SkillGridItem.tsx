/*
 * Draws one grid item as a button without a click handler of its own; the grid catches the click
 * and finds the item by data-index. Mark, waiting state and unread state are each derived from the
 * shared work.
 */
import { type ReadonlySignal, useComputed } from '@preact/signals';
import type { LetterHint } from '../../../../rules/assessment/run-view/sound-hints.ts';
import { lastMarkedIndex } from '../../../../rules/assessment/skill/last-item-events.ts';
import type { PartWork } from '../../../../rules/assessment/skill/part-work.ts';
import look from '../../../runs/grid/GridItem.module.css';
import { SoundHint } from '../../../runs/grid/SoundHint.tsx';

interface SkillGridItemProps {
  index: number;
  text: string;
  hint: LetterHint | null;
  work: ReadonlySignal<PartWork>;
}

const LOOKS = new Map([
  [true, 'correct'],
  [false, 'error'],
]);
const MARKS = new Map([
  [true, ', right'],
  [false, ', wrong'],
]);

/** One item: drawn again only when something about itself changes. */
export function SkillGridItem({ index, text, hint, work }: SkillGridItemProps) {
  // A missing entry is read as null, so it looks the same as an unmarked item.
  const response = useComputed(() => work.value.responses[index] ?? null).value;
  const isWaiting = useComputed(() => !work.value.begun).value;
  const isUnread = useComputed(() => {
    const { stopped, responses } = work.value;
    // With item 7 the last one marked, 8 and later are unread once stopped. With no marks the item
    // is compared with its own index, so none is unread.
    return stopped && index > (lastMarkedIndex(responses) ?? index);
  }).value;
  return (
    <button
      type="button"
      class={look.item}
      data-index={index}
      data-look={response === null ? 'none' : LOOKS.get(response)}
      data-unread={isUnread || undefined}
      aria-label={`${text}${response === null ? '' : MARKS.get(response)}`}
      aria-pressed={response === false}
      tabIndex={-1}
      disabled={isWaiting}
    >
      <span class={look.token}>{text}</span>
      {hint && <SoundHint says={hint.says} />}
    </button>
  );
}
