/*
 * Builds the steps by which a B1 lesson teaches its new sounds. `soundJourneyFor` reads the sounds
 * from the course outline and `stepsOf` gives each one a story, a gesture, practice with words
 * and, if there is one, a song. The practice words come from a fixed table that `wordSteps` turns
 * into a blending and a segmenting step. `journeyStepList` flattens the result for callers that
 * walk through it step by step.
 */
import { lessonOutline } from '../../course/calendar/course-outline.ts';
import { armTapWord, soundButtonWord } from '../../course/lesson/lesson-builders.ts';
import type { ArmTapWord, PicturePlaceholder } from '../../course/lesson/lesson-script.ts';
import type { SoundButtonWord } from '../../course/words/sound-buttons.ts';
import { SOUND_SONGS } from '../../media/songs/sound-songs.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import type { Track } from '../../model/tracks.ts';

/** How Fundamental 1 meets a lesson's new sounds: one unit for each, in the lesson's order. */
export type SoundJourney = readonly JourneyUnit[];

export interface JourneyUnit {
  readonly sound: string;
  readonly steps: readonly JourneyStep[];
}

/**
 * `kind` decides which fields exist, so narrow on it before reading `words`, whose element type
 * differs between the kinds.
 */
export type JourneyStep =
  | { readonly kind: 'STORY' | 'GESTURE' | 'SONG' }
  | {
      readonly kind: 'FIRST_SOUND';
      readonly words: readonly { readonly word: string; readonly picture: PicturePlaceholder }[];
    }
  | { readonly kind: 'BLEND'; readonly words: readonly JourneyWord[] }
  | {
      readonly kind: 'SEGMENT';
      readonly words: readonly ArmTapWord[];
      /** The same words, to build with letter caps afterwards. */
      readonly build: readonly SoundButtonWord[];
    };

export interface JourneyWord {
  readonly word: SoundButtonWord;
  /**
   * Sound ids, not letters: both c and k appear as c_k.
   */
  readonly phonemes: readonly string[];
}

/** A step with its place: `unit` in the journey and `index` in the unit, both from 0. */
export interface PlacedStep {
  readonly unit: number;
  readonly sound: string;
  readonly step: JourneyStep;
  readonly index: number;
}

/**
 * The Record type requires a name for every kind of step.
 */
export const JOURNEY_STEP_NAMES: Readonly<Record<JourneyStep['kind'], string>> = {
  STORY: 'Story',
  GESTURE: 'Gesture',
  FIRST_SOUND: 'First sound',
  BLEND: 'Blend',
  SEGMENT: 'Segment',
  SONG: 'Song',
};

const SUN = { placeholder_id: 'ph-sun', brief: 'A big round sun over a compound wall.' };
/**
 * Used both in the first listening step and in the arm tapping of “sat”, so the two share one
 * placeholder id.
 */
const SAT = { placeholder_id: 'ph-sat', brief: 'A child sitting on a mat.' };

/** With one sound there is nothing to blend yet. */
const FIRST_SOUND_OF_S: JourneyStep = {
  kind: 'FIRST_SOUND',
  words: [
    { word: 'sun', picture: SUN },
    { word: 'sat', picture: SAT },
  ],
};

/** Letter groups between bars; each word holds only sounds taught by then. */
const BLENDING_WORDS: Readonly<Partial<Record<string, readonly string[]>>> = {
  a: ['a|s'],
  t: ['a|t', 's|a|t'],
  i: ['i|t', 's|i|t'],
  p: ['p|a|t', 't|i|p'],
  n: ['n|a|p', 't|i|n'],
  c_k: ['c|a|t', 'k|i|t'],
  e: ['p|e|n', 'n|e|t'],
  h: ['h|a|t', 'h|i|t'],
  r: ['r|a|t', 'r|i|p'],
  m: ['m|a|t', 'm|a|p'],
  d: ['d|i|p', 'p|a|d'],
  g: ['g|a|p', 'p|i|g'],
  o: ['p|o|t', 'd|o|g'],
  u: ['s|u|n', 'm|u|g'],
  l: ['l|i|p', 'l|a|p'],
  f: ['f|a|n', 'f|i|g'],
  b: ['b|a|t', 'b|u|s'],
  ai: ['r|ai|n', 't|ai|l'],
  j: ['j|a|m', 'j|u|g'],
  oa: ['g|oa|t', 'b|oa|t'],
  ee: ['f|ee|t', 's|ee|d'],
  or: ['c|or|n', 'f|or|k'],
};

/** Null for the other tracks and for a lesson without new sounds. */
export function soundJourneyFor(lesson: LessonId, track: Track): SoundJourney | null {
  // A missing list of sounds and an empty one both end as null, so a caller never gets a journey
  // without units.
  const sounds = track === 'B1' ? (lessonOutline(track, lesson).sounds ?? []) : [];
  return sounds.length > 0 ? sounds.map(sound => ({ sound, steps: stepsOf(sound) })) : null;
}

/**
 * The first step of the second sound comes out as unit 1, index 0.
 */
export function journeyStepList(journey: SoundJourney): PlacedStep[] {
  return journey.flatMap(({ sound, steps }, unit) =>
    steps.map((step, index) => ({ unit, sound, step, index })),
  );
}

function stepsOf(sound: string): JourneyStep[] {
  // A sound that is not in the table gets no practice steps, only its story, gesture and possibly
  // a song.
  const practice = sound === 's' ? [FIRST_SOUND_OF_S] : wordSteps(BLENDING_WORDS[sound] ?? []);
  // Songs are matched by id, so a song whose id differs from the sound's id drops the step without
  // an error.
  const song: JourneyStep[] = SOUND_SONGS.some(({ id }) => id === sound) ? [{ kind: 'SONG' }] : [];
  return [{ kind: 'STORY' }, { kind: 'GESTURE' }, ...practice, ...song];
}

function wordSteps(specs: readonly string[]): JourneyStep[] {
  // Without this, a sound with no words would get a blending and a segmenting step that are both
  // empty.
  if (specs.length === 0) return [];
  // 'k|i|t' gives the phonemes c_k, i, t, while the word itself is still built from the spelled
  // letters. The pattern matches a lone c or k only, so a longer group such as 'ai' passes through
  // unchanged.
  const words = specs.map(spec => ({
    word: soundButtonWord(spec),
    phonemes: spec.split('|').map(letters => (/^[ck]$/.test(letters) ? 'c_k' : letters)),
  }));
  const tapped = words.map(({ word: { word }, phonemes }) =>
    armTapWord(word, phonemes, word === 'sat' ? SAT : undefined),
  );
  // Blending comes before segmenting, and all three lists hold the same words in the same order.
  return [
    { kind: 'BLEND', words },
    { kind: 'SEGMENT', words: tapped, build: words.map(({ word }) => word) },
  ];
}
