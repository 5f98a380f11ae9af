import { assessmentSaves } from './assessment-saves.ts';
import type { OpenAssessment } from './open-assessment.ts';

interface SavedLineProps {
  run: OpenAssessment;
  /** Said once the store has the result. */
  saved: string;
  'data-testid'?: string;
}

/** Claims nothing before the store has it. A failure is told by the page's own alert. */
export function SavedLine({ run, saved, ...rest }: SavedLineProps) {
  const { state } = assessmentSaves;
  const hasFailed = state === 'error' || run.saveError.value !== null;
  const isSaving = state === 'saving' || run.isFinishing.value;
  return (
    <p {...rest} role="status">
      {!hasFailed && (isSaving ? 'Saving…' : saved)}
    </p>
  );
}
