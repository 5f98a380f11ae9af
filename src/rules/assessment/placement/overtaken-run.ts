import { isWaveRead } from '../big/open-wave-run.ts';
import type { Assessment } from './assessment-record.ts';
import { isRealAssessment } from './latest-results.ts';
import { finishedAt } from './removed-results.ts';

/**
 * Whether the child was assessed in another way after the run was left open, such as on paper once the power
 * was gone, or on the device on which another adult had begun already. A placement says nothing of what a big
 * assessment still has to ask.
 */
export function isOvertaken(open: Assessment, own: readonly Assessment[]): boolean {
  if (isWaveRead(open)) return false;
  const isBig = ({ wave, wave_machine_state }: Assessment) => Boolean(wave ?? wave_machine_state);
  return own.some(
    result =>
      isRealAssessment(result) &&
      result.assessed_on >= open.assessed_on &&
      (result.started_at > open.started_at || finishedAt(result) > open.updated_at) &&
      (isBig(result) || !isBig(open)),
  );
}
