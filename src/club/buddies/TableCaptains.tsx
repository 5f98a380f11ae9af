import { tableCaptains } from '../../rules/course/buddies/buddy-pairing.ts';
import type { Student } from '../../rules/model/student.ts';
import { href } from '../../shell/routing/router.ts';
import { Card } from '../../ui/layout/Card.tsx';
import styles from './BuddyPairs.module.css';

export function TableCaptains({ present }: { present: readonly Student[] }) {
  const captains = tableCaptains(present);
  return (
    <Card title="Table captains here today" data-testid="buddy-captains">
      <p class="muted">
        First in line to be a buddy. Not a ranking, and never shown on the big screen.
      </p>
      {captains.length === 0 ? (
        <p>No table captains here today.</p>
      ) : (
        <ul class={styles.captains}>
          {captains.map(({ student_id: id, display_name }) => (
            <li key={id}>
              <a class="tap-link" href={href('/student', { id })} data-testid="buddy-captain">
                {display_name}
              </a>
            </li>
          ))}
        </ul>
      )}
    </Card>
  );
}
