import { formatDate } from '../../../base/dates.ts';
import type { RecentSkillCheck } from '../../../rules/club/assess-tabs/skill-rows.ts';
import { href } from '../../../shell/routing/router.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { GapTags } from './GapTags.tsx';
import styles from './rows.module.css';

export function RecentSkillChecks({ rows }: { rows: readonly RecentSkillCheck[] }) {
  return (
    <Card title="Recent skill checks" data-testid="recent-skill-checks">
      {rows.length === 0 ? (
        <p class="muted">No skill checks yet.</p>
      ) : (
        <ul class={styles.rows}>
          {rows.map(({ id, student, on, form, gaps, status, pending }) => (
            <li
              key={id}
              class={styles.who}
              data-testid="recent-skill-check"
              data-student={student.student_id}
            >
              <a
                class="tap-link"
                href={href('/student/assess', { id: student.student_id, diag: id })}
              >
                <b>{student.display_name}</b>
              </a>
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
