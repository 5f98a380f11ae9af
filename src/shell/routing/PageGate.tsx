/*
 * Chooses what fills the main area through a chain of early returns, where the first match wins:
 * broken content, a session still loading, one not unlocked, a page closed to the adult, classes
 * still awaited, and last the page of the address. `PageLoader` fetches the code of the pages made
 * with `lazy`.
 */
import { Loading } from '../../ui/status/Loading.tsx';
import { useContentCheck } from '../background/content-check.ts';
import { LockScreen } from '../lock/LockScreen.tsx';
import { mayOpenPath, PUBLIC_ROUTES } from '../session/permissions.ts';
import { session } from '../session/session.ts';
import { redrawCount } from '../windows/merges.ts';
import { BackLink } from './BackLink.tsx';
import { PageLoader } from './PageLoader.tsx';
import { lazy, pageForPath } from './pages.ts';
import { href, router } from './router.ts';

const contentBrokenPage = lazy(() => import('./ContentBrokenPage.tsx'));
const setupWizard = lazy(() => import('../setup/SetupWizard.tsx'));
const notAvailablePage = lazy(() => import('./NotAvailablePage.tsx'));

/** What the main area shows: the page of the address, or what stands before it. */
export function PageGate({ isWaitingForClasses }: { isWaitingForClasses: boolean }) {
  const { path } = router;
  const { status } = session;
  if (useContentCheck()) return <PageLoader page={contentBrokenPage} />;
  if (status === 'loading') return <Loading />;
  if (status !== 'unlocked') {
    // Public routes must be tested before the lock screen and the setup, or neither state would
    // let them through.
    if (PUBLIC_ROUTES.has(path)) return <PublicPage path={path} isSetUp={status === 'locked'} />;
    return status === 'locked' ? <LockScreen /> : <PageLoader page={setupWizard} />;
  }
  // Asked before the wait for classes, so that a refusal is shown without waiting for them.
  if (!mayOpenPath(path)) return <PageLoader page={notAvailablePage} />;
  if (isWaitingForClasses) return <Loading />;
  // A changed count is a new key: the page is taken down and built afresh, and its local state is
  // lost.
  return <PageLoader key={redrawCount.value} page={pageForPath(path)} />;
}

/** Help, guides and blank print kits open without a PIN. */
function PublicPage({ path, isSetUp }: { path: string; isSetUp: boolean }) {
  return (
    <div class="page">
      <BackLink href={href('/')}>{isSetUp ? 'Back to unlock' : 'Back to setup'}</BackLink>
      <PageLoader page={pageForPath(path)} />
    </div>
  );
}
