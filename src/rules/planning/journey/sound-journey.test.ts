/*
 * Checks the journeys that the real course outline yields for track B1, not made-up ones. A change
 * to the outline, the blending words or the song list can therefore call for a change here. The
 * units of all lessons are also joined in teaching order, so that a test can tell which sounds
 * have been taught by a given point.
 */
import { expect, test } from 'vitest';
import { LESSON_IDS } from '../../model/lesson-ids.ts';
import { journeyNoteLine, journeyNotes } from './journey-notes.ts';
import { journeyStepList, soundJourneyFor } from './sound-journey.ts';

/**
 * Indexed by place in LESSON_IDS, with null for a lesson that has no journey.
 */
const journeys = LESSON_IDS.map(lesson => soundJourneyFor(lesson, 'B1'));
const units = journeys.flatMap(journey => journey ?? []);

test('only Fundamental 1 has a journey, in the lessons that bring it new sounds', () => {
  expect(journeys.map(journey => journey?.map(({ sound }) => sound).join(' '))).toEqual([
    ...['s a t', 'i p n', 'c_k e', 'h r m d', 'g o u', 'l f b', undefined, undefined],
    ...['ai j oa', 'ee or', undefined, undefined],
  ]);
  expect(soundJourneyFor('L01', 'B2')).toBeNull();
});

test('every word to blend holds its new sound and no sound that comes later', () => {
  units.forEach(({ sound, steps }, index) => {
    // The slice takes in the current unit, since a word may use the sound that is being taught.
    const taught = units.slice(0, index + 1).map(unit => unit.sound);
    const words = steps.flatMap(step => (step.kind === 'BLEND' ? step.words : []));
    // Only s has no word to blend. The second argument names the sound when the check fails.
    expect(words.length > 0, sound).toBe(sound !== 's');
    for (const { phonemes } of words) {
      expect(phonemes).toContain(sound);
      // Reads in reverse: the taught sounds must include each phoneme of the word, in any order.
      expect(taught).toEqual(expect.arrayContaining([...phonemes]));
    }
  });
});

test('a sound without a song has no song step', () => {
  const songless = units.filter(({ steps }) => steps.at(-1)?.kind !== 'SONG');
  expect(songless.map(({ sound }) => sound)).toEqual(['ai', 'j', 'oa', 'ee', 'or']);
});

test('the first lesson listens for s before it blends, and only "sat" has a picture', () => {
  const steps = journeyStepList(journeys[0]!);
  expect(steps.slice(0, 5).map(({ unit, index, step }) => `${unit}.${index} ${step.kind}`)).toEqual(
    ['0.0 STORY', '0.1 GESTURE', '0.2 FIRST_SOUND', '0.3 SONG', '1.0 STORY'],
  );
  // The s unit has no SEGMENT step, so “as” comes from the a unit and the other two from the t
  // unit.
  const tapped = steps.flatMap(({ step }) => (step.kind === 'SEGMENT' ? step.words : []));
  expect(tapped.map(({ word, picture }) => [word, picture?.placeholder_id])).toEqual([
    ['as', undefined],
    ['at', undefined],
    ['sat', 'ph-sat'],
  ]);
});

test('the notes spell kit and fork with k and name the sounds by their ids', () => {
  // Places 2 and 9 are the lessons that bring c_k and or.
  const lines = [2, 9]
    .flatMap(index => journeyNotes(journeys[index]!).map(journeyNoteLine))
    .join('\n');
  expect(lines).toContain(
    'c_k · 3 Blend — Blend “cat” then “kit”: → or Space plays the sounds one at a time (c_k → a → t; c_k → i → t;',
  );
  expect(lines).toContain('or · 4 Segment — Segment “corn” then “fork” with the arm');
});
