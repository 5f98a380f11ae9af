/*
 * Builds the cards that a child reads from in a big assessment and tells the adult which one to
 * hold up. Gate cards, the passage among them, come from the placement code by way of
 * `gateFormOf`; the two grids are cut into rows from the timed parts. `waveCardLines` brings both
 * sources into the same line shape, and `waveCards` reduces it to plain tokens. `waveCardKindFor`
 * leads from the step in progress to a card kind.
 */
import type { PlacementStep, WaveFormId } from '../../model/club-constants.ts';
import type { PlacementSubtask } from '../marks/marks.ts';
import {
  type CardLine,
  cardLines,
  FORM_LABELS,
  type QuestionUnlockRow,
  questionUnlockRows,
  SUBTASK_ORDER,
} from '../placement/placement-cards.ts';
import { subtaskOfState } from '../placement/placement-run.ts';
import { timedPartOf, timedPartRows } from './timed-parts.ts';
import { gateFormOf, type WaveForm } from './wave-bundle.ts';
import type { WavePhase } from './wave-state.ts';

/** In card order. */
export const WAVE_CARD_KINDS = [
  'PARAGRAPH',
  'PASSAGE',
  'WORDS',
  'NONWORDS',
  'LETTERS',
  'LETTER_GRID',
  'NONWORD_GRID',
] as const;
export type WaveCardKind = (typeof WAVE_CARD_KINDS)[number];

export const WAVE_CARD_KIND_LABELS: Readonly<Record<WaveCardKind, string>> = {
  PARAGRAPH: 'Paragraph',
  PASSAGE: 'Passage',
  WORDS: 'Words',
  NONWORDS: 'Made-up words',
  LETTERS: 'Letter sounds',
  LETTER_GRID: 'Letter-sound grid',
  NONWORD_GRID: 'Made-up word grid',
};

/** How the record sheet numbers its tasks. */
export const WAVE_TASK_NUMBERS = {
  PARAGRAPH: 1,
  PASSAGE: 2,
  QUESTIONS: 3,
  WORDS: 4,
  NONWORDS: 5,
  LETTERS: 6,
  LETTER_GRID: 7,
  NONWORD_GRID: 8,
  AFTER: 9,
} as const;

export interface WaveCard {
  form_id: WaveFormId;
  kind: WaveCardKind;
  lines: string[][];
  /** Read first on the card of made-up words, and never marked. */
  practice?: string;
}

/**
 * `satisfies` makes the compiler demand a card for each subtask. `waveCardLines` searches this
 * table backwards, so two subtasks must not share a card.
 */
const CARD_OF_SUBTASK = {
  PARAGRAPH: 'PARAGRAPH',
  STORY: 'PASSAGE',
  REAL_WORD: 'WORDS',
  NONWORD: 'NONWORDS',
  LETTER: 'LETTERS',
} as const satisfies Record<PlacementSubtask, WaveCardKind>;

export function waveCardLines(form: WaveForm, kind: WaveCardKind): CardLine[] {
  const subtask = SUBTASK_ORDER.find(candidate => CARD_OF_SUBTASK[candidate] === kind);
  if (subtask) return cardLines(gateFormOf(form), subtask);
  // The grids belong to no subtask, so the search finds nothing for them and they end up here.
  return gridLines(form, kind === 'LETTER_GRID' ? 'LETTER' : 'NONWORD');
}

function gridLines(form: WaveForm, part: 'LETTER' | 'NONWORD'): CardLine[] {
  const { items } = timedPartOf(form, part);
  // `end` is the row's last index, hence the `+ 1` in the slice: a row from 25 to 29 takes
  // slice(25, 30), and its first cell keeps index 25.
  return timedPartRows(form, part).map(({ start, end }, line) => ({
    number: line + 1,
    cells: items
      .slice(start, end + 1)
      .map((token, position) => ({ index: start + position, token })),
  }));
}

export function waveCards(form: WaveForm): WaveCard[] {
  // Spreading `false` adds nothing, so the other cards have no `practice` key at all.
  return WAVE_CARD_KINDS.map(kind => ({
    form_id: form.form_id,
    kind,
    lines: waveCardLines(form, kind).map(line => line.cells.map(cell => cell.token)),
    ...(kind === 'NONWORDS' && { practice: form.gate.nonwords.practice_item }),
  }));
}

/** Where on the passage card each question unlocks. */
export function waveQuestionUnlocks(form: WaveForm): QuestionUnlockRow[] {
  return questionUnlockRows(gateFormOf(form));
}

/** `Big form 2 · Letter-sound grid` */
export function waveCardTitle({ form_id, kind }: Pick<WaveCard, 'form_id' | 'kind'>): string {
  return `${FORM_LABELS[form_id]} · ${WAVE_CARD_KIND_LABELS[kind]}`;
}

/** Tells the adult which card to show. */
export function waveCardHint(form_id: WaveFormId, kind: WaveCardKind): string {
  return `Card: ${waveCardTitle({ form_id, kind })}`;
}

/** The card for the step in progress; questions and the wrap-up need none. */
export function waveCardKindFor(phase: WavePhase, gateStep: PlacementStep): WaveCardKind | null {
  switch (phase) {
    case 'GATE': {
      const subtask = subtaskOfState(gateStep);
      return subtask ? CARD_OF_SUBTASK[subtask] : null;
    }
    // The phase `LETTER` is the timed grid, while the gate's subtask `LETTER` has the card
    // `LETTERS`; `NONWORD` is split in the same way.
    case 'LETTER':
      return 'LETTER_GRID';
    case 'NONWORD':
      return 'NONWORD_GRID';
    case 'ORF':
      return 'PASSAGE';
    default:
      return null;
  }
}
