/*
 * Pins down how a spec becomes a readable word. One builder, made from the real rules, serves the
 * tests: cake is compared field by field, and two tables then cover silent caps, patterns, stops,
 * beats, bases and blends. The last table goes to the spec parser directly, since the builder does
 * not hand on its issues.
 */
import { expect, test } from 'vitest';
import { PATTERN_RULES } from './pattern-rules.ts';
import { patternWordBuilder } from './pattern-words.ts';
import { parseWordSpec } from './word-specs.ts';

const build = patternWordBuilder(PATTERN_RULES);

test('cake is read with a magic e', () => {
  // The stop sits on k although e is the last letter, because that e has no sound. The caps are
  // counted from 0, so the magic pair is 1 and 3.
  expect(build('c a* k e*')).toEqual({
    word: 'cake',
    spec: 'c a* k e*',
    segments: [
      { text: 'c', sound: 'c_k', pattern: null, mark: 'dot' },
      { text: 'a', sound: 'ai', pattern: 'a_e', mark: 'arc' },
      { text: 'k', sound: 'c_k', pattern: null, mark: 'dot', stop: true },
      { text: 'e', sound: null, pattern: 'a_e', mark: 'arc' },
    ],
    syllables: ['cake'],
    patterns: ['a_e'],
    features: [],
    clusters: {},
    caps: { parts: ['c', 'a', 'k', 'e'], marks: { magic_e: { vowel: 1, e: 3 } } },
    needs_review: true,
  });
});

test.each([
  ['kn ee', 'knee', [0], ['kn'], null],
  ['t al k', 'talk', [2], ['al'], 'k'],
  ['b a/or ll', 'ball', undefined, ['al'], 'll'],
  ['p l a n t + ed/ed_id', 'planted', undefined, [], 'ed'],
  ['th/th_voiced e* s/z e*', 'these', undefined, ['e_e', 's_z'], 's'],
])(
  '%s is %s, with its silent caps, its patterns and its stop',
  (spec, word, silent, patterns, stop) => {
    const built = build(spec);
    expect(built.word).toBe(word);
    // `al` as one piece splits into a and a silent l, cap 2 of talk. In ball the a and the ll are
    // separate pieces, so nothing is split and the mark is absent.
    expect(built.caps.marks.silent).toEqual(silent);
    expect(built.patterns).toEqual(patterns);
    expect(built.segments.find(segment => segment.stop)?.text ?? null).toBe(stop);
  },
);

test.each([
  ['r u nn^ + i ng', 'run ning', 'run', {}],
  ['b i gg^ + e s t', 'big gest', 'big', { end: 'st' }],
  ['h o tt^ + e s t', 'hot test', 'hot', { end: 'st' }],
  ['c l a pp^ + ed/t', 'clapped', 'clap', { start: 'cl', end: 'pped' }],
  ['j u m p + ed/t', 'jumped', 'jump', { end: 'mped' }],
  ['p l a n t + ed/ed_id', 'plant ed', 'plant', { start: 'pl' }],
  ['f ar m + er', 'farm er', 'farm', {}],
  ['s l ow/oa + l y/ee', 'slow ly', 'slow', { start: 'sl' }],
  ['h a . pp y/ee', 'ha ppy', undefined, {}],
  ['s qu are', 'square', undefined, { start: 'squ' }],
])('%s is clapped %s', (spec, beats, base, clusters) => {
  const built = build(spec);
  expect(built.syllables.join(' ')).toBe(beats);
  // The base keeps one letter of a doubled pair: run from running. A word without a suffix has no
  // base.
  expect(built.suffix?.base).toBe(base);
  // The ed of jumped is a plain consonant and joins the blend as mped; the ed of planted holds a
  // vowel and ends it.
  expect(built.clusters).toEqual(clusters);
});

test.each([
  ['c a t .', ['"." must sit between two sounds']],
  ['j u m p + ed + s', ['only one suffix', 'unknown suffix "eds"']],
  ['C a t', ['bad token "C"']],
  ['h a pp^ y', ['"^" goes on a doubled letter right before "+"']],
  ['', ['no sounds']],
])('the spec "%s" is reported', (spec, issues) => {
  expect(parseWordSpec(spec).issues).toEqual(issues);
});
