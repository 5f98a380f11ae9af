import { useEffect, useMemo } from 'preact/hooks';
import {
  loadTeacherPhoneData,
  type TeacherPhoneData,
} from '../../data/devices/teacher-phone-data.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { PageRecords } from '../../shell/use-records.ts';
import { useAfterMerge } from '../../shell/windows/merges.ts';
import { useOnReturn } from '../../shell/windows/window-return.ts';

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
  const records = useMemo(() => new PageRecords(() => loadTeacherPhoneData(clubId)), [clubId]);
  const readOnReturn = useMemo(() => oneAtATime(records.read), [records]);
  useEffect(() => void records.read(), [records, club]);
  useAfterMerge(records.read);
  useOnReturn(readOnReturn);
  useEffect(() => {
    const readIfVisible = () => {
      if (document.visibilityState === 'visible') void readOnReturn();
    };
    document.addEventListener('visibilitychange', readIfVisible);
    return () => document.removeEventListener('visibilitychange', readIfVisible);
  }, [readOnReturn]);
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
