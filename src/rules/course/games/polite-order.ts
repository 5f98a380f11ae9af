import { seededRandom, seededShuffle } from '../../../base/seeded-random.ts';

/** In English, as a child reads the sounds, and in Igbo without its dots. */
const RUDE_WORD =
  /^(?:ff?u(?:ck?|k)|shit|piss?|di(?:ck?|k)|[ck]o(?:ck?|k)|[ck]um|cunt|slut|sex|ass|arse|tits?|ff?agg?|porn|amu|otu)$/;

/** No order may be free of them, as with too few different letters. */
const MAX_SHUFFLES = 1000;

/**
 * The letters as they were dealt, unless a line of them reads as a rude word: then the first order in which none does.
 * These shuffles have random numbers of their own, so that the rest of the game stays the same.
 */
export function politeOrder<Item>(
  dealt: readonly Item[],
  lines: readonly (readonly number[])[],
  textOf: (item: Item) => string,
): readonly Item[] {
  const isRude = (order: readonly Item[]) =>
    lines.some(line => {
      const text = line.map(place => textOf(order[place]!)).join('');
      return RUDE_WORD.test(text.replaceAll(' ', ''));
    });
  let order = dealt;
  for (let seed = 0; seed < MAX_SHUFFLES && isRude(order); seed++) {
    order = seededShuffle(dealt, seededRandom(seed));
  }
  return order;
}
