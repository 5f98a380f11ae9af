/** One sound of a word spec: the letters that spell it and what the notation says about them. */
export interface WordSpecPiece {
  readonly text: string;
  /** One end of a magic e. */
  readonly star: boolean;
  /** The sound, where the letters alone do not tell it. */
  readonly sound: string | null;
  /** A consonant doubled before the suffix: the base word has it once. */
  readonly double: boolean;
}

/** `.` breaks a syllable, `+` joins the suffix. */
export type WordSpecItem = WordSpecPiece | '.' | '+';

export const WORD_SUFFIXES = ['ed', 'ing', 'er', 'est', 'ly'] as const;
export type WordSuffix = (typeof WORD_SUFFIXES)[number];

const PIECE = /^([a-z]+)(\*)?(?:\/([a-z_]+))?(\^)?$/;

/**
 * Reads the notation of the pattern bank: `c a* k e*` is cake, `r u nn^ + i ng` running,
 * `t ow/ou n` town. It never fails: what it can't read is an issue and left out.
 */
export function parseWordSpec(spec: string): { pieces: WordSpecItem[]; issues: string[] } {
  const issues: string[] = [];
  const items: WordSpecItem[] = [];
  for (const token of spec.split(/\s+/).filter(Boolean)) {
    const item = readToken(token);
    if (item) items.push(item);
    else issues.push(`bad token "${token}"`);
  }
  return { pieces: items, issues: [...issues, ...placementIssues(items), ...suffixIssues(items)] };
}

export function isPiece(item: WordSpecItem | undefined): item is WordSpecPiece {
  return typeof item === 'object';
}

export function suffixOf(text: string): WordSuffix | null {
  return WORD_SUFFIXES.find(suffix => suffix === text) ?? null;
}

function readToken(token: string): WordSpecItem | null {
  if (token === '.' || token === '+') return token;
  const match = PIECE.exec(token);
  if (!match?.[1]) return null;
  const [, text, star, sound, double] = match;
  return { text, star: Boolean(star), sound: sound ?? null, double: Boolean(double) };
}

function placementIssues(items: readonly WordSpecItem[]): string[] {
  const markers = items.flatMap((item, i) =>
    isPiece(item) || (isPiece(items[i - 1]) && isPiece(items[i + 1]))
      ? []
      : [`"${item}" must sit between two sounds`],
  );
  const doubles = items.flatMap((item, i) =>
    isPiece(item) && item.double && !(items[i + 1] === '+' && /^(.)\1$/.test(item.text))
      ? ['"^" goes on a doubled letter right before "+"']
      : [],
  );
  return [...(items.some(isPiece) ? [] : ['no sounds']), ...markers, ...doubles];
}

function suffixIssues(items: readonly WordSpecItem[]): string[] {
  const joint = items.indexOf('+');
  if (joint < 0) return [];
  const suffix = items
    .slice(joint)
    .filter(isPiece)
    .map(piece => piece.text)
    .join('');
  return [
    ...(items.includes('+', joint + 1) ? ['only one suffix'] : []),
    ...(suffixOf(suffix) ? [] : [`unknown suffix "${suffix}"`]),
  ];
}
