/*
 * Picks the practice words for a catch-up group. A track and a lesson first give a pool of lexicon
 * words that can be fully sounded out by then, and the picker draws from that pool for each of the
 * group's sounds in turn. Pools are kept in a module-level map for as long as the module lives, so
 * callers share the same arrays and must not change them.
 */
import { knownUpTo } from '../../course/calendar/course-outline.ts';
import { decodabilityReport } from '../../course/words/decodability.ts';
import { CHECKER_LEXICON } from '../../course/words/lists/phonics-lexicon.ts';
import { normaliseSoundId } from '../../course/words/phonemes.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import type { Track } from '../../model/tracks.ts';
import { lowestTrack } from './catch-up-groups.ts';

export interface CatchUpWord {
  readonly word: string;
  /**
   * Compared by exact id with the group's sounds, so both sides need normalised ids.
   */
  readonly sounds: readonly string[];
  readonly tricky: boolean;
}

export const CATCH_UP_WORDS = 6;

const EASIEST_LENGTH = 3;

/** Practice words for the sounds in turn, words of three letters first. */
export function catchUpWords(
  sounds: readonly string[],
  words: readonly CatchUpWord[],
  count = CATCH_UP_WORDS,
): string[] {
  // Keeps lower-case words of two or more letters. Tricky words and words spelled with er, ir or
  // ur are left out.
  const usable = words.filter(
    ({ word, tricky }) => !tricky && /^[a-z]{2,}$/.test(word) && !/[eiu]r/.test(word),
  );
  // One queue for each sound. The sort is stable, so words equally far from three letters keep the
  // order of the list. It works on a mapped copy, which leaves the shared pool untouched.
  const queues = sounds.map(sound =>
    usable
      .filter(word => word.sounds.includes(sound))
      .map(({ word }) => word)
      .sort((a, b) => distanceFromEasiest(a) - distanceFromEasiest(b)),
  );
  const taken = new Set<string>();
  for (;;) {
    const before = taken.size;
    for (const queue of queues) {
      // A word with both sounds stands in both queues but is taken once; the second queue moves on
      // to its next word.
      const next = queue.find(word => !taken.has(word));
      if (next === undefined) continue;
      // Tested before adding, so a count of 0 gives an empty list.
      if (taken.size === count) return [...taken];
      taken.add(next);
    }
    // A round that adds nothing means that every queue is used up. Without this test the loop
    // would not end when there are fewer words than `count`.
    if (taken.size === before) return [...taken];
  }
}

function distanceFromEasiest(word: string): number {
  // Words of two and four letters are equally far, at 1.
  return Math.abs(word.length - EASIEST_LENGTH);
}

/** Practice words that every child of a group can sound out by now. */
export function catchUpWordsFor(
  sounds: readonly string[],
  tracks: readonly Track[],
  lesson: LessonId | null,
): string[] {
  // Without a lesson the group gets the words of L01.
  return catchUpWords(sounds, decodableWordPool(lowestTrack(tracks), lesson ?? 'L01'));
}

const pools = new Map<string, CatchUpWord[]>();

/** The banked words that a track can sound out; worked out once for each lesson. */
function decodableWordPool(track: Track, lesson: LessonId): CatchUpWord[] {
  // The pool depends on both track and lesson, so both are in the key.
  const key = `${track} ${lesson}`;
  const made = pools.get(key);
  if (made) return made;
  const known = knownUpTo(track, lesson);
  // Lower-cased here and again at the lookup, so capitals in the lexicon make no difference.
  const tricky = new Set(CHECKER_LEXICON.tricky.map(word => word.toLowerCase()));
  const pool = CHECKER_LEXICON.layer1
    .filter(({ word }) => decodabilityReport(word, known, CHECKER_LEXICON).decodable === 1)
    .map(({ word, phoneme_ids }) => ({
      word,
      sounds: [...new Set(phoneme_ids.filter(Boolean).map(normaliseSoundId))],
      tricky: tricky.has(word.toLowerCase()),
    }));
  pools.set(key, pool);
  return pool;
}
