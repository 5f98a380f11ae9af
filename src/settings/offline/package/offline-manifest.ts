import { cacheAddress, type WorkerManifest } from '../../../base/precache-version.ts';
import { isNativeShell } from '../../../shell/device.ts';
import { askServiceWorker } from '../../../shell/updates/ask-service-worker.ts';
import { parseVersionFile } from '../../../shell/updates/version-file.ts';

export interface OfflineManifest {
  readonly version: string;
  /** `bytes` is null for a file that is not stored on this device. */
  readonly files: readonly { readonly url: string; readonly bytes: number | null }[];
}

/** The files of the installed version; null when the device has no offline package. Never fails. */
export function readOfflineManifest(): Promise<OfflineManifest | null> {
  return (isNativeShell() ? shippedFiles() : cachedFiles()).catch(() => null);
}

/** The native shell carries every file inside itself. */
async function shippedFiles(): Promise<OfflineManifest | null> {
  const shipped = parseVersionFile(await (await fetch('./version.json')).json());
  if (!shipped) return null;
  const files = shipped.files.map(({ url, size }) => ({ url, bytes: size }));
  return { version: shipped.version, files };
}

async function cachedFiles(): Promise<OfflineManifest | null> {
  const worker = navigator.serviceWorker?.controller;
  if (!worker || !globalThis.caches) return null;
  const held = (await askServiceWorker(worker, { type: 'GET_MANIFEST' })) as WorkerManifest;
  const base = new URL('./', location.href).href;
  // By the very address that the worker answers from: another build's copy of a file is no use offline.
  const files = held.files.map(async entry => ({
    url: entry.url,
    bytes: await storedSize(cacheAddress(entry, base)).catch(() => null),
  }));
  return { version: held.version, files: await Promise.all(files) };
}

async function storedSize(address: string): Promise<number | null> {
  const stored = await caches.match(address);
  return stored ? (await stored.blob()).size : null;
}
