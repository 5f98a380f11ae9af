/** One shipped file that the offline worker keeps. `revision` is null where the name holds a content hash. */
export interface PrecacheEntry {
  url: string;
  revision: string | null;
}

/** What the offline worker answers about itself. */
export interface WorkerManifest {
  version: string;
  files: PrecacheEntry[];
}

/** Two entries with the same key hold the same bytes. */
export function precacheKey(entry: PrecacheEntry): string {
  return `${entry.url}\u0000${entry.revision ?? ''}`;
}

/**
 * The address under which a file lies in the cache. It names the content, so the files of a new build
 * lie beside those of the running one, and whatever both share is fetched once.
 */
export function cacheAddress(entry: PrecacheEntry, base: string): string {
  const address = new URL(entry.url, base);
  if (entry.revision) address.searchParams.set('revision', entry.revision);
  return address.href;
}

/** The same for the same set of files, in whatever order or however often they are listed. */
export function precacheVersion(entries: readonly PrecacheEntry[]): string {
  return versionHash([...new Set(entries.map(precacheKey))].sort().join('\n'));
}

/**
 * The 53-bit text hash cyrb53 with seed 0, as 14 hexadecimal digits. The shipped speech packs name their sentences by
 * it, so every bit of it must stay.
 */
export function versionHash(text: string): string {
  let h1 = 0xdeadbeef;
  let h2 = 0x41c6ce57;
  for (let i = 0; i < text.length; i++) {
    const unit = text.charCodeAt(i);
    h1 = Math.imul(h1 ^ unit, 0x9e3779b1);
    h2 = Math.imul(h2 ^ unit, 0x5f356495);
  }
  h1 = Math.imul(h1 ^ (h1 >>> 16), 0x85ebca6b) ^ Math.imul(h2 ^ (h2 >>> 13), 0xc2b2ae35);
  h2 = Math.imul(h2 ^ (h2 >>> 16), 0x85ebca6b) ^ Math.imul(h1 ^ (h1 >>> 13), 0xc2b2ae35);
  return ((h2 & 0x1fffff) * 2 ** 32 + (h1 >>> 0)).toString(16).padStart(14, '0');
}
