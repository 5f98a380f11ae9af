import type { ReadonlySignal } from '@preact/signals';
import type { PlacementBundle } from '../../engine/placement/placement-bundle.ts';
import type { PlacementEvent, PlacementRunState } from '../../engine/placement/placement-run.ts';

/** What every part of a placement is shown with. */
export interface PartViewProps {
  bundle: PlacementBundle;
  /** The open run. A signal, so that a tap draws only what it changed. */
  machine: ReadonlySignal<PlacementRunState>;
  dispatch: (event: PlacementEvent) => void;
  /** The club's choice to show the 3-second bar. */
  beat: boolean;
}
