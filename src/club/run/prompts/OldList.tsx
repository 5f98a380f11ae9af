import type { RunRecords } from '../../../data/club/run-records.ts';
import { listBeforeResults } from '../../../data/sync/phones/other-devices.ts';
import { isEverybodyInClass } from '../../../rules/club/run/everybody-in-class.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import { isTouchDevice } from '../../../shell/device.ts';
import { GetTheList } from '../../../shell/phones/NewerList.tsx';
import { deviceInClub, followsAnotherDevice } from '../../../shell/phones/other-device.ts';
import { Alert } from '../../../ui/status/Alert.tsx';

/**
 * On the first day a phone knows only the levels that it has given itself, until the laptop's next list: what its
 * adults read must not leave out a class for that.
 */
export async function withOldList(club: Cohort, records: RunRecords): Promise<RunRecords> {
  const { session } = records;
  const mayLackLevels =
    isTouchDevice() &&
    session?.mode === 'WEEK1_BASELINE' &&
    !isEverybodyInClass(session, records) &&
    followsAnotherDevice(deviceInClub(club, records));
  if (!mayLackLevels) return records;
  // Without it the class can still run.
  const oldListFrom = await listBeforeResults(club.cohort_id).catch(() => null);
  return { ...records, oldListFrom };
}

export function OldList() {
  return (
    <Alert tone="careful" actions={<GetTheList />} data-testid="prompt-old-list">
      This phone may not know today’s classes yet. A1’s laptop can send the new list.
    </Alert>
  );
}
