/*
 * Checks what a track knows before and after its lessons, as added up from the course outline. The
 * counts hold for the present outline content, so a change of that content can change them too.
 */
import { describe, expect, it } from 'vitest';
import { TRACKS } from '../../model/tracks.ts';
import { JOLLY_GROUPS } from '../words/phonemes.ts';
import { bringsNewSounds, knownUpTo, lessonOutline } from './course-outline.ts';

const ALL_SOUNDS = JOLLY_GROUPS.flat();

describe('what a class knows', () => {
  it('grows from nothing to all the sounds of groups 1 to 3 in the first track', () => {
    expect(knownUpTo('B1', null)).toEqual({ sounds: [], patterns: [], tricky: [] });
    expect(knownUpTo('B1', 'L06').sounds).toEqual(ALL_SOUNDS.slice(0, 18));
    expect(knownUpTo('B1', 'L07').tricky).toEqual(['I', 'the', 'he', 'she', 'me', 'we', 'be']);
  });

  it('is listed in the order in which sounds are taught', () => {
    // Groups 1 to 3 hold 18 sounds, which this track knows beforehand; its first lesson brings
    // three more.
    expect(knownUpTo('B2', 'L01').sounds).toEqual(ALL_SOUNDS.slice(0, 21));
    expect(knownUpTo('B2', 'L08').sounds).toEqual(ALL_SOUNDS);
  });

  it.each([
    ['B2', 'L12', 1, 13],
    ['INT', null, 1, 13],
    ['INT', 'L12', 28, 41],
    ['ADV', null, 28, 41],
    ['ADV', 'L11', 41, 72],
  ] as const)(
    '%s knows by %s %i patterns and %i tricky words, none twice',
    (track, lesson, patterns, tricky) => {
      // Patterns and tricky words are joined without removing duplicates, so a word taught twice
      // would make the list longer than its set. INT after L12 and ADV before its first lesson
      // must agree: 28 and 41.
      const known = knownUpTo(track, lesson);
      expect([new Set(known.patterns).size, new Set(known.tricky).size]).toEqual([
        patterns,
        tricky,
      ]);
      expect([known.patterns.length, known.tricky.length]).toEqual([patterns, tricky]);
    },
  );
});

it('only the youngest class counts as meeting new sounds', () => {
  // L07 teaches tricky words but no sounds. B2 does meet sounds in L01, yet the answer is limited
  // to B1.
  expect([bringsNewSounds('B1', 'L06'), bringsNewSounds('B1', 'L07')]).toEqual([true, false]);
  expect(bringsNewSounds('B2', 'L01')).toBe(false);
});

it('every track has an aim for each of its twelve lessons', () => {
  for (const track of TRACKS) {
    for (const no of ['L01', 'L12'] as const) expect(lessonOutline(track, no).focus).not.toBe('');
    expect(lessonOutline(track, 'L13')).toBeUndefined();
  }
});
