import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { messageOf } from '../../base/message-of.ts';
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
import { getStore } from '../../store/store.ts';
import { Alert } from '../../ui/Alert.tsx';
import { Card } from '../../ui/Card.tsx';
import { Loading } from '../../ui/Loading.tsx';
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
  const codes = useSignal<readonly string[] | null>(null);
  const failure = useSignal<string | null>(null);

  useEffect(() => {
    codesOfClub(club.cohort_id).then(
      found => {
        codes.value = found;
      },
      error => {
        failure.value = messageOf(error);
      },
    );
  }, []);

  async function add(draft: StudentDraft): Promise<void> {
    const child = await addStudent(club.cohort_id, draft);
    openRoute('/student', { id: child.student_id, added: '1' });
  }

  if (failure.value) return <Alert tone="alert">Could not read the club: {failure.value}</Alert>;
  if (!codes.value) return <Loading />;
  return (
    <Card>
      <ChildForm
        initial={emptyStudentDraft(nextLearnerCode(codes.value))}
        isNew
        otherCodes={codes.value}
        submitLabel="Add child"
        onSubmit={add}
        onCancel={() => openRoute('/students')}
      />
    </Card>
  );
}

async function codesOfClub(clubId: string): Promise<string[]> {
  const children = await getStore().students.query({ cohort_id: clubId });
  return children.map(child => child.learner_code);
}
