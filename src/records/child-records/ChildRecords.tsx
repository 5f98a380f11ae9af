/*
 * Shows a family everything the device holds about one child, and hands it out on paper or as a
 * JSON file. ChildRecords reads the records for the id in the address and passes them to
 * FoundRecords, whose buttons work on that same object and not on a new read. Both ways out write
 * an audit entry through logExport. When another window deletes the child, the records give way to
 * the not-found page.
 */
import { useEffect, useMemo } from 'preact/hooks';
import { localDate } from '../../base/dates.ts';
import { loadChildRecords } from '../../data/records/child-records.ts';
import { publicNameOf } from '../../rules/model/public-name.ts';
import {
  type ChildRecordsFile,
  childRecordsFileName,
} from '../../rules/records/child-records-file.ts';
import { BackLink } from '../../shell/routing/BackLink.tsx';
import { href, markPlace, router } from '../../shell/routing/router.ts';
import { writeAudit } from '../../shell/session/write-audit.ts';
import { PageRecords } from '../../shell/use-records.ts';
import { onChildrenDeleted } from '../../shell/windows/club-changes.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { saveBlob } from '../../ui/save-blob.ts';
import { Loaded } from '../../ui/status/Loaded.tsx';
import { ChildNotFound } from '../ChildNotFound.tsx';
import { RecordsSheet } from './RecordsSheet.tsx';

/** Everything the device holds about one child, for its family. */
export function ChildRecords() {
  // A missing id becomes an empty text, which finds no child and ends at the not-found page.
  const id = router.query.get('id') ?? '';
  // Read once: the paper and the file say the same as the page that the family was shown.
  const records = useMemo(() => new PageRecords(() => loadChildRecords(id)), [id]);
  useEffect(() => void records.read(), [records]);
  // The function that onChildrenDeleted returns is handed back to the effect, so listening stops
  // when the page closes or the id changes.
  useEffect(
    () =>
      onChildrenDeleted(deleted => {
        // Putting null in place of the records leads to the check below, just as for a child who
        // was never found.
        if (deleted.includes(id)) void records.change(async () => null);
      }),
    [records],
  );
  // Tested for null exactly: before the first read there is no value yet, and that case belongs to
  // Loaded.
  if (records.value === null) return <ChildNotFound />;
  return (
    <div class="page">
      <Loaded records={records} what="this device">
        {found => found && <FoundRecords records={found} />}
      </Loaded>
    </div>
  );
}

function FoundRecords({ records }: { records: ChildRecordsFile }) {
  const { student_id } = records.student;
  // The family reads this page, too.
  const name = publicNameOf(records.student);
  return (
    <>
      <BackLink href={href('/student', { id: student_id })}>Back to {name}</BackLink>
      <Card class="no-print">
        <p>
          Everything this device holds about this child, for their parent or guardian to see and to
          correct. It has the child's name: give it only to the child's own family, by hand or in a
          private message.
        </p>
        <div class="row">
          <Button variant="primary" icon="print" onClick={() => printRecords(records)}>
            Print
          </Button>
          <Button icon="save" data-testid="save-child-records" onClick={() => saveRecords(records)}>
            Save as a file (JSON)
          </Button>
        </div>
        <p class="muted">
          If something is wrong, correct it on the child's page. To remove the child and all their
          records, an admin uses “Delete this child” there.
        </p>
      </Card>
      <RecordsSheet records={records} />
    </>
  );
}

async function printRecords(records: ChildRecordsFile): Promise<void> {
  // Marked before the wait for the audit entry. Had the user moved to another page meanwhile,
  // print() would put that page on paper instead.
  const isStillHere = markPlace();
  await logExport(records, 'print');
  if (isStillHere()) print();
}

async function saveRecords(records: ChildRecordsFile): Promise<void> {
  // The name is made from the learner code and today's date, not from the child's name, which is
  // inside the file.
  const name = childRecordsFileName(records.student.learner_code, localDate());
  // The records go in whole, with the full display name, unlike the page, which shows the public
  // name.
  saveBlob(new File([JSON.stringify(records, null, 2)], name, { type: 'application/json' }));
  await logExport(records, 'file');
}

function logExport(records: ChildRecordsFile, how: 'print' | 'file'): Promise<void> {
  // The entry takes the child's id, the way out and four counts, but nothing of what the records
  // say.
  return writeAudit('CHILD_RECORDS_EXPORT', records.student.student_id, {
    how,
    assessments: records.assessments.length,
    attendance: records.attendance.length,
    vrnh_forms: records.vrnh_forms.length,
    quiz_attempts: records.quiz_attempts.length,
  });
}
