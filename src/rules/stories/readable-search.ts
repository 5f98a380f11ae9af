import {
  DECODABILITY_LIMITS,
  decodabilityFor,
  decodabilityProblems,
} from '../course/words/decodability.ts';
import { CHECKER_LEXICON } from '../course/words/lists/phonics-lexicon.ts';
import { LESSON_IDS, type LessonId } from '../model/lesson-ids.ts';
import type { StoryPack } from './pack/story-pack.ts';
import { READABLE_TRACKS, type ReadableAfter, type ReadableTrack } from './readable-after.ts';

/** Holds a story against the limit of a little book, track by track. */
export function readableAfterOf({ pages }: Pick<StoryPack, 'pages'>): ReadableAfter {
  const text = pages.map(page => page.text_en).join('\n');
  // A book without words would pass every test.
  if (decodabilityFor(text, 'B1', 'L01', CHECKER_LEXICON).counted === 0) return {};
  const found = READABLE_TRACKS.map(track => [track, firstReadableLesson(text, track)]);
  return Object.fromEntries(found.filter(([, lesson]) => lesson !== null));
}

/** By halving: each lesson only adds to what a track knows. */
function firstReadableLesson(text: string, track: ReadableTrack): LessonId | null {
  const passesAt = (index: number) => {
    const report = decodabilityFor(text, track, LESSON_IDS[index]!, CHECKER_LEXICON);
    return decodabilityProblems(report, DECODABILITY_LIMITS.MINIBOOK).length === 0;
  };
  let low = 0;
  let high = LESSON_IDS.length - 1;
  if (!passesAt(high)) return null;
  while (low < high) {
    const middle = Math.floor((low + high) / 2);
    if (passesAt(middle)) high = middle;
    else low = middle + 1;
  }
  return LESSON_IDS[high]!;
}
