import type { LessonPlan } from '../course/plan/lesson-plan.ts';
import type { TimelineRun } from '../course/run/session-clock.ts';
import type { AttendanceStatus } from './attendance-weeks.ts';
import type { AccentTag, DecodingTag, PhonicsTeam, Seat } from './club-constants.ts';
import type { DayKind, WeekKind } from './club-weeks.ts';
import type { GroupCode } from './levels.ts';

export type StationDuty = 'ASSESSOR' | 'ZONE_A' | 'ZONE_B';

/** What one adult seat does in a session. */
export interface TeacherRole {
  teacher_id: string | null;
  core_group: GroupCode;
  station_duty: StationDuty;
}

/** Profiles stay on their device: the other devices know the adult by the name. */
export interface NamedAdult {
  teacher_id: string;
  name: string;
}

/** One child's mark; it carries its own stamps because devices merge marks child by child. */
export interface AttendanceRecord {
  student_id: string;
  status: AttendanceStatus;
  needs_catchup_card: boolean;
  updated_at: string;
  updated_by_device: string;
  home_practised?: true;
  returnee?: boolean;
  read_to_three?: true;
  /** When each was last changed, once an adult has answered: the stamps say only when any was. */
  changed_at?: {
    status?: string;
    home_practised?: string;
    returnee?: string;
  };
}

/** The children one seat assesses in one half of the first week's baseline. */
export interface BaselineWave {
  wave: 1 | 2;
  seat: Seat;
  student_ids: string[];
}

export interface BlockDoneMark {
  at: string;
  by: Seat | null;
  undone_at?: string;
}

export interface BuddyGroup {
  buddy_id: string;
  reader_ids: string[];
  book: 'B1' | 'B2';
}

export interface BuddyPlan {
  groups: BuddyGroup[];
  with_a3: string[];
  edited?: boolean;
  saved_at?: string;
}

export interface BuddyTrial {
  rating: 'MOSTLY' | 'HALF' | 'FEW';
  at: string;
  seat: Seat | null;
}

export interface BuddyReview {
  decision: 'KEEP' | 'STOP';
  at: string;
  seat: Seat | null;
}

export interface PromotionDecision {
  student_id: string;
  decision: 'APPROVED' | 'REJECTED' | 'REASSESS';
  kind: 'ELIGIBLE' | 'WATCH';
  /** The child's latest result, which this answers. */
  assessment_id: string | null;
  /** From older versions, where the latest result was of another week than the review. */
  latest_result_id?: string;
  decided_at: string;
  reason?: string;
  from_group?: GroupCode;
  to_group?: GroupCode;
}

/** What the session review keeps in its session. */
export interface HuddleSummary {
  /** Missing in summaries from older devices. */
  promotion_decisions?: PromotionDecision[];
  promoted_student_ids: string[];
  top_accent_tags: AccentTag[];
  top_error_tags: DecodingTag[];
  new_rote_memorizer_ids: string[];
  parity_check_passed: boolean;
  next_week_focus?: string[];
  next_week_focus_at?: string;
}

/** One club day of one club (table `classSessions`). */
export interface ClassSession {
  class_session_id: string;
  cohort_id: string;
  week_number: number;
  session_date: string;
  day_kind: DayKind;
  mode: WeekKind;
  grouping_layout: string;
  teacher_roles: Record<Seat, TeacherRole>;
  /** Whom the seats and the plan name. Missing in sessions from older versions. */
  adult_names?: NamedAdult[];
  ssp_target_phonemes: readonly string[];
  is_spiral_review_week: boolean;
  ssp_targets_by_team: Readonly<Partial<Record<PhonicsTeam, readonly string[]>>>;
  ssp_review_by_team: Readonly<Partial<Record<PhonicsTeam, boolean>>>;
  scheduled_assessment_queue: string[];
  spotlight_contrast_tags: string[];
  attendance_records: AttendanceRecord[];
  created_at: string;
  updated_at: string;
  updated_by_device: string;
  /**
   * When the day's name, its adults or whether it is for assessments last changed. Each of these times decides between
   * two devices for its part alone: a tick on an older copy can't undo a newer plan or name.
   */
  day_at?: string;
  /** When the plan or the run last changed. Lessons that were filled in by themselves move it by the smallest step. */
  plan_at?: string;
  /** When an adult last changed the plan. */
  planned_at?: string;
  /** When the queue or the baseline lists last changed. */
  queue_at?: string;
  session_name?: string;
  ended_at?: string;
  ended_by?: string;
  huddle_summary?: HuddleSummary;
  club_plan?: LessonPlan;
  timeline_run?: TimelineRun;
  blocks_done?: Record<string, BlockDoneMark>;
  buddy_plan?: BuddyPlan;
  buddy_trial?: BuddyTrial;
  buddy_review?: BuddyReview;
  baseline_waves?: BaselineWave[];
  assessment_day?: true;
}
