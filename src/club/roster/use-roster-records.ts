import { useMemo } from 'preact/hooks';
import { serialQueue } from '../../base/serial-queue.ts';
import { loadEvidence } from '../../data/club/club-records.ts';
import { loadClub } from '../../data/load-club.ts';
import { useRecords } from '../../shell/use-records.ts';

/** One after the other, the list first: the rest takes longer to read, and a name is often enough. */
export function useRosterRecords(clubId: string) {
  const inOrder = useMemo(serialQueue, []);
  const list = useRecords(() => inOrder(() => loadClub(clubId, ['students', 'teams'])), []);
  const evidence = useRecords(() => inOrder(() => loadEvidence(clubId)), []);
  const sessions = useRecords(() => inOrder(() => loadClub(clubId, ['classSessions'])), []);
  return { list, evidence, sessions };
}

export type RosterRecords = ReturnType<typeof useRosterRecords>;
