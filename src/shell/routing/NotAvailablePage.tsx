import { routePermission } from '../session/permissions.ts';
import { ROLE_LABELS, rolesGrant } from '../session/roles.ts';
import { session } from '../session/session.ts';
import { Link } from './Link.tsx';
import { MessagePage } from './MessagePage.tsx';
import { href, router } from './router.ts';

/** In place of a page that the signed-in adult's roles don't open. */
export function NotAvailablePage() {
  return (
    <MessagePage title="Not available">
      Your profile on this device cannot open this page.{' '}
      {session.can('teachers.manage') ? <OwnRole /> : 'Ask an admin if you need it.'}
    </MessagePage>
  );
}

/** The admin is the one to ask. */
function OwnRole() {
  const permission = routePermission(router.path);
  const isForTeachers = permission !== null && rolesGrant(['TEACHER'], permission);
  return (
    <>
      If you need it, tick “{ROLE_LABELS[isForTeachers ? 'TEACHER' : 'LEAD_TEACHER']}” in your
      profile: <Link href={href('/settings/teachers')}>Settings › Teachers</Link>
    </>
  );
}
