import type { VrnhFormRecord } from '../../rules/model/vrnh-form-record.ts';
import { withVrnhHeaderAnswers } from '../../rules/records/vrnh/finishing.ts';
import { VRNH_ITEMS } from '../../rules/records/vrnh/form-layout.ts';

const CREATED = '2026-01-17T10:00:00.000Z';

/** Every question with options, answered by its first. */
export const FIRST_OPTIONS: Readonly<Record<number, string>> = Object.fromEntries(
  VRNH_ITEMS.filter(({ kind }) => kind === 'choice').map(({ no, options }) => [no, options[0]!]),
);

/** A new draft of Ada's initial form, made without suggestions; `answers` add to her details. */
export function aVrnhForm({ answers, ...fields }: Partial<VrnhFormRecord> = {}): VrnhFormRecord {
  return withVrnhHeaderAnswers({
    vrnh_form_id: 'form-1',
    cohort_id: 'club-1',
    student_id: 'child-1',
    form_type: 'INITIAL',
    assessed_on: '2026-01-17',
    assessor_name: 'Ngozi',
    source_assessment_id: null,
    answers: { 1: 'Ada', 2: '8', ...answers },
    observations: {},
    status: 'DRAFT',
    prefill: {},
    created_at: CREATED,
    updated_at: CREATED,
    updated_by_device: 'device-1',
    ...fields,
  });
}
