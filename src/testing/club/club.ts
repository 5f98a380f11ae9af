/*
 * Makes the basic records of a club for tests: defaults first, then the caller's fields, so a
 * given field wins. The child, the class and the session name `club-1`, the default id of the
 * club, so they fit together as they are. `marks` makes the attendance list of a session.
 * `aReview` and `anApprovedMove` return just the part of a session that holds the review, to be
 * spread into the fields of `aSession`.
 */
import type {
  AttendanceRecord,
  ClassSession,
  PromotionDecision,
} from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { CONFIG_DEFAULTS } from '../../rules/model/club-constants.ts';
import type { GroupCode } from '../../rules/model/levels.ts';
import type { Student } from '../../rules/model/student.ts';
import type { Team } from '../../rules/model/team.ts';

const CREATED = '2026-01-05T08:00:00.000Z';
/**
 * Spread before the caller's fields in each record, so that a test can still set its own times.
 */
const STAMPS = { created_at: CREATED, updated_at: CREATED, updated_by_device: 'device-1' };

/** A club whose week 1 starts on Monday 5 January 2026. */
export function aClub(fields: Partial<Cohort> = {}): Cohort {
  // The spread of the defaults is shallow, so `group_size_ref` gets a copy of its own: otherwise a
  // test that changes it in one club would change it in `CONFIG_DEFAULTS` too. A `config` among
  // the fields replaces the whole config and isn't merged.
  return {
    cohort_id: 'club-1',
    name: 'Saturday readers',
    start_date: '2026-01-05',
    config: { ...CONFIG_DEFAULTS, group_size_ref: { ...CONFIG_DEFAULTS.group_size_ref } },
    transfer_secret: '23456789',
    ...STAMPS,
    ...fields,
  };
}

/** An active child with consent that has not been placed yet. */
export function aChild(fields: Partial<Student> = {}): Student {
  return {
    student_id: 'child-1',
    cohort_id: 'club-1',
    learner_code: 'ZLM-001',
    display_name: 'Ada',
    age_years: 8,
    guardian_consent_verified: true,
    guardian_consent_ref: 'F-12 · 2026-01-05',
    active: true,
    enrollment_status: 'ACTIVE',
    entry_cohort: '2026-Q1',
    current_level: 'UNASSESSED',
    current_group: null,
    group_assigned_at: null,
    active_flags: [],
    is_table_captain: false,
    last_form_used: null,
    last_assessed_at: null,
    consecutive_absences: 0,
    ...STAMPS,
    sync_status: 'LOCAL_ONLY',
    ...fields,
  };
}

/**
 * A class at level B1 that has no children yet: `aChild` sets no `team_id`, so a test that wants a
 * child in it must give the child this one.
 */
export function aClass(fields: Partial<Team> = {}): Team {
  return {
    team_id: 'class-1',
    cohort_id: 'club-1',
    name: 'Sunrise',
    level: 'B1',
    logo: { icon: 'sun', color: 'GREEN' },
    ...STAMPS,
    ...fields,
  };
}

/** An ordinary Saturday in week 2 with nobody checked in. */
export function aSession(fields: Partial<ClassSession> = {}): ClassSession {
  // 17 January is 12 days after the club's start on 5 January, so it falls in days 7 to 13, which
  // are week 2. The date and the week number are separate fields: a test that changes one has to
  // change the other.
  return {
    class_session_id: 'session-1',
    cohort_id: 'club-1',
    week_number: 2,
    session_date: '2026-01-17',
    day_kind: 'SAT',
    mode: 'ROUTINE',
    grouping_layout: 'SPLIT_BASE_4_TRACKS',
    teacher_roles: {
      T1: { teacher_id: null, core_group: 'UGO_A1', station_duty: 'ZONE_A' },
      T2: { teacher_id: null, core_group: 'UGO_A2', station_duty: 'ZONE_B' },
      T3: { teacher_id: null, core_group: 'ODUM_B', station_duty: 'ASSESSOR' },
    },
    ssp_target_phonemes: [],
    is_spiral_review_week: false,
    ssp_targets_by_team: {},
    ssp_review_by_team: {},
    scheduled_assessment_queue: [],
    spotlight_contrast_tags: [],
    attendance_records: [],
    ...STAMPS,
    ...fields,
  };
}

/** Marks as one word for each child: `marks({ ada: 'P', obi: 'A' })`. */
export function marks(
  statuses: Record<string, 'P' | 'A'>,
  session_date?: string,
): AttendanceRecord[] {
  // With a date, the marks are stamped at 09:00 on that day; without one, they carry the time at
  // which the other records were created. No statuses give an empty list.
  return Object.entries(statuses).map(([student_id, status]) => ({
    student_id,
    status,
    needs_catchup_card: false,
    updated_at: session_date ? `${session_date}T09:00:00.000Z` : CREATED,
    updated_by_device: 'device-1',
  }));
}

/** What a session keeps of a review with these decisions on moves up: refusals, unless told otherwise. */
export function aReview(
  ...decisions: readonly Partial<PromotionDecision>[]
): Pick<ClassSession, 'huddle_summary'> {
  // The default id is the same for each decision, so a review of several children must name each
  // `student_id`.
  const promotion_decisions = decisions.map(
    (fields): PromotionDecision => ({
      student_id: 'child-1',
      decision: 'REJECTED',
      kind: 'WATCH',
      assessment_id: 'placement-1',
      decided_at: '2026-01-17T12:00:00.000Z',
      ...fields,
    }),
  );
  // Taken from the finished decisions, so the two lists can't disagree: an approval for `ada` and
  // a default for `obi` give two decisions, but only `ada` as promoted.
  const approved = promotion_decisions.filter(({ decision }) => decision === 'APPROVED');
  return {
    huddle_summary: {
      promotion_decisions,
      promoted_student_ids: approved.map(({ student_id }) => student_id),
      top_accent_tags: [],
      top_error_tags: [],
      new_rote_memorizer_ids: [],
      parity_check_passed: true,
    },
  };
}

/** A review in which one child was moved up. */
export function anApprovedMove(
  student_id: string,
  to_group: GroupCode,
  decided_at: string,
  from_group?: GroupCode,
): Pick<ClassSession, 'huddle_summary'> {
  // Without a `from_group`, the key stays out of the decision altogether instead of being there as
  // undefined.
  const from = from_group && { from_group };
  // The null is needed: left out, `assessment_id` would fall back to the `placement-1` of
  // `aReview`.
  const move = { student_id, ...from, to_group, decided_at, assessment_id: null } as const;
  return aReview({ ...move, decision: 'APPROVED', kind: 'ELIGIBLE' });
}
