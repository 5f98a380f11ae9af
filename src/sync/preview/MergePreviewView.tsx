/*
 * Shows what a merge would do and hands the adult's decision to the parent. The merge has already
 * been worked out in `preview`; from its result the view goes either to a refusal, which has only
 * a way back, or to `Decision`, with counts, warnings, conflicts and the two buttons. Picks are
 * kept in `Decision` until `onApply` passes them on, and `busy` locks everything while the parent
 * writes.
 */
import { useSignal } from '@preact/signals';
import { BUNDLE_KIND_LABELS, type SyncBundle } from '../../rules/sync/bundle/sync-bundle.ts';
import type { ConflictChoices } from '../../rules/sync/merge/conflicts.ts';
import type { Merged, MergeError, MergePreview } from '../../rules/sync/merge/merge-bundle.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { FormActions } from '../../ui/fields/FormActions.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { whenText } from '../when-text.ts';
import { ConflictList } from './ConflictList.tsx';
import { MergeCounts } from './MergeCounts.tsx';
import styles from './MergePreviewView.module.css';
import { MergeWarnings } from './MergeWarnings.tsx';

export interface MergePreviewViewProps {
  bundle: SyncBundle;
  preview: MergePreview;
  /**
   * Has no bearing on a ROSTER bundle, which is offered for merging without it.
   */
  canMergeResults: boolean;
  /** The merge is being written. */
  busy: boolean;
  onApply: (choices: ConflictChoices) => void;
  onCancel: () => void;
}

const ERROR_TEXTS: Readonly<Record<MergeError, string>> = {
  COHORT_MISMATCH:
    'This comes from a different club than the one on this device. Nothing was imported.',
  NO_COHORT: "This has results only. Import the children's list first.",
};
const NOT_ALLOWED =
  "Only a lead teacher can merge results into a device. Send these to the lead teacher's device instead.";
/**
 * Shared by all previews without a pick, so it must not be changed in place. `ConflictList` copies
 * the map before it sets an entry.
 */
const NO_CHOICES: ConflictChoices = new Map();

/** What a merge would do, for an adult to decide. It writes nothing itself. */
export function MergePreviewView(props: MergePreviewViewProps) {
  const { bundle, preview, canMergeResults, onCancel } = props;
  const { result } = preview;
  // The order counts. A failed merge is explained even to somebody who may not merge results, and
  // ruling it out first is what leaves a `Merged` for `Decision`.
  return (
    <Card title={BUNDLE_KIND_LABELS[bundle.kind]} data-testid="merge-preview" class={styles.panel}>
      <p class={`muted ${styles.exported}`}>Exported {whenText(bundle.created_at)}.</p>
      {!result.ok ? (
        <Refusal testid="merge-error" text={ERROR_TEXTS[result.error]} onBack={onCancel} />
      ) : bundle.kind !== 'ROSTER' && !canMergeResults ? (
        <Refusal testid="merge-not-allowed" text={NOT_ALLOWED} onBack={onCancel} />
      ) : (
        <Decision {...props} merged={result} />
      )}
    </Card>
  );
}

function Refusal({ testid, text, onBack }: { testid: string; text: string; onBack: () => void }) {
  return (
    <>
      <Alert tone="alert" data-testid={testid}>
        {text}
      </Alert>
      <FormActions>
        <Button onClick={onBack}>Back</Button>
      </FormActions>
    </>
  );
}

function Decision(props: MergePreviewViewProps & { merged: Merged }) {
  const { preview, merged, busy, onApply, onCancel } = props;
  // Choices belong to the preview they were made in, also when the next one takes its place here.
  const chosen = useSignal({ preview, choices: NO_CHOICES });
  // Previews are compared by identity. A parent that built a new preview object for each render
  // would lose the picks every time, even if its content were equal.
  const choices = chosen.value.preview === preview ? chosen.value.choices : NO_CHOICES;
  // The children as they are before the merge, so that the warnings can still name those whom it
  // deletes.
  const children = new Map(preview.local.students.map(child => [child.student_id, child]));
  const { conflicts } = merged.report;
  // Class names are taken from the state after the merge, because a conflict also shows the
  // incoming child, whose class this device need not have yet.
  return (
    <>
      <MergeCounts report={merged.report} />
      <MergeWarnings merged={merged} local={preview.local} childrenById={children} />
      {conflicts.length > 0 && (
        <ConflictList
          choices={choices}
          disabled={busy}
          onChoices={next => {
            chosen.value = { preview, choices: next };
          }}
          conflicts={conflicts}
          childrenById={children}
          classNames={new Map(merged.nextState.teams.map(team => [team.team_id, team.name]))}
        />
      )}
      {bringsNothing(merged) && (
        <Alert tone="good" data-testid="merge-nothing">
          Nothing new: this device already has everything in it.
        </Alert>
      )}
      <FormActions>
        <Button data-testid="merge-cancel" disabled={busy} onClick={onCancel}>
          Cancel
        </Button>
        <Button variant="primary" busy={busy} onClick={() => onApply(choices)}>
          {busy ? 'Merging…' : 'Merge into this device'}
        </Button>
      </FormActions>
    </>
  );
}

/**
 * Sessions to delete are not among the counts of the report, so they are added here. A merge that
 * only deletes one session gives 0 + 0 + 0 + 0 + 1 and is not called “nothing new”.
 */
function bringsNothing({ report, removed_session_ids }: Merged): boolean {
  const { added, updated, removed, conflicts } = report;
  return added + updated + removed + conflicts.length + removed_session_ids.length === 0;
}
