/*
 * Finishes a reading form and revises a finished one. Both paths copy the header fields into the
 * answers first, then refuse if a required item is blank. A refusal comes back as a value with its
 * reason, and the forms passed in are not changed.
 */
import { formatDate, localDateOf } from '../../../base/dates.ts';
import type { VrnhFormRecord } from '../../model/vrnh-form-record.ts';
import {
  ASSESSOR_ITEM,
  DATE_ITEM,
  TYPE_ITEM,
  VRNH_ITEMS,
  VRNH_REQUIRED_ITEMS,
} from './form-layout.ts';
import { VRNH_FORM_TYPE_LABELS } from './time-points.ts';

type Header = Pick<VrnhFormRecord, 'assessed_on' | 'assessor_name' | 'form_type'>;

export function vrnhHeaderAnswers(header: Header): Record<number, string> {
  return {
    [DATE_ITEM]: header.assessed_on,
    [ASSESSOR_ITEM]: header.assessor_name,
    [TYPE_ITEM]: VRNH_FORM_TYPE_LABELS[header.form_type],
  };
}

export function withVrnhHeaderAnswers(form: VrnhFormRecord): VrnhFormRecord {
  // The header is spread last, so the record's fields win over older answers to items 3, 4 and 5.
  return { ...form, answers: { ...form.answers, ...vrnhHeaderAnswers(form) } };
}

export function vrnhMissingItems(answers: VrnhFormRecord['answers']): number[] {
  // Spaces alone count as missing.
  return VRNH_REQUIRED_ITEMS.filter(no => !answers[no]?.trim());
}

/** The items whose suggestion the assessor has neither taken nor replaced. */
export function vrnhSuggestionsToConfirm({ prefill, answers }: VrnhFormRecord): number[] {
  // An empty string counts as a reply to the suggestion here, though `vrnhMissingItems` still
  // reports it.
  return VRNH_ITEMS.map(({ no }) => no).filter(no => prefill[no] && answers[no] === undefined);
}

export type Finished = { ok: true; record: VrnhFormRecord } | { ok: false; missing: number[] };

export function finishVrnhForm(form: VrnhFormRecord): Finished {
  const record = withVrnhHeaderAnswers(form);
  const missing = vrnhMissingItems(record.answers);
  if (missing.length > 0) return { ok: false, missing };
  return { ok: true, record: { ...record, status: 'FINAL' } };
}

export type Revised =
  | { ok: true; record: VrnhFormRecord }
  | { ok: false; reason: 'NOT_FINAL' | 'REASON_REQUIRED' }
  | { ok: false; reason: 'MISSING'; missing: number[] };

/** The only way to change a finished form: it stays finished and keeps who changed it and why. */
export function reviseVrnhForm(
  saved: VrnhFormRecord,
  working: VrnhFormRecord,
  reason: string,
  by: string,
  at: string,
): Revised {
  if (saved.status !== 'FINAL') return { ok: false, reason: 'NOT_FINAL' };
  // Trimmed before the test below, so a reason made of spaces is refused.
  const revision = { revised_at: at, revised_by: by, reason: reason.normalize('NFC').trim() };
  if (!revision.reason) return { ok: false, reason: 'REASON_REQUIRED' };
  // The status of `working` doesn't matter, since finishing sets it to `FINAL`.
  const finished = finishVrnhForm(working);
  if (!finished.ok) return { ok: false, reason: 'MISSING', missing: finished.missing };
  // Earlier revisions are taken from `saved`, so a working copy can't drop or alter them.
  const revisions = [...(saved.revisions ?? []), revision];
  return { ok: true, record: { ...finished.record, revisions } };
}

/** The day of a revision as the clock on the wall had it: `7 Mar 2026`. */
export function revisionDay(revisedAt: string): string {
  // Falls back to the first ten characters when no local date can be made.
  return formatDate(localDateOf(revisedAt) ?? revisedAt.slice(0, 10));
}
