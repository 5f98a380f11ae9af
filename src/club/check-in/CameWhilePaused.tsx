/*
 * Warns about children who were checked in for this session although they are paused or alumni in
 * the list. It only points the way: each name links to the child's page, where an adult can make
 * the child active.
 */
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Student } from '../../rules/model/student.ts';
import { cameWhilePaused } from '../../rules/sync/merge/came-while-paused.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import { ChildName } from '../../ui/ChildName.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { withCommas } from '../review/with-commas.ts';

interface Props {
  session: ClassSession;
  students: readonly Student[];
}

/** Only an adult can say whether a child who was paused is back. */
export function CameWhilePaused({ session, students }: Props) {
  // Worked out afresh on each render, so a child drops out of the alert as soon as
  // `cameWhilePaused` no longer returns it, and the alert goes with the last one.
  const children = cameWhilePaused(session, students);
  if (children.length === 0) return null;
  return (
    <Alert tone="careful" data-testid="came-while-paused">
      Checked in on one device, but paused or marked as alumni on another, and so not counted. To
      count {children.length === 1 ? 'the child' : 'them'}, open the child’s page and press “Make
      active”:{' '}
      {withCommas(
        children.map(child => (
          <Link key={child.student_id} href={href('/student', { id: child.student_id })}>
            <ChildName child={child} among={students} />
          </Link>
        )),
      )}
    </Alert>
  );
}
