import { localDate } from '../../base/dates.ts';
import { listText } from '../../base/figure-text.ts';
import { loadClub } from '../../data/load-club.ts';
import { sessionsWithBook } from '../../rules/course/story/planned-books.ts';
import { labelAmong } from '../../rules/model/session-label.ts';
import { session } from '../../shell/session/session.ts';
import { useRecords } from '../../shell/use-records.ts';

/** What a rejection or deletion means for the plans of the sessions to come; null for a book that none of them has. */
export function usePlannedDays(storyId: string): string | null {
  const club = session.cohort;
  const records = useRecords(
    async () => (club ? loadClub(club.cohort_id, ['classSessions']) : null),
    [club?.cohort_id],
  );
  const sessions = records.value?.classSessions ?? [];
  const planned = sessionsWithBook(storyId, sessions, localDate(), club?.config);
  if (planned.length === 0) return null;
  return `This book is planned for ${listText(planned.map(day => labelAmong(day, sessions)))}. Choose another one there afterwards: Teach › Schedule Builder.`;
}
