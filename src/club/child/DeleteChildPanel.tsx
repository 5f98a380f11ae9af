import { useSignal } from '@preact/signals';
import { countText } from '../../base/figure-text.ts';
import { deleteStudent } from '../../data/club/students.ts';
import { mayBeShortName, namesAmong } from '../../rules/model/child-names.ts';
import type { Student } from '../../rules/model/student.ts';
import { PinCheck } from '../../shell/lock/PinCheck.tsx';
import { markPlace, replaceRoute } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { writeAudit } from '../../shell/session/write-audit.ts';
import { sessionAnchors } from '../../shell/session-anchors.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { InlineQuestion } from '../../ui/dialogs/InlineQuestion.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { useAction } from '../../ui/use-action.ts';

interface Props {
  child: Student;
  /** The club's other children. */
  others: readonly Student[];
  assessmentCount: number;
  lentBooks: readonly string[];
}

const THE_REST =
  'All else about the child goes, too: skill checks, plans, class notes, class scores, VRNH forms, attendance and home practice. A class note that was written for several children stays with the others.';

/** The one way to lose a child's records: asked for by a parent, with a PIN, and asked twice. */
export function DeleteChildPanel({ child, others, assessmentCount, lentBooks }: Props) {
  const step = useSignal<'idle' | 'pin' | 'confirm'>('idle');
  const { run, isBusy, failure } = useAction();
  const name = namesAmong(others)(child);
  const what = deletedThings(name, assessmentCount);
  const titles = lentBooks.map(title => `“${title}”`).join(', ');
  const namesakes = others.filter(other => mayBeShortName(child.display_name, other.display_name));

  const cancel = () => {
    step.value = 'idle';
  };

  async function deleteChild(): Promise<void> {
    const { teacher } = session;
    if (!teacher) return;
    step.value = 'idle';
    const isStillHere = markPlace();
    const deleted = await deleteStudent(child.student_id, teacher);
    await writeAudit('STUDENT_DELETE', child.student_id, {
      assessments: deleted.assessments_deleted,
      vrnh_forms: deleted.vrnh_forms_deleted,
      class_sessions: deleted.class_sessions_updated,
    });
    void sessionAnchors.reload();
    void session.refreshCohort();
    if (isStillHere()) replaceRoute('/students', { deleted: '1' });
  }

  return (
    <Card title="Delete this child">
      {step.value === 'idle' && !isBusy && (
        <>
          <p>
            Only when a parent or guardian takes back their consent. This deletes {what} from this
            device. It cannot be undone.
          </p>
          <p class="muted">
            To keep the child's records but stop assessing them,{' '}
            {session.can('roster.edit') ? 'use' : 'ask a teacher to press'} “Pause” or “Mark as
            alumni” instead.
          </p>
          {failure && <Alert tone="alert">{failure}</Alert>}
          <Button
            icon="delete"
            onClick={() => {
              step.value = 'pin';
            }}
          >
            Delete this child
          </Button>
        </>
      )}
      {step.value === 'pin' && (
        <PinCheck
          label="Enter your PIN to delete"
          autoFill={false}
          onAccepted={() => {
            step.value = 'confirm';
          }}
          onCancel={cancel}
        />
      )}
      {step.value === 'confirm' && (
        <InlineQuestion
          danger
          label="Delete this child?"
          confirm={`Yes, delete ${name}`}
          onConfirm={() => void run('delete', deleteChild)}
          onClose={cancel}
        >
          <p>Last check: delete {what} now? This cannot be undone.</p>
          <p>{THE_REST}</p>
          {titles && (
            <p>
              {name} still has {titles} from the book bank. Write that down: the bank forgets it,
              too.
            </p>
          )}
          {/* A child who was added twice has a second record, often among the alumni. */}
          {namesakes.map(other => (
            <p key={other.student_id}>
              {other.display_name} ({other.learner_code}) stays. If that is the same child, delete
              it too: Students shows it under “All”.
            </p>
          ))}
          <p class="muted">
            Other devices delete the child too the next time they import from this device (the list,
            results or a file).
          </p>
        </InlineQuestion>
      )}
      {isBusy && <p role="status">Deleting…</p>}
    </Card>
  );
}

function deletedThings(name: string, assessmentCount: number): string {
  const profile = `${name}'s profile`;
  if (assessmentCount === 0) return profile;
  return `${profile} and ${countText(assessmentCount, 'assessment')}`;
}
