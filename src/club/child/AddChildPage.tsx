import { addStudent } from '../../data/club/new-student.ts';
import {
  emptyStudentDraft,
  nextLearnerCode,
  type StudentDraft,
} from '../../rules/club/children/student-draft.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { MessagePage } from '../../shell/routing/MessagePage.tsx';
import { openRoute } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { useRecords } from '../../shell/use-records.ts';
import { getStore } from '../../store/store.ts';
import { Card } from '../../ui/Card.tsx';
import { Loaded } from '../../ui/Loaded.tsx';
import { PageHeader } from '../../ui/PageHeader.tsx';
import { ChildForm } from './ChildForm.tsx';

export function AddChildPage() {
  const { cohort } = session;
  if (!cohort) {
    return (
      <MessagePage icon="students" title="Add a child">
        There is no club on this device yet.
      </MessagePage>
    );
  }
  return (
    <div class="page">
      <PageHeader title="Add a child" />
      <AddToClub key={cohort.cohort_id} club={cohort} />
    </div>
  );
}

function AddToClub({ club }: { club: Cohort }) {
  const records = useRecords(() => codesOfClub(club.cohort_id), [club.cohort_id]);

  async function add(draft: StudentDraft): Promise<void> {
    const child = await addStudent(club.cohort_id, draft);
    openRoute('/student', { id: child.student_id, added: '1' });
  }

  return (
    <Loaded records={records} what="the club">
      {codes => (
        <Card>
          <ChildForm
            initial={emptyStudentDraft(nextLearnerCode(codes))}
            isNew
            otherCodes={codes}
            submitLabel="Add child"
            onSubmit={add}
            onCancel={() => openRoute('/students')}
          />
        </Card>
      )}
    </Loaded>
  );
}

async function codesOfClub(clubId: string): Promise<string[]> {
  const children = await getStore().students.query({ cohort_id: clubId });
  return children.map(child => child.learner_code);
}
