import { useRecords } from '../use-records.ts';
import { loadIsFollowing } from './is-following.ts';

/**
 * Says that a list is empty, as in "No plans waiting.". A children's list brings no results, plans or class notes:
 * on a phone that has only that, the laptop may hold some, so there it ends in "on this device".
 */
export function NoneHere({ text }: { text: string }) {
  const isFollowing = useRecords(loadIsFollowing, []).value;
  return <>{isFollowing ? text.replace(/( yet)?(\.?)$/, ' on this device$2') : text}</>;
}
