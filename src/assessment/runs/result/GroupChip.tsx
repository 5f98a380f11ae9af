import type { Band, GroupCode } from '../../../base/levels.ts';

export interface GroupChipProps {
  group: GroupCode | null;
  /** Names and colours the chip where the group alone would not tell. */
  band?: Band | null;
}

export function GroupChip(_props: GroupChipProps) {
  return null;
}
