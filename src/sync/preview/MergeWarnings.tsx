/*
 * Turns the parts of a merge that need an adult's attention into alerts, each shown only if it has
 * something to say: children and sessions to be deleted, results of unknown children, and big
 * assessments done twice. The merge gives little more than ids for these, so names and dates are
 * looked up in the state before the merge, where what is to be deleted still exists. Nothing here
 * changes or decides anything.
 */
import { formatDate } from '../../base/dates.ts';
import type { ReplacedWave } from '../../rules/assessment/big/wave-results.ts';
import { WAVE_LABELS } from '../../rules/assessment/big/wave-texts.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { DAY_KIND_LABELS } from '../../rules/model/session-label.ts';
import type { Student } from '../../rules/model/student.ts';
import type { CohortState } from '../../rules/sync/cohort-state.ts';
import type { Merged } from '../../rules/sync/merge/merge-bundle.ts';
import { ChildName } from '../../ui/ChildName.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import styles from './MergeWarnings.module.css';

type ChildrenById = ReadonlyMap<string, Student>;

/** What an adult has to know before a merge: what it deletes, and what does not fit together. */
export function MergeWarnings(props: {
  merged: Merged;
  local: CohortState;
  childrenById: ChildrenById;
}) {
  const { merged, local, childrenById } = props;
  // An id that this device does not know is left out, since there is nobody to name. If none is
  // left, the alert is not shown at all.
  const children = merged.removed_student_ids.flatMap(id => childrenById.get(id) ?? []);
  // Unlike the children, a session that is not found stays in the list as undefined. The number of
  // lines, and the choice between “it” and “them”, so follow the number of deleted ids.
  const sessions = merged.removed_session_ids.map(id =>
    local.class_sessions.find(session => session.class_session_id === id),
  );
  // Only a number can be shown: these children are on no list here, so there is no name for them.
  const unknown = merged.unknown_student_ids.length;
  const waves = merged.report.wave_replaced;
  return (
    <>
      {children.length > 0 && <RemovedChildren removed={children} />}
      {sessions.length > 0 && <RemovedSessions removed={sessions} />}
      {unknown > 0 && (
        <Alert tone="careful" data-testid="merge-unknown">
          {unknown} {unknown === 1 ? 'child has results but is' : 'children have results but are'}{' '}
          not on this device's list yet. Import the latest children's list too.
        </Alert>
      )}
      {waves.length > 0 && <DoubledWaves waves={waves} childrenById={childrenById} />}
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
  // Three words change together with the number: one session gives “A session was … deletes it …
  // its check-ins”, two give “Sessions were … deletes them … their check-ins”.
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

/**
 * Gives a line such as “Sat 17 Jan 2026 · week 2”.
 */
function sessionLine({ day_kind, session_date, week_number }: ClassSession): string {
  return `${DAY_KIND_LABELS[day_kind]} ${formatDate(session_date)} · week ${week_number}`;
}

/**
 * One child can be listed more than once, for different waves, so the lines are keyed by the
 * assessment that was kept and not by the child.
 */
function DoubledWaves(props: { waves: readonly ReplacedWave[]; childrenById: ChildrenById }) {
  return (
    <Alert title="Big assessment done twice." data-testid="merge-wave-replaced">
      <p>The one finished later counts; the other is kept but marked “replaced”.</p>
      <ul class={styles.lines}>
        {props.waves.map(({ kept_id, student_id, wave }) => {
          // The map holds the children from before the merge. One who is not among them is listed
          // as “A child”.
          const child = props.childrenById.get(student_id);
          return (
            <li key={kept_id}>
              {child ? <ChildName child={child} /> : 'A child'} · {WAVE_LABELS[wave]}
            </li>
          );
        })}
      </ul>
    </Alert>
  );
}
