import type { StaffMode } from '../../model/club-constants.ts';
import type { PlanBlock } from './lesson-plan.ts';

export interface BlockBell {
  readonly at: 'START' | 'HALF';
  /** Names the bell's sound and words, such as `break:START`. */
  readonly bell: string;
  /** Shown with a half-time bell. */
  readonly banner?: string;
}

/** The bells that a block rings. The split round counts the group splits before this one. */
export function blockBells(
  block: Pick<PlanBlock, 'block_type' | 'chime' | 'only'>,
  splitRound = 0,
  mode: StaffMode = '3_ADULTS',
): BlockBell[] {
  const { on_start = true, midpoint = true, midpoint_banner } = block.chime ?? {};
  const banner = midpoint_banner?.trim();
  // Two adults never change tables halfway through a group split, nor does the adult of one class alone.
  const staysAtTable = mode === '2_ADULTS' || block.only;
  const ringsHalf = midpoint && !(staysAtTable && block.block_type === 'station_split');
  return bellsOfType(block.block_type, splitRound)
    .filter(({ at }) => (at === 'START' ? on_start : ringsHalf))
    .map(bell => (bell.at === 'HALF' && banner ? { ...bell, banner } : bell));
}

function bellsOfType(type: PlanBlock['block_type'], splitRound: number): BlockBell[] {
  switch (type) {
    case 'station_split':
      return splitRound > 0
        ? [
            { at: 'START', bell: 'station_split:ROTATE' },
            { at: 'HALF', bell: 'station_split:ROTATE_HALF' },
          ]
        : [
            { at: 'START', bell: 'station_split:START' },
            { at: 'HALF', bell: 'station_split:HALF' },
          ];
    case 'buddy_reading':
      return [
        { at: 'START', bell: 'buddy_reading:START' },
        { at: 'HALF', bell: 'buddy_reading:HALF' },
      ];
    case 'break':
    case 'storytelling':
    case 'tiered_qa':
    case 'learning_game':
      return [{ at: 'START', bell: `${type}:START` }];
    default:
      return [];
  }
}
