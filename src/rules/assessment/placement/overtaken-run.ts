import type { Student } from '../../model/student.ts';
import { isWaveRead } from '../big/open-wave-run.ts';
import type { Assessment } from './assessment-record.ts';
import { finishedAt, isRealAssessment } from './latest-results.ts';
import { isLeftTooLong } from './left-off-run.ts';
import { assessedElsewhereOn } from './newest-result.ts';

/**
 * Whether a run that was left open is not to be gone on with on that day: it is too old, or the child was assessed
 * in another way since, such as on paper once the power was gone, or on the device on which another adult had begun
 * already. A placement says nothing of what a big assessment still has to ask.
 */
export function isOvertaken(
  open: Assessment,
  own: readonly Assessment[],
  child: Student,
  date: string,
): boolean {
  if (isWaveRead(open)) return false;
  if (isLeftTooLong(open, date)) return true;
  // A clock that is years behind stamps the run, though its start is dated after the child's results.
  const isLater = (time: string) => time > open.updated_at && time > open.started_at;
  const isBig = ({ wave, wave_machine_state }: Assessment) => Boolean(wave ?? wave_machine_state);
  // A phone that has only the children's list holds no result that could tell.
  const isListed = isBig(open)
    ? isLater(child.latest_wave?.at ?? '')
    : (assessedElsewhereOn(child, own) ?? '') >= open.assessed_on &&
      isLater(child.last_assessed_at!);
  if (isListed) return true;
  return own.some(
    result =>
      isRealAssessment(result) &&
      result.assessed_on >= open.assessed_on &&
      (result.started_at > open.started_at || isLater(finishedAt(result))) &&
      (isBig(result) || !isBig(open)),
  );
}
