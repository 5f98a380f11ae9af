/*
 * Connects the tag menu to the item that was held. The shared signal decides whether there is a
 * menu: an index opens it, null removes it. A chosen action goes to the caller with that index.
 */
import type { Signal } from '@preact/signals';
import { type MarkAction, markAt } from '../../../rules/assessment/marks/marks.ts';
import type { WatchIndex } from '../../../rules/assessment/placement/placement-bundle.ts';
import type { ScoreGridProps } from './grid-props.ts';
import { TagMenu } from './TagMenu.tsx';
import { tagMenuColumns } from './tag-menu-columns.ts';

interface OpenTagMenuProps extends Pick<ScoreGridProps, 'tokens' | 'marks' | 'dict'> {
  /** The item that was held; null closes the menu. */
  item: Signal<number | null>;
  watch: ReadonlyMap<number, WatchIndex>;
  onAction: (index: number, action: MarkAction) => void;
}

/** The tag menu of the item that was held. */
export function OpenTagMenu({ item, tokens, marks, dict, watch, onAction }: OpenTagMenuProps) {
  const index = item.value;
  if (index === null) return null;
  const hint = watch.get(index);
  const close = () => {
    // The signal belongs to the caller, and clearing it is what takes the menu away.
    item.value = null;
  };
  return (
    <TagMenu
      token={tokens[index] ?? ''}
      mark={markAt(marks.value, index)}
      columns={tagMenuColumns(dict, hint?.tag_hint)}
      hint={hint}
      onAction={action => {
        // The action is handed on before the menu closes, for the index that was drawn, not for a
        // later one.
        onAction(index, action);
        close();
      }}
      onClose={close}
    />
  );
}
