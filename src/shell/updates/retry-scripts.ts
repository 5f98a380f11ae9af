import { reloadPage } from '../../ui/last-saves.ts';
import { reachHost } from './reach-host.ts';

/**
 * Right after a release, a browser may hold a page of the old build whose scripts are gone, or a broken
 * copy of a script. Once per tab the scripts are fetched anew and the page is loaded again.
 */

const RETRY_KEY = 'qv-chunk-retry';
const SCRIPT_ADDRESS = /https?:\/\/[^\s"'`)]+\.m?js/;
/** Not the address of a service worker, which lies elsewhere. */
const SIBLING_IMPORT = /(?:from|import)\s*\(?\s*["'`](\.\/[\w.-]+\.m?js)["'`]/g;
const MOST_SCRIPTS = 400;

/**
 * Listens for code that could not be loaded. A reload would lock the window and take what was typed in it: one that
 * an adult has touched stays as it is, and whatever lacks the code says so. Nobody touches the big screen.
 */
export function retryFailedScripts(): void {
  const mayReload = () => !navigator.userActivation?.hasBeenActive;
  // Each time may fetch half the application, and on a bad line a window that stays open would do so at every press.
  let isEnough = false;
  window.addEventListener('vite:preloadError', event => {
    if (isEnough || !isFirstTry()) return;
    isEnough = !mayReload();
    const address = SCRIPT_ADDRESS.exec(event.payload.message)?.[0];
    void refetchScripts(address ? [address] : []).finally(() => reloadIfItCanOpen(mayReload));
  });
}

/**
 * Without a line and before the offline copy is complete, a reload would trade the working application
 * for the browser's error page. The one try is then kept for later.
 */
export async function reloadIfItCanOpen(mayReload = () => true): Promise<void> {
  const canOpen = navigator.serviceWorker?.controller || (await isHostReached());
  // Asked last: an adult may have unlocked the window while the host was slow to answer.
  if (canOpen && mayReload()) await reloadPage();
  else sessionStorage.removeItem(RETRY_KEY);
}

function isHostReached(): Promise<boolean> {
  return reachHost().then(
    () => true,
    () => false,
  );
}

function isFirstTry(): boolean {
  try {
    if (sessionStorage.getItem(RETRY_KEY) !== null) return false;
    sessionStorage.setItem(RETRY_KEY, '1');
    return true;
  } catch {
    return false;
  }
}

/** Fetches scripts and what they import past the browser's cache; gives how many were visited. */
export async function refetchScripts(
  addresses: readonly string[],
  fetchScript: typeof fetch = fetch,
  fileOf: (address: string) => string = throughImportMap,
): Promise<number> {
  const visited = new Set<string>();
  let level = [...addresses];
  while (level.length > 0 && visited.size < MOST_SCRIPTS) {
    const fresh = [...new Set(level)].filter(address => !visited.has(address));
    for (const address of fresh) visited.add(address);
    const imports = await Promise.all(fresh.map(address => importsOf(address, fetchScript)));
    level = imports.flat().map(fileOf);
  }
  return visited.size;
}

/** Scripts name each other by stable names, under which no file lies. */
function throughImportMap(address: string): string {
  return import.meta.resolve(address);
}

async function importsOf(address: string, fetchScript: typeof fetch): Promise<string[]> {
  try {
    const script = await (await fetchScript(address, { cache: 'reload' })).text();
    return [...script.matchAll(SIBLING_IMPORT)].map(([, path = '']) => new URL(path, address).href);
  } catch {
    return [];
  }
}
