import { useSignal } from '@preact/signals';
import { useCallback, useEffect } from 'preact/hooks';
import { enrollmentOf, entryCohortOf } from '../../base/enrollment.ts';
import { messageOf } from '../../base/message-of.ts';
import { isMentor } from '../../base/tiers.ts';
import { useAfterMerge } from '../../shell/merges.ts';
import { href, router } from '../../shell/router.ts';
import { session } from '../../shell/session.ts';
import { useOnReturn } from '../../shell/window-return.ts';
import { getStore } from '../../store/store.ts';
import { Alert } from '../../ui/Alert.tsx';
import { Card } from '../../ui/Card.tsx';
import { EmptyState } from '../../ui/EmptyState.tsx';
import { LinkButton } from '../../ui/LinkButton.tsx';
import { Loading } from '../../ui/Loading.tsx';
import { StatusPill } from '../../ui/StatusPill.tsx';
import { updateStudent } from '../data/students.ts';
import type { Student } from '../rules/student.ts';
import { AboutChild } from './AboutChild.tsx';
import { type ChildRecords, loadChildRecords } from './child-records.ts';
import { DeleteChildPanel } from './DeleteChildPanel.tsx';
import { EnrollmentPanel } from './EnrollmentPanel.tsx';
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
      <div role="status">{notice.value && <Alert tone="good">{notice.value}</Alert>}</div>
      {shown && wasAdded && records.value?.history.length === 0 && <FirstPlacement child={shown} />}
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
    <EmptyState
      icon="students"
      title={<h1>Child not found</h1>}
      actions={<LinkButton href={href('/students')}>Back to the list</LinkButton>}
    >
      This child is not on this device. They may have been deleted.
    </EmptyState>
  );
}

function ChildHeading({ child }: { child: Student }) {
  const status = enrollmentOf(child);
  return (
    <header>
      <h1>{child.display_name}</h1>
      <p class="row">
        <span class="muted">{child.learner_code}</span>
        {status !== 'ACTIVE' && (
          <StatusPill tone="careful" data-testid="profile-state">
            {status === 'ALUMNI' ? 'Alumni' : 'Paused'}
          </StatusPill>
        )}
        {isMentor(child) && <span class={styles.mentor}>MENTOR</span>}
      </p>
    </header>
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
