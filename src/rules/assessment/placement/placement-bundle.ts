import type {
  AccentTag,
  DecodingTag,
  PlacementFormId,
  WaveFormId,
} from '../../model/club-constants.ts';
import type { ScoringRules } from './scoring-rules.ts';
import type { IgboTagDictionary } from './tag-dictionary.ts';

export interface PlacementBundle {
  bundle_id: string;
  version: string;
  locale_context: string;
  unicode_normalization: 'NFC';
  assent_script: AssentScript;
  scoring_rules: ScoringRules;
  igbo_tag_dictionary: IgboTagDictionary;
  forms: PlacementForm[];
}

export interface AssentScript {
  igbo_greeting: string;
  /** The same for adults and children who speak no Igbo. */
  en_greeting: string;
  prompt_summary: string;
}

/** A placement form, or the gate of a big-assessment form in the same shape. */
export type AssessmentFormId = PlacementFormId | WaveFormId;

export interface PlacementForm {
  form_id: AssessmentFormId;
  label: string;
  paragraph: PlacementParagraph;
  story_orf: PlacementStory;
  real_words: RealWordItem[];
  nonwords: { practice_item: string; items: NonwordItem[] };
  letter_sounds: LetterSoundItem[];
}

/** One token per word, with the punctuation that follows it. */
export interface Passage {
  tokens: string[];
  total_words: number;
  /** Index of the last word of each printed line. */
  line_breaks: number[];
  igbo_watch_indices: WatchIndex[];
}

export interface WatchIndex {
  index: number;
  tag_hint: AccentTag | DecodingTag;
  note: string;
}

export interface PlacementParagraph extends Passage {
  early_stop_sentence_end_index: number;
}

export interface PlacementStory extends Passage {
  time_limit_sec: number;
  comprehension_questions: ComprehensionQuestion[];
}

export interface ComprehensionQuestion {
  q_id: string;
  type: 'LITERAL' | 'INFERENTIAL';
  /** The child must have read up to this word to be asked. */
  unlock_after_word_index: number;
  en_prompt: string;
  ig_support_prompt: string;
  expected_concepts: string[];
}

export interface RealWordItem {
  word: string;
  structure: string;
  target_check: string;
}

export interface NonwordItem {
  word: string;
  phonemes: string[];
}

export interface LetterSoundItem {
  grapheme: string;
  display_alt: string;
  target_ipa: string;
  igbo_trap_type: string;
}
