/*
 * Builds the finished record from the entries, shows what it gives, and stores it when the form is
 * submitted. The record is built twice: once on the first draw for the look, and again on Save, so
 * that the stored one carries the time of saving. Its status decides what is shown: a refusal gets
 * one sentence, a completed run gets the preview and the choice of the written level. That level
 * is compared with the computed one but never put into the record here, so a difference warns and
 * doesn't block saving.
 */
import type { Signal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { useMemo } from 'preact/hooks';
import { nowIso } from '../../../base/dates.ts';
import { savePaperRecord } from '../../../data/assessment/child-assessments.ts';
import type { Assessment } from '../../../rules/assessment/placement/assessment-record.ts';
import { PLACEMENT_LEVELS, type PlacementLevel } from '../../../rules/model/club-constants.ts';
import { LEVEL_LABELS } from '../../../rules/model/student.ts';
import { markPlace } from '../../../shell/routing/router.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { FormActions } from '../../../ui/fields/FormActions.tsx';
import { RadioGroup } from '../../../ui/fields/RadioGroup.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { useAction } from '../../../ui/use-action.ts';
import { boxOf } from './box-of.ts';
import card from './PaperCard.module.css';
import { openResult } from './way-on.ts';

/**
 * `NONE` stands for a paper without a level, so leaving it unwritten is a choice of its own and
 * raises no warning.
 */
export type WrittenLevel = PlacementLevel | 'NONE';

interface CheckAndSaveProps {
  /** The record as it would be stored at this time. */
  build: (now: string) => Assessment | null;
  /** The level on the paper. The page holds it, so that it is still there after going back. */
  writtenLevel: Signal<WrittenLevel>;
  /** How often the paper left the route. */
  jumps: number;
  /** What the entries give. */
  preview: (record: Assessment) => ComponentChildren;
  /**
   * Back is disabled while a save runs, so the sheet can't be changed under it.
   */
  onBack: () => void;
}

/** The last look at a sheet before it is stored. */
export function CheckAndSave({ build, writtenLevel, jumps, preview, onBack }: CheckAndSaveProps) {
  // The empty dependency list keeps one record for as long as this step is mounted. Without it
  // each redraw, such as a tap on a level, would build a new record with another time.
  const record = useMemo(() => build(nowIso()), []);
  const written = writtenLevel.value;
  const { run, isBusy, failure } = useAction();

  // Runs through `useAction`, whose `failure` is shown above the buttons and whose `isBusy` holds
  // them during the save.
  const save = async () => {
    const finished = build(nowIso());
    // Thrown before anything is stored, so an entry for which `build` gives null leaves no record
    // behind.
    if (!finished) throw new Error('The entry is not finished.');
    // Taken before the wait: the result opens only if the check still holds after saving. Somebody
    // who has gone to another page meanwhile isn't pulled away from it, and the record is stored
    // either way.
    const isStillHere = markPlace();
    await savePaperRecord(finished);
    if (isStillHere()) openResult(finished);
  };
  // Undefined where the record has no computed result; the comparison with the paper is then left
  // out.
  const level = record?.computed_result?.assigned_level;
  return (
    <Card class={card.card} title="Check and save">
      <form
        class="form"
        onSubmit={event => {
          // Keeps the browser from submitting the form itself, which would load the page anew and
          // lose the entries.
          event.preventDefault();
          void run('save', save);
        }}
      >
        {record?.status === 'ABORTED_NO_ASSENT' && (
          <p>The child did not agree. This is saved as “not assessed”; nothing changes for them.</p>
        )}
        {record?.status === 'COMPLETED' && (
          <>
            {preview(record)}
            {jumps > 0 && (
              <Alert tone="careful" data-testid="paper-off-route">
                Entered off the route {jumps === 1 ? 'once' : `${jumps} times`}, as on the paper.
              </Alert>
            )}
            <RadioGroup
              label="Level written on the paper"
              segments
              {...boxOf(writtenLevel)}
              options={[
                ...PLACEMENT_LEVELS.map(value => ({ value, label: value })),
                { value: 'NONE' as const, label: 'Not written' },
              ]}
            />
            {level && written !== 'NONE' && written !== level && (
              <Alert tone="alert" data-testid="paper-level-differs">
                The paper says {written}, the entries give {LEVEL_LABELS[level]}. Check the entries
                (go back) before saving.
              </Alert>
            )}
          </>
        )}
        {failure && <Alert tone="alert">{failure}</Alert>}
        <FormActions>
          <Button size="large" disabled={isBusy} onClick={onBack}>
            ← Back
          </Button>
          <Button type="submit" variant="primary" size="large" busy={isBusy}>
            Save
          </Button>
        </FormActions>
      </form>
    </Card>
  );
}
