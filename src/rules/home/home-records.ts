import type { Stamps } from '../../base/stamps.ts';

/** A practice link or code given to a child's family (table `homeLinks`). */
export interface HomeLink extends Stamps {
  id: string;
  cohort_id: string;
  student_id: string;
  /** "C07": names the child to the family without telling who it is. */
  ref: string;
  week_number: number;
  issued_at: string;
  plan_id?: string;
}

/** What a family reported of one week's practice (table `homeSyncReports`). */
export interface HomeSyncReport extends Stamps {
  id: string;
  cohort_id: string;
  student_id: string;
  week_number: number;
  /** Seven characters, Monday first: 1 for a day with practice, else 0. */
  days_completed: string;
  entered_by: string;
  entered_at: string;
  code: string;
}
