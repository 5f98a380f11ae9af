import type { Stamps } from '../../base/stamps.ts';

/** One filled form of the partner's reading clinic (table `vrnhForms`). */
export interface VrnhFormRecord extends Stamps {
  vrnh_form_id: string;
  cohort_id: string;
  student_id: string;
  form_type: 'INITIAL' | 'PROGRESS' | 'FINAL';
  assessed_on: string;
  assessor_name: string;
  source_assessment_id: string | null;
  /** By item number, 1 to 24. */
  answers: Readonly<Record<number, string>>;
  /** By section number, 1 to 7. */
  observations: Readonly<Record<number, string>>;
  status: 'DRAFT' | 'FINAL';
  prefill: Readonly<Record<number, { value: string; basis: string }>>;
  created_at: string;
  revisions?: readonly { revised_at: string; revised_by: string; reason: string }[];
}
