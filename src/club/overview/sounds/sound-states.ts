import {
  SOUND_CELL_TEXT,
  type SoundCellState,
} from '../../../rules/assessment/sounds/sound-matrix.ts';

/** The states of a child with a sound as the panels list them, the most pressing first. */
export const LISTED_STATES = [
  { state: 'NEEDS_WORK', label: SOUND_CELL_TEXT.NEEDS_WORK, count: 'needsWork' },
  { state: 'SEEN_ONCE', label: SOUND_CELL_TEXT.SEEN_ONCE, count: 'seenOnce' },
  { state: 'SECURE', label: SOUND_CELL_TEXT.SECURE, count: 'secure' },
  { state: 'NONE', label: 'Not checked', count: 'notChecked' },
] as const satisfies readonly { state: SoundCellState; label: string; count: string }[];
