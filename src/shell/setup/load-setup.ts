import type { ComponentType } from 'preact';
import { sleep } from '../../base/sleep.ts';
import { href, rewriteAddress, router } from '../routing/router.ts';
import { session } from '../session/session.ts';
import { registerWorker } from '../updates/register-worker.ts';
import { hasMoved, isOnlyAddress, isUnsafeAddress, LOST } from './first-address.ts';
import { hadClub } from './had-club.ts';

const LONGEST_LOOK_MS = 3000;
const LONGEST_SIGNPOST_MS = 1000;

/** Gives the setup, or leads on to the address where a new club is safe. */
export async function loadSetup(): Promise<ComponentType> {
  if (isUnsafeAddress()) {
    const next = new URL(location.href);
    next.hostname = '127.0.0.1';
    // A club may be there already, and must be found also when the server is slow to answer.
    if (hasMoved.read() || (await answers(next))) return moveTo(next);
    void registerWorker();
  }
  if (!hasMoved.read()) window.addEventListener('storage', followOtherWindow);
  const lost = router.query.get(LOST);
  if (lost !== null) {
    if (lost === '1') hadClub.write('1');
    isOnlyAddress.write('1');
    rewriteAddress(router.path, without(LOST));
  }
  return (await import('./SetupWizard.tsx')).SetupWizard;
}

/** What another window sets up or restores at the next address would never show in this one. */
function followOtherWindow(): void {
  if (hasMoved.read() && session.status === 'setup' && !session.teacher) location.reload();
}

async function moveTo(next: URL): Promise<never> {
  const isLost = hadClub.read();
  if (isLost || !hasMoved.read()) {
    next.hash = href(router.path, [...without(LOST), [LOST, isLost ? '1' : '0']]);
  }
  await Promise.race([leaveSignpost().catch(() => undefined), sleep(LONGEST_SIGNPOST_MS)]);
  hadClub.write(null);
  hasMoved.write('1');
  location.replace(next);
  return new Promise(() => undefined);
}

function without(name: string): [string, string][] {
  return [...router.query].filter(([key]) => key !== name);
}

/** Whoever types this address while no server runs is led on, too. A copy that is here already does the same. */
async function leaveSignpost(): Promise<void> {
  const workers = navigator.serviceWorker;
  if (workers && !(await workers.getRegistration('./'))) await workers.register('./signpost.js');
}

async function answers(address: URL): Promise<boolean> {
  const asked = fetch(new URL('version.json', address), { mode: 'no-cors', cache: 'no-store' });
  const isThere = asked.then(
    () => true,
    () => false,
  );
  return Promise.race([isThere, sleep(LONGEST_LOOK_MS).then(() => false)]);
}
