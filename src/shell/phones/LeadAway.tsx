import { Link } from '../routing/Link.tsx';
import { href } from '../routing/router.ts';

/** After a sentence that asks for a lead teacher, who may be away for weeks. */
export function LeadAway() {
  return (
    <>
      None here? An admin can tick “Lead teacher” for somebody in{' '}
      <Link href={href('/settings/teachers')}>Settings › Teachers</Link>.
    </>
  );
}
