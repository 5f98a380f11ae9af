import type { ComponentType } from 'preact';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { router } from '../routing/router.ts';
import { session } from '../session/session.ts';
import { UpdateBanner } from '../updates/UpdateBanner.tsx';
import { updateState } from '../updates/update-offer.ts';
import { DateBanner } from './DateBanner.tsx';
import styles from './FrameBanners.module.css';
import { isFamilyRoute, isHandsOnPage } from './layout.ts';
import { SaveFailureBanner } from './SaveFailureBanner.tsx';
import { saveFailures } from './save-failures.ts';

/**
 * All banners of the frame stand above the page. One that pushes rows down would put another child under the
 * finger: pages that are used tap after tap show only what was not saved, and over the page.
 */
export function FrameBanners({ PhonesBanner }: { PhonesBanner: ComponentType | null }) {
  const { path } = router;
  const { status } = session;
  if (isFamilyRoute(path) || (status === 'unlocked' && isHandsOnPage(path))) {
    return saveFailures.value.length > 0 ? <FailuresOverPage /> : null;
  }
  // It would move the keys while a PIN is typed.
  const canUpdateWait = status === 'locked' && !updateState.isNeeded;
  return (
    <div class={styles.above}>
      <DateBanner />
      {!canUpdateWait && <UpdateBanner />}
      <SaveFailureBanner />
      {PhonesBanner && <PhonesBanner />}
    </div>
  );
}

/** A page's own advice begins below them. */
function FailuresOverPage() {
  const banners = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const { style } = document.documentElement;
    const observer = new ResizeObserver(() => {
      const { bottom } = banners.current!.getBoundingClientRect();
      style.setProperty('--banners-end', `${bottom}px`);
    });
    observer.observe(banners.current!);
    return () => {
      observer.disconnect();
      style.removeProperty('--banners-end');
    };
  }, []);
  return (
    <div ref={banners} class={styles.over}>
      <SaveFailureBanner />
    </div>
  );
}
