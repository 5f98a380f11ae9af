/* Story pages that more than one theme pack has, each pack with a picture of its own. */

/** The Igwe’s festival ends so in Seasons A and C. */
export const FESTIVAL_LAST_PAGE =
  'One dancer jumps, then ten. The Igwe dances too, right round the tree!';

/** They follow a first page on which Titi has a book and a small voice. */
export const STORYTELLER_PAGES = {
  listen: 'So we listen with two ears, two eyes and no mouth at all.',
  share: 'Titi shares her story, and page by page her voice gets bigger.',
  clap: '“The end!” she calls. And everybody claps for her with both hands.',
} as const;

/** The first and the last page: true before the groups' shows and after them, as plans differ in that. */
export const SHOW_DAY_PAGES = {
  welcome: 'Families, make yourselves at home! This is the story of our reading club.',
  show: 'Today we read to you, and nobody has to help us. Please clap!',
} as const;
