// What adults most often mark the other way round. Screens, guides and record sheets say it in the same words.

export const ONLY_SOUNDS = 'Says the sounds, but not the word? That is wrong';
export const ONLY_ACCENT = 'An accent (“de” for the) is right';
/** Whatever nobody taps counts as right. */
export const NOT_TRIED = 'Not tried? Tap it, too';
export const COUNTS_AS_WRONG = [
  'Only the sounds, not the word: “t\u00a0–\u00a0o\u00a0–\u00a0b”, never “tob”',
  'Stuck for 3 seconds: go on with the next one',
  'Not tried, or a line not read. With a timer, only up to the last one read',
] as const;

export const COUNTS_AS_RIGHT = [
  'An accent: “de” for the',
  'A mistake that the child puts right',
] as const;
