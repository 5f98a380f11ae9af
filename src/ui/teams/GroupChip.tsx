import {
  type Band,
  bandOfGroup,
  type GroupCode,
  groupNameOf,
  levelNameOf,
} from '../../rules/model/levels.ts';
import { Chip } from '../Chip.tsx';

interface GroupChipProps {
  group: GroupCode | null;
  /** Names and colours the chip where the group alone would not tell, as in the old group `UGO_A`. */
  band?: Band | null;
}

/** A child's level as adults read it. Never for the big screen. */
export function GroupChip({ group, band }: GroupChipProps) {
  if (!group) return <span class="muted">No level yet</span>;
  const level = band ?? (group === 'MIXED_BC' ? 'INT' : bandOfGroup(group));
  const name = band ? levelNameOf(band) : groupNameOf(group);
  return (
    <Chip data-group={group} data-level={level} data-track={level}>
      {name.full}
    </Chip>
  );
}
