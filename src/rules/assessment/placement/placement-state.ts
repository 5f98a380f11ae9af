import type { LearnerFlag, PlacementLevel, PlacementStep } from '../../model/club-constants.ts';
import type { ItemMark, PlacementSubtask } from '../marks/marks.ts';
import type { ComprehensionResponse, ComprehensionScore } from '../marks/scoring.ts';
import type { AssessmentFormId, ComprehensionQuestion, PlacementForm } from './placement-bundle.ts';
import type { ScoringRules } from './scoring-rules.ts';

export interface PlacementRunState {
  form_id: AssessmentFormId;
  state: PlacementStep;
  /** Every state entered, in order. */
  path: PlacementStep[];
  status: 'IN_PROGRESS' | 'COMPLETED' | 'ABORTED_NO_ASSENT';
  verbal_assent_granted: boolean;
  state_started_at: string;
  section_timestamps: SectionTimestamps;
  subtasks: RunSubtasks;
  assigned_level: PlacementLevel | null;
  flags: LearnerFlag[];
  work: RunWork;
}

export type SectionTimestamps = Partial<Record<PlacementStep, { start: string; end: string }>>;

/** What the adult has noted in the current part; emptied when the next part begins. */
export interface RunWork {
  marks: ItemMark[];
  letter_name_prompts: number;
  story_started_at: string | null;
  story_elapsed_seconds: number | null;
  /** Index of the last word the child read. */
  story_bracket: number | null;
  responses: ComprehensionResponse[];
}

/** The result of each part that is finished. */
export interface RunSubtasks {
  paragraph?: ParagraphResult;
  story_orf?: StoryResult;
  comprehension?: ComprehensionResult;
  real_words?: RealWordsResult;
  nonwords?: NonwordsResult;
  letter_sounds?: LetterSoundsResult;
}

export interface ParagraphResult {
  attempted: true;
  true_errors: number;
  fluent_sentence_reading: boolean;
  halting: boolean;
  early_stop_triggered: boolean;
  marks: ItemMark[];
}

export interface StoryResult {
  attempted: true;
  elapsed_seconds: number;
  last_word_read_index: number;
  correct_words: number;
  true_errors: number;
  cwpm: number;
  fluent: boolean;
  marks: ItemMark[];
}

export interface ComprehensionResult extends ComprehensionScore {
  responses: ComprehensionResponse[];
}

export interface RealWordsResult {
  correct_count: number;
  early_stop_triggered: boolean;
  marks: ItemMark[];
}

export interface NonwordsResult {
  correct_count: number;
  marks: ItemMark[];
}

export interface LetterSoundsResult {
  correct_count: number;
  letter_name_prompt_used: boolean;
  early_stop_triggered: boolean;
  marks: ItemMark[];
}

/** The part being read, with its items and the counts of its marks so far. */
export interface OpenPart {
  run: PlacementRunState;
  form: PlacementForm;
  rules: ScoringRules;
  subtask: PlacementSubtask;
  items: string[];
  errors: number;
  correct: number;
  /** The questions that the child read far enough for. */
  questions: ComprehensionQuestion[];
}
