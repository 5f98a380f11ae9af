// What adults most often mark the other way round. Screens, guides and record sheets say it in the same words.

export const ONLY_SOUNDS = 'Only the sounds, not the word: wrong';
export const ONLY_ACCENT = 'Only an accent (“de” for the): right';
/** Whatever nobody taps counts as right. */
export const NOT_TRIED = 'Not tried? Tap it, too';
export const COUNTS_AS_WRONG = [
  'Only the sounds, not the word: “t – o – b”, never “tob”',
  'Stuck for 3 seconds: go on with the next one',
  'Not tried, or a line not read (“skip” marks a whole line)',
] as const;

export const COUNTS_AS_RIGHT = [
  'Only an accent: “de” for the',
  'A mistake that the child puts right',
] as const;
