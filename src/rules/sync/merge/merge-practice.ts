/*
 * Merges two versions of a practice run. Removals and cards are each merged by adult, cards that a
 * removal covers are dropped, and the result is worked out anew from the rest; other fields come
 * from the newer run.
 */
import { withField } from '../../../base/fields.ts';
import { raterKey } from '../../assessment/practice/agreement.ts';
import { type IrrRun, withIrrResult } from '../../assessment/practice/scoring-practice.ts';
import { mergeTable } from './merge-table.ts';
import { compareTexts, compareTimes, pickNewer } from './pick-newer.ts';

/** Each device may have taken the scores of other adults. Of each adult the later card holds, until it is taken out. */
export function mergePractice(local: IrrRun, incoming: IrrRun): IrrRun {
  const { merged: removed } = mergeTable(
    local.removed_cards ?? [],
    incoming.removed_cards ?? [],
    ({ rater }) => rater,
    pickLater,
  );
  const { merged: cards } = mergeTable(local.cards, incoming.cards, raterKey, pickLater);
  const isHeld = (card: IrrRun['cards'][number]) => {
    const out = removed.find(({ rater }) => rater === raterKey(card));
    // A card with the same time as the removed one stays out, as it is that card coming back from
    // another device.
    return !out || compareTimes(card.submitted_at, out.submitted_at) > 0;
  };
  const run = withIrrResult({ ...pickNewer(local, incoming), cards: cards.filter(isHeld) });
  // The removals stay with the run, since a third device may still hold the card.
  return withField(run, 'removed_cards', removed.length > 0 ? removed : undefined);
}

function pickLater<T extends { readonly submitted_at: string }>(a: T, b: T): T {
  return (compareTimes(a.submitted_at, b.submitted_at) || compareTexts(a, b)) > 0 ? a : b;
}
