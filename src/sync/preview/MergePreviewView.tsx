import { useSignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { formatDate, hasLostTime, localDate, localDateOf } from '../../base/dates.ts';
import { childrenText } from '../../base/figure-text.ts';
import { morePacksText, NOTHING_CAME_TEXT } from '../../rules/devices/packs/pack-words.ts';
import { isCheckedIn } from '../../rules/model/check-in.ts';
import type { Student } from '../../rules/model/student.ts';
import { BUNDLE_KIND_LABELS, type SyncBundle } from '../../rules/sync/bundle/sync-bundle.ts';
import {
  type ConflictChoices,
  isChangeConflict,
  isCodeConflict,
} from '../../rules/sync/merge/conflicts.ts';
import type { Merged, MergeError, MergePreview } from '../../rules/sync/merge/merge-bundle.ts';
import { incomingLists } from '../../rules/sync/merge/merge-lists.ts';
import { staysDeleted } from '../../rules/sync/merge/stays-deleted.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { FormActions } from '../../ui/fields/FormActions.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { BecomeLead } from '../NeedsLead.tsx';
import { whenText } from '../when-text.ts';
import { ConflictList } from './ConflictList.tsx';
import { MergeCounts } from './MergeCounts.tsx';
import styles from './MergePreviewView.module.css';
import { MergeWarnings } from './MergeWarnings.tsx';
import { OtherClubHint } from './OtherClubHint.tsx';
import { SharedCodes } from './SharedCodes.tsx';

export interface MergePreviewViewProps {
  bundle: SyncBundle;
  preview: MergePreview;
  canMergeResults: boolean;
  /** How it came, if as codes, which the other device still shows, or as a file. */
  via?: string;
  /** How many others phones have sent that nobody has merged. */
  otherPacks?: number;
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
/** The other device may take these results for sent, and would not send them again. */
const KEEP_FOR_LEAD: Readonly<Record<string, string>> = {
  scan: 'On the other device, press “Back” below the codes. It then keeps these results to send later.',
  file: 'Keep the file until a lead teacher has merged it.',
};
const NO_CHOICES: ConflictChoices = new Map();

/** What a merge would do, for an adult to decide. It writes nothing itself. */
export function MergePreviewView(props: MergePreviewViewProps) {
  const { bundle, preview, canMergeResults, via, onCancel } = props;
  const keepForLead = via && KEEP_FOR_LEAD[via];
  const { result } = preview;
  return (
    <Card title={BUNDLE_KIND_LABELS[bundle.kind]} data-testid="merge-preview" class={styles.panel}>
      {!preview.local.cohort && bundle.cohort && (
        <p data-testid="merge-club">
          Club: <b>{bundle.cohort.name}</b> · {childrenText(activeIn(bundle))}
        </p>
      )}
      <p class={`muted ${styles.exported}`}>Exported {whenText(bundle.created_at)}.</p>
      {!result.ok ? (
        <Refusal testid="merge-error" text={ERROR_TEXTS[result.error]} onBack={onCancel}>
          {result.error === 'COHORT_MISMATCH' && <OtherClubHint there={bundle.cohort_id} />}
        </Refusal>
      ) : bundle.kind !== 'ROSTER' && !canMergeResults ? (
        <Refusal testid="merge-not-allowed" text={NOT_ALLOWED} onBack={onCancel}>
          {keepForLead && <p data-testid="merge-keep">{keepForLead}</p>}
          <BecomeLead />
        </Refusal>
      ) : (
        <Decision {...props} merged={result} />
      )}
    </Card>
  );
}

interface RefusalProps {
  testid: string;
  text: string;
  onBack: () => void;
  children?: ComponentChildren;
}

function Refusal({ testid, text, onBack, children }: RefusalProps) {
  return (
    <>
      <Alert tone="alert" data-testid={testid}>
        {text}
      </Alert>
      {children}
      <FormActions>
        <Button data-testid="merge-back" onClick={onBack}>
          Back
        </Button>
      </FormActions>
    </>
  );
}

/** By its date, such a file would pass for the newest or the oldest: only its records tell. */
function wrongDateText({ created_at }: SyncBundle, { nextState }: Merged): string {
  const today = localDate();
  const isDatedAhead = !hasLostTime(today) && (localDateOf(created_at) ?? '') > today;
  if (!isDatedAhead && !hasLostTime(created_at)) return '';
  const days = nextState.class_sessions.filter(isCheckedIn).map(day => day.session_date);
  const last = days.sort().at(-1);
  const whatItHas = last ? `: its last check-in is of ${formatDate(last)}` : '';
  return `The clock was wrong when this one was saved${whatItHas}. `;
}

function Decision(props: MergePreviewViewProps & { merged: Merged }) {
  const { preview, merged, otherPacks = 0, busy, onApply, onCancel } = props;
  // Choices belong to the preview they were made in, also when the next one takes its place here.
  const chosen = useSignal({ preview, choices: NO_CHOICES });
  const choices = chosen.value.preview === preview ? chosen.value.choices : NO_CHOICES;
  const children = new Map(preview.local.students.map(child => [child.student_id, child]));
  const changes = merged.report.conflicts.filter(isChangeConflict);
  const codes = merged.report.conflicts.filter(isCodeConflict);
  const deleted = staysDeleted(preview, merged);
  const answering = {
    choices,
    disabled: busy,
    onChoices: (next: ConflictChoices) => {
      chosen.value = { preview, choices: next };
    },
  };
  return (
    <>
      <MergeCounts report={merged.report} />
      <MergeWarnings merged={merged} preview={preview} childrenById={children} />
      {changes.length > 0 && (
        <ConflictList
          {...answering}
          conflicts={changes}
          childrenById={new Map(namedAsMerged(merged, children))}
          classNames={new Map(merged.nextState.teams.map(team => [team.team_id, team.name]))}
        />
      )}
      {codes.length > 0 && <SharedCodes {...answering} conflicts={codes} />}
      {!preview.local.cohort && preview.bundle.kind === 'FULL' && (
        <Alert tone="careful" title="Is this the newest backup?" data-testid="merge-is-newest">
          {wrongDateText(preview.bundle, merged)}If you have a newer one of the same device, cancel
          and open that: what changed later is not in this one. A child who was deleted later comes
          back with all records: delete that child again after merging.
        </Alert>
      )}
      {deleted && (
        <Alert tone="careful" data-testid="merge-stays-deleted">
          It also has {deleted} that the club has deleted. What was deleted does not come back.
        </Alert>
      )}
      {bringsNothing(merged) && (
        <Alert tone={preview.isOwn ? 'careful' : 'good'} data-testid="merge-nothing">
          Nothing new: this device already has everything {deleted && 'else '}in it.
          {preview.isOwn && ' It was saved on this device. Did you mean another device’s?'}
        </Alert>
      )}
      {bringsNothing(merged) && preview.bundle.kind === 'RESULTS_SUMMARY' && (
        <p>{otherPacks > 0 ? morePacksText(otherPacks) : NOTHING_CAME_TEXT}</p>
      )}
      <FormActions>
        <Button data-testid="merge-cancel" disabled={busy} onClick={onCancel}>
          Cancel
        </Button>
        <Button
          variant="primary"
          data-testid="merge-apply"
          busy={busy}
          onClick={() => onApply(choices)}
        >
          {busy ? 'Merging…' : 'Merge into this device'}
        </Button>
      </FormActions>
    </>
  );
}

/** By the names known here, and the codes after the merge: the code that a child had may be another one's by then. */
const namedAsMerged = ({ nextState }: Merged, here: ReadonlyMap<string, Student>) =>
  nextState.students.map(child => {
    const { display_name } = here.get(child.student_id) ?? child;
    return [child.student_id, { ...child, display_name }] as const;
  });

const activeIn = (bundle: SyncBundle) =>
  incomingLists(bundle).students.filter(child => child.active).length;

function bringsNothing({ report, removed_session_ids }: Merged): boolean {
  const { added, updated, removed, conflicts } = report;
  return added + updated + removed + conflicts.length + removed_session_ids.length === 0;
}
