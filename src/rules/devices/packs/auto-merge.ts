import { childrenText, countText, listText } from '../../../base/figure-text.ts';
import { formatSessionDate } from '../../model/session-label.ts';
import type { SyncBundle } from '../../sync/bundle/sync-bundle.ts';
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
/** For an adult whom the merge would only refuse. */
export const LEAD_HINT_TEXT = 'Waiting for a lead teacher to merge.';
export const LIST_UPDATED_TEXT = 'The children’s list is updated.';
export const LIST_SAME_TEXT = 'The children’s list is already up to date.';

export function canAutoMergeOn(path: string): boolean {
  return AUTO_MERGE_ROUTES.includes(path);
}

/** What was added or changed on a phone and only its children's list takes to the laptop. */
export interface ListChanges {
  readonly children: number;
  readonly classes: number;
  readonly hasSettings: boolean;
}

/** The list as the laptop made it. */
interface LaptopList {
  readonly madeOn: string | null;
  /** It has today's session without a check-in, and this phone has not taken it either. */
  readonly lacksCheckIn: boolean;
  /** It was made between two marks of today's check-in. */
  readonly isMidCheckIn: boolean;
}

/**
 * What a phone has to say after a Sync, which sends no children. The helper offers a list for a day, also
 * when the laptop's app no longer reaches it: one made before `today` may lack today's session, and one of
 * today its check-in.
 */
export function listSyncedText(
  isUpdated: boolean,
  { madeOn, lacksCheckIn, isMidCheckIn }: LaptopList,
  today: string,
  unsent: ListChanges,
): string {
  const toRenew = 'open Data › Import › From phones there, then tap Sync again.';
  const outcome = [isUpdated ? LIST_UPDATED_TEXT : LIST_SAME_TEXT];
  if (madeOn && madeOn < today) {
    outcome.push(`The laptop made it on ${formatSessionDate(madeOn)}. For a newer one, ${toRenew}`);
  } else if (lacksCheckIn) {
    outcome.push(`It has no check-in of today. If the laptop has one by now, ${toRenew}`);
  } else if (isMidCheckIn) {
    outcome.push('Check-in was still going on: tap Sync again when it is done.');
  }
  return [...outcome, listToSendText(unsent) ?? []].flat().join(' ');
}

/** Null when nothing is left to send. */
export function listToSendText({ children, classes, hasSettings }: ListChanges): string | null {
  const left = [
    children > 0 ? childrenText(children) : [],
    classes > 0 ? countText(classes, 'class', 'classes') : [],
    hasSettings ? 'club settings' : [],
  ].flat();
  if (left.length === 0) return null;
  return `Still to send: ${listText(left)} added or changed. Use Data › Export › Children’s list for that.`;
}

/**
 * Whether the merge leaves nothing for a person to decide. `isFollowing` is a phone that takes the
 * laptop's list: deletions there hold here, and a child that was changed later here stays as it is.
 * The laptop's adult is asked when the phone's own list arrives.
 */
export function autoMergeable(result: MergeResult, isFollowing: boolean): boolean {
  if (!result.ok) return false;
  const { conflicts, removed } = result.report;
  if (!isFollowing) {
    return conflicts.length + removed + result.removed_session_ids.length === 0;
  }
  return conflicts.every(({ kind, kept }) => kind === 'STUDENT_FIELDS' && kept === 'LOCAL');
}

export function mergeChanged(result: MergeResult): boolean {
  if (!result.ok) return false;
  const { added, updated, removed } = result.report;
  return added + updated + removed + result.removed_session_ids.length > 0;
}

/** Equal for two bundles of the same stored records, whenever they were built. */
export function bundleFingerprint(bundle: SyncBundle): string {
  return JSON.stringify({ ...bundle, created_at: undefined, from_device: undefined });
}
