import type { AccentTag, DecodingTag } from '../../../base/club-constants.ts';
import type { ItemMark, MarkAction } from '../../engine/marks/marks.ts';
import type { WatchIndex } from '../../engine/placement/placement-bundle.ts';
import type { TagColumns } from './tag-menu-columns.ts';

export interface TagMenuProps {
  token: string;
  /** Left out for a plainly right item. */
  mark?: ItemMark;
  columns: TagColumns;
  /** What to listen for in this word. */
  hint?: WatchIndex;
  onAction: (action: Exclude<MarkAction, { kind: 'tap' }>) => void;
  onClose: () => void;
  /** The row for a child who gave no answer; on unless false. */
  hesitation?: boolean;
  closeLabel?: string;
  /** For callers that keep tags without a mark: whether a tag is chosen. */
  pressed?: (tag: AccentTag | DecodingTag) => boolean;
}

export function TagMenu(_props: TagMenuProps) {
  return null;
}
