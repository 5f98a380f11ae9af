import { useEffect, useMemo } from 'preact/hooks';
import {
  loadTeacherPhoneData,
  loadWithoutResults,
  type TeacherPhoneData,
  withResults,
} from '../../data/devices/teacher-phone-data.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { PageRecords } from '../../shell/use-records.ts';
import { useAfterMerge } from '../../shell/windows/merges.ts';
import { onSeenAgain, useOnReturn } from '../../shell/windows/window-return.ts';

export type PhoneRecords = PageRecords<TeacherPhoneData>;

/** What the page hands each of its tabs. */
export interface TabProps {
  club: Cohort;
  classSession: ClassSession;
  data: TeacherPhoneData;
  records: PhoneRecords;
}

/** A changed club is read again behind what is shown: a half-written note or a running transfer stays. */
export function usePhoneRecords(club: Cohort): PhoneRecords {
  const clubId = club.cohort_id;
  const records = useMemo(() => recordsInTwoSteps(clubId), [clubId]);
  const readOnReturn = useMemo(() => oneAtATime(records.read), [records]);
  useEffect(() => void records.read(), [records, club]);
  useAfterMerge(records.read);
  useOnReturn(readOnReturn);
  useEffect(() => onSeenAgain(readOnReturn), [readOnReturn]);
  return records;
}

/** The first reading shows the children at once and adds the results; later ones bring all together. */
function recordsInTwoSteps(clubId: string): PhoneRecords {
  const records: PhoneRecords = new PageRecords(async () => {
    if (records.value) return loadTeacherPhoneData(clubId);
    const first = await loadWithoutResults(clubId);
    // Where that fails, a whole read either mends it or says why it can't.
    records.readPart(shown => withResults(clubId, shown)).catch(records.read);
    return first;
  });
  return records;
}

/** A phone that wakes up becomes visible and gets the focus; reading the club once is enough. */
function oneAtATime(read: () => Promise<void>): () => Promise<void> {
  let isReading = false;
  return async () => {
    if (isReading) return;
    isReading = true;
    await read();
    isReading = false;
  };
}
