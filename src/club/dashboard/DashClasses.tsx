/*
 * Draws a table with one row for each class: its children, current lesson, attendance, secure
 * sounds and open to-dos. The rows come ready from the dashboard model, and the code here picks
 * words and marks for them. The sounds arrive separately from the rest, so their column can be
 * waiting or failed while the other columns are filled.
 */
import { countText } from '../../base/figure-text.ts';
import type { ClassOverviewRow } from '../../rules/club/figures/class-figures.ts';
import type { DashboardModel } from '../../rules/dashboard/dashboard-model.ts';
import type { ThemePackId } from '../../rules/model/club-constants.ts';
import { lessonCode } from '../../rules/model/lesson-codes.ts';
import { LESSON_IDS } from '../../rules/model/lesson-ids.ts';
import { levelNameOf } from '../../rules/model/levels.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import { Card } from '../../ui/layout/Card.tsx';
import { type Column, DataTable } from '../../ui/layout/DataTable.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { ProgressBar } from '../../ui/status/ProgressBar.tsx';
import { StatusPill } from '../../ui/status/StatusPill.tsx';
import { TeamBadge } from '../../ui/teams/TeamBadge.tsx';
import styles from './DashClasses.module.css';

interface DashClassesProps extends Pick<DashboardModel, 'classes' | 'pack'> {
  /**
   * False while the sounds are still being read; a failure is told apart by the text below, which
   * also fills the alert above the table.
   */
  soundsReady: boolean;
  soundsFailure?: string;
}

/** Where each class stands. No child is named or ranked. */
export function DashClasses(props: DashClassesProps) {
  const { rows, unplaced } = props.classes;
  const toClasses = (
    <Link alone class="tap-link" href={href('/classes')} data-testid="dash-classes-open">
      Open Classes →
    </Link>
  );
  return (
    <Card title="Classes" actions={toClasses} data-testid="dash-classes">
      <p class={styles.lede}>Where each class is. Classes side by side, no child rankings.</p>
      {props.soundsFailure && (
        <Alert tone="alert" data-testid="dash-sounds-unread">
          Could not read the sounds: {props.soundsFailure}
        </Alert>
      )}
      <DataTable
        label="Classes"
        class={styles.table}
        columns={columnsOf(props)}
        rows={rows}
        rowKey={row => row.id}
        rowProps={({ id, level }) => ({
          'data-testid': 'dash-class',
          'data-team': id,
          'data-level': level,
          'data-track': level,
        })}
        empty={
          <p data-testid="dash-no-teams">
            No classes yet. They appear at the end of a session, once children are placed.
          </p>
        }
      />
      {unplaced > 0 && (
        <p data-testid="dash-unplaced">
          {countText(unplaced, 'child is', 'children are')} not in a class yet.
        </p>
      )}
    </Card>
  );
}

/**
 * Built from the props at each render, because the lesson and sounds cells need the pack and the
 * reading state as well as the row.
 */
function columnsOf(props: DashClassesProps): Column<ClassOverviewRow>[] {
  const { pack, soundsReady, soundsFailure } = props;
  return [
    { label: 'Class', cell: row => <ClassName row={row} /> },
    {
      label: 'Children',
      // Mentors are part of the number, not added to it: 8 children with 2 mentors reads as 8,
      // with a note that it includes 2.
      cell: ({ children, mentors }) => (
        <span data-testid="dash-class-children">
          {children}
          {mentors > 0 && <span class={styles.note}> incl. {countText(mentors, 'Mentor')}</span>}
        </span>
      ),
    },
    {
      label: 'Lessons',
      // A class's own pack goes before the club's, which is the fallback.
      cell: row => <Lesson row={row} pack={row.pack ?? pack} />,
      // Gives false for a class with children, so the sentence about an empty class appears for a
      // count of 0.
      across: ({ children }) =>
        children === 0 && (
          <span class="muted" data-testid="dash-class-empty">
            No children in this class yet.
          </span>
        ),
    },
    {
      label: 'Here, last 4 weeks',
      // Null means there is no figure and gives a dash; a real 0 is shown as 0%.
      cell: ({ attendance }) => (
        <span data-testid="dash-class-here">{attendance === null ? '—' : `${attendance}%`}</span>
      ),
    },
    {
      label: 'Taught sounds secure',
      cell: row => <Sounds row={row} isReady={soundsReady} isUnread={Boolean(soundsFailure)} />,
    },
    {
      label: 'Follow up',
      cell: ({ todos }) => (
        <StatusPill tone={todos > 0 ? 'careful' : undefined} data-testid="dash-class-todos">
          {todos}
        </StatusPill>
      ),
    },
  ];
}

function ClassName({ row }: { row: ClassOverviewRow }) {
  const { team } = row;
  // A class named exactly like its level's full name would show the same words twice, so the badge
  // then leaves the level out.
  const withLevel = team.name !== levelNameOf(team.level).full;
  return (
    <Link
      class={styles.open}
      href={href('/classes', { class: row.id })}
      data-testid="dash-class-open"
    >
      <TeamBadge team={team} withLevel={withLevel} logoSize="1.875em" />
    </Link>
  );
}

/**
 * A class without a slot gets a dash and no step marks. The marks are hidden from screen readers,
 * which get the lesson code as text.
 */
function Lesson({ row: { slot, level }, pack }: { row: ClassOverviewRow; pack: ThemePackId }) {
  return (
    <div class={styles.lesson} data-testid="dash-class-lesson" data-lesson={slot?.lesson ?? ''}>
      {slot && (
        <span class={styles.steps} aria-hidden="true">
          {LESSON_IDS.map((id, index) => (
            <i key={id} data-step={stepOf(index + 1, slot.lesson_no)} />
          ))}
        </span>
      )}
      {slot ? lessonCode(pack, level, slot.lesson) : '—'}
    </div>
  );
}

/**
 * Both numbers count from 1, so the caller adds 1 to the index. With lesson 3 as the current one,
 * 1 and 2 are done, 3 is now, and 4 has no mark.
 */
function stepOf(lesson: number, now: number): 'done' | 'now' | undefined {
  if (lesson === now) return 'now';
  return lesson < now ? 'done' : undefined;
}

/**
 * A failed read goes before everything else, so old or partial numbers do not set the text. The
 * hint is given twice: as a title for the mouse and as hidden text for screen readers.
 */
function Sounds(props: { row: ClassOverviewRow; isReady: boolean; isUnread: boolean }) {
  const { row, isReady, isUnread } = props;
  const { text, hint } = isUnread
    ? { text: '—', hint: 'Could not be read' }
    : soundsWords(row, isReady);
  // Null leaves the bar out, while 0 still draws an empty one.
  const share = row.secure?.pct ?? null;
  return (
    <div class={styles.secure}>
      {share !== null && <ProgressBar label="Secure" value={share} aria-hidden="true" />}
      <span title={hint} data-testid="dash-class-secure">
        {text}
      </span>
      {hint && <span class="visually-hidden">{hint}</span>}
    </div>
  );
}

/**
 * The order of the checks matters. The advanced level is settled first, then a known share, which
 * is shown even if the reading is not ready. The waiting sign comes after both, so it stands for a
 * missing number.
 */
function soundsWords({ level, secure }: ClassOverviewRow, isReady: boolean) {
  if (level === 'ADV') return { text: '—', hint: 'Advanced is not counted on sounds' };
  // Compared with null because a share of 0 is a result and must read as 0%.
  if (secure && secure.pct !== null) {
    const hint = `${secure.secure} of ${secure.checked} checked sound results are Secure`;
    return { text: `${secure.pct}%`, hint };
  }
  if (!isReady) return { text: '…' };
  // Some checked results without a share mean too few children; a count of 0 or no record at all
  // means no results yet.
  return { text: '—', hint: secure?.checked ? 'Too few children checked' : 'No sound results yet' };
}
