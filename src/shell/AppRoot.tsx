/*
 * Draws a window from two shared objects, the router's path and query and the session's state, and
 * runs the shell's background work beside it. The path is first sorted into big screen, family,
 * chromeless or work page; these flags then switch effects on or off and choose between three
 * layouts. The hooks run on every render, so a job that is not wanted gets null or false instead
 * of being left out. Two functions below the component are its callbacks: one locks when a family
 * page is left, the other refreshes the window after a merge.
 */
import { useEffect, useLayoutEffect } from 'preact/hooks';
import styles from './AppRoot.module.css';
import { useClassesCheck } from './background/classes-check.ts';
import { PAGE_FIRST_MS, useDailyTasks, useKeptStorage } from './background/daily-tasks.ts';
import { services } from './background/services.ts';
import { usePhonesBanner } from './background/use-phones-banner.ts';
import { useDashboardOnNewDay } from './dashboard-on-new-day.ts';
import { isNativeShell } from './device.ts';
import { AppFrame } from './frame/AppFrame.tsx';
import { markDocument } from './frame/document-markers.ts';
import { FrameBanners } from './frame/FrameBanners.tsx';
import {
  hasBackgroundShapes,
  isBigScreenRoute,
  isChromeless,
  isFamilyRoute,
} from './frame/layout.ts';
import { PageBlobs } from './frame/PageBlobs.tsx';
import { PageGate } from './routing/PageGate.tsx';
import { PageLoader } from './routing/PageLoader.tsx';
import { loadEarlyPages, pageForPath } from './routing/pages.ts';
import { router } from './routing/router.ts';
import { PUBLIC_ROUTES } from './session/permissions.ts';
import { session } from './session/session.ts';
import { sessionAnchors } from './session-anchors.ts';
import { useUpdateChecks } from './updates/update-offer.ts';
import { announceMerge } from './windows/merges.ts';
import { useOnReturn } from './windows/window-return.ts';

/** Everything a window shows, from its opening to its end. */
export function AppShell() {
  const { path, query } = router;
  const { status } = session;
  const isSignedIn = status === 'unlocked' && session.teacher !== null;
  // Stays null until somebody is signed in, even if the session already holds a cohort, so nothing
  // below works on a club for a locked window.
  const club = isSignedIn ? session.cohort : null;
  const clubId = club?.cohort_id ?? null;
  const isBigScreen = isBigScreenRoute(path);
  const isFamily = isFamilyRoute(path);
  const isWorkPage = !isBigScreen && !isFamily && !isChromeless(path);
  const isPageShown = status === 'unlocked' || PUBLIC_ROUTES.has(path);
  // While no page is shown, the path has no say: a work page then has the shapes as soon as the
  // status is no longer "loading".
  const hasBlobs = isWorkPage && (isPageShown ? hasBackgroundShapes(path) : status !== 'loading');

  // Not a frame later: the database is read while that frame is drawn.
  useLayoutEffect(() => void session.start(), []);
  useLayoutEffect(() => markDocument(path, isPageShown, hasBlobs), [path, isPageShown, hasBlobs]);
  // Hands over lockRecords as the cleanup, so it runs on leaving the family pages, not on entering
  // them. Going from one family page to another leaves the flag true and locks nothing.
  useLayoutEffect(() => (isFamily ? lockRecords : undefined), [isFamily]);
  useEffect(() => {
    if (!isSignedIn || !isWorkPage) return;
    const timer = setTimeout(loadEarlyPages, PAGE_FIRST_MS);
    return () => clearTimeout(timer);
  }, [isSignedIn, isWorkPage]);
  useDailyTasks(isWorkPage ? club : null);
  useKeptStorage(isFamily);
  const isWaitingForClasses = useClassesCheck(isSignedIn, clubId);

  useEffect(() => {
    if (!isBigScreen) void sessionAnchors.refresh(clubId);
  }, [clubId, isBigScreen]);
  useEffect(() => {
    if (isBigScreen) return;
    // Each change of path or query starts the wait again, so quick clicks through several pages
    // end in one reload.
    const timer = setTimeout(sessionAnchors.reload, PAGE_FIRST_MS);
    return () => clearTimeout(timer);
  }, [path, query, isBigScreen]);
  useDashboardOnNewDay(isSignedIn && isWorkPage);
  // Another window may have ended the session that the tabs lead to.
  useOnReturn(sessionAnchors.reload);

  useEffect(() => {
    if (path !== '/teacher/sync' || !query.has('helper')) return;
    // Without this service the optional call skips the whole chain, and nothing is logged.
    services.takeAddress?.().then(
      takeAddress => takeAddress(),
      (error: unknown) => console.error('Could not take the address of the laptop', error),
    );
  }, [path, query]);

  const takesPhoneResults =
    isWorkPage &&
    club !== null &&
    !path.startsWith('/teacher') &&
    path !== '/remote' &&
    session.can('bundle.import_roster') &&
    !isNativeShell();
  const PhonesBanner = usePhonesBanner(takesPhoneResults, recordsMerged);
  const hasBanners = !isBigScreen && !isChromeless(path);
  useUpdateChecks(hasBanners);

  return (
    <>
      {hasBanners && <FrameBanners PhonesBanner={PhonesBanner} />}
      {hasBlobs && <PageBlobs />}
      {isChromeless(path) ? (
        <PageLoader page={pageForPath(path)} />
      ) : isFamily ? (
        <main class={styles.home}>
          <PageLoader page={pageForPath(path)} />
        </main>
      ) : (
        <AppFrame>
          <PageGate isWaitingForClasses={isWaitingForClasses} />
        </AppFrame>
      )}
    </>
  );
}

/** On a volunteer's phone a child's press of "Back" leads to them, also before the practice has loaded. */
function lockRecords(): void {
  // The session may already be locked when the cleanup runs.
  if (session.status === 'unlocked') void session.lock();
}

function recordsMerged(): void {
  void session.refreshCohort();
  void sessionAnchors.reload();
  announceMerge(() => router.path);
}
