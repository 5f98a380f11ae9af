/*
 * Builds a completed placement record for tests from fixed ids, with the caller's overrides on
 * top. The result and the tag counts are merged key by key into their defaults, while other fields
 * replace whole values at the end.
 */
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import type { PlacementResult } from '../../rules/assessment/placement/placement-result.ts';
import { ERROR_TAGS, type ErrorTag } from '../../rules/model/club-constants.ts';

/**
 * Starts each tag at 0, so that a caller names just the tags it needs.
 */
const NO_TAGS = Object.fromEntries(ERROR_TAGS.map(tag => [tag, 0])) as Record<ErrorTag, number>;

/** A finished placement at level L1 on the Saturday of week 2. */
export function aPlacement(
  fields: Partial<Omit<Assessment, 'computed_result' | 'tag_counts'>> & {
    /**
     * `null` gives a record without a computed result; leaving it out gives the L1 defaults.
     */
    result?: Partial<PlacementResult> | null;
    tags?: Partial<Record<ErrorTag, number>>;
  } = {},
): Assessment {
  const { result, tags, ...record } = fields;
  // The times follow this date: 2026-02-07 gives an `entered_at` of 2026-02-07T10:00:00.000Z.
  // `week_number` stays 2 unless it is given too.
  const assessed_on = record.assessed_on ?? '2026-01-17';
  return {
    assessment_id: 'placement-1',
    cohort_id: 'club-1',
    device_id: 'device-1',
    class_session_id: 'session-1',
    student_id: 'child-1',
    assessor_teacher_id: 'teacher-1',
    assessor_seat: 'T3',
    form_id: 'FORM_A',
    is_irr_practice: false,
    verbal_assent_granted: true,
    source: 'APP',
    assessed_on,
    week_number: 2,
    entered_at: `${assessed_on}T10:00:00.000Z`,
    status: 'COMPLETED',
    path: ['S0', 'S1', 'S3A', 'S4', 'S5'],
    started_at: `${assessed_on}T10:00:00.000Z`,
    completed_at: `${assessed_on}T10:05:00.000Z`,
    duration_sec: 300,
    section_timestamps: {},
    subtasks: {},
    tag_counts: { ...NO_TAGS, ...tags },
    has_marks: true,
    computed_result:
      result === null
        ? null
        : {
            assigned_level: 'L1',
            recommended_group: 'UGO_A1',
            diagnostic_persona: 'P0_ON_TRACK',
            diagnostic_flags: [],
            promotion_eligible: false,
            ...result,
          },
    sync_status: 'LOCAL_ONLY',
    updated_at: `${assessed_on}T10:05:00.000Z`,
    updated_by_device: 'device-1',
    ...record,
  };
}
