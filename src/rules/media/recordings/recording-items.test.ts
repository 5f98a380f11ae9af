/*
 * Checks the list of clips that an adult can record, built once from the season registry and
 * shared by the tests. The test of word partners builds a list of its own, from a pack with
 * altered pairs.
 */
import { expect, test } from 'vitest';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import { igboWordAudioPath } from '../../course/story/story-deck.ts';
import { recordingFileName, recordingItems, storyGlosses } from './recording-items.ts';

const items = recordingItems(seasonRegistry);
const itemAt = (path: string) => items.find(item => item.path === path);

test('sounds, words and Igbo words follow each other, each with a file name of its own', () => {
  expect([...new Set(items.map(item => item.kind))]).toEqual(['SOUND', 'WORD', 'IGBO']);
  expect(new Set(items.map(item => recordingFileName(item.path))).size).toBe(items.length);
  expect(recordingFileName('audio/words/%E1%BB%8Dka.opus')).toBe('words/ọka.wav');
});

test('a sound says how it is said', () => {
  expect(itemAt('audio/phonemes/s.opus')?.hint).toBe('/s/ · hold the sound');
  expect(itemAt('audio/phonemes/t.opus')?.hint).toBe('/t/ · short and light, no "uh"');
});

test('no two sounds look the same to an adult who reads no phonetic signs', () => {
  const sounds = items.filter(item => item.kind === 'SOUND');
  expect(new Set(sounds.map(({ say, asIn }) => `${say} ${asIn}`)).size).toBe(sounds.length);
});

test('a word names its partners from all its groups, whatever their case', () => {
  const pack = seasonRegistry.seasonOf('SEASON_A');
  const alert = pack.red_alerts.L01;
  // The capitals must vanish: groups are lowercased before they are joined, so `Sat` meets the
  // `sat` of a fixed group.
  const pairs = [{ left: 'Sat', right: 'Mat', focus: 'CLUSTER' } as const];
  // Heard in class, too, though the children don't say it.
  const model_pairs = [{ left: 'bath', right: 'bat' }];
  const found = recordingItems({
    with_content: [{ ...pack, red_alerts: { L01: { ...alert, pairs, model_pairs } } }],
    lessonsOf: () => [],
  });
  const hintOf = (word: string) => found.find(item => item.say === word)?.hint;
  // `as` and `at` come from a fixed group, `mat` from the pair above. Contrast packs may add
  // partners, so the pattern leaves the end open.
  expect(hintOf('sat')).toMatch(/^Must sound different from: as, at, mat(, |$)/);
  expect(hintOf('mat')).toContain('sat');
  expect(hintOf('bath')).toBe('Must sound different from: bat');
});

test('every gloss of every story is said by the one clip of its English word', () => {
  const glosses = seasonRegistry.with_content.flatMap(pack => pack.lessons).flatMap(storyGlosses);
  expect(glosses.length).toBeGreaterThan(0);
  // The first gloss of a word takes the clip path, so a word with two different glosses would turn
  // up in this list.
  expect(glosses.filter(({ word, ig }) => itemAt(igboWordAudioPath(word))?.say !== ig)).toEqual([]);
});
