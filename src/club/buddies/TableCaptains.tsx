/*
 * Lists the table captains who are present, each with a link to the child's page. It asks
 * `tableCaptains` twice: the present children give the list, and all students decide whether the
 * card appears.
 */
import { tableCaptains } from '../../rules/course/buddies/buddy-pairing.ts';
import type { Student } from '../../rules/model/student.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import { ChildName } from '../../ui/ChildName.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import styles from './BuddyPairs.module.css';

interface TableCaptainsProps {
  present: readonly Student[];
  students: readonly Student[];
}

export function TableCaptains({ present, students }: TableCaptainsProps) {
  const captains = tableCaptains(present);
  // Looks at all students, not at `captains`. If a club has two captains and both are away, the
  // card stays and says that none are here; if it has none at all, there is no card.
  if (tableCaptains(students).length === 0) return null;
  return (
    <Card title="Table captains here today" data-testid="buddy-captains">
      <p class="muted">
        First in line to be a buddy. Not a ranking, and never shown on the big screen.
      </p>
      {captains.length === 0 ? (
        <p>No table captains here today.</p>
      ) : (
        <ul class={styles.captains}>
          {captains.map(child => (
            <li key={child.student_id}>
              <Link class="tap-link" href={href('/student', { id: child.student_id })}>
                <ChildName child={child} among={captains} />
              </Link>
            </li>
          ))}
        </ul>
      )}
    </Card>
  );
}
