import { OpenedRunPage } from '../OpenedRunPage.tsx';
import { openPlacement } from './open-placement.ts';
import { PlacementRunScreen } from './PlacementRunScreen.tsx';
import { PlacementRun } from './placement-run.ts';

/** One adult, one child, one placement: the page beside which the child reads. */
export function PlacementRunPage() {
  return <OpenedRunPage title="Assessment" open={open} Screen={PlacementRunScreen} />;
}

async function open(params: URLSearchParams) {
  const opened = await openPlacement(params);
  return opened.ok ? { ok: true as const, run: new PlacementRun(opened.start, params) } : opened;
}
