/*
 * Reads the form that the address names and lays out its page, from the way back and the status
 * down to the sections, the past changes and the actions. `Form` joins the stored record and the
 * adult's unsaved edits in one `OpenForm`, which the sections write to and the action bar saves
 * from. A save goes through the same `records` that the page is drawn from, so the new stored
 * state comes back down as `shown`.
 */
import { formatDate } from '../../../base/dates.ts';
import { countText } from '../../../base/figure-text.ts';
import { loadVrnhFormInContext, type VrnhFormInContext } from '../../../data/records/vrnh-forms.ts';
import { LEVEL_LABELS } from '../../../rules/model/student.ts';
import type { VrnhRevision } from '../../../rules/model/vrnh-form-record.ts';
import { revisionDay, vrnhSuggestionsToConfirm } from '../../../rules/records/vrnh/finishing.ts';
import { withEdits } from '../../../rules/records/vrnh/form-edits.ts';
import { VRNH_FORM_HEADER, VRNH_FORM_TITLE } from '../../../rules/records/vrnh/form-layout.ts';
import { VRNH_FORM_TYPE_SHORT, vrnhDateText } from '../../../rules/records/vrnh/time-points.ts';
import { BackLink } from '../../../shell/routing/BackLink.tsx';
import { href, router } from '../../../shell/routing/router.ts';
import { type PageRecords, useRecords } from '../../../shell/use-records.ts';
import { ChildName } from '../../../ui/ChildName.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { Loaded } from '../../../ui/status/Loaded.tsx';
import { StatusPill } from '../../../ui/status/StatusPill.tsx';
import { FormNotFound } from '../FormNotFound.tsx';
import { ActionBar } from './ActionBar.tsx';
import { FormSections } from './FormSections.tsx';
import { useOpenForm } from './use-open-form.ts';
import styles from './VrnhForm.module.css';

/** One form of the partner's reading clinic, to fill, to finish and to change. */
export function VrnhForm() {
  const id = router.query.get('id') ?? '';
  // Another `id` in the address must start a new reading, so it stands in the list of
  // dependencies.
  const records = useRecords(() => loadVrnhFormInContext(id), [id]);
  // Null means that the reading ended without finding a form. A value that has not arrived yet is
  // left to `Loaded`.
  if (records.value === null) return <FormNotFound />;
  // The key on `Form` gives another `id` a fresh component, so the edits and messages of one form
  // are not carried over to the next.
  return (
    <div class={`page ${styles.form}`}>
      <Loaded records={records} what="this device">
        {shown => shown && <Form key={id} shown={shown} records={records} />}
      </Loaded>
    </div>
  );
}

interface FormProps {
  shown: VrnhFormInContext;
  /**
   * `shown` is the value of these records once it is known to be a form. They are handed on as
   * well because saves are made through them.
   */
  records: PageRecords<VrnhFormInContext | null>;
}

function Form({ shown, records }: FormProps) {
  const { form: saved, child } = shown;
  const form = useOpenForm(saved, records);
  // Unsaved edits count: with items 7 and 12 open, answering 12 shortens the list to 7 at once,
  // before any save.
  const toConfirm = vrnhSuggestionsToConfirm(withEdits(saved, form.edits));
  // Taken from the stored record, so the pill still says "Final" while a finished form is being
  // changed.
  const isFinal = saved.status === 'FINAL';
  return (
    <>
      <BackLink href={href('/vrnh', { student: saved.student_id })}>
        VRNH forms{child && ' · '}
        {child && <ChildName child={child} />}
      </BackLink>
      <header class={styles.head}>
        <p class="muted">{VRNH_FORM_HEADER}</p>
        <h1>{VRNH_FORM_TITLE}</h1>
        <p>
          <StatusPill
            tone={isFinal ? 'good' : 'careful'}
            data-testid="vrnh-status"
            data-status={saved.status}
          >
            {isFinal ? 'Final' : 'Draft'}
          </StatusPill>{' '}
          {VRNH_FORM_TYPE_SHORT[saved.form_type]} · {vrnhDateText(saved)}
        </p>
      </header>
      <SourceLine {...shown} />
      {form.mode !== 'READING' && toConfirm.length > 0 && (
        <Alert tone="careful" role="status" data-testid="vrnh-to-check">
          {countText(toConfirm.length, 'suggestion')} to check: items {toConfirm.join(', ')}.
        </Alert>
      )}
      <FormSections form={form} shown={shown} />
      {saved.revisions?.length ? <Revisions revisions={saved.revisions} /> : null}
      <ActionBar form={form} formId={saved.vrnh_form_id} toConfirm={toConfirm} />
    </>
  );
}

/**
 * There are three cases: no assessment was used, its record is still here, or the form names one
 * that cannot be found. The level is added in brackets when the assessment has a computed one;
 * without it the sentence ends after the date.
 */
function SourceLine({ form, source }: VrnhFormInContext) {
  if (!form.source_assessment_id) return <p class="muted">Filled in by hand (no suggestions).</p>;
  const level = source?.computed_result?.assigned_level;
  return (
    <p class="muted" data-testid="vrnh-source">
      {source
        ? `Suggestions come from the assessment on ${formatDate(source.assessed_on)}${level ? ` (${LEVEL_LABELS[level]})` : ''}. Check each one.`
        : 'Suggestions were saved from an assessment that is no longer on this device.'}
    </p>
  );
}

/**
 * Lists the changes in the order in which they are stored. The time of a change is its key, so two
 * changes of one form must not share it.
 */
function Revisions({ revisions }: { revisions: readonly VrnhRevision[] }) {
  return (
    <Card title="Changed after finishing">
      <ul class={styles.revisions}>
        {revisions.map(({ revised_at, revised_by, reason }) => (
          <li key={revised_at}>
            {revisionDay(revised_at)} · {revised_by}: {reason}
          </li>
        ))}
      </ul>
    </Card>
  );
}
