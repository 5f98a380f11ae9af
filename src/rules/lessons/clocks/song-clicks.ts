/*
 * Renders a song's beats as short decaying sine clicks. The clicks are listed in beat order,
 * count-in first, so a click's index gives its start time. Their samples go into a silent track as
 * long as the song, which is then encoded as WAV.
 */
import type { Bytes } from '../../../base/bytes.ts';
import { encodeWav } from '../../../base/wav.ts';
import { beatsToMs, COUNT_IN_BEATS, type SongBeats, songLengthMs } from './song-clock.ts';

interface Click {
  readonly hertz: number;
  readonly amplitude: number;
}

const COUNT_IN: Click = { hertz: 1320, amplitude: 0.5 };
const FIRST_BEAT: Click = { hertz: 880, amplitude: 0.9 };
const OTHER_BEAT: Click = { hertz: 660, amplitude: 0.55 };

const CLICK_SEC = 0.06;
/**
 * By `CLICK_SEC`, four times this, a click has faded to about 2 % of its strength, which keeps the
 * cut-off faint.
 */
const DECAY_SEC = 0.015;
const VOLUME = 0.6;

/** The beat that a class sings to, as a WAV file as long as the song. */
export function songClickWav(song: SongBeats, rate = 11_025): Bytes {
  const samplesIn = (ms: number) => Math.round((ms / 1000) * rate);
  const track = new Float64Array(samplesIn(songLengthMs(song)));
  for (const [beat, { hertz, amplitude }] of clicksOf(song).entries()) {
    const start = samplesIn(beatsToMs(song, beat));
    // A click may not run past the end of the track, so the last one is cut short when a beat
    // lasts less than `CLICK_SEC`.
    const length = Math.min(Math.round(CLICK_SEC * rate), track.length - start);
    for (let sample = 0; sample < length; sample++) {
      const t = sample / rate;
      const wave = amplitude * Math.exp(-t / DECAY_SEC) * Math.sin(2 * Math.PI * hertz * t);
      track[start + sample] = wave * VOLUME;
    }
  }
  return encodeWav(track, rate);
}

function clicksOf({ lines }: SongBeats): Click[] {
  return [
    ...Array.from({ length: COUNT_IN_BEATS }, () => COUNT_IN),
    ...lines.flatMap(({ beats }) =>
      Array.from({ length: beats }, (_, beat) => (beat === 0 ? FIRST_BEAT : OTHER_BEAT)),
    ),
  ];
}
