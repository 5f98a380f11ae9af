/*
 * Combines the stored files of the installed version with the gathered content facts into one
 * report, and words that report for the screen. `buildPackageReport` collects the items, adds up
 * the stored sizes and judges the whole; `buildText` and `verdictOf` read only the finished
 * report. Files are also counted apart from the items, as a file may belong to none of them.
 */
import type { CheckItem } from './check-item.ts';
import type { ContentFacts } from './content-facts.ts';
import { curriculumItem, diagnosticItem, homeItem, themesItem } from './content-items.ts';
import { audioItem, fontsItem } from './file-items.ts';
import type { OfflineManifest } from './offline-manifest.ts';

const BYTES_PER_MB = 1_000_000;
const CAP_MB = 35;

/** Whether this device holds everything for a session without the internet. */
export interface PackageReport {
  readonly version: string | null;
  readonly items: readonly CheckItem[];
  readonly files: { readonly total: number; readonly cached: number };
  readonly bytes: number;
  readonly capBytes: number;
  readonly overCap: boolean;
  readonly installed: boolean;
  readonly ok: boolean;
}

export function buildPackageReport(
  manifest: OfflineManifest | null,
  facts: ContentFacts,
): PackageReport {
  const items = [
    fontsItem(manifest, facts),
    audioItem(manifest, facts),
    diagnosticItem(facts),
    homeItem(facts),
    curriculumItem(facts),
    themesItem(facts),
  ];
  const total = manifest?.files.length ?? 0;
  // A null size becomes an empty array and drops out, while 0 stays: sizes 10, null and 0 give two
  // stored files of three.
  const sizes = manifest?.files.flatMap(file => file.bytes ?? []) ?? [];
  const bytes = sizes.reduce((sum, size) => sum + size, 0);
  const capBytes = CAP_MB * BYTES_PER_MB;
  const overCap = bytes > capBytes;
  const itemsPass = items.every(({ status }) => status !== 'MISSING' && status !== 'UNKNOWN');
  // An empty file list would pass the comparison as 0 of 0, so `ok` also asks for at least one
  // file.
  return {
    version: manifest?.version ?? null,
    items,
    files: { total, cached: sizes.length },
    bytes,
    capBytes,
    overCap,
    installed: manifest !== null,
    ok: total > 0 && sizes.length === total && !overCap && itemsPass,
  };
}

export function megabytesText(bytes: number): string {
  return `${(bytes / BYTES_PER_MB).toFixed(1)} MB`;
}

export function buildText(report: PackageReport | null): string {
  const build = report?.version ? ` v${report.version.slice(0, 7)}` : ': not installed';
  return `Offline build${build} · ${megabytesText(report?.bytes ?? 0)} / ${CAP_MB} MB`;
}

/**
 * The order matters: a package that is over the cap and also lacks files is reported as too big.
 */
export function verdictOf({ ok, overCap, installed, capBytes }: PackageReport): string {
  if (ok) return 'All checks passed. This device can run every session with no internet.';
  if (overCap) return `The offline package is bigger than ${megabytesText(capBytes)}.`;
  if (!installed) return 'Not every check could run.';
  return 'Something is missing. Connect to the internet and reopen the app, then check again.';
}
