/**
 * Turns four facts about a child into the flags shown beside it, with a short label and a longer
 * title for each flag. The Record types make a new flag fail to compile until it has both.
 */
export type DrawerFlag = 'RETURNEE' | 'REVIEW' | 'MOVE_UP' | 'MEMO';

export const DRAWER_FLAG_LABELS: Readonly<Record<DrawerFlag, string>> = {
  RETURNEE: 'Returnee',
  REVIEW: 'Review',
  MOVE_UP: 'Move up?',
  MEMO: 'Memo',
};

export const DRAWER_FLAG_TITLES: Readonly<Record<DrawerFlag, string>> = {
  RETURNEE: 'Back after a week away (next session)',
  REVIEW: 'A plan is waiting for review',
  MOVE_UP: 'Placement met the move-up mark',
  MEMO: 'Memorisation alert: the 30-second nonword check was not passed',
};

/** A child who may read from memory is never shown as ready to move up. */
export function drawerFlags(child: {
  returnee: boolean;
  pending: boolean;
  ready: boolean;
  memo: boolean;
}): DrawerFlag[] {
  // The order here is the order shown. A child both ready and memo gets MEMO without MOVE_UP.
  const flags: [DrawerFlag, boolean][] = [
    ['RETURNEE', child.returnee],
    ['REVIEW', child.pending],
    ['MOVE_UP', child.ready && !child.memo],
    ['MEMO', child.memo],
  ];
  return flags.filter(([, isOn]) => isOn).map(([flag]) => flag);
}
