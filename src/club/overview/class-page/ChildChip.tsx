import type { Student } from '../../../rules/model/student.ts';
import { isMentor } from '../../../rules/model/tiers.ts';
import { href } from '../../../shell/routing/router.ts';
import { MentorMark } from '../../../ui/teams/MentorMark.tsx';
import shared from '../shared.module.css';
import styles from './ChildChip.module.css';

export function ChildChip({ child, note }: { child: Student; note?: string | null }) {
  return (
    <span>
      <a
        class={styles.name}
        href={href('/student', { id: child.student_id })}
        title={child.learner_code}
        data-testid="class-kid"
      >
        {child.display_name}
      </a>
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
