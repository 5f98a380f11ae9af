import { dayNumberOf } from '../../../base/dates.ts';
import { bandOfLevel } from '../../model/levels.ts';
import type { Student } from '../../model/student.ts';
import { TRACKS, trackOfGroupCode } from '../../model/tracks.ts';
import { isPlacementLevel } from '../placement/level-counts.ts';
import { isLongAgo, lastAssessedOn } from '../placement/newest-result.ts';
import { MOVE_UP_PASS_PCT } from '../skill/skill-thresholds.ts';

/** Whether a child has passed all on its way up and waits for the lead teacher. Told by the children's list alone. */
export function waitsForApproval(child: Student): boolean {
  return wasSentUp(child) && readsAboveClass(child, child.current_level);
}

export function readsAboveClass(
  { current_group }: Pick<Student, 'current_group'>,
  level: Student['current_level'],
): boolean {
  const track = trackOfGroupCode(current_group);
  if (!track || !isPlacementLevel(level)) return false;
  return TRACKS.indexOf(bandOfLevel(level)) > TRACKS.indexOf(track);
}

/** After the made-up word check. A child may have read worse since, and the lead teacher decides all the same. */
export function wasSentUp(
  child: Pick<Student, 'active_flags' | 'word_check' | 'group_assigned_at'>,
): boolean {
  return child.active_flags.includes('FLAG_PROMOTION_WATCH') && mayBeSentUp(child);
}

export function mayBeSentUp({
  word_check,
  group_assigned_at,
}: Pick<Student, 'word_check' | 'group_assigned_at'>): boolean {
  if (!word_check) return false;
  return word_check.pct >= MOVE_UP_PASS_PCT && word_check.checked_at > (group_assigned_at ?? '');
}

/** The record of a mastery watch stays for good: an adult may have ended it, and sent the child again since. */
export function isForItsSounds({ mastery_watch, last_edits }: Student): boolean {
  return (mastery_watch?.set_at ?? '') > (last_edits?.watch?.updated_at ?? '');
}

/** Another placement soon could only cost such a child its move. After four weeks it is placed again like all others. */
export function isSparedPlacement(child: Student, date: string): boolean {
  const last = lastAssessedOn(child);
  const isNew = last !== null && !isLongAgo(dayNumberOf(date) - dayNumberOf(last));
  return isNew && wasSentUp(child);
}
