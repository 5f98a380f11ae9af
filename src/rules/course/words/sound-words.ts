import { PHONEMES, type Phoneme } from './phonemes.ts';

/** Everyday words in which each sound is plain, for adults who read no phonetic signs. */
const SOUND_WORDS: Readonly<Record<string, readonly string[]>> = {
  s: ['sun'],
  a: ['ant'],
  t: ['ten'],
  i: ['sit'],
  p: ['pan'],
  n: ['net'],
  c_k: ['cat', 'king'],
  e: ['pen'],
  h: ['hat'],
  r: ['red'],
  m: ['man'],
  d: ['dog'],
  g: ['goat'],
  o: ['pot'],
  u: ['cup'],
  l: ['leg'],
  f: ['fan'],
  b: ['bag'],
  ai: ['rain'],
  j: ['jug'],
  oa: ['goat'],
  ie: ['pie'],
  ee: ['seed'],
  or: ['corn'],
  z: ['zip'],
  w: ['wet'],
  ng: ['ring'],
  v: ['van'],
  oo_long: ['moon'],
  oo_short: ['book'],
  y: ['yes'],
  x: ['box'],
  ch: ['chin'],
  sh: ['ship'],
  th_voiced: ['this'],
  th_unvoiced: ['thin'],
  qu: ['quick'],
  ou: ['loud'],
  oi: ['coin'],
  ue: ['rescue'],
  er: ['her'],
  ar: ['car'],
};

/** A word for each sound that a spelling can say: `th` as in this or thin. */
export function wordsForSpelling(spelling: string): string[] {
  return PHONEMES.filter(({ spellings }) => spellings.includes(spelling)).flatMap(
    ({ id }) => SOUND_WORDS[id]?.find(word => word.includes(spelling)) ?? [],
  );
}

/** A word for a sound whose spelling alone would not tell it from another sound. */
export function tellingWord({ id, grapheme }: Phoneme): string | undefined {
  const isShared = PHONEMES.some(other => other.id !== id && other.grapheme === grapheme);
  return isShared ? SOUND_WORDS[id]?.[0] : undefined;
}
