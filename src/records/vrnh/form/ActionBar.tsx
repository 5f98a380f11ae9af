/*
 * The bar of a form, with the buttons for what can be done at the moment: save or finish a draft,
 * save or cancel a revision, or print and change a form that is being read. It holds no data of
 * its own: mode, problem, notice and reason come from the open form, and each button calls a
 * method of it. Above the buttons stands the current problem, and where that names items, each one
 * is a button that leads to its place in the form.
 */
import { useLayoutEffect, useRef } from 'preact/hooks';
import { vrnhItem, vrnhItemLabel } from '../../../rules/records/vrnh/form-layout.ts';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { FormActions } from '../../../ui/fields/FormActions.tsx';
import { TextField } from '../../../ui/fields/TextField.tsx';
import { focusIfLost } from '../../../ui/focus-if-lost.ts';
import { Alert } from '../../../ui/status/Alert.tsx';
import { Notice } from '../../../ui/status/Notice.tsx';
import { FINISHED_MEANWHILE, type OpenForm, type Problem } from './open-form.ts';
import styles from './VrnhForm.module.css';

interface ActionBarProps {
  form: OpenForm;
  formId: string;
  /** The items whose suggestion still waits. */
  toConfirm: readonly number[];
}

export function ActionBar({ form, formId, toConfirm }: ActionBarProps) {
  const { mode } = form;
  const isSaving = form.isSaving.value;
  const meanwhile = form.isFinishedMeanwhile ? { text: FINISHED_MEANWHILE } : null;
  // A problem of the form's own goes first. The message that the form was finished meanwhile shows
  // when there is no other.
  const problem = form.problem.value ?? meanwhile;

  // The buttons change with each step and are off during a save: the keyboard goes on in the bar.
  const bar = useRef<HTMLDivElement>(null);
  // Keeps the first run of the effect from moving the focus when the page has only just opened.
  const isNew = useRef(true);
  // Runs after the buttons have changed, once the one that was pressed may be gone or disabled.
  // During a save it does nothing, and the end of the save runs it again. The bar has a tabIndex
  // of -1 so that it can take the focus from code without becoming a stop for the Tab key.
  useLayoutEffect(() => {
    if (!isNew.current && !isSaving) focusIfLost(bar.current);
    isNew.current = false;
  }, [mode, isSaving]);

  return (
    <div ref={bar} tabIndex={-1} class={`no-print ${styles.actions}`}>
      {problem && <ProblemAlert problem={problem} toConfirm={toConfirm} />}
      <Notice text={form.notice.value} />
      {mode === 'DRAFT' && (
        <FormActions>
          <Button disabled={isSaving} onClick={() => form.saveDraft()}>
            Save draft
          </Button>
          <Button variant="primary" disabled={isSaving} onClick={() => form.finish()}>
            Finish form
          </Button>
          {form.isDirty && <span class="muted">Unsaved changes</span>}
        </FormActions>
      )}
      {mode === 'REVISING' && (
        <>
          <TextField
            id="revise-reason"
            label="Why are you changing a finished form?"
            value={form.work.reason.value}
            onValue={reason => {
              // Kept in the form's work and not in the bar, where saveChanges can reach it.
              form.work.reason.value = reason;
            }}
          />
          <FormActions>
            <Button disabled={isSaving} onClick={() => form.cancel()}>
              Cancel
            </Button>
            <Button variant="primary" disabled={isSaving} onClick={() => form.saveChanges()}>
              Save changes
            </Button>
          </FormActions>
        </>
      )}
      {mode === 'READING' && (
        <FormActions>
          <LinkButton variant="primary" icon="print" href={href('/vrnh/print', { id: formId })}>
            Print
          </LinkButton>
          {form.mayEdit && (
            <Button icon="edit" onClick={() => form.startRevising()}>
              Change this form
            </Button>
          )}
        </FormActions>
      )}
    </div>
  );
}

/**
 * A problem without items is a plain sentence. With items its text becomes the title of a list, in
 * which those still in toConfirm are marked, so that a suggestion nobody has checked can be told
 * from an empty answer. Each number must belong to an item of the form layout, as its label is
 * looked up there.
 */
function ProblemAlert({
  problem,
  toConfirm,
}: Pick<ActionBarProps, 'toConfirm'> & { problem: Problem }) {
  const { text, items } = problem;
  if (!items) return <Alert tone="alert">{text}</Alert>;
  return (
    <Alert tone="alert" title={text} data-testid="vrnh-missing">
      <ul class={styles.missing}>
        {items.map(no => (
          <li key={no}>
            <button type="button" onClick={() => goToItem(no)}>
              {vrnhItemLabel(vrnhItem(no)!)}
              {toConfirm.includes(no) && ' (check the suggestion)'}
            </button>
          </li>
        ))}
      </ul>
    </Alert>
  );
}

/** On a phone the form is a dozen screens long. */
function goToItem(no: number): void {
  // Finds the item by the data-item attribute that FormItem sets, so the two must stay in step. A
  // number that is not on the page does nothing.
  const item = document.querySelector(`[data-item="${no}"]`);
  // Focusing would by itself scroll just far enough for the control. That is held back, so that
  // the next line can bring the whole item into view, its label included.
  item?.querySelector<HTMLElement>('button, input, select')?.focus({ preventScroll: true });
  item?.scrollIntoView();
}
