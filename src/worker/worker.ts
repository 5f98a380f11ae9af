/// <reference lib="webworker" />
// The offline worker: keeps every file of one build and answers from it, so that the application starts
// and runs without a network. It never takes a new build unless an adult has approved that very version.
import {
  type PrecacheEntry,
  precacheVersion,
  type WorkerManifest,
} from '../base/precache-version.ts';
import { BuildFiles, dropOtherFiles, storeMissingFiles } from './file-cache.ts';

declare const self: ServiceWorkerGlobalScope;
/** Every shipped file, written in when the application is built. */
declare const PRECACHE_LIST: PrecacheEntry[];

const APPROVAL_CACHE = 'qv-update-approval';
const APPROVAL_PATH = '/__qv/approved-version';

const base = new URL('./', self.location.href).href;
// The build pastes the whole list wherever its name stands, so the name stands once.
const entries = PRECACHE_LIST;
const version = precacheVersion(entries);
const files = new BuildFiles(entries, base);

async function install(): Promise<void> {
  // At some addresses an earlier version left another script, which holds no build.
  const isUpdate = self.registration.active?.scriptURL === self.location.href;
  if (isUpdate && (await approvedVersion()) !== version) {
    throw new Error(`update to ${version} not approved`);
  }
  await storeMissingFiles(entries, base);
  if (!isUpdate) await self.skipWaiting();
}

let refilling: Promise<void> | null = null;

/** Fetches what the browser or a cleaning program threw away. Several windows may ask at once. */
function refill(): Promise<void> {
  refilling ??= storeMissingFiles(entries, base)
    .catch(error => console.warn('Could not complete the offline copy', error))
    .finally(() => {
      refilling = null;
    });
  return refilling;
}

async function approvedVersion(): Promise<string | undefined> {
  const approval = await caches.match(APPROVAL_PATH, { cacheName: APPROVAL_CACHE });
  return approval?.text();
}

async function activate(): Promise<void> {
  await dropOtherFiles(entries, base);
  await caches.delete(APPROVAL_CACHE);
  // The window of the first visit loads its further screens from the stored files, too.
  await self.clients.claim();
}

/** The application is one page. Opened at a nested path, it moves to its own, where its scripts are found. */
function answerPageLoad(url: URL): Response | Promise<Response> {
  const isOwnPath = [base, `${base}index.html`].includes(url.origin + url.pathname);
  if (!isOwnPath) return Response.redirect(base + url.search, 302);
  return files.answer(`${base}index.html`);
}

self.addEventListener('install', event => event.waitUntil(install()));
self.addEventListener('activate', event => event.waitUntil(activate()));

self.addEventListener('fetch', event => {
  const { request } = event;
  if (request.method !== 'GET') return;
  if (request.mode === 'navigate') event.respondWith(answerPageLoad(new URL(request.url)));
  else if (files.has(request.url))
    event.respondWith(files.answer(request.url, request.headers.get('Range')));
});

self.addEventListener('message', event => {
  if (event.data?.type === 'SKIP_WAITING') event.waitUntil(self.skipWaiting());
  if (event.data?.type === 'REFILL') event.waitUntil(refill());
  if (event.data?.type !== 'GET_MANIFEST') return;
  const manifest: WorkerManifest = { version, files: entries };
  event.ports[0]?.postMessage({ type: 'MANIFEST', ...manifest });
});
