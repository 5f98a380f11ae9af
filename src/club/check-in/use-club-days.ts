import { useEffect } from 'preact/hooks';
import { type ClubDayRecords, loadClubDays, reloadSession } from '../../data/club/club-days.ts';
import { type PageRecords, useRecords } from '../../shell/use-records.ts';
import { onTimelineMessage } from '../../shell/windows/screen-channel.ts';

export type ClubDays = PageRecords<ClubDayRecords>;

/** A club's sessions and children, kept in step with the running class and with what phones send. */
export function useClubDays(clubId: string): ClubDays {
  const days = useRecords(() => loadClubDays(clubId), [clubId]);
  useEffect(() => onTimelineMessage(sessionId => void readSession(days, sessionId)), [days]);
  return days;
}

/** A running class moves every few minutes, the year behind it doesn't: only its session is read. */
function readSession(days: ClubDays, sessionId: string | null): Promise<void> {
  const isKnown = days.value?.sessions.some(held => held.class_session_id === sessionId);
  if (!sessionId || !isKnown) return days.read();
  // Where that fails, a whole read either mends it or says why it can't.
  return days.change(known => reloadSession(known, sessionId)).catch(days.read);
}
