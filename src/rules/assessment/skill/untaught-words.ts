import { knownUpTo } from '../../course/calendar/course-outline.ts';
import { PHONEMES } from '../../course/words/phonemes.ts';
import { spellingCutter } from '../../course/words/spelling-rules.ts';
import { LESSON_IDS } from '../../model/lesson-ids.ts';
import type { Track } from '../../model/tracks.ts';
import { partItems } from './part-items.ts';
import type { SkillCheckForm } from './skill-check-bank.ts';

/**
 * The places of the made-up words before a move-up that have a sound which no lesson of the track teaches. Only
 * Fundamental 1 ends before all sounds are taught.
 */
export function untaughtWords(form: SkillCheckForm, track: Track): number[] {
  const { sounds, patterns } = knownUpTo(track, LESSON_IDS.at(-1));
  const taught = new Set([...sounds, ...patterns]);
  const cutWord = spellingCutter(PHONEMES);
  const isTaught = (word: string) =>
    cutWord(word).every(({ need }) => need?.some(id => taught.has(id)));
  return partItems(form, 'subtest3_blend', 'MOVE_UP_CHECK').flatMap(({ text }, index) =>
    isTaught(text) ? [] : [index],
  );
}
