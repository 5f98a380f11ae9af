import { isFields, isListOf } from '../../base/fields.ts';
import { type PrecacheEntry, precacheKey } from '../../base/precache-version.ts';

export interface VersionFileEntry extends PrecacheEntry {
  size: number;
}

/** What the server says about the build it holds (`version.json`). */
export interface VersionFile {
  version: string;
  files: VersionFileEntry[];
}

/** Checks what came from the server; one bad entry refuses the whole file. */
export function parseVersionFile(value: unknown): VersionFile | null {
  if (!isFields(value)) return null;
  const { version, files } = value;
  if (typeof version !== 'string' || !isListOf(files, isEntry)) return null;
  return { version, files: files.map(({ url, revision, size }) => ({ url, revision, size })) };
}

function isEntry(value: unknown): value is VersionFileEntry {
  if (!isFields(value)) return false;
  const { url, revision, size } = value;
  return (
    typeof url === 'string' &&
    (revision === null || typeof revision === 'string') &&
    Number.isFinite(size) &&
    (size as number) >= 0
  );
}

/** The bytes that an update has to fetch: the files that the device doesn't hold already. */
export function downloadSize(
  current: readonly PrecacheEntry[],
  next: readonly VersionFileEntry[],
): number {
  const held = new Set(current.map(precacheKey));
  return next
    .filter(entry => !held.has(precacheKey(entry)))
    .reduce((sum, entry) => sum + entry.size, 0);
}
