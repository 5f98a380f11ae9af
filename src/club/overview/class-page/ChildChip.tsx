/*
 * Shows a child's name as a link to that child's page, with the learner code as tooltip, a mentor
 * mark where isMentor holds and an optional short note behind it.
 */
import type { Student } from '../../../rules/model/student.ts';
import { isMentor } from '../../../rules/model/tiers.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { ChildName } from '../../../ui/ChildName.tsx';
import { MentorMark } from '../../../ui/teams/MentorMark.tsx';
import shared from '../shared.module.css';
import styles from './ChildChip.module.css';

interface ChildChipProps {
  child: Student;
  /**
   * The group the name is shown within, passed on to ChildName; the class tables and lists pass
   * the whole roster.
   */
  among: readonly Student[];
  /**
   * Null, undefined and an empty string all leave the note out.
   */
  note?: string | null;
}

export function ChildChip({ child, among, note }: ChildChipProps) {
  return (
    <span>
      <Link
        class={styles.name}
        href={href('/student', { id: child.student_id })}
        title={child.learner_code}
        data-testid="class-kid"
      >
        <ChildName child={child} among={among} />
      </Link>
      {isMentor(child) && (
        <>
          {' '}
          <MentorMark />
        </>
      )}
      {note && <small class={shared.note}>&ensp;{note}</small>}
    </span>
  );
}
