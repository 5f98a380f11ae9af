/*
 * Shows a print preview of the form whose id stands in the address, with a way back to that form.
 * The record is read from this device, completed with its header answers and handed to
 * `FormSheet`; the bar above stays off the paper.
 */
import { loadVrnhFormInContext } from '../../../data/records/vrnh-forms.ts';
import { withVrnhHeaderAnswers } from '../../../rules/records/vrnh/finishing.ts';
import { BackLink } from '../../../shell/routing/BackLink.tsx';
import { href, router } from '../../../shell/routing/router.ts';
import { useRecords } from '../../../shell/use-records.ts';
import { PrintBar } from '../../../ui/print/PrintBar.tsx';
import { PrintPreview } from '../../../ui/print/PrintPreview.tsx';
import { Loaded } from '../../../ui/status/Loaded.tsx';
import { FormNotFound } from '../FormNotFound.tsx';
import { FormSheet } from './FormSheet.tsx';

const DRAFT_NOTE = 'This form is not finished yet. It prints with "DRAFT" at the top.';

/** One form on paper, as the partner's own looks. */
export function VrnhPrint() {
  const id = router.query.get('id') ?? '';
  const records = useRecords(() => loadVrnhFormInContext(id), [id]);
  // Strictly null, which means that the form was not found. Any other value goes on to `Loaded`,
  // so a read that has not ended is not taken for a missing form.
  if (records.value === null) return <FormNotFound />;
  return (
    <Loaded records={records} what="this device">
      {shown =>
        shown && (
          <>
            <div class="page no-print">
              <BackLink href={href('/vrnh/form', { id })}>Back to the form</BackLink>
              <PrintBar
                title="Print VRNH form"
                note={shown.form.status !== 'FINAL' && DRAFT_NOTE}
              />
            </div>
            <PrintPreview>
              <FormSheet
                form={withVrnhHeaderAnswers(shown.form)}
                code={shown.child?.learner_code}
              />
            </PrintPreview>
          </>
        )
      }
    </Loaded>
  );
}
