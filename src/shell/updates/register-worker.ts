import { reachHost } from './reach-host.ts';

const SHORTEST_PAUSE_MS = 2000;
const LONGEST_PAUSE_MS = 60_000;
/** A try that lasted this long had a line, so its end is a new break. */
const LONG_TRY_MS = 10_000;

/** Most breaks of a line are short; one that lasts is asked less and less often. */
let pauseMs = SHORTEST_PAUSE_MS;

/** Keeps the whole application on the device; gives nothing where the platform has no offline workers. */
export async function registerWorker(): Promise<ServiceWorkerRegistration | undefined> {
  if (!('serviceWorker' in navigator) || import.meta.env.DEV) return undefined;
  const startedAt = performance.now();
  const registration = await navigator.serviceWorker
    .register('./sw.js', { scope: './' })
    .catch(() => undefined);
  // Without a first copy the club can't start next Saturday, so a line that broke off is tried again.
  if (!registration) retryLater(startedAt);
  else if (!registration.active) onGivenUp(registration.installing, () => retryLater(startedAt));
  return registration;
}

function onGivenUp(worker: ServiceWorker | null, act: () => void): void {
  worker?.addEventListener('statechange', () => {
    if (worker.state === 'redundant') act();
  });
}

function retryLater(startedAt: number): void {
  if (performance.now() - startedAt > LONG_TRY_MS) pauseMs = SHORTEST_PAUSE_MS;
  const retry = () => {
    clearTimeout(timer);
    removeEventListener('online', retry);
    reachHost().then(registerWorker, () => retryLater(performance.now()));
  };
  const timer = setTimeout(retry, pauseMs);
  pauseMs = Math.min(2 * pauseMs, LONGEST_PAUSE_MS);
  addEventListener('online', retry);
}
