import { compareCodeUnits } from '../../../base/compare.ts';
import type { Seat } from '../../model/club-constants.ts';
import { seatWithName } from '../../model/seats.ts';
import type { ItemMark } from '../marks/marks.ts';
import { type IrrScript, type PracticeSubtask, standardMarks } from './practice-script.ts';

/** One adult's marks of a practice reading. */
export interface IrrScoreCard {
  room_code: string;
  script_id: string;
  seat: Seat | null;
  name: string;
  submitted_at: string;
  marks: ItemMark[];
}

/** How often two adults marked a word alike; `KEY` stands for the standard answer. */
export interface IrrPair {
  rater_a: string;
  rater_b: string;
  total: number;
  /** Both right or both wrong. */
  verdict_agree: number;
  /** The same tags too. */
  label_agree: number;
}

/** A word that not everybody marked like the standard answer. */
export interface IrrDisagreement {
  subtask: PracticeSubtask;
  item_index: number;
  token: string;
  /** By rater key. */
  labels: Record<string, string>;
  key_label: string;
  /** The adults differ among themselves on right or wrong. */
  verdict_split: boolean;
  /** Whoever differs from the standard answer on right or wrong. */
  off_key: string[];
  /** Only tags differ. */
  label_only: boolean;
}

export interface IrrResult {
  total_cells: number;
  pairs: IrrPair[];
  vs_key: IrrPair[];
  /** Null with a single adult. */
  min_pair_ratio: number | null;
  meets_target: boolean;
  target: number;
  disagreements: IrrDisagreement[];
}

export const IRR_TARGET = 0.9;

const KEY = 'KEY';

interface PracticeWord {
  readonly subtask: PracticeSubtask;
  readonly item_index: number;
  readonly token: string;
}

/** One adult's mark on each word of the script, in order; nothing where it is plainly right. */
interface Rater {
  readonly key: string;
  readonly marks: readonly (ItemMark | undefined)[];
}

/**
 * One adult has one card in a run. The seat alone doesn't tell the adult: every device offers the same
 * one when it is set up.
 */
export function raterKey({ seat, name }: Pick<IrrScoreCard, 'seat' | 'name'>): string {
  const ownName = name.trim().toLowerCase();
  return seat ? `${seat} ${ownName}` : `name:${ownName}`;
}

export function raterName({ seat, name }: Pick<IrrScoreCard, 'seat' | 'name'>): string {
  return seat ? seatWithName(seat, name) : name;
}

export function irrAgreement(
  script: IrrScript,
  cards: readonly IrrScoreCard[],
  target = IRR_TARGET,
): IrrResult {
  const words = script.parts.flatMap(({ subtask, tokens }) =>
    tokens.map((token, item_index): PracticeWord => ({ subtask, item_index, token })),
  );
  const standard = raterOf(KEY, standardMarks(script), words);
  const raters = cards
    .map(card => raterOf(raterKey(card), card.marks, words))
    .sort((a, b) => compareCodeUnits(a.key, b.key));
  const pairs = raters.flatMap((a, i) => raters.slice(i + 1).map(b => pairAgreement(a, b)));
  const min_pair_ratio = pairs.length > 0 ? Math.min(...pairs.map(verdictRatio)) : null;
  return {
    total_cells: words.length,
    pairs,
    vs_key: raters.map(rater => pairAgreement(rater, standard)),
    min_pair_ratio,
    meets_target: min_pair_ratio !== null && min_pair_ratio >= target,
    target,
    disagreements: words.flatMap((word, i) => disagreementOn(word, i, raters, standard) ?? []),
  };
}

function raterOf(key: string, marks: readonly ItemMark[], words: readonly PracticeWord[]): Rater {
  const markOf = ({ subtask, item_index }: PracticeWord) =>
    marks.find(mark => mark.subtask === subtask && mark.item_index === item_index);
  return { key, marks: words.map(markOf) };
}

export function pairAgreement(a: Rater, b: Rater): IrrPair {
  const countAlike = (read: (mark: ItemMark | undefined) => string) =>
    a.marks.filter((mark, i) => read(mark) === read(b.marks[i])).length;
  return {
    rater_a: a.key,
    rater_b: b.key,
    total: a.marks.length,
    verdict_agree: countAlike(verdictOf),
    label_agree: countAlike(markLabel),
  };
}

function disagreementOn(
  word: PracticeWord,
  index: number,
  raters: readonly Rater[],
  standard: Rater,
): IrrDisagreement | null {
  const key_label = markLabel(standard.marks[index]);
  const labels = raters.map(({ key, marks }) => [key, markLabel(marks[index])] as const);
  if (labels.every(([, label]) => label === key_label)) return null;
  const verdict = verdictOf(standard.marks[index]);
  const off_key = raters
    .filter(({ marks }) => verdictOf(marks[index]) !== verdict)
    .map(({ key }) => key);
  return {
    ...word,
    labels: Object.fromEntries(labels),
    key_label,
    verdict_split: off_key.length > 0 && off_key.length < raters.length,
    off_key,
    label_only: off_key.length === 0,
  };
}

export function verdictOf(mark: ItemMark | undefined): 'RIGHT' | 'WRONG' {
  return mark?.outcome === 'ERROR' || mark?.outcome === 'SKIPPED_LINE' ? 'WRONG' : 'RIGHT';
}

export function markLabel(mark: ItemMark | undefined): string {
  switch (mark?.outcome) {
    case 'SELF_CORRECTED':
      return 'self-corrected (right)';
    case 'SKIPPED_LINE':
      return 'line skipped (wrong)';
    case 'ERROR':
      return ['wrong', ...(mark.error_tags ?? []), ...(mark.hesitation_3s ? ['3s'] : [])].join(
        ' · ',
      );
    default:
      return ['right', ...(mark?.exempt_tags ?? [])].join(' · ');
  }
}

export function verdictRatio({ verdict_agree, total }: IrrPair): number {
  return total === 0 ? 0 : verdict_agree / total;
}

export function labelRatio({ label_agree, total }: IrrPair): number {
  return total === 0 ? 0 : label_agree / total;
}

/** `90.2%`, rounded down: a goal that was missed never shows as met. */
export function percentText(ratio: number): string {
  return `${(Math.floor(ratio * 1000 + 1e-9) / 10).toFixed(1)}%`;
}
