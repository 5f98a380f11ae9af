import { render } from 'preact';
import './ui/styles.css';
import { sleep } from './base/sleep.ts';
import { AppShell } from './shell/AppRoot.tsx';
import { services } from './shell/background/services.ts';
import { isNativeShell } from './shell/device.ts';
import { isBigScreenRoute, isFamilyRoute } from './shell/frame/layout.ts';
import { rememberPagePositions } from './shell/frame/page-arrival.ts';
import { readLoginListAhead } from './shell/lock/login-list-ahead.ts';
import { openFamilyViewOnFamilyDevice } from './shell/routing/home-redirect.ts';
import { isLazyPage, loadPage, pageForPath, provideRoutes } from './shell/routing/pages.ts';
import { router } from './shell/routing/router.ts';
import { session } from './shell/session/session.ts';
import { watchInstallOffer } from './shell/updates/install.ts';
import { registerWorker } from './shell/updates/register-worker.ts';
import { retryFailedScripts } from './shell/updates/retry-scripts.ts';
import { installExportAuditHook } from './store/export-audit.ts';
import { doubtLog, soundLog } from './store/storage-log.ts';
import { takeDoublePressesAsOne } from './ui/buttons/double-press.ts';

const FIRST_SOUND_MS = 5000;
const LONGEST_BLANK_MS = 1000;
const LOOK_MS = 5000;
const AFTER_FIRST_FRAME_MS = 500;

const host = document.getElementById('app');
if (!host) throw new Error('#app not found');

if (window.isSecureContext) boot(host);
else void showInsecureAddress(host);

async function showInsecureAddress(host: HTMLElement): Promise<void> {
  const { InsecureAddressPage } = await import('./shell/routing/InsecureAddressPage.tsx');
  render(<InsecureAddressPage />, host);
}

function boot(host: HTMLElement): void {
  takeDoublePressesAsOne();
  installExportAuditHook();
  watchInstallOffer();
  retryFailedScripts();
  rememberPagePositions();
  provideRoutes(async () => (await import('./routes.ts')).ROUTES);
  if (isFamilyRoute(router.path)) hurryFamilyView();
  services.runBackup = async () => (await import('./data/sync/backup/run-backup.ts')).runBackup;
  services.runCloudUpload = async () =>
    (await import('./data/sync/cloud-backup/run-cloud-upload.ts')).runCloudUpload;
  services.restoreSampleSnapshot = async () =>
    (await import('./data/sync/backup/sample-snapshot.ts')).restoreSampleSnapshot;
  services.loadSampleData = async () =>
    (await import('./data/demo/load-sample-data.ts')).loadSampleData;
  services.startPhonePolling = async () =>
    (await import('./sync/phones/phone-polling.ts')).startPhonePolling;
  services.startAutoSync = async () => (await import('./sync/phones/auto-sync.ts')).startAutoSync;
  services.PhonesBanner = async () =>
    (await import('./devices/banner/PhonesBanner.tsx')).PhonesBanner;
  services.takeAddress = async () => (await import('./shell/phones/helper-address.ts')).takeAddress;

  const looks = [readForLockScreen(), openFamilyViewOnFamilyDevice()];
  // The last time may have ended in a power cut. While the disk is full, this waits for room.
  doubtLog();
  const renewLog = () => soundLog().catch(() => undefined);
  setInterval(renewLog, LOOK_MS);

  // The log is renewed while an adult types the PIN, so that no write has to wait for it.
  void Promise.all(looks).then(() => {
    render(<AppShell />, host);
    setTimeout(renewLog, AFTER_FIRST_FRAME_MS);
  });

  if (!isNativeShell()) void keepOfflineCopy();
  // An older version kept videos here. The lock screen comes first: a deletion holds up every database.
  setTimeout(() => indexedDB.deleteDatabase('qv-videos'), 10_000);
}

/** The line need not stand idle while the shell starts. The page itself reports what fails to load. */
function hurryFamilyView(): void {
  const { hash } = location;
  const page = pageForPath(router.path);
  void Promise.allSettled([
    import('./home/entry/fetch-ahead.ts').then(({ fetchAhead }) => fetchAhead(hash)),
    isLazyPage(page) && loadPage(page),
  ]);
}

/**
 * Reads what the lock screen shows, so that it is drawn once and not after two pages of "Loading…". A big
 * screen is left out: its session starts by asking the opener, which may take long.
 */
async function readForLockScreen(): Promise<void> {
  if (isFamilyRoute(router.path) || isBigScreenRoute(router.path)) return;
  const reads = Promise.allSettled([session.start(), readLoginListAhead()]);
  await Promise.race([reads, sleep(LONGEST_BLANK_MS)]);
}

async function keepOfflineCopy(): Promise<void> {
  // On a family's slow line the whole package would crowd out the lesson and its first sound.
  if (isFamilyRoute(router.path)) await sleep(FIRST_SOUND_MS);
  await registerWorker();
}
