import type { WorkerManifest } from '../../base/precache-version.ts';
import { sleep } from '../../base/sleep.ts';
import { reloadPage } from '../../ui/last-saves.ts';
import { whenIdle } from '../windows/when-idle.ts';
import { askServiceWorker } from './ask-service-worker.ts';
import { reachHost } from './reach-host.ts';
import { downloadSize, parseVersionFile } from './version-file.ts';

/** Should the line go silent in mid-script, the browser waits for ever, and the banner would with it. */
const WORKER_SCRIPT_WITHIN_MS = 60_000;

export interface UpdateOffer {
  version: string;
  /** The download size. */
  bytes: number;
}

/** The newer build on the server, or null: also when the check fails, as it runs in the background. */
export async function checkForUpdate(): Promise<UpdateOffer | null> {
  const worker = navigator.serviceWorker?.controller;
  if (!worker || !navigator.onLine) return null;
  try {
    const held = (await askServiceWorker(worker, { type: 'GET_MANIFEST' })) as WorkerManifest;
    const response = await fetch(`./version.json?check=${Date.now()}`, { cache: 'no-store' });
    const offered = response.ok ? parseVersionFile(await response.json()) : null;
    if (!offered) return null;
    if (offered.version === held.version) {
      // Only a host with the very same build can complete the offline copy.
      worker.postMessage({ type: 'REFILL' });
      return null;
    }
    return { version: offered.version, bytes: downloadSize(held.files, offered.files) };
  } catch {
    return null;
  }
}

/**
 * Installs the approved version and switches to it; the page then reloads. Over a weak line the adult has
 * gone on working meanwhile, so the switch waits until nobody works in this window. Fails with a message.
 */
export async function installUpdate(offer: UpdateOffer): Promise<void> {
  const registration = await navigator.serviceWorker.getRegistration('./');
  if (!registration) throw new Error('no service worker registration');
  // The new worker reads the approval while it installs, so it must be there before anyone looks for it.
  const approvals = await caches.open('qv-update-approval');
  await approvals.put('/__qv/approved-version', new Response(offer.version));
  await reachHost();
  await Promise.race([registration.update(), sleep(WORKER_SCRIPT_WITHIN_MS)]);
  const found = registration.installing ?? registration.waiting;
  if (!found) throw new Error('no new version found on the server');
  const worker = await waitUntilInstalled(found);
  await whenIdle();
  // Another window may have made the switch meanwhile.
  if (worker.state !== 'installed') return reloadPage();
  navigator.serviceWorker.addEventListener('controllerchange', reloadPage, { once: true });
  worker.postMessage({ type: 'SKIP_WAITING' });
}

export function waitUntilInstalled(worker: ServiceWorker): Promise<ServiceWorker> {
  return new Promise((resolve, reject) => {
    const look = () => {
      if (worker.state === 'installed' || worker.state === 'activated') resolve(worker);
      else if (worker.state === 'redundant') reject(new Error('update failed to install'));
      else return;
      worker.removeEventListener('statechange', look);
    };
    worker.addEventListener('statechange', look);
    look();
  });
}
