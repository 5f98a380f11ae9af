import type { WaveBundle } from '../big/wave-bundle.ts';
import {
  WAVE_CARD_KIND_LABELS,
  type WaveCard,
  waveCards,
  waveCardTitle,
} from '../big/wave-cards.ts';
import type { PlacementBundle } from '../placement/placement-bundle.ts';
import {
  FORM_LABELS,
  type FormCard,
  formCards,
  formCardTitle,
  SUBTASK_LABELS,
} from '../placement/placement-cards.ts';
import {
  type SkillCard,
  skillCardLabel,
  skillCards,
  skillCardTitle,
} from '../skill/skill-cards.ts';
import type { SkillCheckBank } from '../skill/skill-check-bank.ts';
import { skillCheckFormLabel } from '../skill/skill-views.ts';

export const CARD_KIND_LABELS = {
  placement: 'Placement',
  skill: 'Skill check',
  big: 'Big assessment',
} as const;
export type CardKind = keyof typeof CARD_KIND_LABELS;

/** The cards of one kind of assessment, for a screen that faces the child. */
export interface CardSet {
  kind: CardKind;
  /** For comparing two devices by eye. */
  version: string;
  forms: CardForm[];
}

export interface CardForm {
  id: string;
  label: string;
  cards: ScreenCard[];
}

/** Holds the same lines as its printed twin. */
export interface ScreenCard {
  /** Unique within its form. */
  key: string;
  name: string;
  corner: string;
  layout: 'passage' | 'grid' | 'numbered';
  /** Single letters or sounds, which may be drawn larger. */
  letters: boolean;
  lines: string[][];
  /** The number of texts in the longest line. */
  cols: number;
  practice?: string;
  /** The item number of each line. */
  numbers?: number[];
  /** The index of a line that stands apart from the one above it. */
  gapBefore?: number;
}

/** A bundle that failed its check is null, and its set is left out. */
export function cardSets(
  placement: PlacementBundle | null,
  skill: SkillCheckBank,
  big: WaveBundle | null,
): CardSet[] {
  const sets = [placement && placementSet(placement), skillSet(skill), big && bigSet(big)];
  return sets.filter(set => set !== null);
}

function placementSet({ bundle_id, version, forms }: PlacementBundle): CardSet {
  return {
    kind: 'placement',
    version: versionText(bundle_id, version),
    forms: forms.map(form => ({
      id: form.form_id,
      label: FORM_LABELS[form.form_id],
      cards: formCards(form).map(placementCard),
    })),
  };
}

function placementCard(card: FormCard): ScreenCard {
  const { subtask, lines, practice } = card;
  return {
    key: subtask,
    name: SUBTASK_LABELS[subtask],
    corner: `${CARD_KIND_LABELS.placement} · ${formCardTitle(card)}`,
    layout: subtask === 'PARAGRAPH' || subtask === 'STORY' ? 'passage' : 'grid',
    letters: subtask === 'LETTER',
    lines,
    cols: longest(lines),
    ...(practice && { practice }),
  };
}

function skillSet({ bank_id, version, forms }: SkillCheckBank): CardSet {
  return {
    kind: 'skill',
    version: versionText(bank_id, version),
    forms: forms.map(form => ({
      id: form.form_id,
      label: skillCheckFormLabel(form.form_id),
      cards: skillCards(form).map(skillCard),
    })),
  };
}

function skillCard(card: SkillCard): ScreenCard {
  const { part, piece, lines, numbers, nonwords_from = 0 } = card;
  return {
    key: `${part}-${piece}`,
    name: skillCardLabel(card),
    corner: skillCardTitle(card),
    layout: part === '4B' ? 'passage' : numbers ? 'numbered' : 'grid',
    letters: part === 'subtest1_letters' || part === 'subtest2_sounds',
    lines,
    cols: longest(lines),
    ...(numbers && { numbers }),
    ...(nonwords_from > 0 && { gapBefore: nonwords_from }),
  };
}

function bigSet({ bundle_id, version, forms }: WaveBundle): CardSet {
  return {
    kind: 'big',
    version: versionText(bundle_id, version),
    forms: forms.map(form => ({
      id: form.form_id,
      label: FORM_LABELS[form.form_id],
      cards: waveCards(form).map(bigCard),
    })),
  };
}

function bigCard(card: WaveCard): ScreenCard {
  const { kind, lines, practice } = card;
  return {
    key: kind,
    name: WAVE_CARD_KIND_LABELS[kind],
    corner: `${CARD_KIND_LABELS.big} · ${waveCardTitle(card)}`,
    layout: kind === 'PARAGRAPH' || kind === 'PASSAGE' ? 'passage' : 'grid',
    letters: kind === 'LETTERS' || kind === 'LETTER_GRID',
    lines,
    cols: longest(lines),
    ...(practice && { practice }),
  };
}

function versionText(id: string, version: string): string {
  return `${id} · version ${version}`;
}

function longest(lines: readonly string[][]): number {
  return Math.max(1, ...lines.map(line => line.length));
}
