/*
 * Draws one class's card in the check-in: a count in its head and a row for each child in `shown`.
 * The count is worked out over `children`, the whole group, so a search that hides rows leaves it
 * alone.
 */
import { computed } from '@preact/signals';
import { useMemo } from 'preact/hooks';
import { countHomePractised } from '../../rules/club/sessions/home-ticks.ts';
import type { Student } from '../../rules/model/student.ts';
import { teamLabel } from '../../rules/model/team.ts';
import { ClassCard } from '../../ui/teams/ClassCard.tsx';
import styles from './CheckIn.module.css';
import { ChildRow } from './ChildRow.tsx';
import type { CheckInGroup } from './check-in-groups.ts';
import type { CheckInMarks } from './check-in-marks.ts';

interface ClassRowsProps {
  group: CheckInGroup;
  marks: CheckInMarks;
  /** On the page: two of one name may be in different classes. */
  everybody: readonly Student[];
}

const NO_CLASS = 'Not in a class yet';

export function ClassRows({ group, marks, everybody }: ClassRowsProps) {
  const { team, children, shown } = group;
  // The memo keeps one computed signal for as long as `children` is the same array. Reading its
  // value here ties the card to the finished text, so a mark that leaves the words unchanged does
  // not by itself draw the card again.
  const count = useMemo(() => computed(() => countMarks(children, marks)), [children]).value;
  const all = children.length;
  return (
    <ClassCard
      wide
      team={team}
      level={team?.level ?? null}
      label={NO_CLASS}
      count={
        <span class={styles.count} data-longest={hereText(all, all, all)}>
          {count}
        </span>
      }
      aria-label={team ? teamLabel(team).label : NO_CLASS}
    >
      <ul aria-label="Children" class={styles.children}>
        {shown.map(child => (
          <ChildRow key={child.student_id} child={child} among={everybody} marks={marks} />
        ))}
      </ul>
    </ClassCard>
  );
}

function countMarks(children: readonly Student[], marks: CheckInMarks): string {
  const { session } = marks;
  const ids = children.map(child => child.student_id);
  // A child without a mark counts as not here. Once the session is deleted there are no marks at
  // all, and a class of 5 reads "0 of 5 here · 0 home".
  const here = ids.filter(id => marks.markOf(id)?.status === 'P').length;
  const home = session ? countHomePractised(session, ids) : 0;
  return hereText(here, ids.length, home);
}

/**
 * Also gives `data-longest`, with the class size for all three numbers: 12 children make "12 of 12
 * here · 12 home".
 */
function hereText(here: number, all: number, home: number): string {
  return `${here} of ${all} here · ${home} home`;
}
