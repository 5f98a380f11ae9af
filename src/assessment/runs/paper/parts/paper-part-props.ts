import type { ReadonlySignal } from '@preact/signals';
import type { PaperPartInput } from '../../../../rules/assessment/paper/part-events.ts';
import type { PaperPartKey } from '../../../../rules/assessment/paper/sheet-parts.ts';
import type { PlacementBundle } from '../../../../rules/assessment/placement/placement-bundle.ts';
import type { PlacementEvent } from '../../../../rules/assessment/placement/placement-run.ts';
import type { PlacementRunState } from '../../../../rules/assessment/placement/placement-state.ts';

export interface PaperPartProps {
  bundle: PlacementBundle;
  /** A signal, so that a tap draws one item again and not the part. */
  machine: ReadonlySignal<PlacementRunState>;
  part: PaperPartKey;
  /** The boxes to start from after going back. */
  initial: PaperPartInput | null;
  dispatch: (event: PlacementEvent) => void;
  /** Gives what has to be mended before the next part. */
  onFinish: (input: PaperPartInput) => string | null;
  /** The sheet knows no self-corrections and no tags in its story. */
  rightWrongStory?: boolean;
}
