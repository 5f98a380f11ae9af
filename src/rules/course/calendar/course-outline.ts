import { type LessonId, lessonNumber } from '../../model/lesson-ids.ts';
import type { Track } from '../../model/tracks.ts';
import { JOLLY_GROUPS } from '../words/phonemes.ts';
import { COURSE_OUTLINE, type OutlineEntry } from './outline-content.ts';

/** What a track knows by a lesson: sounds in the order of the sound catalogue. */
export interface KnownSet {
  readonly sounds: readonly string[];
  readonly patterns: readonly string[];
  readonly tricky: readonly string[];
}

const ALL_SOUNDS: readonly string[] = JOLLY_GROUPS.flat();

const taughtIn = (track: Track, part: 'patterns' | 'tricky') =>
  COURSE_OUTLINE[track].flatMap(entry => entry[part] ?? []);

/** What a track is taken to know before its first lesson. */
const KNOWN_BEFORE: Readonly<Record<Track, KnownSet>> = {
  B1: { sounds: [], patterns: [], tricky: [] },
  B2: { sounds: JOLLY_GROUPS.slice(0, 3).flat(), patterns: [], tricky: [] },
  INT: { sounds: ALL_SOUNDS, patterns: ['two_syllable'], tricky: taughtIn('B2', 'tricky') },
  ADV: {
    sounds: ALL_SOUNDS,
    patterns: ['two_syllable', ...taughtIn('INT', 'patterns')],
    tricky: [...taughtIn('B2', 'tricky'), ...taughtIn('INT', 'tricky')],
  },
};

export function lessonOutline(track: Track, lesson: LessonId): OutlineEntry;
export function lessonOutline(track: Track, lesson: unknown): OutlineEntry | undefined;
/** Nothing for a value that is no lesson. */
export function lessonOutline(track: Track, lesson: unknown): OutlineEntry | undefined {
  return COURSE_OUTLINE[track][lessonNumber(lesson) - 1];
}

/** Whether the youngest class meets new sounds in a lesson. */
export function bringsNewSounds(track: Track, lesson: LessonId): boolean {
  return track === 'B1' && (lessonOutline(track, lesson).sounds ?? []).length > 0;
}

/** Everything known after a lesson; for a value that is no lesson, what was known before the first. */
export function knownUpTo(track: Track, lesson: unknown): KnownSet {
  const taught = [
    KNOWN_BEFORE[track],
    ...COURSE_OUTLINE[track].slice(0, lessonNumber(lesson)),
  ] satisfies Partial<KnownSet>[];
  const sounds = new Set(taught.flatMap(entry => entry.sounds ?? []));
  return {
    sounds: ALL_SOUNDS.filter(sound => sounds.has(sound)),
    patterns: taught.flatMap(entry => entry.patterns ?? []),
    tricky: taught.flatMap(entry => entry.tricky ?? []),
  };
}

/** Patterns that are not written as they are spelled. */
const SPELLING_NAMES: Readonly<Record<string, string>> = {
  two_syllable: 'words with two beats',
  multi_syllable: 'long words',
  y_ie: 'y as in “my”',
  long_vowel: 'long vowels as in “old”',
  soft_c: 'soft c',
  soft_g: 'soft g',
};

/** A pattern of the outline, for the adults. */
export function spellingName(pattern: string): string {
  return SPELLING_NAMES[pattern] ?? pattern;
}
