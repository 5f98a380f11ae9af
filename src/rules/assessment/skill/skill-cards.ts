import { partItems } from './part-items.ts';
import { partRows, partTextRows } from './part-rows.ts';
import type { SkillCheckForm } from './skill-check-bank.ts';
import type { SkillCheckFormId, SkillCheckPart, SkillCheckPurpose } from './skill-enums.ts';
import { PART_LABELS, skillCheckFormLabel } from './skill-views.ts';

/** The adult asks the questions of Understand aloud: they have no card. */
export const PRINTED_PARTS = [
  'subtest1_letters',
  'subtest2_sounds',
  'subtest3_blend',
  '4A',
  '4B',
  'subtest6_grammar',
] as const satisfies readonly SkillCheckPart[];
export type PrintedPart = (typeof PRINTED_PARTS)[number];

/** What the child reads from: a printed page or a full screen. */
export interface SkillCard {
  form_id: SkillCheckFormId;
  part: PrintedPart;
  /** From 1. */
  piece: number;
  pieces: number;
  lines: string[][];
  /** The item number of each line; only on grammar cards. */
  numbers?: number[];
  /** The first line of made-up words; only on the blend card. */
  nonwords_from?: number;
}

const GRAMMAR_ITEMS_PER_CARD = 6;

export function skillCards(form: SkillCheckForm): SkillCard[] {
  return PRINTED_PARTS.flatMap(part => cardsOfPart(form, part));
}

function cardsOfPart(form: SkillCheckForm, part: PrintedPart): SkillCard[] {
  if (part === 'subtest6_grammar') return grammarCards(form);
  const lines = partTextRows(form, part, 'ON_DEMAND');
  const card: SkillCard = { form_id: form.form_id, part, piece: 1, pieces: 1, lines };
  return [part === 'subtest3_blend' ? { ...card, nonwords_from: nonwordLine(form) } : card];
}

function nonwordLine(form: SkillCheckForm): number {
  const rows = partRows(form, 'subtest3_blend', 'ON_DEMAND');
  const items = partItems(form, 'subtest3_blend', 'ON_DEMAND');
  return rows.findIndex(([first]) => items[first!]?.kind === 'NONWORD');
}

function grammarCards({ form_id, grammar }: SkillCheckForm): SkillCard[] {
  const pieces = Math.ceil(grammar.items.length / GRAMMAR_ITEMS_PER_CARD);
  return Array.from({ length: pieces }, (_, piece) => {
    const first = piece * GRAMMAR_ITEMS_PER_CARD;
    const items = grammar.items.slice(first, first + GRAMMAR_ITEMS_PER_CARD);
    return {
      form_id,
      part: 'subtest6_grammar',
      piece: piece + 1,
      pieces,
      lines: items.map(({ show }) => [show]),
      numbers: items.map((_, i) => first + i + 1),
    };
  });
}

export function skillCardLabel({ part, pieces, numbers = [] }: SkillCard): string {
  return pieces === 1 ? PART_LABELS[part] : `${PART_LABELS[part]} ${numbers[0]}–${numbers.at(-1)}`;
}

/** Stands in the corner of a printed card. */
export function skillCardTitle(card: SkillCard): string {
  return `Skill check · ${skillCheckFormLabel(card.form_id)} · ${skillCardLabel(card)}`;
}

/** Tells the adult which card to put before the child; null for a part without a card. */
export function skillCardHint(
  form: SkillCheckForm,
  part: SkillCheckPart,
  purpose: SkillCheckPurpose,
): string | null {
  const printed = PRINTED_PARTS.find(candidate => candidate === part);
  if (!printed) return null;
  const cards = cardsOfPart(form, printed);
  const names = cards.map(skillCardLabel).join(' and ');
  const hint = `${cards.length === 1 ? 'Card' : 'Cards'}: ${skillCheckFormLabel(form.form_id)} · ${names}`;
  if (part !== 'subtest3_blend' || purpose !== 'MOVE_UP_CHECK') return hint;
  return `${hint}, made-up words only (start at row ${nonwordLine(form) + 1})`;
}
