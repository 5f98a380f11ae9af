/*
 * Guards the sound table: the teaching order, the shared spellings, the action cues, the notes on
 * Igbo and the clip paths. The expected ids are written out by hand, so moving or renaming a sound
 * fails here before it upsets the word banks.
 */
import { expect, test } from 'vitest';
import { shortPhonemeAudioPath } from './phoneme-audio.ts';
import { JOLLY_GROUPS, PHONEMES } from './phonemes.ts';

test('the course teaches 42 sounds in seven groups of six, in this order', () => {
  expect(JOLLY_GROUPS.map(group => group.join(' '))).toEqual([
    's a t i p n',
    'c_k e h r m d',
    'g o u l f b',
    'ai j oa ie ee or',
    'z w ng v oo_long oo_short',
    'y x ch sh th_voiced th_unvoiced',
    'qu ou oi ue er ar',
  ]);
  expect(PHONEMES.map(sound => sound.id)).toEqual(JOLLY_GROUPS.flat());
});

test('only oo and th are spellings of two sounds', () => {
  const spellings = PHONEMES.flatMap(sound => sound.spellings);
  // Keeps the repeat and not the first use, so a spelling shared by two sounds appears once.
  const shared = spellings.filter((spelling, i) => spellings.indexOf(spelling) !== i);
  expect(shared).toEqual(['oo', 'th']);
});

test('every sound has an action of its own that fits in one sentence', () => {
  const cues = PHONEMES.map(sound => sound.action_cue);
  expect(new Set(cues).size).toBe(42);
  // A cue starts with a capital, has one closing mark and none inside, and is at most 90
  // characters long.
  expect(cues.filter(cue => !/^[A-Z][^.!?]+[.!?]$/.test(cue) || cue.length > 90)).toEqual([]);
});

test('21 sounds have a note on Igbo, and r and v wait for the club lead', () => {
  // Sounds without a note drop out, and the rest keep table order, which the lists below rely on.
  const notes = PHONEMES.flatMap(({ id, igbo_transfer_note: note }) =>
    note ? { id, ...note } : [],
  );
  const idsOf = (type: string) => notes.flatMap(note => (note.type === type ? note.id : []));
  expect(idsOf('PHONOLOGY_CONFLICT').join(' ')).toBe('a i e r ai ee v th_voiced th_unvoiced');
  expect(idsOf('ORTHOGRAPHY_BLIND_SPOT').join(' ')).toBe('c_k g x');
  expect(idsOf('LOCAL_ACCENT').join(' ')).toBe('u oa or er ar');
  expect(idsOf('POSITIVE_BRIDGE').join(' ')).toBe('ng ch sh qu');
  expect(notes.flatMap(note => (note.await_ruvena ? note.id : []))).toEqual(['r', 'v']);
});

test('every sound has a long clip and a short one beside it', () => {
  const clips = PHONEMES.map(sound => shortPhonemeAudioPath(sound.audio_asset_path));
  // Index 6 is the first sound of the second group, as the first group fills 0 to 5.
  expect(clips[6]).toBe('audio/phonemes/short/c_k.opus');
  expect(new Set(clips).size).toBe(42);
  expect(shortPhonemeAudioPath('audio/words/cat.opus')).toBe('audio/words/cat.opus');
});
