import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';

interface PaperWayProps {
  /** Where this kind of record sheet is typed in. */
  path: '/paper' | '/paper/wave';
  childId: string;
  /** The "To assess" board that the run was opened from. */
  board: string | undefined;
}

/** For a child who has read already: the time on the paper can't be told to a running timer. */
export function PaperWay({ path, childId, board }: PaperWayProps) {
  return (
    <Link class="tap-link" href={href(path, { student: childId, board })}>
      Enter from a paper sheet
    </Link>
  );
}
