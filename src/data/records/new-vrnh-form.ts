import { newId } from '../../base/ids.ts';
import { waveBundle } from '../../content/assessment/big-forms.ts';
import { placementBundle } from '../../content/assessment/placement.ts';
import type { RealResult } from '../../rules/club/move-up/move-up-advice.ts';
import type { Student } from '../../rules/model/student.ts';
import type { VrnhFormRecord, VrnhFormType } from '../../rules/model/vrnh-form-record.ts';
import { profileAnswers } from '../../rules/records/vrnh/profile-answers.ts';
import { type QuestionTypes, vrnhPrefill } from '../../rules/records/vrnh/suggestions.ts';
import { getStore } from '../../store/store.ts';

const passages = [
  ...(placementBundle.ok ? placementBundle.bundle.forms.map(form => form.story_orf) : []),
  ...(waveBundle.ok ? waveBundle.bundle.forms.map(form => form.orf) : []),
];

/** The questions of placements and big assessments; content that failed its check has none. */
export const placementQuestionTypes: QuestionTypes = new Map(
  passages.flatMap(passage =>
    passage.comprehension_questions.map(({ q_id, type }) => [q_id, type]),
  ),
);

/**
 * Stores a new draft with the child's details and the suggestions of the source; null when another window
 * has made a form for this time point meanwhile.
 */
export function createVrnhForm(
  child: Student,
  form_type: VrnhFormType,
  assessed_on: string,
  assessor_name: string,
  source: RealResult | null,
): Promise<VrnhFormRecord | null> {
  const store = getStore();
  const { answers, suggestions } = vrnhPrefill(
    child,
    form_type,
    assessed_on,
    assessor_name,
    source,
    placementQuestionTypes,
  );
  const { cohort_id, student_id } = child;
  return store.inTurn(async () => {
    const others = await store.vrnhForms.query({ cohort_id, student_id });
    if (others.some(form => form.form_type === form_type)) return null;
    return store.vrnhForms.put({
      vrnh_form_id: newId(),
      cohort_id,
      student_id,
      form_type,
      assessed_on,
      assessor_name,
      source_assessment_id: source?.assessment_id ?? null,
      answers,
      profile_answers: profileAnswers(child),
      observations: {},
      status: 'DRAFT',
      prefill: suggestions,
      created_at: store.nowIso(),
    });
  });
}
