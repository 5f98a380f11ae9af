import type { ClassSession } from '../../rules/model/class-session.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';

/** The page for class notes is in the phone's menu, where nobody with a laptop looks for it. */
export function WriteNotesLink({ session, from }: { session: ClassSession; from?: 'review' }) {
  return (
    <Link
      alone
      class="tap-link"
      href={href('/teacher/live-log', { session: session.class_session_id, from })}
    >
      Write class notes
    </Link>
  );
}
