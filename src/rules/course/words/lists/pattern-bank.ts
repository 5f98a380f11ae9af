/*
 * Turns lists of word specs, grouped by spelling pattern, into the flat bank of pattern words.
 * Each list is one string that specsOf splits at commas; lettersOf then strips the notation to get
 * the plain word, and the spec itself stays unread until someone calls read. The group names are
 * dropped on the way, so an entry carries its word and spec but not the list it came from. Nothing
 * here removes duplicates: a word put in two lists gives two entries, and the decodability
 * checker, which keys them by word, uses the later one.
 */
import { PATTERN_RULES } from '../pattern-rules.ts';
import { type PatternEntry, patternWordBuilder } from '../pattern-words.ts';
import { lettersOf, specsOf } from './spec-lists.ts';

/**
 * Words by spelling pattern, in the notation of word specs. The names only order the content; the
 * words of a list share its pattern or feature.
 */
export const PATTERN_SPECS: Readonly<Record<string, string>> = {
  a_e: `c a* k e*, g a* t e*, n a* m e*, g a* m e*, m a* k e*, t a* k e*, l a* t e*, s a* m e*,
    w a* v e*, t a* p e*, p l a* t e*, s n a* k e*`,
  e_e: `th/th_voiced e* s/z e*, th/th_unvoiced e* m e*, e* v e*, e* v e* . n i ng,
    a th/th_unvoiced . l e* t e*, c o m . p l e* t e*, d e . l e* t e*, c o n . c r e* t e*`,
  i_e: `b i* k e*, r i* d e*, t i* m e*, k i* t e*, n i* n e*, f i* v e*, l i* n e*, s i* d e*,
    h i* d e*, b i* t e*, s m i* l e*, s l i* d e*, d r i* v e*`,
  o_e: `h o* m e*, b o* n e*, h o* p e*, h o* l e*, n o* t e*, r o* p e*, p o* l e*, j o* k e*,
    w o* k e*, n o* s/z e*, s t o* n e*, s m o* k e*`,
  u_e: 'c u* b e*, t u* b e*, c u* t e*, t u* n e*, m u* l e*, r u* l e*, f l u* t e*, u* s/z e*',
  silent: 'kn ee, kn o ck, kn i t, kn i* f e*, wr i* t e*, wr a p, l a mb',
  y_ee: `h a . pp y/ee, f u . nn y/ee, s u . nn y/ee, m u . mm y/ee, d a . dd y/ee, p u . pp y/ee,
    s i . ll y/ee, j e . ll y/ee, l u . ck y/ee, p ar . t y/ee, h u n . g r y/ee, r ai . n y/ee`,
  y_ie: 's k y/ie, f l y/ie, c r y/ie, d r y/ie, t r y/ie, f r y/ie, sh y/ie, s p y/ie',
  ay: 'd ay, s ay, w ay, p ay, m ay, h ay, p l ay, s t ay, t r ay, c l ay',
  oy: `b oy, t oy, j oy, e n . j oy, a . nn oy, r oy . a l, oy s . t er, d e s . t r oy`,
  ea: `m ea t, ea t, t ea, s ea, s ea t, r ea d, l ea f, b ea n, b ea d, t ea ch, b ea ch, s p ea k,
    c l ea n, d r ea m`,
  igh: 'n igh t, l igh t, h igh, f igh t, t igh t, s igh t, m igh t, b r igh t, f l igh t',
  ow_oa: `s l ow/oa, l ow/oa, r ow/oa, g r ow/oa, sh ow/oa, b l ow/oa, th/th_unvoiced r ow/oa,
    b ow/oa l, y e . ll ow/oa, w i n . d ow/oa, p i . ll ow/oa, e l . b ow/oa`,
  ow_ou: `t ow/ou n, c ow/ou, n ow/ou, h ow/ou, ow/ou l, b r ow/ou n, c r ow/ou n, c l ow/ou n,
    c r ow/ou d, g r ow/ou l, f l ow/ou . er, t ow/ou . er`,
  ir: `b ir d, g ir l, f ir s t, sh ir t, s k ir t, d ir t, s t ir, ch ir p, th/th_unvoiced ir d,
    b ir th/th_unvoiced`,
  ur: 'b ur n, t ur n, h ur t, f ur, c ur l, s ur f, ch ur ch, b ur s t, r e . t ur n',
  er: `s i s . t er, d i . nn er, l e . tt er, p e . pp er, b u . tt er, l a . dd er, h a . mm er,
    r i . v er, u n . d er, n u m . b er`,
  ew: 's t ew, n ew, f ew, d ew, ch ew, g r ew, f l ew, b l ew, d r ew, th/th_unvoiced r ew',
  aw: `d r aw, p aw, j aw, l aw, r aw, c l aw, s t r aw, y aw n, l aw n, d aw n, p r aw n,
    c r aw l`,
  au: `s au ce, s au . c/s er, h au l, l au n ch, f au l t, au . th/th_unvoiced or/schwa,
    l au n . d r y/ee, a . pp l au d, a s . t r o . n au t`,
  al: `t al k, w al k, ch al k, s t al k, c a/or ll, t a/or ll, f a/or ll, w a/or ll, h a/or ll,
    s m a/or ll`,
  soft_c: `c/s i . t y/ee, i* c/s e*, r i* c/s e*, m i* c/s e*, n i* c/s e*, f a* c/s e*,
    r a* c/s e*, d a n ce, f e n ce, p r i n ce, v oi ce, p e n . c/s i l, c/s ir . c u s`,
  soft_g: `g/j i/ie . a/schwa n t, g/j e m, g/j er m, a* g/j e*, p a* g/j e*, c a* g/j e*,
    s t a* g/j e*, h u* g/j e*, l ar ge, m a . g/j i c, g/j i n . g/j er`,
  ph: `ph o* n e*, ph o/oa . t o/oa, g r a ph, d o l . ph i n, e . l e . ph a/schwa n t,
    a l . ph a . b e t, n e . ph ew, ph o . n i c s`,
  air: 'air, h air, ch air, f air, p air, s t air, f air . y/ee, air . p or t, r e . p air',
  ear: 'ear, h ear, n ear, d ear, f ear, y ear, c l ear, b ear d, s p ear, a . pp ear',
  are: 'c are, sh are, h are, b are, d are, f are, s c are, s p are, s t are, s qu are',
  blend_start: `s t o p, s p o t, s t ar, s t i ck, s t a m p, s p oo/oo_long n, t r ee, t r i p,
    g r ee n, f r o g, b r oo/oo_long m, b r u sh, c r a b, d r u m, c l o th/th_unvoiced`,
  blend_end: `p ou n d, g r ou n d, r ou n d, s ou n d, f ou n d, b a n d, l a m p, c a m p, n e s t,
    l i s t, t oa s t, r oa s t, m i l k`,
  syllables:
    'm ar . k e t, b a s . k e t, g ar . d e n, b a . n a . n a, f e s . t i . v a/schwa l',
  suffix_ed: `j u m p + ed/t, h e l p + ed/t, k i ck + ed/t, l oo/oo_short k + ed/t,
    c oo/oo_short k + ed/t, f i sh + ed/t, c l a pp^ + ed/t, s t o pp^ + ed/t, r ai n + ed/d,
    p l ay + ed/d, p l a n t + ed/ed_id, l a n d + ed/ed_id, n ee d + ed/ed_id, p ai n t + ed/ed_id`,
  suffix_ing: `j u m p + i ng, r u nn^ + i ng, s i tt^ + i ng, s w i mm^ + i ng, h o pp^ + i ng,
    s i ng + i ng, c oo/oo_short k + i ng, r ea d + i ng, ea t + i ng, s l ee p + i ng, p l ay + i ng`,
  suffix_er: `f ar m + er, t ea ch + er, s i ng + er, p l ay + er, r ea d + er, p ai n t + er,
    h e l p + er, r u nn^ + er, b i gg^ + er, t a/or ll + er, f a s t + er`,
  suffix_est: `b i gg^ + e s t, h o tt^ + e s t, f a s t + e s t, l o ng + e s t, t a/or ll + e s t,
    sh or t + e s t, s l ow/oa + e s t, l ou d + e s t, qu i ck + e s t`,
  suffix_ly: 's l ow/oa + l y/ee, qu i ck + l y/ee, l ou d + l y/ee, s a d + l y/ee',
  course_b2: `g e t, g ai n, p ai l, i s/z, a s/z, h a s/z, h i s/z, h e n s/z, d o g s/z, p i g s/z,
    e gg s/z, b ee s/z, t r ee s/z, h a t s, c u p s, g oa t s, r u n s/z, h o p s, j u m p s,
    h e l p s, n ee d s/z, s i ng s/z, l oo/oo_short k s, r ai n s/z`,
};

/**
 * One reader, made from the pattern rules at load and shared by all entries. Specs are not parsed
 * at load, so a clean start says nothing about whether a new spec can be read; only calling read
 * on its entry does. Each call parses again, so callers that need a word often should keep the
 * result, as the decodability checker does. The plain word does not need this reader:
 * `th/th_voiced e* s/z e*` loses /th_voiced, /z, the spaces and the stars, which leaves "these".
 */
const readSpec = patternWordBuilder(PATTERN_RULES);

/** To read them all at once would hold up every page that shows a word. */
export const LAYER2_WORDS: readonly PatternEntry[] = Object.values(PATTERN_SPECS)
  .flatMap(specsOf)
  .map(spec => ({ word: lettersOf(spec), spec, read: () => readSpec(spec) }));
