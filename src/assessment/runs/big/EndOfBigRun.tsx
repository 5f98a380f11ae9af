import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { LinkButton } from '../../../ui/buttons/LinkButton.tsx';
import { Fold } from '../../../ui/layout/Fold.tsx';
import { assessmentSaves } from '../assessment-saves.ts';
import { boardHref } from '../board-href.ts';
import { PlacementResultView } from '../result/PlacementResultView.tsx';
import type { BigRun } from './big-run.ts';
import { WaveResultPanel } from './WaveResultPanel.tsx';

/** What came out, for the adult, and the ways back. */
export function EndOfBigRun({ run }: { run: BigRun }) {
  const record = run.record.value;
  const { wave } = record;
  const placement = (
    <PlacementResultView
      record={record}
      childName={run.child.value.display_name}
      firstPlacement={run.start.isFirstPlacement}
      canOverride={wave !== undefined && session.can('group.override')}
      onOverride={run.override}
    />
  );
  return (
    <>
      {wave ? (
        <>
          <SavedLine run={run} />
          <WaveResultPanel record={record} wave={wave} isDraft={isDraft(run, wave.form_id)} />
          <Fold title="Placement details">{placement}</Fold>
        </>
      ) : (
        placement
      )}
      <BackLinks run={run} />
    </>
  );
}

function isDraft({ start }: BigRun, formId: string): boolean {
  return start.forms.forms.some(form => form.form_id === formId && form.needs_review);
}

/** Claims nothing before the store has it. */
function SavedLine({ run }: { run: BigRun }) {
  const { state } = assessmentSaves;
  const hasFailed = state === 'error' || run.saveError.value !== null;
  const isSaving = state === 'saving' || run.isFinishing.value;
  const words = isSaving ? 'Saving…' : 'Saved. Nothing here goes on the big screen.';
  return (
    <p role="status" data-testid="wave-saved">
      {!hasFailed && words}
    </p>
  );
}

function BackLinks({ run }: { run: BigRun }) {
  const board = run.board ?? run.record.value.class_session_id;
  const { student_id, display_name } = run.child.value;
  return (
    <nav class="row" aria-label="Back">
      {board && (
        <LinkButton variant="primary" href={boardHref(board)}>
          Back to To assess
        </LinkButton>
      )}
      <LinkButton variant={board ? 'plain' : 'primary'} href={href('/student', { id: student_id })}>
        Back to {display_name}
      </LinkButton>
    </nav>
  );
}
