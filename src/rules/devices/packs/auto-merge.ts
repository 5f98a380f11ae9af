import type { SyncBundle } from '../../sync/bundle/sync-bundle.ts';
import { canonicalJson } from '../../sync/merge/canonical-json.ts';
import type { MergeResult } from '../../sync/merge/merge-bundle.ts';

/** Overviews only: nobody is assessing, teaching or filling in a record there. */
export const AUTO_MERGE_ROUTES: readonly string[] = [
  '/',
  '/dashboard',
  '/students',
  '/classes',
  '/sounds',
  '/curriculum',
  '/stories',
  '/songs',
  '/home-hub',
  '/guide',
  '/help',
  '/export',
  '/data/backup',
];

export const MERGED_TEXT = 'Merged what a phone sent.';
export const AUTO_HINT_TEXT = 'It merges by itself on the Dashboard.';
export const LIST_UPDATED_TEXT = 'The children’s list is updated.';
export const LIST_SAME_TEXT = 'The children’s list is already up to date.';

export function canAutoMergeOn(path: string): boolean {
  return AUTO_MERGE_ROUTES.includes(path);
}

/**
 * Whether the merge leaves nothing for a person to decide. With `mayRemove`, a phone takes the laptop's list:
 * deletions there hold here, and a child that was changed later here stays as it is. The laptop's adult is asked when
 * the phone's own list arrives.
 */
export function autoMergeable(result: MergeResult, mayRemove: boolean): boolean {
  if (!result.ok) return false;
  const { conflicts, removed } = result.report;
  if (!mayRemove) {
    return conflicts.length + removed + result.removed_session_ids.length === 0;
  }
  return conflicts.every(({ kind, kept }) => kind === 'STUDENT_FIELDS' && kept === 'LOCAL');
}

export function mergeChanged(result: MergeResult): boolean {
  if (!result.ok) return false;
  const { added, updated, removed } = result.report;
  return added + updated + removed + result.removed_session_ids.length > 0;
}

/** Equal for two bundles of the same records, whenever they were built. */
export function bundleFingerprint(bundle: SyncBundle): string {
  return canonicalJson({ ...bundle, created_at: undefined, from_device: undefined });
}
