/*
 * Holds sets of words that differ in a sound learners confuse, each with the sounds involved and a
 * hint on how to say them. The pack helper expands a compact entry into a full ContrastPack,
 * deriving the id from the words.
 */
import type { ContrastPack } from '../week-words.ts';

/**
 * The words joined by hyphens make the id: "pin pen pan" becomes pin-pen-pan. The trap catalogue
 * refers to packs by these ids, so changing a word or the order here cuts that link. Words and
 * sounds are split at single spaces, so a double space would add an empty item.
 */
const pack = (
  words: string,
  {
    tags = [],
    sounds,
    note,
    source,
  }: {
    /**
     * May be left out, as for "correct collect"; the pack then has an empty list.
     */
    tags?: ContrastPack['tags'];
    /**
     * Phoneme ids parted by spaces. They need not match the words one to one: "ten tent" names t
     * and n, the two sounds at the end of tent.
     */
    sounds: string;
    note: string;
    source: ContrastPack['source'];
  },
): ContrastPack => ({
  id: words.replaceAll(' ', '-'),
  words: words.split(' '),
  tags,
  phoneme_ids: sounds.split(' '),
  note,
  source,
});

/** Words that differ only in a sound that Igbo speakers tend to mix up. */
export const CONTRAST_PACKS: readonly ContrastPack[] = [
  pack('thin tin', {
    tags: ['A-th'],
    sounds: 'th_unvoiced t',
    note: 'Tongue between the teeth for th; tongue behind the teeth for t.',
    source: 'PRD',
  }),
  pack('this dis', {
    tags: ['A-th'],
    sounds: 'th_voiced d',
    note: 'th buzzes with the tongue out; d taps behind the teeth.',
    source: 'PRD',
  }),
  pack('fan van', {
    tags: ['A-vf'],
    sounds: 'f v',
    note: 'Same lips and teeth; v buzzes, f does not.',
    source: 'PRD',
  }),
  pack('seat sit', {
    tags: ['A-vw'],
    sounds: 'ee i',
    note: 'Long ee, short i.',
    source: 'PRD',
  }),
  pack('pin pen pan', {
    tags: ['A-vw'],
    sounds: 'i e a',
    note: 'Three short vowels: mouth opens a little more each time.',
    source: 'PRD',
  }),
  pack('gate get', {
    tags: ['A-vw'],
    sounds: 'ai e',
    note: 'gate glides (ai); get stays short (e).',
    source: 'PRD',
  }),
  pack('correct collect', {
    sounds: 'r l',
    note: 'r: tongue does not touch; l: tongue touches the top of the mouth.',
    source: 'PRD',
  }),
  pack('ten tent', {
    tags: ['E-cd'],
    sounds: 't n',
    note: 'Say every sound at the end of the word: ten-t.',
    source: 'ADDED',
  }),
  pack('sport support', {
    tags: ['E-ep'],
    sounds: 's p',
    note: 'sp together, no vowel in between.',
    source: 'ADDED',
  }),
  pack('bad dad', {
    tags: ['E-bd'],
    sounds: 'b d',
    note: 'b starts with the lips; d starts with the tongue.',
    source: 'ADDED',
  }),
  pack('big dig', {
    tags: ['E-bd'],
    sounds: 'b d',
    note: 'Lips pop for b; the tongue taps for d. Point to the letter first.',
    source: 'ADDED',
  }),
];

/** The packs' words with a spelling that no sound card teaches, cut into their sounds. */
export const CONTRAST_WORD_SPECS: readonly string[] = [
  's ea t',
  'g a* t e*',
  'c o rr e c t',
  's u pp or t',
];
