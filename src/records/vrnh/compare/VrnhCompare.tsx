/*
 * Sets a child's forms side by side, one column for each time point, on a page made to be printed.
 * The forms are narrowed to the one that counts for each time point, and compareVrnhForms turns
 * these into sections of rows with a mark where answers differ. The link back and the print bar
 * stay off the paper, and the sheet itself is shown in the print preview.
 */
import { loadVrnhChild, type VrnhChild } from '../../../data/records/vrnh-forms.ts';
import { publicNameOf } from '../../../rules/model/public-name.ts';
import { VRNH_FORM_TYPES, type VrnhFormRecord } from '../../../rules/model/vrnh-form-record.ts';
import { type ComparedSection, compareVrnhForms } from '../../../rules/records/vrnh/comparison.ts';
import { vrnhItemLabel } from '../../../rules/records/vrnh/form-layout.ts';
import {
  latestVrnhForms,
  VRNH_FORM_TYPE_SHORT,
  vrnhDateText,
} from '../../../rules/records/vrnh/time-points.ts';
import { BackLink } from '../../../shell/routing/BackLink.tsx';
import { href, router } from '../../../shell/routing/router.ts';
import { useRecords } from '../../../shell/use-records.ts';
import { PrintBar } from '../../../ui/print/PrintBar.tsx';
import { PrintPreview } from '../../../ui/print/PrintPreview.tsx';
import { Loaded } from '../../../ui/status/Loaded.tsx';
import { ChildNotFound } from '../../ChildNotFound.tsx';
import styles from './VrnhCompare.module.css';

/** A child's three time points in one table. */
export function VrnhCompare() {
  const id = router.query.get('student') ?? '';
  const records = useRecords(() => loadVrnhChild(id), [id]);
  // Null is the answer for a child that is not there. Loading and failure are left to Loaded.
  if (records.value === null) return <ChildNotFound />;
  return (
    <Loaded records={records} what="this device">
      {child =>
        child && (
          <>
            <div class="page no-print">
              <BackLink href={href('/vrnh', { student: id })}>
                VRNH forms · {child.student.display_name}
              </BackLink>
              <PrintBar
                title="Compare time points"
                note="Rows where the answer changed between time points are marked ▸. Drafts are marked."
              />
            </div>
            <PrintPreview>
              <Sheet {...child} />
            </PrintPreview>
          </>
        )
      }
    </Loaded>
  );
}

/**
 * Takes the whole record of the child, spread into its props by VrnhCompare. The heading uses
 * publicNameOf, unlike the link back on the screen, which shows the display name.
 */
function Sheet({ student, forms }: VrnhChild) {
  // The headings and the rows are both made from this one choice, so a column cannot name one form
  // and show the answers of another.
  const chosen = latestVrnhForms(forms);
  return (
    <article class={`print-flow vrnh-compare ${styles.sheet}`} aria-label="VRNH forms side by side">
      <h2>
        VRNH Reading Clinic · {publicNameOf(student)} ({student.learner_code})
      </h2>
      <table data-testid="vrnh-compare">
        <thead>
          <tr>
            <th scope="col">Item</th>
            {VRNH_FORM_TYPES.map(type => (
              <th key={type} scope="col" data-col={type}>
                {VRNH_FORM_TYPE_SHORT[type]} <small>{formLine(chosen[type])}</small>
              </th>
            ))}
          </tr>
        </thead>
        {compareVrnhForms(chosen).map(compared => (
          <SectionRows key={compared.section.no} {...compared} />
        ))}
      </table>
    </article>
  );
}

/**
 * The small line under a time point, such as "17 Jan 2026 · Ngozi · DRAFT". A finished form has no
 * last part, and a time point without a form reads "not done".
 */
function formLine(form: VrnhFormRecord | null): string {
  if (!form) return 'not done';
  return `${vrnhDateText(form)} · ${form.assessor_name}${form.status === 'FINAL' ? '' : ' · DRAFT'}`;
}

/**
 * One tbody for each section, so that its title can head the group of rows. The attribute for a
 * changed row is left out altogether when nothing changed, and the ▸ is plain text, so it does not
 * depend on colour. The row of observations appears only for a section that has them.
 */
function SectionRows({ section, rows, observations }: ComparedSection) {
  // The texts must come in the order of VRNH_FORM_TYPES, one for each, as the position picks both
  // the column and the key. The title's span of 4 is the item column and three time points, and
  // has to change if their number does.
  const cells = (texts: string[]) =>
    texts.map((text, i) => <td key={VRNH_FORM_TYPES[i]}>{text}</td>);
  return (
    <tbody>
      <tr class={styles.title}>
        <th scope="rowgroup" colSpan={4}>
          {section.title}
        </th>
      </tr>
      {rows.map(({ item, answers, changed }) => (
        <tr key={item.no} data-item={item.no} data-changed={changed || undefined}>
          <th scope="row">
            {changed && '▸ '}
            {vrnhItemLabel(item)}
          </th>
          {cells(answers)}
        </tr>
      ))}
      {observations && (
        <tr>
          <th scope="row">Assessor's observation</th>
          {cells(observations)}
        </tr>
      )}
    </tbody>
  );
}
