/*
 * Holds the timed songs to the sound list: each song must fit its listed seconds, keep its words
 * in time order and mark only its own sound.
 */
import { expect, it } from 'vitest';
import { wordParts } from '../../rules/media/songs/song-page.ts';
import { SOUND_SONGS } from '../../rules/media/songs/sound-songs.ts';
import { SONG_PAGES } from './song-pages.ts';

it.each(SOUND_SONGS)('the song of $id is timed within its length and sings its sound', song => {
  const { length, lines } = SONG_PAGES[song.id]!;
  expect(Math.round(length)).toBe(song.seconds);
  // With 0 and the length as outer bounds, the strict comparison also proves that the first word
  // starts after 0 and the last before the end.
  const times = [0, ...lines.flat().map(([, at]) => at), length];
  expect(times.every((at, place) => place === 0 || at > times[place - 1]!)).toBe(true);

  const words = lines.flat().map(([word]) => word.toLowerCase());
  const marks = words.flatMap(wordParts).filter(part => part.isMarked);
  const spelling = new RegExp(`^[${song.letter}]+$`);
  expect(marks.filter(({ text }) => !spelling.test(text))).toEqual([]);
  // Braces mark the sound inside a word; stripping them gives the plain spelling that the sound
  // list uses.
  const marked = words.filter(word => word.includes('{')).map(word => word.replace(/\W/g, ''));
  expect(marked).toEqual(expect.arrayContaining([...song.words]));
});
