/*
 * Turns the written pieces into finished music files. Each piece becomes a MIDI file, fluidsynth
 * plays it to raw samples, and these are mixed to mono, cut to the track's length, set to the
 * level for its kind and encoded. The level comes after the cut, because folding a loop's tail
 * into its start changes the loudness.
 */
import { existsSync } from 'node:fs';
import { readFile, writeFile } from 'node:fs/promises';
import {
  MUSIC_TRACKS,
  type MusicTrack,
  musicTrackPath,
} from '../../src/rules/media/music/music-tracks.ts';
import { atLevel, faded } from './level.ts';
import { midiFile } from './music/midi-file.ts';
import { PIECES } from './music/pieces.ts';
import { encodeAll, MUSIC, type Sound } from './opus.ts';
import { inScratchFolder, mapJobs, run } from './programs.ts';
import type { Made } from './shipping.ts';

export const FOLDER = 'audio/music/';

const SOUND_FONT = '/usr/share/sounds/sf2/FluidR3_GM.sf2';
const RATE = 48_000;
const RING_SEC = 4;

/** In dBFS. Children read and think over the loops. */
const LEVELS = { SONG: -20, LOOP: -25, SFX: -22 } as const;

export async function make(): Promise<Made> {
  // Without it fluidsynth would play with whatever font it finds.
  if (!existsSync(SOUND_FONT)) {
    throw new Error(`${SOUND_FONT} is missing: see scripts/sounds/README.md.`);
  }
  const tracks = await mapJobs(MUSIC_TRACKS, async track => {
    const sound = cutToLength(await played(track), track);
    return [musicTrackPath(track.id), atLevel(sound, LEVELS[track.kind])] as const;
  });
  return { files: await encodeAll(tracks, MUSIC) };
}

function played({ id, seconds }: MusicTrack): Promise<Float32Array> {
  const { beats, notes } = PIECES[id];
  const secondsABeat = seconds / beats;
  return inScratchFolder(async folder => {
    const [midi, raw] = [`${folder}/piece.mid`, `${folder}/piece.raw`];
    // The length is in beats, so the extra seconds are converted: at 0.5 seconds a beat, 4 seconds
    // add 8 beats.
    await writeFile(midi, midiFile(notes, secondsABeat, beats + RING_SEC / secondsABeat));
    const options = `-n -i -q -C 0 -r ${RATE} -T raw -O float -E little`.split(' ');
    await run('fluidsynth', [...options, '-F', raw, SOUND_FONT, midi]);
    const stereo = await readFile(raw);
    // Each stereo frame is two 4-byte floats, left then right. The sum can go beyond 1, as the
    // level is set later.
    return new Float32Array(stereo.length / 8).map(
      (_, i) => stereo.readFloatLE(8 * i) + stereo.readFloatLE(8 * i + 4),
    );
  });
}

/** What still rings at the end of a loop sounds on at its start, so the seam can't be heard. */
function cutToLength(whole: Float32Array, { kind, seconds }: MusicTrack): Sound {
  const length = Math.round(seconds * RATE);
  const samples = whole.slice(0, length);
  // The last argument is a quarter of the length but at most 1 second: 0.5 for a track of 2
  // seconds.
  if (kind !== 'LOOP') return faded({ samples, rate: RATE }, 0.001, Math.min(1, seconds / 4));
  // In a 10 second loop, sample 0 gets sample 480000 added. Past the end of the tail there is
  // nothing to add, hence the 0.
  return { samples: samples.map((sample, i) => sample + (whole[length + i] ?? 0)), rate: RATE };
}
