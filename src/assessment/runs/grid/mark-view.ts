/*
 * Turns an item's mark into what the grid draws and a screen reader says. Tags are gathered before
 * the outcome is looked at, since they decide between the last two looks.
 */
import type { ItemMark } from '../../../rules/assessment/marks/marks.ts';
import type { AccentTag, DecodingTag } from '../../../rules/model/club-constants.ts';

export type MarkLook = 'error' | 'self-corrected' | 'skipped' | 'accent' | 'correct';

/** How one item's mark is drawn and read out. */
export interface MarkView {
  look: MarkLook;
  symbol: string;
  status: string;
  tags: (AccentTag | DecodingTag | '3s')[];
}

export const WRONG_SYMBOL = '/';

export function markView(mark: ItemMark | undefined): MarkView {
  const tags: MarkView['tags'] = [...(mark?.exempt_tags ?? []), ...(mark?.error_tags ?? [])];
  if (mark?.hesitation_3s) tags.push('3s');
  switch (mark?.outcome) {
    case 'ERROR':
      return { look: 'error', symbol: WRONG_SYMBOL, status: 'wrong', tags };
    case 'SELF_CORRECTED':
      return { look: 'self-corrected', symbol: '⊘', status: 'self-corrected, right', tags };
    case 'SKIPPED_LINE':
      return { look: 'skipped', symbol: '—', status: 'line skipped, wrong', tags };
    default:
      // No mark and CORRECT both end here: with the tag A-th the item is an accent, without tags
      // plainly right.
      return tags.length > 0
        ? { look: 'accent', symbol: '[A]', status: 'accent, right', tags }
        : { look: 'correct', symbol: '', status: 'right', tags };
  }
}
