import { OpenedRunPage } from '../OpenedRunPage.tsx';
import { BigRunScreen } from './BigRunScreen.tsx';
import { BigRun } from './big-run.ts';
import { openBigRun } from './open-big-run.ts';

/** One adult, one child, one big assessment: the page beside which the child reads. */
export function WaveAssessment() {
  return <OpenedRunPage title="Big assessment" open={open} Screen={BigRunScreen} />;
}

async function open(params: URLSearchParams) {
  const opened = await openBigRun(params);
  return opened.ok ? { ok: true as const, run: new BigRun(opened.start, params) } : opened;
}
