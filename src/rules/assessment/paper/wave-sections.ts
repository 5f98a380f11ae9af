import type { TimedPartKind } from '../big/timed-parts.ts';
import { WAVE_CARD_KIND_LABELS, WAVE_TASK_NUMBERS } from '../big/wave-cards.ts';
import type { WaveRunState } from '../big/wave-state.ts';
import type { PlacementSubtask } from '../marks/marks.ts';
import { subtaskOfState } from '../placement/placement-run.ts';

/** The sections of a big-assessment record sheet. */
export type WaveSectionKey = keyof typeof WAVE_TASK_NUMBERS;

/** What a run waits for: a part of the placement that opens it, or one of the later phases. */
export type WaveSection =
  | { phase: 'GATE'; part: PlacementSubtask }
  | { phase: 'COMPREHENSION' | TimedPartKind | 'WRAP_UP' };

const LABELS: Readonly<Record<WaveSectionKey, string>> = {
  ...WAVE_CARD_KIND_LABELS,
  QUESTIONS: 'Questions',
  AFTER: 'After the child leaves',
};

const KEY_OF_GATE_PART = {
  PARAGRAPH: 'PARAGRAPH',
  STORY: 'PASSAGE',
  REAL_WORD: 'WORDS',
  NONWORD: 'NONWORDS',
  LETTER: 'LETTERS',
} as const satisfies Record<PlacementSubtask, WaveSectionKey>;

const KEY_OF_PHASE = {
  COMPREHENSION: 'QUESTIONS',
  LETTER: 'LETTER_GRID',
  NONWORD: 'NONWORD_GRID',
  ORF: 'PASSAGE',
  WRAP_UP: 'AFTER',
} as const satisfies Record<Exclude<WaveSection['phase'], 'GATE'>, WaveSectionKey>;

/** None before the sheet's first section and after its last. */
export function waveSectionOf({ phase, gate }: WaveRunState): WaveSection | null {
  switch (phase) {
    case 'GATE': {
      const part = subtaskOfState(gate.state);
      return part ? { phase, part } : null;
    }
    case 'COMPREHENSION':
    case 'LETTER':
    case 'NONWORD':
    case 'ORF':
    case 'WRAP_UP':
      return { phase };
    default:
      return null;
  }
}

export function waveSectionKey(section: WaveSection): WaveSectionKey {
  return section.phase === 'GATE' ? KEY_OF_GATE_PART[section.part] : KEY_OF_PHASE[section.phase];
}

export function waveSectionLabel(key: WaveSectionKey): string {
  return LABELS[key];
}

/** `7 Letter-sound grid`, as the sheet heads it. */
export function waveSectionTitle(key: WaveSectionKey): string {
  return `${WAVE_TASK_NUMBERS[key]} ${LABELS[key]}`;
}
