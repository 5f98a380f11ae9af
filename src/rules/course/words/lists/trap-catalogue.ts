/*
 * Lists the drills for sounds that learners mix up: word pairs, gliding vowels, consonant clusters
 * and stress patterns, with cues in English and Igbo. Three small helpers fill in the fields that
 * entries of a kind share, so the catalogue spells out only what differs. Pairs hold no words of
 * their own; they point to a contrast pack by its id. All entries are marked as needing review.
 */
import type { TrapCatalogue, TrapPair } from '../trap-drills.ts';

/** Held back until the club lead confirms that the children mix these sounds up. */
const HOLD = 'AWAIT_SUCCESS';

/**
 * The pack_id must equal the id built from the pack's words, such as fan-van. Cues and sounds
 * follow the order of those words and are as many, with null where a word has none; target counts
 * from 0 in the same order, so 1 in fan-van goes with THROAT and v. The review mark is set after
 * the spread, so an entry cannot switch it off.
 */
const pair = (pack_id: string, entry: Omit<TrapPair, 'pack_id' | 'needs_review'>): TrapPair => ({
  pack_id,
  ...entry,
  needs_review: true,
});

/**
 * The spelling doubles as the phoneme id, so this fits only sounds whose id is written like their
 * grapheme, such as ai or oa. All of them share one Igbo hint.
 */
const diphthong = (grapheme: string, from: string, to: string, words: string, en: string) => ({
  grapheme,
  from,
  to,
  phoneme_id: grapheme,
  words: words.split(' '),
  en,
  igbo: "Ụda abụọ n'otu ume.",
  needs_review: true as const,
});

/**
 * The brake is on for each cluster, whether the consonants meet at the start, as in spot, or at
 * the end, as in past.
 */
const cluster = (word: string, onset: string) => ({
  word,
  onset,
  brake: true,
  needs_review: true as const,
});

/** The built-in drills; a contrast pack without an entry here still makes a plain pair drill. */
export const TRAP_CATALOGUE: TrapCatalogue = {
  pairs: [
    pair('thin-tin', {
      target: 0,
      cues: ['TONGUE', null],
      sounds: ['th_unvoiced', 't'],
      igbo: "Tinye ire n'etiti eze, fụọ ikuku nwayọọ.",
    }),
    pair('this-dis', {
      target: 0,
      cues: ['TONGUE', null],
      sounds: ['th_voiced', 'd'],
      igbo: "Tinye ire n'etiti eze; aka n'akpịrị, ọ na-ama jijiji.",
    }),
    pair('fan-van', {
      target: 1,
      cues: [null, 'THROAT'],
      sounds: ['f', 'v'],
      igbo: "Aka n'akpịrị: v na-ama jijiji, f anaghị.",
      hold: HOLD,
    }),
    pair('seat-sit', {
      target: 0,
      cues: [null, null],
      sounds: ['ee', 'i'],
      igbo: 'ee dị ogologo; i dị mkpụmkpụ.',
    }),
    pair('pin-pen-pan', {
      target: 0,
      cues: [null, null, null],
      sounds: ['i', 'e', 'a'],
      igbo: 'Meghee ọnụ ntakịrị ntakịrị: i, e, a.',
    }),
    pair('gate-get', {
      target: 0,
      cues: [null, null],
      sounds: ['ai', 'e'],
      igbo: 'ai: bido na e, gwụ na i.',
    }),
    pair('correct-collect', {
      target: 0,
      cues: [null, null],
      sounds: ['r', 'l'],
      igbo: 'r: ire anaghị emetụ elu ọnụ. l: ire na-emetụ ya.',
      hold: HOLD,
    }),
    pair('ten-tent', {
      target: 1,
      cues: [null, null],
      sounds: [null, 't'],
      igbo: 'Kwuo ụda ikpeazụ: ten-t!',
    }),
    pair('sport-support', {
      target: 0,
      cues: [null, null],
      sounds: [null, null],
      igbo: "Enweghị ụda n'etiti s na p.",
    }),
    pair('bad-dad', {
      target: 0,
      cues: [null, null],
      sounds: ['b', 'd'],
      igbo: 'b: egbugbere ọnụ. d: ire.',
    }),
    pair('big-dig', {
      target: 0,
      cues: [null, null],
      sounds: ['b', 'd'],
      igbo: "b: egbugbere ọnụ. d: ire n'azụ eze.",
    }),
  ],
  diphthongs: [
    diphthong('ai', 'e', 'i', 'rain tail paid', 'The sound moves up: start at e, finish at i.'),
    diphthong(
      'oa',
      'o',
      'u',
      'boat goat road',
      'The sound moves: start at o, finish at u, lips round.',
    ),
    diphthong('ie', 'a', 'i', 'tie pie lie', 'The sound moves: open wide at a, finish at i.'),
    diphthong(
      'ou',
      'a',
      'u',
      'out loud shout',
      'The sound moves: open wide at a, close round at u.',
    ),
    diphthong('oi', 'o', 'i', 'oil coin boil', 'The sound moves: start at o, slide up to i.'),
  ],
  clusters: [
    cluster('spot', 'sp'),
    cluster('past', ''),
    cluster('stop', 'st'),
    cluster('lost', ''),
    cluster('frog', 'fr'),
    cluster('sport', 'sp'),
    cluster('sleep', 'sl'),
    cluster('swim', 'sw'),
    cluster('snap', 'sn'),
  ],
  cluster_hints: {
    no_vowel: {
      en: 'Glue them: no sound in between.',
      igbo: "Enweghị ụda n'etiti ha.",
    },
    brake: {
      en: 'Stop clean: say the last sound, add nothing.',
      igbo: 'Kwuo ụda ikpeazụ, atụkwasịla ihe.',
    },
    needs_review: true,
  },
  stress: ['*rab·bit', '*sun·set', '*pic·nic', 'ba·*na·na', '*thank you', 'a *thick *cloth'].map(
    spec => ({ spec, needs_review: true }),
  ),
};
