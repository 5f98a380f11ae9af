/** General MIDI programs, counted from 0. Drums have a channel of their own instead. */
export const INSTRUMENTS = {
  marimba: 12,
  kalimba: 108,
  flute: 73,
  guitar: 24,
  bass: 32,
  vibraphone: 11,
  glockenspiel: 9,
  pad: 89,
  drums: 0,
} as const;

export type Instrument = keyof typeof INSTRUMENTS;

/** Times are beats; pitch and force are MIDI's numbers. */
export interface Note {
  readonly instrument: Instrument;
  readonly at: number;
  readonly beats: number;
  readonly pitch: number;
  readonly force: number;
}

export interface Score {
  /** The tempo follows from this and the track's length. A piece that ends counts its ringing out. */
  readonly beats: number;
  readonly notes: readonly Note[];
}

export const BAR = 4;

const SEMITONES = 'C.D.EF.G.A.B';

export function pitchOf(name: string): number {
  const [, letter, octave] = /^([A-G])(\d)$/.exec(name) ?? [];
  if (!letter) throw new Error(`"${name}" is not a note.`);
  return 12 * (Number(octave) + 1) + SEMITONES.indexOf(letter);
}

/** One sign for each half beat: a note such as `C5`, `-` to hold it, `.` for a rest. `|` is for the eye. */
export function tune(instrument: Instrument, force: number, written: string, from = 0): Note[] {
  const signs = written.split(/[\s|]+/).filter(Boolean);
  return signs.flatMap((sign, i) => {
    if (sign === '-' || sign === '.') return [];
    let halves = 1;
    while (signs[i + halves] === '-') halves++;
    const stressed = force + (i % 4 === 0 ? 6 : 0);
    return {
      instrument,
      at: from + i / 2,
      beats: halves / 2,
      pitch: pitchOf(sign),
      force: stressed,
    };
  });
}

export function transposed(notes: readonly Note[], semitones: number): Note[] {
  return notes.map(note => ({ ...note, pitch: note.pitch + semitones }));
}

/** One after another. */
export function joined(parts: readonly Score[]): Score {
  return parts.reduce((whole, part) => ({
    beats: whole.beats + part.beats,
    notes: [...whole.notes, ...part.notes.map(note => ({ ...note, at: note.at + whole.beats }))],
  }));
}
