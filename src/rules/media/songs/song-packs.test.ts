/*
 * Checks how a song list is read and how its folder is found. Each refused list starts from one
 * valid song and index and changes only the fields under test, so the expected messages come from
 * those changes alone.
 */
import { expect, it } from 'vitest';
import { parsePackIndex } from './pack-index.ts';
import { findIndexFolder } from './pack-install.ts';

const SONG = {
  sound_id: 'c_k',
  file: 'song-c_k.opus',
  bytes: 9,
  sha256: 'a'.repeat(64),
  seconds: 20.7,
};
const INDEX = { format: 'qv-songs/1', version: '1', generated_at: '', videos: [SONG] };
const indexWith = (fields: object) => JSON.stringify({ ...INDEX, ...fields });
/**
 * Replaces fields of the single song, where `indexWith` replaces those of the index around it.
 */
const songWith = (fields: object) => indexWith({ videos: [{ ...SONG, ...fields }] });

it('keeps of a sound list only the fields that it knows', () => {
  // `note` and `url` are unknown at their two levels, and both must be gone from the result.
  const text = indexWith({ note: 'x', videos: [{ ...SONG, url: 'x' }] });
  expect(parsePackIndex(text)).toEqual({ ok: true, value: INDEX });
  expect(parsePackIndex(indexWith({ videos: [] })).ok).toBe(true);
});

// The rows also fix the order of the checks: a wrong format hides the empty version beside it, and
// a missing version hides the sound listed twice. An id of 21 letters is one longer than allowed.
it.each([
  ['{"format', 'The song list (songs.json) is not readable.'],
  ['null', 'This is not a Lumbrel song pack.'],
  [indexWith({ format: 'qv-songs/2', version: '' }), 'This is not a Lumbrel song pack.'],
  [
    indexWith({ version: ' ', generated_at: 1, videos: {} }),
    'The version is missing. The date is missing. The list of songs is missing.',
  ],
  [indexWith({ videos: [SONG, []] }), 'Song 2 is not a record.'],
  [songWith({ sound_id: 'S' }), 'Song 1: the sound is missing or not allowed.'],
  [songWith({ sound_id: 'a'.repeat(21) }), 'Song 1: the sound is missing or not allowed.'],
  [songWith({ file: '../song-c_k.opus' }), 'Song 1: the file name must be song-c_k.opus.'],
  [
    songWith({ bytes: 1.5, sha256: 'A'.repeat(64), seconds: 0 }),
    'Song 1: the size is missing. Song 1: the SHA-256 check is missing. Song 1: the length is missing.',
  ],
  [indexWith({ videos: [SONG, SONG] }), 'A sound is listed twice.'],
  [indexWith({ videos: [SONG, SONG], version: '' }), 'The version is missing.'],
])('refuses a list (%#)', (text, errors) => {
  const parsed = parsePackIndex(text);
  // A list that is accepted gives false here, which matches no expected text, so the row fails.
  expect(!parsed.ok && parsed.errors.join(' ')).toBe(errors);
});

// By name `usb/a/b` would come before `usb/z`, so the first row shows that depth decides; the
// second shows that names break a tie. The last row has no file called exactly `songs.json`.
it.each([
  [['usb/a/b/songs.json', 'usb/z/songs.json'], 'usb/z'],
  [['usb/new/songs.json', 'usb/last/songs.json'], 'usb/last'],
  [['usb/songs.json', 'songs.json'], ''],
  [['usb/Songs.json', 'usb/old-songs.json'], undefined],
])('takes the topmost song list of %j', (paths, folder) => {
  expect(findIndexFolder(paths)).toBe(folder);
});
