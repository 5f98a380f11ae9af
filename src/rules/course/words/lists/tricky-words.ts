/*
 * Builds the list of tricky words with the letters that make them tricky and their place in the
 * teaching order, and groups the same words into families that share a hint. The three step tables
 * are flattened into units, then numbered in one run from 1 to 72, and the number decides the
 * colour band. Position is therefore data: moving or inserting a row renumbers all later words and
 * may change their bands. The families are written separately and tied to the list only by
 * spelling.
 */
import type { TrickyWord } from '../week-words.ts';

/** Tricky words that share one hint. */
export interface TrickyFamily {
  readonly words: readonly string[];
  readonly hint: string;
}

/**
 * The place is optional on a tricky word, as friend and school have none; NonNullable takes the
 * undefined away so that its fields can be named.
 */
type TeachingPlace = NonNullable<TrickyWord['jolly']>;
/** A word and the positions, from 0, of its tricky letters. */
type Row = readonly [word: string, ...tricky: number[]];

/**
 * The units are keyed by sound, and their order here is the teaching order. Object.entries keeps
 * it for keys like these, but would move a key that looks like a whole number to the front.
 */
const STEP_1: Readonly<Record<string, readonly Row[]>> = {
  sh: [['I', 0]],
  th: [['the', 2]],
  qu: [
    ['he', 1],
    ['she', 2],
  ],
  ou: [
    ['me', 1],
    ['we', 1],
  ],
  oi: [['be', 1]],
  ue: [['was', 1, 2]],
  er: [
    ['to', 1],
    ['do', 1],
  ],
  ar: [
    ['are', 2],
    ['all', 0],
  ],
};

// Units 1 to 13 of the second and third step.

const STEP_2: readonly (readonly Row[])[] = [
  [
    ['you', 1, 2],
    ['your', 1, 2, 3],
  ],
  [
    ['come', 1, 3],
    ['some', 1, 3],
  ],
  [
    ['said', 1, 2],
    ['here', 1, 2, 3],
    ['there', 2, 3, 4],
  ],
  [['they', 2, 3]],
  [
    ['go', 1],
    ['no', 1],
    ['so', 1],
  ],
  [
    ['my', 1],
    ['one', 0, 1, 2],
    ['by', 1],
  ],
  [
    ['only', 0, 3],
    ['old', 0],
  ],
  [
    ['like', 1, 3],
    ['have', 3],
  ],
  [
    ['live', 3],
    ['give', 3],
  ],
  [
    ['little', 4, 5],
    ['down', 1, 2],
  ],
  [
    ['what', 1, 2],
    ['when', 1],
  ],
  [
    ['why', 1, 2],
    ['where', 1, 2, 3, 4],
  ],
  [
    ['who', 0, 2],
    ['which', 1],
  ],
];

/**
 * Continues the numbering after the 12 words of step 1 and the 28 of step 2, so "any" is number
 * 41.
 */
const STEP_3: readonly (readonly Row[])[] = [
  [
    ['any', 0, 2],
    ['many', 1, 3],
  ],
  [
    ['more', 3],
    ['before', 1, 5],
  ],
  [
    ['other', 0],
    ['were', 1, 2, 3],
  ],
  [
    ['because', 1, 3, 4, 5, 6],
    ['want', 1],
  ],
  [
    ['saw', 1, 2],
    ['put', 1],
  ],
  [
    ['could', 1, 2, 3],
    ['should', 2, 3, 4],
    ['would', 1, 2, 3],
  ],
  [
    ['right', 1, 2, 3],
    ['two', 1, 2],
    ['four', 1, 2],
  ],
  [
    ['goes', 1, 2, 3],
    ['does', 1, 2, 3],
  ],
  [
    ['made', 1, 3],
    ['their', 2, 3, 4],
  ],
  [
    ['once', 0, 2, 3],
    ['upon', 0],
    ['always', 0, 3, 4, 5],
  ],
  [
    ['also', 0, 3],
    ['of', 1],
    ['eight', 0, 1, 2, 3],
  ],
  [
    ['love', 1, 3],
    ['cover', 1],
    ['after', 0],
  ],
  [
    ['every', 2, 4],
    ['mother', 1],
    ['father', 1],
  ],
];

/** The last word of each band, counted in teaching order. */
const BANDS: readonly (readonly [lastOrder: number, band: TeachingPlace['band']])[] = [
  [7, 'ORANGE'],
  [10, 'RED'],
  [20, 'YELLOW'],
  [40, 'GREEN'],
  [60, 'BLUE'],
  [72, 'PURPLE'],
];

/**
 * Brings the three tables to one shape. Steps 2 and 3 name their units by position, from "1" to
 * "13", so a unit name is unique only together with its step.
 */
const UNITS: readonly { step: TeachingPlace['step']; unit: string; rows: readonly Row[] }[] = [
  ...Object.entries(STEP_1).map(([unit, rows]) => ({ step: 1 as const, unit, rows })),
  ...STEP_2.map((rows, i) => ({ step: 2 as const, unit: String(i + 1), rows })),
  ...STEP_3.map((rows, i) => ({ step: 3 as const, unit: String(i + 1), rows })),
];

/**
 * Rows are flattened before they are numbered, so the index runs on across units and steps instead
 * of starting again in each.
 */
const NUMBERED: readonly TrickyWord[] = UNITS.flatMap(({ step, unit, rows }) =>
  rows.map(row => ({ step, unit, row })),
).map(({ step, unit, row: [word, ...tricky_indices] }, index) => {
  // Orders start at 1, and the bands count the same way: "be" is 7 and closes ORANGE, "was" is 8
  // and opens RED.
  const order = index + 1;
  return { word, tricky_indices, jolly: { order, step, unit, band: bandOf(word, order) } };
});

/** The tricky words in teaching order, and two that belong to no lesson. */
export const TRICKY_WORDS: readonly TrickyWord[] = [
  ...NUMBERED,
  { word: 'friend', tricky_indices: [2, 3] },
  { word: 'school', tricky_indices: [1, 2] },
];

/**
 * The exception must be tested first: "of" has order 65, which would otherwise make it PURPLE.
 */
function bandOf(word: string, order: number): TeachingPlace['band'] {
  // The course teaches of early, with the red words, though it comes late in the list.
  if (word === 'of') return 'RED';
  // Takes the first band whose last order is not yet passed, which works only while BANDS is
  // sorted upwards: 12 passes 7 and 10 and stops at 20, YELLOW. Words added beyond 72 also fall to
  // PURPLE.
  return BANDS.find(([lastOrder]) => order <= lastOrder)?.[1] ?? 'PURPLE';
}

const family = (words: string, hint: string): TrickyFamily => ({ words: words.split(' '), hint });

/**
 * Each of the 72 numbered words stands in exactly one family; friend and school stand in none. No
 * code here enforces this, so a word added to a step needs a family added by hand, spelled the
 * same way, including the capital of "I".
 */
export const TRICKY_FAMILIES: readonly TrickyFamily[] = [
  family('he she me we be', 'The e at the end says /ee/.'),
  family('I my by why like right', 'The /ie/ sound, written a new way.'),
  family('the', 'Only the e is tricky: say it softly.'),
  family('was what want', 'The a says /o/.'),
  family('to do who two', 'The o says /oo/.'),
  family('are more before', 'The e at the end makes no sound.'),
  family('all always also', 'The a says /or/.'),
  family('you your', 'Both start with y-o-u.'),
  family('come some love cover mother other does', 'The o says /u/.'),
  family('said any many', 'The a or ai says /e/.'),
  family('here there where were', 'They all end in e-r-e.'),
  family('they eight made', 'Find the /ai/ sound in each one.'),
  family('go no so old only goes', 'The o says its name, /oa/.'),
  family('one once', 'Both start with a /w/ sound.'),
  family('have live give', 'Words never end in v, so add e.'),
  family('little', 'The le at the end says /ul/.'),
  family('down', 'The ow says /ou/, as in cow.'),
  family('when which', 'The wh says /w/.'),
  family('could should would', 'The oul says /oo/; the l is quiet.'),
  family('put', 'The u says /oo/, as in book.'),
  family('because', 'The au says /o/; the s says /z/.'),
  family('saw', 'The aw says /or/.'),
  family('four', 'The our says /or/.'),
  family('their', 'Sounds like there; means it belongs to them.'),
  family('of', 'The f says /v/.'),
  family('upon', 'Two small words: up and on.'),
  family('every', 'The y at the end says /ee/.'),
  family('father after', 'The a can say /ar/.'),
];
