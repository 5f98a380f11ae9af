/*
 * Turns hand-written spelling specs, grouped by teaching group, into the words of the first bank.
 * Spaces in a spec separate the sound boxes and commas separate the specs, so `d u ck` is a word
 * of three boxes. When the module loads, the group strings are split into specs, the letters of a
 * spec give its word, and a reader built on the sound table resolves the boxes to sound ids.
 * Nothing is sorted or filtered on the way, so the order written in the strings is the order of
 * the exported list.
 */
import { PHONEMES } from '../phonemes.ts';
import { type BankWord, bankWordReader } from '../week-words.ts';
import { lettersOf, specsOf } from './spec-lists.ts';

/**
 * Words by sound group: a word of Gn uses only sounds of groups 1 to n, and at least one of group
 * n. A box names its sound only where the spelling says two. Short everyday words come first: the
 * games and the weekly lessons take words in this order.
 */
export const GROUP_SPECS: Readonly<Record<string, string>> = {
  G1: `a t, a n, i n, i t, s a t, s i t, t a p, p a t, p i n, t i n, p a n, n a p, t i p, p i t,
    t a n, n i p, s i p, s n a p, a n t, s i t s, i t s, s p i n, s n i p, s p i t, p a s t`,
  G2: `c a t, c a n, c a p, m a n, m a p, m a t, h a t, h e n, p e n, t e n, r e d, n e t, r a t,
    r a n, r a m, p e t, s e t, m e t, m e n, d e n, h i t, h i m, h i d, h i p, r i p, k i t,
    k i d, d i p, d i d, d a d, s a d, m a d, h a d, a m, a n d, e n d, s i ck, p i ck, k i ck,
    t i ck, p a ck, s a ck, n e ck, d e ck, k i ss, m i ss, m e ss, t e n t, s e n t, m e n d,
    s e n d, h a n d, s a n d, a s k, m a s k, d e s k, t e s t, r e s t, p i n k, i n k, s i n k,
    t a n k, k e p t, m i n t, s k i p, s k i n, s t e p, s t a n d, s t a m p, d r i p, t r i ck,
    t r a ck, d r e ss, p r e ss, d r i n k, p i c n i c`,
  G3: `d o g, g o t, p o t, h o t, n o t, t o p, m o p, h o p, l o t, d o t, c o t, l o g, r o d,
    o n, o ff, s u n, c u p, b u s, b u t, c u t, h u t, n u t, r u n, f u n, b u n, m u d, r u g,
    h u g, m u g, u p, u s, i f, b e d, b a d, b a g, b i g, b i n, b a t, b i t, f a n, f a t,
    f i t, f i n, p i g, d i g, f i g, l e g, p e g, e gg, l i d, l i p, l a p, l e t, l e d,
    d u ck, l u ck, b a ck, s o ck, r o ck, l o ck, b e ll, t e ll, f e ll, s e ll, h i ll,
    f i ll, p i ll, d o ll, p u ff, h e l p, l a m p, b u m p, l u m p, b e l t, g i f t, l i f t,
    s o f t, l o s t, p o n d, l a n d, d u s t, m u s t, b e s t, l a s t, f a s t, s t o p,
    s p o t, s n i ff, f r o g, d r u m, c r a b, b r i ck, f l a g, f l a t, c l a p, p l a n,
    p l u m, c l o ck, b l a ck, t r u ck, g r a ss, g l a ss, p l a n t, s u n s e t`,
  G4: `r ai n, t ai l, h ai l, n ai l, s ai l, m ai l, p ai n, p ai d, m ai n, s n ai l, t r ai n,
    t r ai l, p ai n t, j a m, j e t, j o b, j u g, j o g, j u m p, b oa t, g oa t, c oa t,
    r oa d, s oa p, t oa d, l oa d, s oa k, oa k, g oa l, c oa l, f l oa t, t ie, p ie, l ie,
    d ie, t ie d, c r ie d, d r ie d, t r ie d, f r ie d, s ee, b ee, f ee t, s ee d, f ee d,
    n ee d, d ee p, k ee p, p ee l, f ee l, m ee t, b ee f, b ee n, t r ee, f r ee, g r ee n,
    s l ee p, s t r ee t, or, f or, c or n, f or k, h or n, b or n, t or n, s t or m, s p or t`,
  G5: `z i p, b u zz, f i zz, z oo/oo_long, z oo/oo_long m, w e t, w i n, w i g, w e b, w a g,
    w e n t, w e s t, w ai t, w ee k, w ee d, s w ee p, s w ee t, s w i m, t w i n,
    t w i g, r i ng, s i ng, k i ng, w i ng, s o ng, l o ng, b a ng, h a ng, b r i ng, s w i ng,
    s t r o ng, v a n, v e t, v e s t, v e n t, m oo/oo_long n, f oo/oo_long d,
    r oo/oo_long m, r oo/oo_long f, b oo/oo_long t, t oo/oo_long, c oo/oo_long l, p oo/oo_long l,
    t oo/oo_long l, s oo/oo_long n, r oo/oo_long t, s p oo/oo_long n, b r oo/oo_long m,
    b oo/oo_short k, l oo/oo_short k, c oo/oo_short k, g oo/oo_short d, f oo/oo_short t,
    w oo/oo_short d, h oo/oo_short k, t oo/oo_short k, h oo/oo_short d, s t oo/oo_short d,
    b r oo/oo_short k, z i g z a g`,
  G6: `y e s, y e ll, y e t, y a m, y u m, s i x, b o x, f o x, m i x, f i x, w a x, t a x, n e x t,
    ch i n, ch i p, ch o p, ch a t, ch i ck, ch e ck, ch e s t, ch ai n, m u ch, r i ch, l u n ch,
    b e n ch, t or ch, c oa ch, sh i p, sh o p, sh e d, sh e ll, sh u t, sh ee p, sh ee t,
    sh or t, sh oo/oo_short k, f i sh, d i sh, w i sh, c a sh, r u sh, f r e sh, c r a sh,
    th/th_voiced i s, th/th_voiced a t, th/th_voiced e m, th/th_voiced e n, w i th/th_voiced,
    th/th_unvoiced i n, th/th_unvoiced i ck, th/th_unvoiced i ng, th/th_unvoiced a n k,
    th/th_unvoiced i n k, th/th_unvoiced r ee, t ee th/th_unvoiced, t oo/oo_long th/th_unvoiced,
    m o th/th_unvoiced, c l o th/th_unvoiced, n or th/th_unvoiced`,
  G7: `qu i t, qu i z, qu a ck, qu i ck, qu ee n, s qu i d, ou t, l ou d, sh ou t, c l ou d,
    c ou n t, p r ou d, s ou th/th_unvoiced, m ou th/th_unvoiced, ou ch, s c ou t, g r ou n d,
    oi l, b oi l, c oi n, s oi l, j oi n, p oi n t, s p oi l, b l ue, g l ue, t r ue, c l ue,
    d ue, f ue l, r e s c ue, h er, h er b, h er d, f er n, t er m, c ar, f ar, j ar, b ar,
    s t ar, ar m, f ar m, c ar d, p ar k, d ar k, h ar d, y ar d, ar t, p ar t, s t ar t, sh ar k,
    sh ar p`,
};

/**
 * One reader, tied to the sound table, serves the whole bank. It has to exist before the list
 * below is built, because that list is filled while the module loads. The tests look for an empty
 * sound id in its results, which is how a box whose sound is not known shows up.
 */
const readWord = bankWordReader(PHONEMES);

/**
 * The keys are not integers, so `Object.values` gives the groups in the order they are written, G1
 * first; the tests count on that when they match words to groups by position. For example, `sh
 * oo/oo_short k` becomes the word shook with the boxes sh, oo and k, and the name after the slash
 * picks the short sound, since oo alone could be either. A new spec belongs in the group of its
 * latest sound, at the place where lessons should meet it, and must not repeat a word from another
 * group.
 */
export const LAYER1_WORDS: readonly BankWord[] = Object.values(GROUP_SPECS)
  .flatMap(specsOf)
  .map(spec => readWord(lettersOf(spec), spec));
