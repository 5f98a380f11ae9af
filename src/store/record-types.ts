import type { ColourBand } from '../rules/model/club-constants.ts';

/** The stamps of every club record: when it last changed, and on which device. */
export interface Stamps {
  updated_at: string;
  updated_by_device: string;
}

/** One title of paper book that the club lends to children. */
export interface BankBook extends Stamps {
  book_id: string;
  cohort_id: string;
  title: string;
  level_color: ColourBand;
  copies: number;
  /** The story pack that the book was printed from; null for a book added by hand. */
  story_id: string | null;
  /** Kept for its loans, no longer lent. */
  retired: boolean;
  created_at: string;
}

/** A practice link or code given to a child's family. */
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

/** What a family reported of one week's practice. */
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

/** One filled form of the partner's reading clinic. */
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
