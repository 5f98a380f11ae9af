import { useSignal } from '@preact/signals';
import type { ComponentType } from 'preact';
import { useEffect } from 'preact/hooks';
import { phonesBanner } from './phones-banner.ts';
import { services } from './services.ts';

/**
 * While active, takes in what phones send to this laptop; gives the banner that says so while there is
 * news. `onMerged` is called after each automatic merge.
 */
export function usePhonesBanner(active: boolean, onMerged: () => void): ComponentType | null {
  const banner = useSignal<{ Page: ComponentType } | null>(null);
  const hasNews = phonesBanner.count > 0 || phonesBanner.merged;

  useEffect(() => {
    if (!active) return;
    const stops = [
      startLoaded(services.startPhonePolling, start => start()),
      startLoaded(services.startAutoSync, start => start(onMerged)),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [active]);

  useEffect(() => {
    if (!active || !hasNews || banner.value) return;
    services.PhonesBanner?.().then(
      Page => {
        banner.value = { Page };
      },
      (error: unknown) => console.error('Could not load the phones banner', error),
    );
  }, [active, hasNews]);

  return active && hasNews ? (banner.value?.Page ?? null) : null;
}

/** Starts a service once its code is there, unless it was stopped before. */
function startLoaded<T>(
  load: (() => Promise<T>) | undefined,
  start: (service: T) => () => void,
): () => void {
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
