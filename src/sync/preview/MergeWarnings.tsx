import { formatDate } from '../../base/dates.ts';
import { heldWaveLabel } from '../../rules/assessment/big/assessment-windows.ts';
import { isRealWaveRecord } from '../../rules/assessment/big/wave-results.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { DAY_KIND_LABELS } from '../../rules/model/session-label.ts';
import type { Student } from '../../rules/model/student.ts';
import type { Merged, MergePreview } from '../../rules/sync/merge/merge-bundle.ts';
import { mergeNotices } from '../../rules/sync/merge/merge-notices.ts';
import { ChildName } from '../../ui/ChildName.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import styles from './MergeWarnings.module.css';
import { OutrunPlans } from './OutrunPlans.tsx';
import { unlistedText } from './unlisted-text.ts';

type ChildrenById = ReadonlyMap<string, Student>;

/** What an adult has to know before a merge: what it deletes, and what does not fit together. */
export function MergeWarnings(props: {
  merged: Merged;
  preview: MergePreview;
  childrenById: ChildrenById;
}) {
  const { merged, preview, childrenById } = props;
  const children = merged.removed_student_ids.flatMap(id => childrenById.get(id) ?? []);
  const sessions = merged.removed_session_ids.map(id =>
    preview.local.class_sessions.find(session => session.class_session_id === id),
  );
  const unknown = merged.unknown_student_ids.length;
  // After the latest list the children are still on the device that added them.
  const listNeeded =
    preview.bundle.kind === 'ROSTER'
      ? "children's list of the device on which they were added"
      : "latest children's list";
  return (
    <>
      {children.length > 0 && <RemovedChildren removed={children} />}
      {sessions.length > 0 && <RemovedSessions removed={sessions} />}
      {unknown > 0 && (
        <Alert tone="careful" data-testid="merge-unknown">
          {unlistedText(unknown)} Import the {listNeeded} too.
        </Alert>
      )}
      <OutrunPlans texts={mergeNotices(preview)} />
      {merged.report.wave_replaced.length > 0 && (
        <DoubledWaves merged={merged} childrenById={childrenById} />
      )}
    </>
  );
}

function RemovedChildren({ removed }: { removed: readonly Student[] }) {
  const whom = removed.length === 1 ? 'this child' : 'these children';
  return (
    <Alert
      tone="alert"
      title={`A guardian took back consent for ${whom}.`}
      data-testid="merge-removed"
    >
      <p>Merging deletes them and all their records from this device too:</p>
      <ul class={styles.lines}>
        {removed.map(child => (
          <li key={child.student_id}>
            <b>
              <ChildName child={child} />
            </b>
          </li>
        ))}
      </ul>
    </Alert>
  );
}

function RemovedSessions({ removed }: { removed: readonly (ClassSession | undefined)[] }) {
  const [which, it, its] =
    removed.length === 1 ? ['A session was', 'it', 'its'] : ['Sessions were', 'them', 'their'];
  return (
    <Alert
      tone="careful"
      title={`${which} deleted on another device.`}
      data-testid="merge-removed-sessions"
    >
      <p>
        Merging deletes {it} from this device too, with {its} check-ins. Scores and class notes stay
        on each child's record:
      </p>
      <ul class={styles.lines}>
        {removed.map((session, i) => (
          <li key={i}>{session ? sessionLine(session) : 'A session'}</li>
        ))}
      </ul>
    </Alert>
  );
}

function sessionLine({ day_kind, session_date, week_number }: ClassSession): string {
  return `${DAY_KIND_LABELS[day_kind]} ${formatDate(session_date)} · week ${week_number}`;
}

function DoubledWaves(props: { merged: Merged; childrenById: ChildrenById }) {
  const { nextState, report } = props.merged;
  const keptIds = new Set(report.wave_replaced.map(({ kept_id }) => kept_id));
  const kept = nextState.assessments
    .filter(isRealWaveRecord)
    .filter(record => keptIds.has(record.assessment_id));
  return (
    <Alert title="Big assessment done twice." data-testid="merge-wave-replaced">
      <p>The one finished later counts; the other is kept but marked “replaced”.</p>
      <ul class={styles.lines}>
        {kept.map(record => {
          const child = props.childrenById.get(record.student_id);
          return (
            <li key={record.assessment_id}>
              {child ? <ChildName child={child} /> : 'A child'} · {heldWaveLabel(record)}
            </li>
          );
        })}
      </ul>
    </Alert>
  );
}
