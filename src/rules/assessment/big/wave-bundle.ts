/*
 * Describes the content of a big assessment: a bundle holds forms, and a form holds the gate, two
 * timed grids and the timed passage. `waveFormOf` picks a form by its id, and `gateFormOf`
 * reshapes it so that the placement code can run the gate. Both hand on nested objects of the
 * bundle rather than copies, so changing those would change the bundle.
 */
import type { WaveFormId } from '../../model/club-constants.ts';
import type {
  ComprehensionQuestion,
  LetterSoundItem,
  NonwordItem,
  Passage,
  PlacementForm,
  PlacementParagraph,
  RealWordItem,
} from '../placement/placement-bundle.ts';

export interface WaveBundle {
  bundle_id: string;
  version: string;
  locale_context: string;
  unicode_normalization: 'NFC';
  generated_by: string;
  intro_script: {
    ig_greeting: string;
    en_greeting: string;
    en_body: string;
    ig_ready_check: string;
    en_ready_check: string;
  };
  praise_script: { ig: string; en: string };
  forms: WaveForm[];
}

export interface WaveForm {
  form_id: WaveFormId;
  label: string;
  /** Screens present the texts as drafts. */
  needs_review: boolean;
  gate: WaveGate;
  letter_grid: TimedGrid;
  nonword_grid: TimedGrid;
  orf: TimedPassage;
}

/** The short placement that opens every big assessment. */
export interface WaveGate {
  paragraph: PlacementParagraph;
  real_words: RealWordItem[];
  nonwords: { practice_item: string; items: NonwordItem[] };
  letter_sounds: LetterSoundItem[];
}

export interface TimedGrid {
  time_limit_sec: number;
  row_length: number;
  items: string[];
}

export interface TimedPassage extends Passage {
  title: string;
  time_limit_sec: number;
  first_line_words: number;
  /**
   * Answers are matched by `q_id`, so it must be unique here; the recorded items keep this order.
   */
  comprehension_questions: WaveQuestion[];
}

export interface WaveQuestion extends ComprehensionQuestion {
  /** From 0. */
  answer_sentence_index: number;
}

export function waveFormOf(bundle: WaveBundle, form_id: string): WaveForm {
  // An unknown id throws, so callers need no check for a missing form.
  const form = bundle.forms.find(candidate => candidate.form_id === form_id);
  if (!form) throw new Error(`wave form ${form_id} is not in bundle ${bundle.bundle_id}`);
  return form;
}

/** The gate as a placement form. Its story is the timed passage, so that nobody reads it twice. */
export function gateFormOf({ form_id, label, gate, orf }: WaveForm): PlacementForm {
  return { form_id, label, ...gate, story_orf: orf };
}
