import type { Cohort } from '../../model/club-config.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import type { Track } from '../../model/tracks.ts';
import type { Misread } from './misreads.ts';
import type { SkillCheckSubtests } from './part-results.ts';
import type { PartWork } from './part-work.ts';
import { resolvePlannedSubtests } from './planned-parts.ts';
import type { SkillCheckComputed } from './skill-check-outcome.ts';
import type {
  SkillCheckFormId,
  SkillCheckPart,
  SkillCheckPurpose,
  Subtest,
} from './skill-enums.ts';
import { MOVE_UP_PASS_PCT } from './skill-thresholds.ts';

/** A short check of one child's reading skills, item by item, as it is stored. */
export interface SkillCheck {
  id: string;
  cohort_id: string;
  student_id: string;
  /** The class session of the note that asked for the check. */
  session_id?: string;
  week_number: number;
  assessed_on: string;
  assessor_teacher_id: string;
  /** Only this device goes on with an unfinished check. */
  device_id: string;
  form_id: SkillCheckFormId;
  purpose: SkillCheckPurpose;
  trigger_observation_id?: string;
  planned_subtests: Subtest[];
  status: 'IN_PROGRESS' | 'COMPLETED' | 'ABANDONED';
  subtests: SkillCheckSubtests;
  /** Null until the check is completed. */
  computed: SkillCheckComputed | null;
  /** Only while the check is in progress. */
  run?: SkillCheckRun;
  /** Of a completed check, the child's track when it began. Older ones don't say. */
  track?: Track;
  misreads?: Misread[];
  updated_at: string;
  updated_by_device: string;
}

export interface SkillCheckRun {
  /** The child's track when the check began. */
  track: Track;
  /** The open part. */
  current: SkillCheckPart | null;
  /** Every part that was opened and isn't finished. */
  works: Partial<Record<SkillCheckPart, PartWork>>;
  /** The day on which the check was begun, when it went on on a later one. */
  open_since?: string;
}

export type NewSkillCheck = Pick<
  SkillCheck,
  | 'id'
  | 'cohort_id'
  | 'student_id'
  | 'session_id'
  | 'week_number'
  | 'assessed_on'
  | 'assessor_teacher_id'
  | 'device_id'
  | 'form_id'
  | 'purpose'
  | 'trigger_observation_id'
> & {
  /** What was asked for; may be empty. */
  planned_subtests: readonly Subtest[];
  track: Track;
  at: string;
};

export function newSkillCheck({ track, at, ...fields }: NewSkillCheck): SkillCheck {
  return {
    ...fields,
    planned_subtests: resolvePlannedSubtests(track, fields.purpose, fields.planned_subtests),
    status: 'IN_PROGRESS',
    subtests: {},
    computed: null,
    run: { track, current: null, works: {} },
    updated_at: at,
    updated_by_device: fields.device_id,
  };
}

/**
 * An open check in which a child reads on another day counts for that day: under its old one it would
 * say nothing about a placement made meanwhile.
 */
export function resumeCheckOnDay(
  check: SkillCheck,
  today: string,
  { start_date }: Pick<Cohort, 'start_date'>,
): SkillCheck {
  const { run, assessed_on } = check;
  if (!run || assessed_on === today) return check;
  return {
    ...check,
    assessed_on: today,
    week_number: weekNumberOf(today, start_date),
    run: { ...run, open_since: run.open_since ?? assessed_on },
  };
}

/** The earlier day since which a check has been open; null for one of today. */
export function checkOpenSince({ run, assessed_on }: SkillCheck, today: string): string | null {
  const begun = run && (run.open_since ?? assessed_on);
  return begun && begun !== today ? begun : null;
}

/** A child who passes the check before a move-up needs no next step. */
export function needsNextStepPlan({ purpose, subtests }: SkillCheck): boolean {
  return (
    purpose !== 'MOVE_UP_CHECK' || (subtests.subtest3_blend?.nonword_pct ?? 0) < MOVE_UP_PASS_PCT
  );
}

/** Before that there is nothing worth keeping. */
export function hasSkillCheckBegun({ subtests, run }: SkillCheck): boolean {
  return (
    Object.keys(subtests).length > 0 || Object.values(run?.works ?? {}).some(work => work.begun)
  );
}

/** The child sits beside the adult and sees the screen, also while the first part waits for its start. */
export function isChildReading(check: SkillCheck): boolean {
  return check.status === 'IN_PROGRESS';
}
