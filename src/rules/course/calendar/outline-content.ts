/*
 * Holds what the four tracks teach, lesson by lesson, as constant data that COURSE_OUTLINE gathers
 * under the name of each track. An entry has no lesson id, so its place in the list is what ties
 * it to a lesson: adding, moving or removing one shifts those after it. The totals in the focus
 * texts, such as 18 sounds or 72 tricky words, are typed by hand and have to be kept in step with
 * the lists.
 */
import type { Track } from '../../model/tracks.ts';

/** What one lesson of one track teaches for the first time; an absent list is empty. */
export interface OutlineEntry {
  /** The lesson's aim, for the adults. */
  readonly focus: string;
  /**
   * Ids of sounds, not spellings: 'c_k' is one sound that is written in two ways, while 'oo_long'
   * and 'oo_short' are two sounds that are written alike.
   */
  readonly sounds?: readonly string[];
  /**
   * The dash shows where the letters stand: 'st-' opens a word and '-nd' closes it. In 'a_e' the
   * gap is for the letter between.
   */
  readonly patterns?: readonly string[];
  /**
   * Only the words that are new in this lesson: the ninth lesson of B2 reviews 13 words but lists
   * just 'of', the thirteenth.
   */
  readonly tricky?: readonly string[];
}

/**
 * B1 meets these seven in one lesson, its seventh. B2 types the same seven again, split over its
 * sixth and seventh lessons, so a change here does not reach B2.
 */
const FIRST_TRICKY = ['I', 'the', 'he', 'she', 'me', 'we', 'be'];

/**
 * The first six lessons bring 3 + 3 + 2 + 4 + 3 + 3 = 18 sounds, the total that the sixth focus
 * names. Lessons 9 and 10 go on with five sounds of the next group.
 */
const B1: readonly OutlineEntry[] = [
  { focus: 'Say s, a and t as pure sounds, with nothing added', sounds: ['s', 'a', 't'] },
  { focus: 'Blend the first three-sound words with i, p and n', sounds: ['i', 'p', 'n'] },
  { focus: 'Two more sounds: c or k, and e', sounds: ['c_k', 'e'] },
  { focus: 'Read the first phrases of three words', sounds: ['h', 'r', 'm', 'd'] },
  { focus: 'Three more sounds: g, o and u', sounds: ['g', 'o', 'u'] },
  { focus: 'l, f and b: now all 18 sounds of groups 1 to 3', sounds: ['l', 'f', 'b'] },
  { focus: 'Review groups 1 to 3 and meet the first 7 tricky words', tricky: FIRST_TRICKY },
  { focus: 'Real and made-up words: blend every sound, do not guess' },
  { focus: 'Sounds with two letters: ai and oa, and the sound j', sounds: ['ai', 'j', 'oa'] },
  { focus: 'Read short sentences alone; review the 7 tricky words', sounds: ['ee', 'or'] },
  { focus: 'Dictation with the sounds so far and the 7 tricky words' },
  { focus: 'Show and share: read to the families' },
];

/**
 * Starts with ai, j and oa, which B1 also reaches in its ninth lesson. Eight lessons of three
 * sounds make 24, and with the 18 of B1's first six lessons that is the 42 of the eighth focus.
 * The tricky words add up to 2 + 5 + 5 + 1 = 13.
 */
const B2: readonly OutlineEntry[] = [
  { focus: 'Sounds with two letters: ai and oa, and the sound j', sounds: ['ai', 'j', 'oa'] },
  { focus: 'The rest of group 4: ie, ee and or', sounds: ['ie', 'ee', 'or'] },
  { focus: 'Into group 5: z, w and ng', sounds: ['z', 'w', 'ng'] },
  { focus: 'v, and the long and short sound of oo', sounds: ['v', 'oo_long', 'oo_short'] },
  { focus: 'Into group 6: y, x and ch', sounds: ['y', 'x', 'ch'] },
  {
    focus: 'sh and the two sounds of th; show th, do not correct it',
    sounds: ['sh', 'th_voiced', 'th_unvoiced'],
    tricky: ['I', 'the'],
  },
  {
    focus: 'Into group 7: qu, ou and oi',
    sounds: ['qu', 'ou', 'oi'],
    tricky: ['he', 'she', 'me', 'we', 'be'],
  },
  {
    focus: 'The last sounds, now all 42; words of two beats',
    sounds: ['ue', 'er', 'ar'],
    patterns: ['two_syllable'],
    tricky: ['was', 'to', 'do', 'are', 'all'],
  },
  { focus: 'Review the 13 tricky words; read a short passage smoothly', tricky: ['of'] },
  { focus: 'Review pairs of like sounds; "find it" and "think" questions' },
  { focus: 'Read a story without sound buttons and mend your own errors' },
  { focus: 'Show and share: read to the families' },
];

/**
 * Teaches spelling patterns and no new sounds. Its tricky words, 5 + 5 + 10 + 8 = 28, follow the
 * 13 of B2 and bring the total to 41.
 */
const INT: readonly OutlineEntry[] = [
  {
    focus: 'Words that start with st and sp; review the 13 tricky words',
    patterns: ['st-', 'sp-'],
  },
  { focus: 'Read with a partner for one minute', patterns: ['tr-', 'gr-', 'br-'] },
  {
    focus: 'Magic e: a_e and i_e',
    patterns: ['a_e', 'i_e'],
    tricky: ['you', 'your', 'come', 'some', 'said'],
  },
  {
    focus: 'Magic e: o_e, u_e and e_e',
    patterns: ['o_e', 'u_e', 'e_e'],
    tricky: ['here', 'there', 'they', 'go', 'no'],
  },
  {
    focus: 'Other spellings: ay, oy and ea',
    patterns: ['ay', 'oy', 'ea'],
    tricky: ['so', 'my', 'one', 'by', 'only', 'old', 'like', 'have', 'live', 'give'],
  },
  { focus: 'First one-minute reading check', patterns: ['-nd', '-st', 'cl-'] },
  {
    focus: 'Other spellings: igh and ow',
    patterns: ['igh', 'ow'],
    tricky: ['little', 'down', 'what', 'when', 'why', 'where', 'who', 'which'],
  },
  {
    focus: 'Other spellings: ir, ur, ew, aw, au and al',
    patterns: ['ir', 'ur', 'ew', 'aw', 'au', 'al'],
  },
  {
    focus: 'y at the end of a word; an open beat says the name of its vowel',
    patterns: ['-y', 'y_ie', 'long_vowel'],
  },
  { focus: 'Draw a mind map and link sentences' },
  { focus: 'Bingo with tricky words; last one-minute reading check' },
  { focus: 'Show and share: read to the families' },
];

/**
 * Eight lessons with three tricky words and one with seven make 31. Added to the 41 of the tracks
 * before, they give the 72 that the eleventh focus names.
 */
const ADV: readonly OutlineEntry[] = [
  { focus: 'Check-in reading, all 72 tricky words and the four-part bookmark' },
  { focus: 'Grammar: nouns; capital letters' },
  { focus: 'Grammar: pronouns; the end of a sentence', tricky: ['any', 'many', 'more'] },
  { focus: 'Grammar: verbs; plan a story of your own', tricky: ['before', 'other', 'were'] },
  { focus: 'Grammar: adjectives; longer sentences', tricky: ['because', 'want', 'saw'] },
  { focus: 'Become a reading buddy: pause, prompt, praise', tricky: ['put', 'could', 'should'] },
  { focus: 'Grammar: adverbs', patterns: ['-ly'], tricky: ['would', 'right', 'two'] },
  { focus: 'Grammar: joining words; write a book of your own', tricky: ['four', 'goes', 'does'] },
  {
    focus: 'Close the book and tell what it said',
    patterns: ['soft_c', 'soft_g', 'ph', 'schwa'],
    tricky: ['made', 'their', 'once'],
  },
  {
    focus: 'Word endings; clap the beats of long words',
    patterns: ['-ed', '-ing', '-er', '-est', 'multi_syllable'],
    tricky: ['upon', 'always', 'also'],
  },
  {
    focus: 'The last tricky words: now all 72',
    patterns: ['air', 'ear', 'are'],
    tricky: ['eight', 'love', 'cover', 'after', 'every', 'mother', 'father'],
  },
  { focus: 'Show the families how to pause, prompt and praise' },
];

/** Twelve lessons for each track. */
export const COURSE_OUTLINE: Readonly<Record<Track, readonly OutlineEntry[]>> = {
  B1,
  B2,
  INT,
  ADV,
};
