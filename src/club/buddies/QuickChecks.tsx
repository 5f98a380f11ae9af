/*
 * Shows which children the two adults A1 and A2 check during buddy reading. The outer card loads
 * the quick check records for the session's cohort; when they are there, BothLists works out one
 * list for each adult and QuickCheckList draws it. Nothing is changed here: the checks themselves
 * are opened through the link to the assessment page.
 */
import { useMemo } from 'preact/hooks';
import {
  loadQuickCheckRecords,
  type QuickCheckRecords,
} from '../../data/club/quick-check-records.ts';
import { currentWave } from '../../rules/assessment/big/assessment-windows.ts';
import { TIER_LABELS } from '../../rules/assessment/queue/session-queue.ts';
import { type QuickCheckRow, quickCheckLists } from '../../rules/club/buddies/quick-check-lists.ts';
import type { ScriptAdult } from '../../rules/course/lesson/lesson-script.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { ClubConfig } from '../../rules/model/club-config.ts';
import type { Student } from '../../rules/model/student.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { useRecords } from '../../shell/use-records.ts';
import { ChildName } from '../../ui/ChildName.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Loaded } from '../../ui/status/Loaded.tsx';
import { StatusPill } from '../../ui/status/StatusPill.tsx';
import styles from './BuddyPairs.module.css';

interface QuickChecksProps {
  students: readonly Student[];
  session: ClassSession;
  sessions: readonly ClassSession[];
  config: ClubConfig;
  /**
   * Null when the reader is neither adult by duty: A1's list then comes first and neither list is
   * marked as yours.
   */
  duty: ScriptAdult | null;
  /** Whether the big screen shows the lists. */
  isOnScreen: boolean;
}

/** Whom A1 and A2 check while the buddies read; the reader's own list comes first. */
export function QuickChecks(props: QuickChecksProps) {
  // Read by themselves: the pairs above need not wait for every assessment of the club.
  const records = useRecords(() => loadQuickCheckRecords(props.session.cohort_id), []);
  // The card stands outside Loaded, so its title is there whatever the state of the records.
  return (
    <Card title="Quick checks during buddy reading">
      <Loaded records={records} what="the quick checks">
        {loaded => <BothLists {...props} records={loaded} />}
      </Loaded>
    </Card>
  );
}

/**
 * A component of its own because its memo needs the loaded records, and a hook cannot be called
 * inside the render callback of Loaded. The memo watches the session's id, not the session object:
 * a save that brings a new object for the same session leaves the lists as they are, while new
 * records or students rebuild them.
 */
function BothLists(props: QuickChecksProps & { records: QuickCheckRecords }) {
  const { records, students, session, sessions, config, duty, isOnScreen } = props;
  // Only a new read changes the lists, not a save of the pairs.
  const lists = useMemo(
    () => quickCheckLists(session, { ...records, students, sessions }, config),
    [session.class_session_id, records, students],
  );
  // True when the session's week falls in an assessment wave. This changes only the explanation
  // above; the link and both lists are drawn either way.
  const isRound = currentWave(config, session.week_number) !== null;
  // Duty 'A2' gives A2, A1. Any other duty, null included, gives A1, A2. Both lists are always
  // shown, so the order is all that differs.
  const adults = duty === 'A2' ? (['A2', 'A1'] as const) : (['A1', 'A2'] as const);
  return (
    <>
      {isRound ? (
        <p class="muted">
          Big assessment this week: it takes the place of placements. To assess lists the children.
        </p>
      ) : (
        <p class="muted">
          Placement only (2–3 minutes a child), from this week’s assessment list. A1 and A2 each
          take half; nobody is on both lists.{' '}
          {lists.preview && 'This list is a preview until To assess is opened. '}
          {isOnScreen && (
            <span data-testid="buddy-checks-screen">
              The big screen lists these children by name only (first names, one line each for A1
              and A2) once the list is saved by opening To assess.
            </span>
          )}
        </p>
      )}
      <LinkButton href={href('/assessment', { session: session.class_session_id })} icon="assess">
        Open To assess
      </LinkButton>
      <div class={styles.halves}>
        {adults.map(adult => (
          <QuickCheckList
            key={adult}
            adult={adult}
            isOwn={adult === duty}
            rows={lists[adult]}
            students={students}
          />
        ))}
      </div>
    </>
  );
}

interface QuickCheckListProps {
  adult: string;
  isOwn: boolean;
  /**
   * Drawn in the order given, in a numbered list; sort before passing them in. Empty is allowed
   * and gets its own sentence.
   */
  rows: readonly QuickCheckRow[];
  students: readonly Student[];
}

/**
 * A nomination takes the place of the tier label, so a row shows one or the other. The done mark
 * is separate and can stand beside either.
 */
function QuickCheckList({ adult, isOwn, rows, students }: QuickCheckListProps) {
  return (
    <div class={styles.checks} data-testid={`buddy-checks-${adult}`}>
      <h3>
        {adult}’s list{isOwn && ' (yours)'}
      </h3>
      {rows.length === 0 ? (
        <p>Nobody on this list.</p>
      ) : (
        <ol class={styles.list}>
          {rows.map(({ student, nominated, tier, status }) => (
            <li key={student.student_id} data-testid="buddy-check-row">
              <b>
                <ChildName child={student} among={students} />
              </b>{' '}
              {nominated ? (
                <StatusPill tone="careful" data-testid="buddy-check-nominated">
                  Teacher nominated{nominated === 'SKILL_CHECK' && ' · skill check'}
                </StatusPill>
              ) : (
                <StatusPill tone="info">{TIER_LABELS[tier]}</StatusPill>
              )}{' '}
              {status === 'DONE' && <StatusPill tone="good">✓ Done</StatusPill>}
            </li>
          ))}
        </ol>
      )}
    </div>
  );
}
