/*
 * Guesses the grammar category of a single word from its spelling, for books that list no words of
 * their own. Pronouns and articles are closed lists; plurals and past forms go by their ending,
 * with lists of exceptions to correct it. Keys must arrive in lower case with a straight
 * apostrophe, since nothing here folds them.
 */
import type { AnchorCategory } from './story-stages.ts';

/**
 * Without the trim, the line break that opens the longer lists would put an empty string in the
 * set.
 */
const words = (list: string) => new Set(list.trim().split(/\s+/));

const PRONOUNS = words('he she it him her his hers its himself herself itself');
const ARTICLES = words('a an the');

const IRREGULAR_PAST = words(`
  was were had did went came saw ate said ran sat took gave made got found told thought knew slept
  woke left brought bought fell sang drove met sold stood wrote drank began swam held kept felt heard
  lost paid taught caught became grew flew threw drew rode hid bit won spoke broke chose forgot
  understood meant sent spent built fed led fought sought stole wore tore swept wept shook rose dug
  hung lay sank stuck struck`);
/**
 * Words of four letters or more that end in "ed" without being past forms. Shorter ones such as
 * "red" need no entry, as looksPast already refuses them.
 */
const NOT_PAST = words(
  'need seed feed weed speed bleed breed greed shed sled hundred naked wicked sacred',
);

const NOT_PLURAL = words(`
  is was has his hers its this us yes does goes says always as perhaps plus bus gas lens chaos
  sometimes besides upstairs downstairs towards afterwards news maths mathematics loves likes makes
  takes gives comes looks wants knows sees tells asks sings teaches opens walks runs eats lives plays
  reads gets sits jumps hops calls claps naps sleeps waits cries brings fills falls laughs lifts digs
  puts shakes smiles catches shares holds grabs stops finds sniffs sells buys hits needs wears swims
  climbs sets carries feeds shouts stands moves cuts keeps pulls pushes throws grows picks thinks tries
  helps hides rides washes meets hears feels starts turns sends learns`);

/** How grammar words are found in a book that lists none; they take a word in lower case. */
export const WORD_RULES: Readonly<Record<AnchorCategory, (key: string) => boolean>> = {
  GENDER_PRONOUN: key => PRONOUNS.has(key),
  PLURAL_S: key => looksPlural(key) && !NOT_PLURAL.has(key),
  // The irregular forms are looked up first, so the exceptions only hold back the guess from the
  // ending.
  PAST_TENSE: key => IRREGULAR_PAST.has(key) || (looksPast(key) && !NOT_PAST.has(key)),
  ARTICLE: key => ARTICLES.has(key),
};

/**
 * The letter before the s must not be s, u or i: "dogs" passes, while "class", "bus" and "this"
 * fail. The apostrophe test keeps out possessives such as "girl's".
 */
function looksPlural(key: string): boolean {
  return key.length >= 3 && /[^sui]s$/.test(key) && !key.includes("'");
}

function looksPast(key: string): boolean {
  return key.length >= 4 && key.endsWith('ed');
}
