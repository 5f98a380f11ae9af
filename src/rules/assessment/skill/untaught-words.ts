import { knownUpTo } from '../../course/calendar/course-outline.ts';
import { PHONEMES } from '../../course/words/phonemes.ts';
import { spellingCutter } from '../../course/words/spelling-rules.ts';
import { LESSON_IDS } from '../../model/lesson-ids.ts';
import type { Track } from '../../model/tracks.ts';
import { partItems } from './part-items.ts';
import { soundIdOf } from './review-sounds.ts';
import type { SkillCheckForm } from './skill-check-bank.ts';
import type { SkillCheckPart, SkillCheckPurpose } from './skill-enums.ts';

/** Tells of a sound or a word whether the lessons of the track teach all that it takes. */
export function taughtTo(track: Track): (text: string) => boolean {
  const { sounds, patterns } = knownUpTo(track, LESSON_IDS.at(-1));
  const taught = new Set([...sounds, ...patterns]);
  const cutWord = spellingCutter(PHONEMES);
  return text => {
    // By itself, the letter y or q spells no sound.
    const sound = soundIdOf(text);
    if (sound) return taught.has(sound);
    return cutWord(text).every(({ need }) => need?.some(id => taught.has(id)));
  };
}

/**
 * The places of a part's made-up words that have a sound which no lesson of the track teaches. Only
 * Fundamental 1 ends before all sounds are taught.
 */
export function untaughtWords(
  form: SkillCheckForm,
  part: SkillCheckPart,
  purpose: SkillCheckPurpose,
  track: Track,
): number[] {
  const isTaught = taughtTo(track);
  return partItems(form, part, purpose).flatMap(({ text, kind }, index) =>
    kind === 'NONWORD' && !isTaught(text) ? [index] : [],
  );
}
