import { useCallback, useEffect } from 'preact/hooks';
import { localDate } from '../../base/dates.ts';
import { loadClassesRecords, withSessionReadAgain } from '../../data/club/classes-records.ts';
import { loadLoginEntries } from '../../data/this-device.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { useRecords } from '../../shell/use-records.ts';
import { onTimelineMessage } from '../../shell/windows/screen-channel.ts';

export type ClassesPageRecords = Awaited<ReturnType<typeof loadWithAdults>>;

/** The club's records, kept in step with a class that runs in another window. */
export function useClassesRecords(club: Cohort) {
  // Not the club itself: the shell reads that again with every move of a running class.
  const records = useRecords(() => loadWithAdults(club), [club.updated_at]);

  const readSession = useCallback(
    (sessionId: string | null) => {
      if (sessionId === null) return void records.read();
      // Where that fails, a whole read either mends it or says why it can't.
      records
        .readPart(async shown => ({
          ...shown,
          ...(await withSessionReadAgain(club, shown.today, shown, sessionId)),
        }))
        .catch(records.read);
    },
    [records],
  );
  useEffect(() => onTimelineMessage(readSession), [readSession]);

  return { records, readSession };
}

async function loadWithAdults(club: Cohort) {
  // With each reading: the date may be set right, or midnight pass, while the page is open.
  const today = localDate();
  const [records, teachers] = await Promise.all([
    loadClassesRecords(club, today),
    loadLoginEntries(),
  ]);
  return { ...records, teachers, today };
}
