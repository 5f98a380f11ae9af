/*
 * Builds one score for each track id out of chord names, figures and written melodies. A strain
 * goes through `danced` or `restful`, which set its melody over accompaniment made from the same
 * chords, and `bars` takes the length from those chords. `joined` then moves each part behind the
 * beats of the parts before it, so a wrong length would shift all that follows. The short sounds
 * skip the chords and state their length themselves.
 */
import type { TrackId } from '../../../src/rules/media/music/music-tracks.ts';
import { accompany, drum, groove } from './band.ts';
import { BAR, type Instrument, joined, type Note, type Score, transposed, tune } from './score.ts';

/**
 * Each chord lasts a bar of four beats, so the melody needs eight signs for each chord, or tune
 * and accompaniment drift apart. Chord names must be keys of `CHORDS`.
 */
interface Strain {
  readonly chords: string;
  readonly melody: string;
}

/**
 * The last E5 of the first bar is sign 7, counted from 0, so it starts at beat 3.5, half a beat
 * ahead of the F chord.
 */
const WELCOME_VERSE: Strain = {
  chords: 'C F C G C F G C',
  melody: `E5 - G5 - G5 - . E5 | F5 - A5 - A5 - . . | G5 G5 E5 G5 - E5 C5 - | D5 - - - . . G4 - |
           E5 - G5 - G5 - . E5 | F5 - A5 - C6 - A5 - | G5 G5 F5 D5 - B4 D5 - | C5 - - - . . . .`,
};

const WELCOME_CHORUS: Strain = {
  chords: 'F C G C F C G C',
  melody: `C6 - A5 C6 - - . . | C6 - G5 E5 - - . . | D5 D5 G5 - B5 - A5 - | G5 - E5 G5 - - . . |
           C6 - A5 C6 - - . . | C6 - G5 E5 - - G5 - | B5 - G5 - F5 - D5 - | C5 - - - . . . .`,
};

const FAREWELL: Strain = {
  chords: 'C Am F G C F G C',
  melody: `G5 - E5 G5 - - . . | A5 - E5 C5 - - . . | F5 - F5 G5 A5 - F5 - | D5 - - - . . . . |
           G5 - E5 G5 - - . . | A5 - C6 A5 - - F5 - | G5 - - F5 D5 - B4 - | C5 - - - - - . .`,
};

const STILL_WATER: Strain = {
  chords: 'C Am F G C Am G C',
  melody: `E5 - - - G5 - - - | E5 - - D5 C5 - - - | A4 - C5 - F5 - E5 - | D5 - - - - - . . |
           E5 - - - G5 - - - | A5 - - G5 E5 - - - | D5 - - E5 D5 - B4 - | C5 - - - - - . .`,
};

const EVENING: Strain = {
  chords: 'F C Dm Am F Em Dm G',
  melody: `A5 - - - F5 - A5 - | G5 - - - E5 - - - | F5 - - E5 D5 - F5 - | E5 - - - - - . . |
           C5 - F5 - A5 - - - | G5 - - - E5 - B4 - | D5 - - - F5 - E5 - | D5 - - - - - . .`,
};

/**
 * The length counts chords, not notes: `C F G C` gives 16 beats, even if a note rings on or the
 * melody stops early.
 */
function bars(chords: string, notes: readonly Note[][]): Score {
  return { beats: chords.split(' ').length * BAR, notes: notes.flat() };
}

/**
 * Every figure fills eight half beats, one bar. The bass plays its note at beats 0, 1.5 and 3, and
 * the guitar answers at 0.5, 1.5 and 3. `force` is the level of the drums, with the bass 18 above
 * it and the guitar 8 below.
 */
function dance(chords: string, force: number, ...over: Note[][]): Score {
  return bars(chords, [
    accompany('bass', force + 18, '0--0-.0.', chords),
    accompany('guitar', force - 8, '.x.x..x-', chords),
    groove(force, chords.split(' ').length),
    ...over,
  ]);
}

/**
 * All leads play the same melody in unison. The flute stays at `force` and any other lead gets 28
 * more: at 72 a marimba plays at 100, and `tune` adds 6 on every second beat.
 */
function danced({ chords, melody }: Strain, force: number, ...leads: Instrument[]): Score {
  const played = leads.map(lead => tune(lead, lead === 'flute' ? force : force + 28, melody));
  return dance(chords, force, ...played);
}

/**
 * The pattern is 16 quarter beats, one bar, with claps at beats 1 and 3 counted from 0. The score
 * must last whole bars, because the quotient is the number of repeats: 32 beats give 8.
 */
function withClaps({ beats, notes }: Score): Score {
  return { beats, notes: [...notes, ...drum('clap', 58, '....X.......X...', beats / BAR)] };
}

/**
 * No drums here: the pad holds each chord for its whole bar, and the kalimba ripples an octave
 * above its written notes. With `null` as the lead only the accompaniment sounds, for just as
 * long.
 */
function restful({ chords, melody }: Strain, lead: Instrument | null): Score {
  return bars(chords, [
    accompany('pad', 42, 'x-------', chords),
    accompany('guitar', 56, '0---2---', chords),
    transposed(accompany('kalimba', 46, '.123.321', chords), 12),
    lead ? tune(lead, lead === 'flute' ? 54 : 68, melody) : [],
  ]);
}

/**
 * The low drum's second stroke, at sign 6 of quarter beats, falls on beat 1.5 together with the
 * marimba's C6. The notes end by beat 3, and the rest of the bar lets them ring.
 */
const LAST_CHORD = bars('C', [
  accompany('bass', 88, '0---', 'C'),
  accompany('guitar', 72, 'x----', 'C'),
  tune('marimba', 92, 'C5 E5 G5 C6 - -'),
  drum('lowConga', 80, 'X.....X'),
]);

/**
 * An introduction or link without a melody: the kalimba breaks up the chords an octave higher over
 * the full dance accompaniment.
 */
const pickUp = (chords: string, force: number) =>
  dance(chords, force, transposed(accompany('kalimba', force + 8, '123-323-', chords), 12));

/**
 * `beats` must reach past the last note to leave time for ringing out: `sfx-right` has 2 beats of
 * notes in 4.5.
 */
const short = (beats: number, ...notes: Note[][]): Score => ({ beats, notes: notes.flat() });

/**
 * `thinking` also has a tune of four bars and a shaker count of 4, which must change along with
 * the number of chords here.
 */
const PUZZLE = 'C Am Dm G';

export const PIECES: Readonly<Record<TrackId, Score>> = {
  theme: joined([
    pickUp('C F G C', 70),
    danced(WELCOME_VERSE, 70, 'marimba'),
    withClaps(danced(WELCOME_CHORUS, 72, 'marimba', 'flute')),
    danced(WELCOME_VERSE, 70, 'kalimba'),
    withClaps(danced(WELCOME_CHORUS, 74, 'marimba', 'flute')),
    pickUp('F G', 72),
    LAST_CHORD,
  ]),
  goodbye: joined([
    pickUp('C G', 60),
    danced(FAREWELL, 60, 'kalimba'),
    danced(FAREWELL, 62, 'marimba', 'flute'),
    LAST_CHORD,
  ]),
  calm: joined([
    restful(STILL_WATER, 'vibraphone'),
    restful(EVENING, 'vibraphone'),
    restful(STILL_WATER, null),
    restful(STILL_WATER, 'flute'),
    restful(EVENING, 'flute'),
    restful(EVENING, null),
  ]),
  thinking: bars(PUZZLE, [
    accompany('bass', 70, '0-..0-..', PUZZLE),
    accompany('marimba', 62, '.1.3.2.3', PUZZLE),
    tune(
      'kalimba',
      70,
      'E5 - G5 - . . . . | E5 - A5 - . . . . | F5 - A5 - F5 - D5 - | G5 - - - . . . .',
    ),
    drum('shaker', 46, 'X...x...X...x...', 4),
  ]),
  transition: joined([
    dance('G', 70, tune('marimba', 98, 'G4 B4 D5 G5 - F5 D5 B4')),
    { ...LAST_CHORD, beats: 4.5 },
  ]),
  'story-intro': short(
    9,
    tune('kalimba', 84, 'C5 E5 G5 A5 - G5 E5 G5 C6 - - - - -'),
    accompany('pad', 56, 'x-----', 'Am C'),
    tune('glockenspiel', 50, 'C6 E6 G6 - -', 4.5),
  ),
  'sfx-right': short(4.5, tune('marimba', 100, 'G5 C6 - -'), tune('glockenspiel', 60, '. C6 - -')),
  // Level and low: it must not sound like a telling-off.
  'sfx-soft': short(3.5, tune('kalimba', 70, 'E4 D4 E4 - -')),
  'sfx-cheer': short(
    7,
    tune('marimba', 100, 'C5 E5 G5 C6 E6 G6 - -'),
    tune('glockenspiel', 66, '. . . C6 E6 G6 - -'),
    drum('clap', 70, '......X.X.X'),
  ),
  'sfx-badge': short(
    10,
    tune('marimba', 100, 'G4 C5 E5 G5 - E5 G5 - C6 - - - - -'),
    tune('glockenspiel', 64, 'C6 E6 G6 C7 - - -', 4),
    accompany('guitar', 76, 'x--x--', 'C C'),
    drum('openConga', 84, 'X.....X.....xxxxX'),
  ),
  'sfx-call': short(
    5,
    drum('bell', 100, 'X..X..X'),
    tune('marimba', 104, 'G5 - E5 G5 - -'),
    drum('lowConga', 90, 'X.....X'),
  ),
  'sfx-hush': short(9, tune('vibraphone', 72, 'E5 - - C5 - - G4 - - - - - - - - -')),
};
