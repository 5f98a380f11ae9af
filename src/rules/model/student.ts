import type { Stamps } from '../../base/stamps.ts';
import type {
  EnrollmentStatus,
  LearnerFlag,
  PlacementFormId,
  PlacementLevel,
  Wave,
  WaveFormId,
} from './club-constants.ts';
import { withEnrollment } from './enrollment.ts';
import type { GroupCode } from './levels.ts';

export type ChildLevel = 'UNASSESSED' | PlacementLevel;

export const IGBO_DIALECTS = ['STANDARD_IGBO', 'ONITSHA', 'OWERRI', 'EZEAGU', 'OTHER'] as const;
export type IgboDialect = (typeof IGBO_DIALECTS)[number];

/** A finished big assessment, for devices that don't hold its record. */
export interface KnownWave {
  /** When the child was read with: on the day of a paper sheet, not when that was typed in. */
  at: string;
  week_number: number;
  wave: { wave: Wave; form_id: WaveFormId };
}

/** A child of the club (table `students`). */
export interface Student {
  student_id: string;
  cohort_id: string;
  learner_code: string;
  /** When the code was last changed; it merges by this time, and not with the rest of the child. */
  learner_code_at?: string;
  display_name: string;
  age_years: number;
  guardian_consent_verified: boolean;
  guardian_consent_ref: string;
  active: boolean;
  enrollment_status?: EnrollmentStatus;
  entry_cohort?: string;
  current_level: ChildLevel;
  current_group: GroupCode | null;
  group_assigned_at: string | null;
  active_flags: LearnerFlag[];
  is_table_captain: boolean;
  last_form_used: PlacementFormId | null;
  last_assessed_at: string | null;
  /** The day on the latest result's sheet, if it was typed in later: it goes with that `last_assessed_at` only. */
  last_sheet?: { at: string; assessed_on: string };
  consecutive_absences: number;
  created_at: string;
  updated_at: string;
  updated_by_device: string;
  sync_status: 'LOCAL_ONLY';
  igbo_dialect_note?: IgboDialect;
  team_id?: string | null;
  mentor_since?: string;
  follow_up_contacted_on?: string;
  mastery_watch?: { jolly_group: number; set_at: string };
  wave_form_sequence?: WaveFormId[];
  /** The latest big assessment: a children's list brings no results. */
  latest_wave?: KnownWave;
  /** The time of the latest finished skill check, for the same reason. */
  skill_checked_at?: string;
  /** The cards that the child read in it: next time it gets others. */
  skill_checked_form?: string;
  last_edits?: LastEdits;
}

/**
 * When adults last changed what in a child. `active` is the whole status, `current_group` the level with its class;
 * `watch` says whether the child is sent to the lead teacher; `earlier` holds for what isn't named. `roll` is the
 * latest of the first three, for versions of the application that know no more of them.
 */
export interface LastEdits {
  readonly earlier: Stamps;
  readonly display_name?: Stamps;
  readonly active?: Stamps;
  readonly current_group?: Stamps;
  readonly roll?: Stamps;
  readonly watch?: Stamps;
  readonly age_years?: Stamps;
  readonly igbo_dialect_note?: Stamps;
  readonly mentor_since?: Stamps;
  readonly follow_up_contacted_on?: Stamps;
  readonly others?: Stamps;
}

export const DIALECT_LABELS: Readonly<Record<IgboDialect, string>> = {
  STANDARD_IGBO: 'Standard Igbo',
  ONITSHA: 'Onitsha',
  OWERRI: 'Owerri',
  EZEAGU: 'Ezeagu',
  OTHER: 'Other',
};

export const LEVEL_LABELS: Readonly<Record<ChildLevel, string>> = {
  UNASSESSED: 'Not assessed',
  L0: 'L0 · Pre-letters',
  L1: 'L1 · Letters',
  L2: 'L2 · Words',
  L3: 'L3 · Paragraph',
  L4: 'L4 · Story',
};

export const PERSONA_LABELS = {
  P1_PHONEME_GAP: 'P1 · Phoneme gap',
  P2_ROTE_MEMORIZER: 'P2 · Rote memorizer',
  P3_SYLLABLE_TRANSFER: 'P3 · Igbo syllable transfer',
  P4_DECODE_NO_COMP: 'P4 · Decodes, low comprehension',
  P5_COMP_L2_OUTPUT_GAP: 'P5 · Understands, answers in Igbo',
  P0_ON_TRACK: 'P0 · On track',
} as const;

/** The very same record comes back when nothing changes; the caller then writes nothing. */
export function setActive(child: Student, active: boolean): Student {
  return withEnrollment(child, active ? 'ACTIVE' : 'PAUSED');
}

export function setFlag(child: Student, flag: LearnerFlag, on: boolean): Student {
  const others = child.active_flags.filter(held => held !== flag);
  return { ...child, active_flags: on ? [...others, flag] : others };
}

export function setTableCaptain(child: Student, isCaptain: boolean): Student {
  return { ...child, is_table_captain: isCaptain };
}
