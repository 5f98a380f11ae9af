import type { RecordedLookup } from '../../rules/planning/curriculum/lesson-recordings.ts';
import { RECORDABLE_PHONEMES, RECORDED_WORDS } from './shipped-clips.ts';

/** The clips that ship with the application. */
export const RECORDED_CLIPS: RecordedLookup = {
  sound: id => RECORDABLE_PHONEMES.has(id),
  word: word => RECORDED_WORDS.has(word),
};
