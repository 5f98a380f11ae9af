/*
 * Settles on one lesson out of those set per track, by counting how many tracks with children hold
 * an equal one.
 */
import { lessonTrackOfTier } from '../../../model/tiers.ts';
import { TRACKS, type Track } from '../../../model/tracks.ts';
import { type ClassKey, isTakenClass } from './block-lessons.ts';

/** What most levels that have children take; of equals the lesson of the younger ones. */
export function takenByMost<Lesson>(
  lessons: Readonly<Record<Track, Lesson | null>>,
  classes: readonly ClassKey[],
  isSame: (a: Lesson, b: Lesson) => boolean,
): Lesson | null {
  const own = classes.filter(isTakenClass);
  const counted = own.length > 0 ? own : classes;
  const taught = new Set(counted.map(({ level }) => lessonTrackOfTier(level)));
  const taken = TRACKS.flatMap(track => (taught.has(track) && lessons[track]) || []);
  const countOf = (lesson: Lesson) => taken.filter(other => isSame(other, lesson)).length;
  const [first = null, ...others] = taken;
  // A strictly higher count is needed to replace the pick, so on a tie the earlier entry in TRACKS
  // order stays.
  return others.reduce((a, b) => (a && countOf(b) > countOf(a) ? b : a), first);
}
