import { compareCodeUnits } from '../../../base/compare.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { TypesConfig } from '../plan/block-types/block-types.ts';
import { libraryStoryId } from './story-sequence.ts';

/** The sessions still to be held whose plans show a book from the library, the first one first. */
export function sessionsWithBook(
  storyId: string,
  sessions: readonly ClassSession[],
  today: string,
  config?: TypesConfig,
): ClassSession[] {
  return sessions
    .filter(({ session_date, ended_at }) => session_date >= today && !ended_at)
    .filter(({ club_plan }) =>
      club_plan?.blocks.some(block => block.enabled && libraryStoryId(block, config) === storyId),
    )
    .sort((a, b) => compareCodeUnits(a.session_date, b.session_date));
}
