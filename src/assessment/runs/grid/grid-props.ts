import type { ReadonlySignal } from '@preact/signals';
import type { ItemMark, LineRange, MarkAction } from '../../../rules/assessment/marks/marks.ts';
import type { WatchIndex } from '../../../rules/assessment/placement/placement-bundle.ts';
import type { IgboTagDictionary } from '../../../rules/assessment/placement/tag-dictionary.ts';
import type { LetterHint } from '../../../rules/assessment/run-view/sound-hints.ts';

export interface ScoreGridProps {
  /** Names the grid for screen readers. */
  label: string;
  tokens: readonly string[];
  lines: readonly LineRange[];
  /** A signal, so that a tap draws one item again and not the grid. */
  marks: ReadonlySignal<readonly ItemMark[]>;
  dict: IgboTagDictionary;
  /** `tiles`: items in equal columns; `text`: they flow like the words of a text. */
  layout: 'tiles' | 'text';
  columns?: number;
  size?: 'letter' | 'word' | 'text';
  watch?: ReadonlyMap<number, WatchIndex>;
  /** The bar that fills while the child thinks. */
  beat?: boolean;
  beatSeconds?: number;
  disabled?: boolean;
  /** When the child began to read: each start begins at the first item, with the items in sight. */
  startedAt?: string | null;
  /** The last item read. */
  bracket?: number | null;
  /** No self-corrections and no tags. */
  rightWrongOnly?: boolean;
  /** A hint under each item. */
  expected?: readonly (LetterHint | null)[];
  onItem: (index: number, action: MarkAction) => void;
  onSkipLine: (line: LineRange, skip: boolean) => void;
  /** When given, a tap picks an item and marks nothing. */
  onPick?: (index: number) => void;
  /** Given once the part's timer has stopped: Enter then names the last item read. */
  onLastItem?: (index: number) => void;
}
