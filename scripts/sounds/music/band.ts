import { BAR, type Instrument, type Note, pitchOf } from './score.ts';

/** The bass note first. All pieces are in C, so that one can follow another. */
const CHORDS: Readonly<Record<string, string>> = {
  C: 'C3 G3 C4 E4',
  Dm: 'D3 A3 D4 F4',
  Em: 'E3 G3 B3 E4',
  F: 'F2 A3 C4 F4',
  G: 'G2 G3 B3 D4',
  Am: 'A2 A3 C4 E4',
};

const DRUMS = { lowConga: 64, openConga: 63, mutedConga: 62, bell: 67, shaker: 70, clap: 39 };

type Drum = keyof typeof DRUMS;

/**
 * Plays a figure over each chord, a bar each. A sign of the figure is half a beat: a digit picks a
 * note of the chord (0 is the bass), `x` strikes the upper three, `-` holds and `.` rests.
 */
export function accompany(
  instrument: Instrument,
  force: number,
  figure: string,
  chords: string,
): Note[] {
  return chords.split(' ').flatMap((chord, bar) => {
    const pitches = CHORDS[chord]!.split(' ').map(pitchOf);
    return [...figure.matchAll(/([\dx])-*/g)].flatMap(({ 0: held, 1: sign, index }) =>
      (sign === 'x' ? pitches.slice(1) : [pitches[Number(sign)]!]).map(pitch => ({
        instrument,
        at: bar * BAR + index / 2,
        beats: held.length / 2,
        pitch,
        force,
      })),
    );
  });
}

/** A sign is a quarter of a beat: `X` a strong stroke, `x` a light one. */
export function drum(name: Drum, force: number, pattern: string, bars = 1): Note[] {
  return [...pattern.repeat(bars).matchAll(/x/gi)].map(({ 0: stroke, index }) => ({
    instrument: 'drums',
    at: index / 4,
    beats: 0.25,
    pitch: DRUMS[name],
    force: stroke === 'X' ? force : Math.round(0.7 * force),
  }));
}

/** Hand drums, shaker and the bell figure of highlife. */
export function groove(force: number, bars: number): Note[] {
  return [
    ...drum('lowConga', force, 'X.......X.....x.', bars),
    ...drum('mutedConga', force, '..x.X.....x.....', bars),
    ...drum('openConga', force, '......Xx....X...', bars),
    ...drum('shaker', force - 10, 'x.X.x.X.x.X.x.X.', bars),
    ...drum('bell', force - 30, 'X..X..X...X.X...', bars),
  ];
}
