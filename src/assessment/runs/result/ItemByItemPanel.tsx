import type { Assessment } from '../../engine/placement/assessment-record.ts';
import type { PlacementBundle } from '../../engine/placement/placement-bundle.ts';

export function ItemByItemPanel(_props: { record: Assessment; bundle: PlacementBundle }) {
  return null;
}
