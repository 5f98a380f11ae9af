import { LESSON_IDS } from '../../model/lesson-ids.ts';
import { lessonOutline } from '../calendar/course-outline.ts';
import { JOLLY_GROUPS, type Phoneme } from '../words/phonemes.ts';

/** The tracks that learn the 42 sounds. */
export type SoundTrack = 'B1' | 'B2';

const SOUND_ORDER: ReadonlyMap<unknown, number> = new Map(
  JOLLY_GROUPS.flat().map((id, position) => [id, position]),
);

export function isPhonemeId(value: unknown): value is string {
  return SOUND_ORDER.has(value);
}

/** Compares by the order in which the course teaches sounds. */
export function compareSounds(a: string, b: string): number {
  return (SOUND_ORDER.get(a) ?? 0) - (SOUND_ORDER.get(b) ?? 0);
}

/** A sound as a card names it; sounds spelled alike are told apart: `oo (long)`. */
export function phonemeCardLabel(id: string, phonemes: readonly Phoneme[]): string {
  const phoneme = phonemes.find(candidate => candidate.id === id);
  if (!phoneme) return id;
  const { grapheme } = phoneme;
  const isShared = phonemes.some(other => other !== phoneme && other.grapheme === grapheme);
  if (!isShared) return grapheme;
  return `${grapheme} (${id.split('_').slice(1).join(' ')})`;
}

/** What to write on bottle caps: `c`, `k` and `ck` have one each, both sounds of `oo` share theirs. */
export function capLabels(sounds: readonly string[], phonemes: readonly Phoneme[]): string[] {
  const labels = sounds.flatMap(id => {
    const phoneme = phonemes.find(candidate => candidate.id === id);
    if (!phoneme) return [id];
    const { grapheme, spellings } = phoneme;
    return spellings.includes(grapheme) ? [grapheme] : spellings;
  });
  return [...new Set(labels)];
}

/** The new sounds of a track's n-th lesson. */
export function outlineSounds(track: SoundTrack, lessonNo: number): readonly string[] {
  return lessonOutline(track, LESSON_IDS[lessonNo - 1])?.sounds ?? [];
}
