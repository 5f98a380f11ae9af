import { VRNH_FORM_TYPES, type VrnhFormRecord } from '../../model/vrnh-form-record.ts';
import { withVrnhHeaderAnswers } from './finishing.ts';
import { ASSESSOR_ITEM, DATE_ITEM, TYPE_ITEM } from './form-layout.ts';
import { VRNH_FORM_TYPE_LABELS } from './time-points.ts';

type Texts = Readonly<Record<number, string>>;

/**
 * What an adult has typed or chosen and not saved yet. It is kept apart from the record, so that it
 * can be laid over whatever a merge or another window has stored meanwhile.
 */
export interface VrnhEdits {
  readonly answers: Texts;
  readonly observations: Texts;
}

export const NO_EDITS: VrnhEdits = { answers: {}, observations: {} };

export function hasEdits({ answers, observations }: VrnhEdits): boolean {
  return Object.keys(answers).length + Object.keys(observations).length > 0;
}

/** The form as it would be stored with these edits. */
export function withEdits(form: VrnhFormRecord, edits: VrnhEdits): VrnhFormRecord {
  const { [DATE_ITEM]: date, [ASSESSOR_ITEM]: assessor, [TYPE_ITEM]: typeLabel } = edits.answers;
  const form_type = VRNH_FORM_TYPES.find(type => VRNH_FORM_TYPE_LABELS[type] === typeLabel);
  return withVrnhHeaderAnswers({
    ...form,
    form_type: form_type ?? form.form_type,
    assessed_on: date ?? form.assessed_on,
    assessor_name: assessor?.normalize('NFC') ?? form.assessor_name,
    answers: laidOver(form.answers, edits.answers),
    observations: laidOver(form.observations, edits.observations),
  });
}

/** Whether the edits say anything that the form doesn't. */
export function changesForm(form: VrnhFormRecord, edits: VrnhEdits): boolean {
  return JSON.stringify(withEdits(form, edits)) !== JSON.stringify(withEdits(form, NO_EDITS));
}

/** What is left of the edits once `stored` are in the record: that which was typed during the save. */
export function editsSince(edits: VrnhEdits, stored: VrnhEdits): VrnhEdits {
  const left = (kind: keyof VrnhEdits) =>
    Object.fromEntries(
      Object.entries(edits[kind]).filter(([no, text]) => stored[kind][Number(no)] !== text),
    );
  return { answers: left('answers'), observations: left('observations') };
}

function laidOver(stored: Texts, typed: Texts): Texts {
  const entries = Object.entries({ ...stored, ...typed });
  return Object.fromEntries(
    entries.filter(([, text]) => text.trim()).map(([no, text]) => [no, text.normalize('NFC')]),
  );
}
