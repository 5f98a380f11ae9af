import { useComputed } from '@preact/signals';
import { isHomePractised } from '../../rules/club/sessions/home-ticks.ts';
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
}

const NO_CLASS = 'Not in a class yet';

export function ClassRows({ group, marks }: ClassRowsProps) {
  const { team, children, shown } = group;
  const count = useComputed(() => countText(children, marks)).value;
  return (
    <ClassCard
      wide
      team={team}
      level={team?.level ?? null}
      label={NO_CLASS}
      count={count}
      aria-label={team ? teamLabel(team).label : NO_CLASS}
    >
      <ul aria-label="Children" class={styles.children}>
        {shown.map(child => (
          <ChildRow key={child.student_id} child={child} marks={marks} />
        ))}
      </ul>
    </ClassCard>
  );
}

function countText(children: readonly Student[], marks: CheckInMarks): string {
  const records = children.map(child => marks.markOf(child.student_id));
  const here = records.filter(record => record?.status === 'P').length;
  const home = records.filter(isHomePractised).length;
  return `${here} of ${children.length} here · ${home} home`;
}
