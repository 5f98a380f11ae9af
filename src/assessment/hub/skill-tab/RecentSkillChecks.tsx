/*
 * Draws a card with one line per recent skill check: the child's name as a link, the date and
 * form, the gaps and a status. The rows arrive already chosen and worded, so the component reads
 * no records and keeps no state. The full student list serves just to word the empty message.
 */
import { formatDate } from '../../../base/dates.ts';
import type { RecentSkillCheck } from '../../../rules/club/assess-tabs/skill-rows.ts';
import type { Student } from '../../../rules/model/student.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { ChildName } from '../../../ui/ChildName.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { GapTags } from './GapTags.tsx';
import styles from './rows.module.css';

interface RecentSkillChecksProps {
  rows: readonly RecentSkillCheck[];
  students: readonly Student[];
}

export function RecentSkillChecks({ rows, students }: RecentSkillChecksProps) {
  // One entry per row, so a child with two checks is in it twice. ChildName gets this list as the
  // names that stand beside its own.
  const listed = rows.map(({ student }) => student);
  // With no rows, one child with skill_checked_at set is enough to turn "yet" into "on this
  // device": a check is known of, but there is no row for it here.
  const isOnOthers = students.some(child => child.skill_checked_at);
  return (
    <Card title="Recent skill checks" data-testid="recent-skill-checks">
      {rows.length === 0 ? (
        <p class="muted">No skill checks {isOnOthers ? 'on this device' : 'yet'}.</p>
      ) : (
        <ul class={styles.rows}>
          {rows.map(({ id, student, on, form, gaps, status, pending }) => (
            <li
              key={id}
              class={styles.who}
              data-testid="recent-skill-check"
              data-student={student.student_id}
            >
              <Link
                class="tap-link"
                href={href('/student/assess', { id: student.student_id, diag: id })}
              >
                <b>
                  <ChildName child={student} among={listed} />
                </b>
              </Link>
              <span class="muted small">
                {formatDate(on)} · {form}
              </span>
              <GapTags gaps={gaps} />
              <span class={styles.status} data-pending={pending}>
                {status}
              </span>
            </li>
          ))}
        </ul>
      )}
    </Card>
  );
}
