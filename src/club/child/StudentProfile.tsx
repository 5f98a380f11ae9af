import { useSignal } from '@preact/signals';
import { useCallback, useEffect } from 'preact/hooks';
import { messageOf } from '../../base/message-of.ts';
import { updateStudent } from '../../data/club/students.ts';
import { entryCohortOf } from '../../rules/model/enrollment.ts';
import type { Student } from '../../rules/model/student.ts';
import { isMentor } from '../../rules/model/tiers.ts';
import { MessagePage } from '../../shell/routing/MessagePage.tsx';
import { href, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { useAfterMerge } from '../../shell/windows/merges.ts';
import { useOnReturn } from '../../shell/windows/window-return.ts';
import { getStore } from '../../store/store.ts';
import { Alert } from '../../ui/Alert.tsx';
import { Card } from '../../ui/Card.tsx';
import { LinkButton } from '../../ui/LinkButton.tsx';
import { Loading } from '../../ui/Loading.tsx';
import { Notice } from '../../ui/Notice.tsx';
import { PageHeader } from '../../ui/PageHeader.tsx';
import { MentorMark } from '../../ui/teams/MentorMark.tsx';
import { AboutChild } from './AboutChild.tsx';
import { type ChildRecords, loadChildRecords } from './child-records.ts';
import { DeleteChildPanel } from './DeleteChildPanel.tsx';
import { EnrollmentPanel } from './EnrollmentPanel.tsx';
import { EnrollmentPill } from './EnrollmentPill.tsx';
import { ProfileTabs } from './ProfileTabs.tsx';
import styles from './StudentProfile.module.css';

export function StudentProfile() {
  const id = router.query.get('id') ?? '';
  return <Profile key={id} id={id} wasAdded={router.query.get('added') === '1'} />;
}

function Profile({ id, wasAdded }: { id: string; wasAdded: boolean }) {
  /** Null for a child who isn't on this device. */
  const child = useSignal<Student | null | undefined>(undefined);
  const records = useSignal<ChildRecords | null>(null);
  const notice = useSignal(wasAdded ? 'Child added.' : null);
  const readError = useSignal<string | null>(null);

  const readChild = useCallback(async () => {
    const found = (await getStore().students.get(id)) ?? null;
    // A save that ended during this read has put a newer version there.
    const isOutdated = found && child.peek() && child.peek()!.updated_at > found.updated_at;
    if (!isOutdated) child.value = found;
    return found;
  }, []);
  const readAll = useCallback(async () => {
    try {
      const found = await readChild();
      if (found) records.value = await loadChildRecords(found);
    } catch (error) {
      readError.value = messageOf(error);
    }
  }, []);
  useEffect(() => void readAll(), []);
  useAfterMerge(readAll);
  // Should the store be locked meanwhile, the child stays as shown.
  const refresh = useCallback(() => readChild().catch(() => undefined), []);
  useOnReturn(refresh);

  /** Fails with the store's reason, which the panel shows beside its button. */
  async function save(change: (stored: Student) => Student, done: string): Promise<void> {
    child.value = await updateStudent(id, change);
    notice.value = done;
  }

  const shown = child.value;
  if (shown === undefined && !readError.value) return <Loading />;
  if (shown === null) return <ChildNotFound />;
  return (
    <div class="page">
      <ProfileTabs childId={id} active="profile" />
      {shown && <ChildHeading child={shown} />}
      <Notice text={notice.value} />
      {wasAdded && session.can('roster.edit') && (
        <div>
          <LinkButton icon="plus" href={href('/students/new')}>
            Add another child
          </LinkButton>
        </div>
      )}
      {shown && wasAdded && !records.value?.history.length && <FirstPlacement child={shown} />}
      {readError.value && <Alert tone="alert">Could not read the records: {readError.value}</Alert>}
      {shown && (
        <div class={styles.panels}>
          <AboutChild child={shown} records={records.value} onSave={save} />
          <div class="page">
            {session.can('roster.edit') && <EnrollmentPanel child={shown} onSave={save} />}
            {session.can('student.delete') && records.value && (
              <DeleteChildPanel child={shown} assessmentCount={records.value.history.length} />
            )}
          </div>
        </div>
      )}
    </div>
  );
}

function ChildNotFound() {
  return (
    <MessagePage
      icon="students"
      title="Child not found"
      way={{ path: '/students', label: 'Back to the list' }}
    >
      This child is not on this device. They may have been deleted.
    </MessagePage>
  );
}

function ChildHeading({ child }: { child: Student }) {
  return (
    <PageHeader
      title={child.display_name}
      lede={
        <span class="row">
          {child.learner_code}
          <EnrollmentPill child={child} data-testid="profile-state" />
          {isMentor(child) && <MentorMark label="MENTOR" />}
        </span>
      }
    />
  );
}

/** A new child's way into a level, while the family is still there. */
function FirstPlacement({ child }: { child: Student }) {
  if (!child.active || !session.can('assessment.run')) return null;
  const name = child.display_name;
  return (
    <Card tone="accent" title={`Place ${name} in a level`} data-testid="first-placement">
      <p>
        Entry cohort {entryCohortOf(child)}. A short placement check now puts {name} in a level for
        today.
      </p>
      <LinkButton variant="sun" href={href('/assess', { student: child.student_id })}>
        Place now (60-second check)
      </LinkButton>
    </Card>
  );
}
