import { useEffect, useRef } from 'preact/hooks';
import { formatDate, localDateOf } from '../../base/dates.ts';
import { countText } from '../../base/figure-text.ts';
import type { ProfileRecords } from '../../data/club/profile-records.ts';
import {
  applyStudentDraft,
  draftFromStudent,
  type StudentDraft,
} from '../../rules/club/children/student-draft.ts';
import { teamInfoOfStudent } from '../../rules/club/classes/team-members.ts';
import { newestResult } from '../../rules/club/move-up/move-up-advice.ts';
import { entryCohortOf } from '../../rules/model/enrollment.ts';
import { fullLevelName } from '../../rules/model/levels.ts';
import {
  DIALECT_LABELS,
  LEVEL_LABELS,
  PERSONA_LABELS,
  type Student,
} from '../../rules/model/student.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { useKeptSignal } from '../../shell/session/use-kept.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import { Card } from '../../ui/layout/Card.tsx';
import { TermList } from '../../ui/layout/TermList.tsx';
import { StudentTeam } from '../../ui/teams/StudentTeam.tsx';
import { ChildForm } from './ChildForm.tsx';
import styles from './StudentProfile.module.css';

interface Props {
  child: Student;
  /** Null while they are being read. */
  records: ProfileRecords | null;
  onEdit: () => void;
  onSave: (change: (stored: Student) => Student, notice: string) => Promise<void>;
}

export function AboutChild({ child, records, onEdit, onSave }: Props) {
  const editedFrom = useKeptSignal<StudentDraft | null>('edited child', null);
  const initial = editedFrom.value;
  const card = useRef<HTMLElement>(null);
  useEffect(() => {
    focusIfLost(card.current);
    // The button stands below the details. Where these fill a phone, the browser keeps what follows them in sight.
    if (initial && card.current!.getBoundingClientRect().top < 0) card.current!.scrollIntoView();
  }, [initial]);

  async function save(draft: StudentDraft): Promise<void> {
    await onSave(stored => withChanges(stored, initial!, draft), 'Changes saved.');
    editedFrom.value = null;
  }

  if (initial && records) {
    return (
      <Card ref={card} tabIndex={-1} title="About">
        <ChildForm
          initial={initial}
          isNew={false}
          otherCodes={records.others.map(other => other.learner_code)}
          submitLabel="Save changes"
          onSubmit={save}
          onCancel={() => {
            editedFrom.value = null;
          }}
        />
      </Card>
    );
  }
  return (
    <Card ref={card} tabIndex={-1} title="About">
      <Details child={child} records={records} />
      {session.can('roster.edit') && (
        <Button
          icon="edit"
          disabled={!records}
          onClick={() => {
            editedFrom.value = draftFromStudent(child);
            onEdit();
          }}
        >
          Edit details
        </Button>
      )}
    </Card>
  );
}

/** Only what was changed in the form: another window may have changed the rest meanwhile. */
function withChanges(stored: Student, initial: StudentDraft, draft: StudentDraft): Student {
  const changed = Object.entries(draft).filter(
    ([field, value]) => value !== initial[field as keyof StudentDraft],
  );
  return applyStudentDraft(stored, { ...draftFromStudent(stored), ...Object.fromEntries(changed) });
}

function Details({ child, records }: Pick<Props, 'child' | 'records'>) {
  const info = teamInfoOfStudent(child, records?.teams ?? []);
  const latest = records && newestResult(child, records.history);
  const persona = latest?.computed_result?.diagnostic_persona;
  // The row keeps its place while the records are being read.
  const isAwaited = !records && child.last_assessed_at !== null;
  const profile = persona ? PERSONA_LABELS[persona] : isAwaited ? '…' : null;
  const addedOn = localDateOf(child.created_at);
  return (
    <TermList
      terms={[
        ['Age', child.age_years],
        [
          'Igbo dialect',
          child.igbo_dialect_note ? DIALECT_LABELS[child.igbo_dialect_note] : 'Not recorded',
        ],
        [
          'Class',
          <span key="class" class={styles.class}>
            {records ? <StudentTeam {...info} withLevel /> : '…'}
            {child.active && session.can('teams.edit') && (
              <Link class="tap-link" href={href('/groups', { student: child.student_id })}>
                Move to class…
              </Link>
            )}
          </span>,
        ],
        [
          'Reading level',
          <span key="level" class={styles.class}>
            {LEVEL_LABELS[child.current_level]}
            {child.active && session.can('assessment.run') && (
              <Link class="tap-link" href={href('/assess', { student: child.student_id })}>
                Run placement
              </Link>
            )}
          </span>,
        ],
        ['Latest profile', profile],
        ['Class notes', <ClassNotes key="notes" child={child} count={records?.noteCount} />],
        ['Consent form', child.guardian_consent_ref],
        ['Added', addedOn && formatDate(addedOn)],
        ['Entry cohort', entryCohortOf(child)],
        ['Level', info.level ? fullLevelName(info.level) : 'No level yet'],
      ]}
    />
  );
}

/** Whoever looks for a note presses the child's name first, and comes here. */
function ClassNotes({ child, count }: { child: Student; count: number | undefined }) {
  if (!count) return count === 0 ? <>None yet</> : <>…</>;
  return (
    <span class={styles.class}>
      <Link class="tap-link" href={href('/student/record', { id: child.student_id, type: 'NOTE' })}>
        Read {countText(count, 'note')}
      </Link>
    </span>
  );
}
