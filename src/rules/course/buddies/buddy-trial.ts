import { compareCodeUnits } from '../../../base/compare.ts';
import type { BuddyReview, ClassSession } from '../../model/class-session.ts';
import type { BuddyTrialRating } from '../../model/club-constants.ts';

/*
 * A club tries buddy reading for four weeks: A3 says after each session how it went, and then the
 * adults decide whether to keep it.
 */

export type TrialLogEntry = Pick<
  ClassSession,
  'class_session_id' | 'week_number' | 'day_kind' | 'session_date' | 'session_name'
> & { readonly rating: BuddyTrialRating };

export interface BuddyReviewStatus {
  readonly log: readonly TrialLogEntry[];
  /** How many weeks have a rating. */
  readonly weeks: number;
  readonly decision: BuddyReview | null;
  /** The adults should decide now. */
  readonly due: boolean;
}

export const TRIAL_RATING_LABELS: Readonly<Record<BuddyTrialRating, string>> = {
  MOSTLY: 'Most were reading',
  HALF: 'About half',
  FEW: 'Most were not reading',
};

const TRIAL_WEEKS = 4;

/** The rated sessions by date. */
export function trialLog(sessions: readonly ClassSession[]): TrialLogEntry[] {
  return sessions
    .flatMap(session => {
      const { class_session_id, week_number, day_kind, session_date, session_name } = session;
      if (!session.buddy_trial) return [];
      const { rating } = session.buddy_trial;
      return { class_session_id, week_number, day_kind, session_date, session_name, rating };
    })
    .sort((a, b) => compareCodeUnits(a.session_date, b.session_date));
}

export function buddyReviewStatus(
  sessions: readonly ClassSession[],
  week: number,
): BuddyReviewStatus {
  const log = trialLog(sessions);
  const weeks = new Set(log.map(({ week_number }) => week_number)).size;
  const decision = sessions.find(({ buddy_review }) => buddy_review)?.buddy_review ?? null;
  const firstWeek = Math.min(
    ...sessions
      .filter(({ buddy_plan, buddy_trial }) => buddy_plan || buddy_trial)
      .map(({ week_number }) => week_number),
  );
  const isOver = weeks >= TRIAL_WEEKS || week - firstWeek >= TRIAL_WEEKS;
  return { log, weeks, decision, due: !decision && isOver };
}
