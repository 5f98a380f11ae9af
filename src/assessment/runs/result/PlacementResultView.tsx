import type { Band } from '../../../base/levels.ts';
import type { Assessment } from '../../engine/placement/assessment-record.ts';

export interface PlacementResultViewProps {
  record: Assessment;
  childName: string;
  /** This assessment gave the child its first group. */
  firstPlacement: boolean;
  canOverride: boolean;
  /** Rejects with the sentence to show. */
  onOverride: (band: Band, reason: string) => Promise<void>;
}

export function PlacementResultView(_props: PlacementResultViewProps) {
  return null;
}
