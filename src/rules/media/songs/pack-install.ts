/*
 * Compares the songs of a pack with what is stored and known, finds the folder of the list among
 * picked paths, and words the result. Nothing here installs: the functions work only on the values
 * they are given, and the outcomes come from the caller.
 */
import { countText } from '../../../base/figure-text.ts';
import { fileNameOf, folderOf } from '../../../base/picked-path.ts';
import { type PackEntry, SONG_PACK_KIND } from './pack-index.ts';

export type InstallOutcome = { readonly sound_id: string; readonly ok: true } | InstallFailure;

export interface InstallFailure {
  readonly sound_id: string;
  readonly ok: false;
  readonly error: string;
}

export function installFailure({ sound_id }: PackEntry, error: string): InstallFailure {
  return { sound_id, ok: false, error };
}

/** `installed` gives the digest of each stored song: one with another digest is to be replaced. */
export function sortPackEntries(
  entries: readonly PackEntry[],
  installed: ReadonlyMap<string, string>,
  known: ReadonlySet<string>,
): Record<'have' | 'todo' | 'unknown', PackEntry[]> {
  const isStored = (entry: PackEntry) => installed.get(entry.sound_id) === entry.sha256;
  const ours = entries.filter(entry => known.has(entry.sound_id));
  return {
    have: ours.filter(isStored),
    todo: ours.filter(entry => !isStored(entry)),
    unknown: entries.filter(entry => !known.has(entry.sound_id)),
  };
}

/** The topmost folder that holds a song list. A whole USB stick may have been picked. */
export function findIndexFolder(paths: readonly string[]): string | undefined {
  // Splitting an empty string gives one part, so the root needs its own 0; `usb/z` counts 2.
  // Folders of equal depth go by name, which keeps the choice independent of the order of the
  // paths.
  const depth = (folder: string) => (folder === '' ? 0 : folder.split('/').length);
  return paths
    .filter(path => fileNameOf(path) === SONG_PACK_KIND.indexFile)
    .map(folderOf)
    .sort((a, b) => depth(a) - depth(b) || a.localeCompare(b))[0];
}

export function installedCountLine(installed: number, total: number): string {
  return `${installed} of ${total} installed`;
}

/**
 * `already` is counted by the caller, as songs that were skipped have no outcome.
 */
export function installSummaryLine(outcomes: readonly InstallOutcome[], already: number): string {
  const installed = outcomes.filter(outcome => outcome.ok).length;
  const failed = outcomes.length - installed;
  return `Installed ${countText(installed, 'song')}, ${already} already on this device, ${failed} could not be installed.`;
}
