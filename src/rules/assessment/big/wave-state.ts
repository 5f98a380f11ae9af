import type { L1Flag, ReadingLevel, Wave, WaveFormId } from '../../model/club-constants.ts';
import type { ComprehensionResponse, ResponseLang } from '../marks/scoring.ts';
import type { PlacementBundle } from '../placement/placement-bundle.ts';
import type { PlacementRunState } from '../placement/placement-state.ts';
import type { TimedResult, TimedWork } from './timed-results.ts';
import type { WaveForm } from './wave-bundle.ts';

/** What a run reads from: the gate as a placement bundle with one form, and the big form. */
export interface WaveRunContent {
  gate: PlacementBundle;
  form: WaveForm;
}

export type WavePhase =
  | 'ASSENT'
  | 'INTRO'
  | 'GATE'
  | 'COMPREHENSION'
  | 'LETTER'
  | 'NONWORD'
  | 'ORF'
  | 'WRAP_UP'
  | 'DONE'
  | 'ABORTED_NO_ASSENT';

export interface WaveRunState {
  wave: Wave;
  form_id: WaveFormId;
  phase: WavePhase;
  gate: PlacementRunState;
  letter: TimedResult | null;
  nonword: TimedResult | null;
  orf: TimedResult | null;
  /** The adult asked for the passage although the gate's level skips it. */
  orf_unlocked: boolean;
  comprehension: WaveComprehension | null;
  letter_name_prompts: number;
  /** The work of the open timed part. */
  timed: TimedWork;
  /** The answers of the open questions. */
  responses: ComprehensionResponse[];
  l1_flags: L1Flag[];
  /** The adult has been through the habits: an empty list then means that none was heard. */
  l1_flags_noted?: true;
  note: string;
}

export interface WaveComprehension {
  asked: number;
  correct: number;
  /** Every question of the passage, asked or not. */
  items: WaveAnswer[];
}

export interface WaveAnswer {
  q_id: string;
  asked: boolean;
  is_correct: boolean | null;
  response_lang: ResponseLang | null;
}

/** The result that a finished big assessment keeps. */
export interface WaveResult {
  wave: Wave;
  form_id: WaveFormId;
  letter: TimedResult;
  nonword: TimedResult;
  orf: TimedResult;
  comprehension: WaveComprehension;
  rti_profile: ReadingLevel;
  l1_flags: L1Flag[];
  note: string;
}
