import type { Stamps } from '../../base/stamps.ts';

/** The time points: when a child is added, and about three and six months later. */
export const VRNH_FORM_TYPES = ['INITIAL', 'PROGRESS', 'FINAL'] as const;
export type VrnhFormType = (typeof VRNH_FORM_TYPES)[number];

export interface VrnhSuggestion {
  /** The text of one of the item's options. */
  value: string;
  /** What it rests on, in a few words. */
  basis: string;
}

/** One change of a finished form. */
export interface VrnhRevision {
  revised_at: string;
  /** The teacher's name. */
  revised_by: string;
  reason: string;
}

/** One filled form of the partner's reading clinic (table `vrnhForms`). */
export interface VrnhFormRecord extends Stamps {
  vrnh_form_id: string;
  cohort_id: string;
  student_id: string;
  form_type: VrnhFormType;
  assessed_on: string;
  assessor_name: string;
  /** Where the suggestions came from; null for a form filled by hand. */
  source_assessment_id: string | null;
  /** By item number, 1 to 24. Items 3, 4 and 5 mirror the date, the assessor and the type. */
  answers: Readonly<Record<number, string>>;
  /** What was copied from the child's profile; a draft follows it where this still is the answer. */
  profile_answers?: Readonly<Record<number, string>>;
  /** By section number, 1 to 7; none is blank. */
  observations: Readonly<Record<number, string>>;
  status: 'DRAFT' | 'FINAL';
  /** Fixed when the form was made. A suggestion is no answer until the assessor takes it. */
  prefill: Readonly<Record<number, VrnhSuggestion>>;
  created_at: string;
  /** Oldest first. */
  revisions?: readonly VrnhRevision[];
}
