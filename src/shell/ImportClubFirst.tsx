import { EmptyState } from '../ui/status/EmptyState.tsx';
import { Link } from './routing/Link.tsx';
import { href } from './routing/router.ts';
import { NO_CLUB } from './WithClub.tsx';

/** On a device without a club, for a page that keeps its own heading. */
export function ImportClubFirst() {
  return (
    <EmptyState icon="students" title={`${NO_CLUB} `}>
      <Link href={href('/import')}>Import the children's list</Link> first.
    </EmptyState>
  );
}
