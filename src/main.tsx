import { render } from 'preact';
import './ui/styles.css';
import { ROUTES } from './routes.ts';
import { AppShell } from './shell/AppRoot.tsx';
import { services } from './shell/background/services.ts';
import { isNativeShell } from './shell/device.ts';
import { rememberPagePositions } from './shell/frame/page-arrival.ts';
import { openFamilyViewOnFamilyDevice } from './shell/routing/home-redirect.ts';
import { InsecureAddressPage } from './shell/routing/InsecureAddressPage.tsx';
import { provideRoutes } from './shell/routing/pages.ts';
import { watchInstallOffer } from './shell/updates/install.ts';
import { registerWorker } from './shell/updates/register-worker.ts';
import { retryFailedScripts } from './shell/updates/retry-scripts.ts';
import { installExportAuditHook } from './store/audit-log.ts';

const host = document.getElementById('app');
if (!host) throw new Error('#app not found');

if (window.isSecureContext) boot(host);
else render(<InsecureAddressPage />, host);

function boot(host: HTMLElement): void {
  installExportAuditHook();
  watchInstallOffer();
  retryFailedScripts();
  rememberPagePositions();
  provideRoutes(ROUTES);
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

  void openFamilyViewOnFamilyDevice().then(() => render(<AppShell />, host));

  if (!isNativeShell()) void registerWorker();
  // An older version kept videos here. The lock screen comes first: a deletion holds up every database.
  setTimeout(() => indexedDB.deleteDatabase('qv-videos'), 10_000);
}
