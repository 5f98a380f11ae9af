/*
 * Runs outside programs for the sound scripts, lends them a temporary folder and limits how many
 * jobs go on at once.
 */
import { execFile } from 'node:child_process';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { promisify } from 'node:util';

/** Leaves the machine usable while the script runs. */
const JOBS_AT_ONCE = 3;

export async function run(program: string, args: readonly string[]): Promise<void> {
  try {
    await promisify(execFile)(program, args);
  } catch (error) {
    // Only a program that can't be found gives ENOENT here; a failed run keeps its own error.
    if ((error as NodeJS.ErrnoException).code !== 'ENOENT') throw error;
    throw new Error(`${program} is not installed: see scripts/sounds/README.md.`);
  }
}

export async function inScratchFolder<T>(work: (folder: string) => Promise<T>): Promise<T> {
  const folder = await mkdtemp(join(tmpdir(), 'sounds-'));
  try {
    // Without `await` the folder would be deleted while the work still uses it.
    return await work(folder);
  } finally {
    await rm(folder, { recursive: true, force: true });
  }
}

/** The results keep the order of the items. */
export async function mapJobs<T, R>(
  items: readonly T[],
  work: (item: T) => Promise<R>,
): Promise<R[]> {
  const results: R[] = [];
  // All workers draw from this one iterator, so each item is taken once, and its index puts the
  // result in the right place.
  const waiting = items.entries();
  const worker = async () => {
    for (const [index, item] of waiting) results[index] = await work(item);
  };
  await Promise.all(Array.from({ length: JOBS_AT_ONCE }, worker));
  return results;
}
