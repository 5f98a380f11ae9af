/*
 * Runs the two phone services while active and shows a banner once there is news. Both the
 * services and the banner are loaded on demand; the shared phonesBanner object tells when the
 * banner is needed.
 */
import { useSignal } from '@preact/signals';
import type { ComponentType } from 'preact';
import { useEffect } from 'preact/hooks';
import { phonesBanner } from './phones-banner.ts';
import { services } from './services.ts';

interface PhonesBannerHostProps {
  active: boolean;
  /** Called after each automatic merge. */
  onmerged: () => void;
}

/** While active, takes in what phones send to this laptop and says so. */
export function PhonesBannerHost({ active, onmerged }: PhonesBannerHostProps) {
  const banner = useSignal<{ Page: ComponentType } | null>(null);
  const hasNews = phonesBanner.count > 0 || phonesBanner.merged;

  useEffect(() => {
    if (!active) return;
    // Runs again only when "active" changes, so the services keep the onmerged of that render.
    const stops = [
      startLoaded(services.startPhonePolling, start => start()),
      startLoaded(services.startAutoSync, start => start(onmerged)),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [active]);

  useEffect(() => {
    // A banner once loaded is kept. After a failed load, the next change of "active" or of the
    // news tries again.
    if (!active || !hasNews || banner.value) return;
    services.PhonesBanner?.().then(
      Page => {
        banner.value = { Page };
      },
      (error: unknown) => console.error('Could not load the phones banner', error),
    );
  }, [active, hasNews]);

  const Banner = banner.value?.Page;
  return active && hasNews && Banner ? <Banner /> : null;
}

/** Starts a service once its code is there, unless it was stopped before. */
function startLoaded<T>(
  load: (() => Promise<T>) | undefined,
  start: (service: T) => () => void,
): () => void {
  // Covers a stop that comes while the code still loads: the service is then never started.
  let isWanted = true;
  let stop = () => {};
  load?.().then(
    service => {
      if (isWanted) stop = start(service);
    },
    (error: unknown) => console.error('Could not take in what phones send', error),
  );
  return () => {
    isWanted = false;
    stop();
  };
}
