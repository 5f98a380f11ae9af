/*
 * Shows either the list of teachers or the one step that is open, and moves between them. `begin`
 * opens a step or refuses it, and the step calls `end`, which reads the records again and returns
 * to the list. `task` holds what is open and `lines` the message above it.
 */
import { useSignal } from '@preact/signals';
import { loadTeachers } from '../../data/settings/teacher-profiles.ts';
import { BackLink } from '../../shell/routing/BackLink.tsx';
import { href, router } from '../../shell/routing/router.ts';
import { useKeptSignal } from '../../shell/session/use-kept.ts';
import { useRecords } from '../../shell/use-records.ts';
import type { Teacher } from '../../store/profiles.ts';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loaded } from '../../ui/status/Loaded.tsx';
import { Notice } from '../../ui/status/Notice.tsx';
import { AddTeacher } from './AddTeacher.tsx';
import { DeleteTeacher } from './DeleteTeacher.tsx';
import { EditTeacher } from './EditTeacher.tsx';
import { NewPin } from './NewPin.tsx';
import { deletionProblem } from './profile-changes.ts';
import { type RowTask, TeacherList } from './TeacherList.tsx';

/**
 * Adding has no teacher yet, so the kind decides whether `teacher` is there.
 */
type Task = { kind: 'add' } | { kind: RowTask; teacher: Teacher };

const ROW_TASKS = { edit: EditTeacher, pin: NewPin, delete: DeleteTeacher };

/** The adults who can unlock this device. */
export function TeacherProfiles() {
  const records = useRecords(loadTeachers, []);
  const task = useKeptSignal<Task | null>('task', null);
  const lines = useSignal<{ done?: string; refusal?: string }>({});

  // Only a deletion is checked before it opens; adding and editing check their fields on submit.
  // Either way the old message goes, as `lines` is replaced whole.
  function begin(next: Task, teachers: readonly Teacher[]): void {
    const refusal = next.kind === 'delete' ? deletionProblem(teachers, next.teacher) : null;
    lines.value = refusal ? { refusal } : {};
    if (!refusal) task.value = next;
  }

  /** Also after "Cancel" the list is read: a refusal may have come from another window's change. */
  async function end(done?: string): Promise<void> {
    // Read before the step closes, so that the list does not come back with the old profiles.
    await records.read();
    task.value = null;
    lines.value = { done };
  }

  function shown(teachers: readonly Teacher[]) {
    const open = task.value;
    if (!open) {
      return (
        <TeacherList
          teachers={teachers}
          onAdd={() => begin({ kind: 'add' }, teachers)}
          onTask={(kind, teacher) => begin({ kind, teacher }, teachers)}
        />
      );
    }
    if (open.kind === 'add') {
      return <AddTeacher teachers={teachers} onEnd={end} />;
    }
    // Null and 'add' are dealt with above, so the kind is a key of `ROW_TASKS` here. The step gets
    // the teacher as it was when the task began, but the current list.
    const RowStep = ROW_TASKS[open.kind];
    return <RowStep teacher={open.teacher} teachers={teachers} onEnd={end} />;
  }

  return (
    <>
      {router.query.get('next') === 'import' && <BackLink href={href('/import')}>Import</BackLink>}
      <Card title="Teacher profiles" data-testid="teacher-profiles">
        <Notice text={lines.value.done ?? null} />
        {lines.value.refusal && <Alert tone="alert">{lines.value.refusal}</Alert>}
        <Loaded records={records} what="the profiles">
          {shown}
        </Loaded>
      </Card>
    </>
  );
}
