/*
 * Holds the shipped sound and motion lists against what the course needs, and the speech index
 * against the bytes of its packs. Failures name the missing words or the pack concerned.
 */
import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { PHONEMES } from '../../rules/course/words/phonemes.ts';
import { shippedNames } from '../../rules/media/audio/shipped-names.ts';
import {
  normaliseSpokenText,
  packedClipKey,
  packedClipPath,
} from '../../rules/media/audio/spoken-text.ts';
import { ACTION_CLIP_SOUNDS } from '../../rules/media/motion-plan.ts';
import { SEASON_PACKS } from '../seasons/registry.ts';
import { MOTION_CLIP_KEYS, RECORDABLE_PHONEMES, RECORDED_WORDS } from './shipped-clips.ts';
import { SHIPPED_FILES } from './shipped-files.ts';
import { TTS_INDEX, TTS_PACKS } from './tts-index.ts';

test('every letter sound ships long and short, unless a made voice would teach it wrongly', () => {
  // The expected list is exact, so a sound that gains a clip fails here just as one that loses it.
  const missing = PHONEMES.map(({ id }) => id).filter(id => !RECORDABLE_PHONEMES.has(id));
  expect(missing.sort().join(' ')).toBe('b ch d f g j th_unvoiced th_voiced v');
  // A `Set` keeps insertion order, so both folders must yield the same ids in the same order.
  expect(shippedNames(SHIPPED_FILES, 'audio/phonemes/short/', '.opus')).toEqual([
    ...RECORDABLE_PHONEMES,
  ]);
});

test.each(SEASON_PACKS)('both words of every red-alert pair of $pack can be heard', pack => {
  const words = Object.values(pack.red_alerts)
    .flatMap(alert => alert.pairs)
    .flatMap(({ left, right }) => [left, right]);
  // An empty list would let the next check pass without testing anything.
  expect(words).not.toEqual([]);
  expect(words.filter(word => !RECORDED_WORDS.has(word.toLowerCase()))).toEqual([]);
});

test('every sound has its action clip, and the club song its opening', () => {
  expect(MOTION_CLIP_KEYS).toEqual(
    ['intro', ...ACTION_CLIP_SOUNDS.map(id => `sound-${id}`)].sort(),
  );
});

test('the index cuts each speech pack into whole streams, with nothing left over', () => {
  const places = Object.values(TTS_INDEX);
  TTS_PACKS.forEach((name, number) => {
    const bytes = readFileSync(new URL(`../../../public/audio/tts/${name}`, import.meta.url));
    // Clips of 5000 and 3000 bytes must start at 0 and 5000 and fill a pack of 8000.
    let end = 0;
    for (const [, offset, length] of places.filter(([pack]) => pack === number)) {
      expect(offset, name).toBe(end);
      // `latin1` gives one character per byte: 4 + 24 + 8 = 36.
      expect(bytes.toString('latin1', offset, offset + 36), name).toMatch(/^OggS.{24}OpusHead$/s);
      end += length;
    }
    expect(end, name).toBe(bytes.length);
    expect(end, name).toBeLessThanOrEqual(100_000);
  });
  // The loop above skips entries whose pack number does not exist.
  expect(places.filter(([pack]) => TTS_PACKS[pack] === undefined)).toEqual([]);
});

test.each(['Zoo', 'the', 'Who is on this page?'])('the packs hold "%s"', text => {
  expect(Object.keys(TTS_INDEX)).toContain(
    packedClipKey(packedClipPath(normaliseSpokenText(text))),
  );
});
