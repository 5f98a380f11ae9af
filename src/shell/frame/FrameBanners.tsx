import { signal } from '@preact/signals';
import { type ComponentType, h } from 'preact';
import { useEffect, useLayoutEffect, useRef } from 'preact/hooks';
import { phonesBanner } from '../background/phones-banner.ts';
import { isTouchDevice } from '../device.ts';
import { router } from '../routing/router.ts';
import { session } from '../session/session.ts';
import { UpdateBanner } from '../updates/UpdateBanner.tsx';
import { updateState } from '../updates/update-offer.ts';
import styles from './FrameBanners.module.css';
import { FOCUS_ROUTES, isHandsOnPage } from './layout.ts';
import { SaveFailureBanner } from './SaveFailureBanner.tsx';
import { saveFailures } from './save-failures.ts';

/** As long as a new banner lets taps through, the bar that they were meant for stays under them. */
const TAP_ON_ITS_WAY_MS = 1000;

interface OpenedPage {
  page: string;
  /** The banners that have been there since the page was opened. */
  banners: readonly ComponentType[];
  hasFoot: boolean;
}

/** Loaded with the first club: without one there is nothing to compare the date with. */
const dateCheck = signal<typeof import('./WrongDateBanner.tsx') | null>(null);

async function checkDate(): Promise<void> {
  try {
    dateCheck.value ??= await import('./WrongDateBanner.tsx');
    await dateCheck.value.readNewestChange();
  } catch (error) {
    console.error('Could not compare the date with the records', error);
  }
}

/** Loaded with the first club, too: before that there is no name to hide. No projector copies a phone. */
const projectorCheck = signal<typeof import('./ProjectorBanner.tsx') | null>(null);

async function checkProjector(): Promise<void> {
  if (isTouchDevice()) return;
  try {
    projectorCheck.value ??= await import('./ProjectorBanner.tsx');
  } catch (error) {
    console.error('Could not ask for the projector', error);
  }
}

/**
 * All banners of the frame. One that arrives while a page is open lies over the page's foot, and takes room
 * above the pages only from the next one on: rows that move would put another child under the finger.
 */
export function FrameBanners({ PhonesBanner }: { PhonesBanner: ComponentType | null }) {
  const { path } = router;
  const { status } = session;
  const isHandsOn = isHandsOnPage(path);
  useEffect(() => {
    if (!session.cohort) return;
    void checkDate();
    void checkProjector();
  }, [session.cohort]);
  const banners: ComponentType[] = [];
  if (dateCheck.value?.isDateWrong()) banners.push(dateCheck.value.WrongDateBanner);
  if (projectorCheck.value?.isProjectorNoteDue(path)) {
    banners.push(projectorCheck.value.ProjectorBanner);
  }
  if (updateState.offer && !isHandsOn) banners.push(UpdateBanner);
  if (saveFailures.value.length > 0) banners.push(SaveFailureBanner);
  // It may name children and their levels, and a story is read with the class.
  const isPrivate = !FOCUS_ROUTES.has(path) && path !== '/story';
  if (PhonesBanner && isPrivate) banners.push(PhonesBanner);

  const opened = useRef<OpenedPage>({ page: '', banners: [], hasFoot: false });
  const page = `${status} ${path}`;
  if (opened.current.page !== page) opened.current = { page, banners, hasFoot: false };
  const here = opened.current;
  here.banners = here.banners.filter(banner => banners.includes(banner));

  // It would cover the PIN that is being typed, and can wait.
  const canUpdateWait = status === 'locked' && !updateState.isNeeded;
  const over = banners.filter(
    banner => !here.banners.includes(banner) && !(banner === UpdateBanner && canUpdateWait),
  );
  // The room to scroll clear of the foot stays until the page is left: without it a page's end would move.
  here.hasFoot ||= over.length > 0;

  const above = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const { style, offsetHeight } = above.current!;
    // There a banner may also grow, or go by itself, such as the notice of a merge: its room stays.
    if (isHandsOn) style.height = `${offsetHeight}px`;
    return () => {
      style.height = '';
    };
  }, [page, phonesBanner.isHoldingPage]);

  const foot = useRef<HTMLDivElement>(null);
  const hangsFromTop = here.hasFoot && FOCUS_ROUTES.has(path);
  const { hasFoot } = here;
  useLayoutEffect(
    () => (hasFoot ? tellPlace(foot.current!, hangsFromTop) : undefined),
    [hasFoot, hangsFromTop],
  );
  return (
    <>
      <div ref={above} class={styles.above}>
        {here.banners.map(banner => h(banner, null))}
      </div>
      {here.hasFoot && (
        <div ref={foot} class={styles.over}>
          {over.map(banner => h(banner, null))}
        </div>
      )}
    </>
  );
}

/**
 * Where the banners hang from the top bar, a page's own advice begins below them; else the bar at the
 * page's foot stands on them.
 */
function tellPlace(banners: HTMLElement, hangsFromTop: boolean): () => void {
  const { style } = document.documentElement;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const observer = new ResizeObserver(() => {
    clearTimeout(timer);
    if (hangsFromTop) {
      style.setProperty('--banners-end', `${banners.getBoundingClientRect().bottom}px`);
    } else {
      const height = `${banners.offsetHeight}px`;
      timer = setTimeout(() => style.setProperty('--banners-foot', height), TAP_ON_ITS_WAY_MS);
    }
  });
  observer.observe(banners);
  return () => {
    clearTimeout(timer);
    observer.disconnect();
    style.removeProperty('--banners-end');
    style.removeProperty('--banners-foot');
  };
}
