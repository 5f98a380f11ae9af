/*
 * Says that nobody in the listed group is marked present and links to the check-in of the session,
 * where that can be changed.
 */
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import type { ScorePanelProps } from './score-panel.ts';

/** Why there is no child to score. */
export function NobodyPresent({
  sessionId,
  listed,
}: Pick<ScorePanelProps, 'sessionId' | 'listed'>) {
  return (
    <p data-testid="nobody-present">
      No one in {listed} is marked present yet.{' '}
      <Link href={href('/checkin', { id: sessionId })}>Take attendance</Link>
    </p>
  );
}
