import { addStudent } from '../../data/club/new-student.ts';
import { loadClub } from '../../data/load-club.ts';
import { newLearnerCode } from '../../rules/club/children/learner-codes.ts';
import { emptyStudentDraft, type StudentDraft } from '../../rules/club/children/student-draft.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { markPlace, openRoute, replaceRoute } from '../../shell/routing/router.ts';
import { useRecords } from '../../shell/use-records.ts';
import { WithClub } from '../../shell/WithClub.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { Loaded } from '../../ui/status/Loaded.tsx';
import { ChildForm } from './ChildForm.tsx';

export function AddChildPage() {
  return (
    <WithClub title="Add a child" icon="students">
      {club => (
        <div class="page page-cards">
          <PageHeader title="Add a child" />
          <AddToClub club={club} />
        </div>
      )}
    </WithClub>
  );
}

function AddToClub({ club }: { club: Cohort }) {
  const records = useRecords(() => loadClub(club.cohort_id, ['students']), [club.cohort_id]);

  async function add(draft: StudentDraft): Promise<void> {
    const isStillHere = markPlace();
    const child = await addStudent(club.cohort_id, draft);
    if (isStillHere()) replaceRoute('/student', { id: child.student_id, added: '1' });
  }

  return (
    <Loaded records={records} what="the club">
      {({ students }) => {
        const codes = students.map(child => child.learner_code);
        return (
          <Card>
            <ChildForm
              initial={emptyStudentDraft(newLearnerCode(club, codes))}
              isNew
              otherCodes={codes}
              known={students}
              submitLabel="Add child"
              onSubmit={add}
              onCancel={() => openRoute('/students')}
            />
          </Card>
        );
      }}
    </Loaded>
  );
}
