import type { LessonId } from '../model/lesson-ids.ts';

/** Made-up words to blend in each lesson of F1 and F2, their sounds divided by a bar. */
export const ALIEN_WORDS: Readonly<
  Record<LessonId, Readonly<Record<'B1' | 'B2', readonly string[]>>>
> = {
  L01: { B1: ['t|a|s', 'a|s|t'], B2: ['g|oa|m', 'd|ai|p', 'j|o|f'] },
  L02: { B1: ['n|a|s', 's|i|n|t', 't|i|s|p'], B2: ['f|ee|p', 'm|or|p', 'f|ie|p'] },
  L03: { B1: ['s|e|ck', 'k|e|p', 'n|e|p'], B2: ['z|o|ng', 'z|e|ng', 'w|i|b'] },
  L04: { B1: ['m|i|s|p', 'h|e|n|d', 'r|i|n|t'], B2: ['v|e|m', 'v|oo|n', 'l|oo|g'] },
  L05: { B1: ['g|e|p', 'r|u|p', 's|o|g'], B2: ['ch|o|g', 'g|i|x', 'y|e|f'] },
  L06: { B1: ['b|e|f', 'l|o|m', 'd|i|f'], B2: ['sh|o|b', 'th|e|p', 'v|e|f'] },
  L07: { B1: ['b|i|m', 'l|e|ck', 'm|e|f'], B2: ['qu|o|b', 'f|ou|t', 'm|oi|p'] },
  L08: {
    B1: ['m|i|b', 't|a|f', 'n|o|p', 's|e|g', 'd|u|t', 'f|o|m'],
    B2: ['b|ar|p', 'n|er|p', 'g|ar|t'],
  },
  L09: { B1: ['j|ai|t', 'p|oa|b', 'f|oa|d'], B2: ['sh|oi|n', 'ch|ar|b', 'th|oo|p'] },
  L10: { B1: ['n|ee|b', 'f|or|p', 'h|ee|g'], B2: ['qu|ee|p', 'sh|ar|n', 'ch|ou|d'] },
  L11: {
    B1: ['j|o|m', 't|ee|p', 'b|or|p', 'f|oa|b', 's|or|p', 't|e|g', 'j|ee|m'],
    B2: ['sh|i|n|k', 'ch|oo|m', 'qu|a|m'],
  },
  L12: { B1: ['g|oa|f', 'r|ee|b', 'l|or|p'], B2: ['w|oi|sh', 'z|ar|p', 'th|or|b'] },
};

/** Every made-up word as it is written. */
export const KNOWN_ALIEN_WORDS: ReadonlySet<string> = new Set(
  Object.values(ALIEN_WORDS)
    .flatMap(({ B1, B2 }) => [...B1, ...B2])
    .map(word => word.replaceAll('|', '').toLowerCase()),
);
