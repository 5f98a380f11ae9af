import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';

interface PaperWayProps {
  /** Where this kind of record sheet is typed in. */
  path: '/paper' | '/paper/wave';
  childId: string;
}

/** For a child who has read already: the time on the paper can't be told to a running timer. */
export function PaperWay({ path, childId }: PaperWayProps) {
  return (
    <p>
      Marked on paper already?{' '}
      <Link class="tap-link" href={href(path, { student: childId })} data-testid="start-paper">
        Enter from a paper sheet
      </Link>
    </p>
  );
}
