import { compareCodeUnits } from '../../../base/compare.ts';
import { nextStamp } from '../../../base/stamps.ts';
import type { Seat } from '../../model/club-constants.ts';
import { type IrrResult, type IrrScoreCard, irrAgreement, raterKey } from './agreement.ts';
import { IRR_PRACTICE_V1 } from './built-in-script.ts';
import type { IrrScript } from './practice-script.ts';

/** A run in which the adults mark the same practice reading (table `irrRuns`). */
export interface IrrRun {
  irr_run_id: string;
  cohort_id: string;
  /** Four digits, unique among the club's runs of that day. */
  room_code: string;
  run_date: string;
  started_at: string;
  started_by_seat: Seat | null;
  /** Where it was started: there the adults bring their scores together. */
  device_id?: string;
  script_id: string;
  is_irr_practice: true;
  /** One for each adult, by rater key. */
  cards: IrrScoreCard[];
  /** Up to which time each adult's cards were taken out; another device may still have them. */
  removed_cards?: readonly RemovedCard[];
  /** Null while fewer than two adults have scored. */
  result: IrrResult | null;
  updated_at: string;
  updated_by_device: string;
}

export interface RemovedCard {
  readonly rater: string;
  readonly submitted_at: string;
}

export type AddedCard =
  | { ok: true; run: IrrRun; replaced: boolean }
  | { ok: false; error: 'WRONG_ROOM' | 'WRONG_SCRIPT' };

const CODE_BYTES = 2;
const CODE_COUNT = 10_000;

/** The run with the card in it; it replaces an earlier one of the same adult. */
export function addIrrCard(
  run: IrrRun,
  card: IrrScoreCard,
  script: IrrScript = IRR_PRACTICE_V1,
): AddedCard {
  if (card.room_code !== run.room_code) return { ok: false, error: 'WRONG_ROOM' };
  if (card.script_id !== run.script_id || card.script_id !== script.script_id) {
    return { ok: false, error: 'WRONG_SCRIPT' };
  }
  const rater = raterKey(card);
  const before = run.cards.find(other => raterKey(other) === rater);
  const removed = run.removed_cards?.find(other => other.rater === rater);
  // By a clock that is behind, a merge would bring back what this card replaces.
  const submitted_at = [before, removed].reduce(
    (time, earlier) => nextStamp(time, earlier?.submitted_at),
    card.submitted_at,
  );
  const cards = [...run.cards.filter(other => other !== before), { ...card, submitted_at }];
  cards.sort((a, b) => compareCodeUnits(raterKey(a), raterKey(b)));
  return { ok: true, run: withIrrResult({ ...run, cards }, script), replaced: Boolean(before) };
}

export function removeIrrCard(
  run: IrrRun,
  rater: string,
  script: IrrScript = IRR_PRACTICE_V1,
): IrrRun {
  const card = run.cards.find(other => raterKey(other) === rater);
  if (!card) return run;
  const { submitted_at } = card;
  const cards = run.cards.filter(other => other !== card);
  const others = run.removed_cards?.filter(other => other.rater !== rater) ?? [];
  const removed_cards = [...others, { rater, submitted_at }];
  return withIrrResult({ ...run, cards, removed_cards }, script);
}

export function withIrrResult(run: IrrRun, script: IrrScript = IRR_PRACTICE_V1): IrrRun {
  return { ...run, result: run.cards.length < 2 ? null : irrAgreement(script, run.cards) };
}

/** Newest first. */
export function sortIrrRuns(runs: readonly IrrRun[]): IrrRun[] {
  return [...runs].sort(
    (a, b) =>
      compareCodeUnits(b.run_date, a.run_date) || compareCodeUnits(b.started_at, a.started_at),
  );
}

/** Four digits from two random bytes. */
export function roomCodeOf([high = 0, low = 0]: Uint8Array): string {
  return String((high * 256 + low) % CODE_COUNT).padStart(4, '0');
}

/** A typed code without blanks and hyphens; null when it isn't four digits. */
export function normaliseRoomCode(text: string): string | null {
  const code = text.replace(/[\s-]/g, '');
  return /^\d{4}$/.test(code) ? code : null;
}

/** A code that none of the day's runs has. */
export function freeRoomCode(
  taken: ReadonlySet<string>,
  randomBytes: (count: number) => Uint8Array,
): string {
  for (;;) {
    const code = roomCodeOf(randomBytes(CODE_BYTES));
    if (!taken.has(code)) return code;
  }
}
