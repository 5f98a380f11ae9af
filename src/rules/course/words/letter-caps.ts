import type { CapMarks } from './pattern-words.ts';

export type LetterFace = 'vowel' | 'consonant' | 'other';

/** One bottle cap. */
export interface CapToken {
  readonly letter: string;
  readonly face: LetterFace | 'silent';
  /** Its part in a magic e: the long vowel or the final e. */
  readonly magic: 'long' | 'e' | null;
}

/** The caps of one sound; linked when several letters say it together. */
export interface CapGroup {
  readonly tokens: readonly CapToken[];
  readonly linked: boolean;
}

export interface LetterCapGroups {
  readonly groups: readonly CapGroup[];
  /** The groups that a magic e joins. */
  readonly bridge: { readonly from: number; readonly to: number } | null;
}

/** Marks on a letter do not change its face: ọ is a vowel, ṅ a consonant. */
export function letterFace(letter: string): LetterFace {
  const plain = letter.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();
  if (!/^\p{L}$/u.test(plain)) return 'other';
  return 'aeiou'.includes(plain) ? 'vowel' : 'consonant';
}

/** The caps of a word given part by part, one part a sound. */
export function letterCapGroups(parts: readonly string[], marks: CapMarks = {}): LetterCapGroups {
  const magic = validMagicE(parts, marks);
  const groups: CapGroup[] = [];
  const ends: { from?: number; to?: number } = {};
  for (const [index, part] of parts.entries()) {
    const letters = lettersOf(part);
    if (letters.length === 0) continue;
    if (index === magic?.vowel) ends.from = groups.length;
    if (index === magic?.e) ends.to = groups.length;
    const role = index === magic?.vowel ? 'long' : index === magic?.e ? 'e' : null;
    groups.push(...groupsOf(part, letters, marks.silent?.includes(index) ?? false, role));
  }
  const { from, to } = ends;
  return { groups, bridge: from === undefined || to === undefined ? null : { from, to } };
}

function groupsOf(
  part: string,
  letters: readonly string[],
  isSilent: boolean,
  magic: CapToken['magic'],
): CapGroup[] {
  if (isSilent) {
    const tokens = letters.map((letter): CapToken => ({ letter, face: 'silent', magic }));
    return [{ tokens, linked: false }];
  }
  const isQu = part.trim().toLowerCase() === 'qu';
  const tokens = letters.map(
    (letter): CapToken => ({ letter, face: isQu ? 'consonant' : letterFace(letter), magic }),
  );
  // A part with a gap shows several spellings of one sound (c k): none of them belong together.
  if (/\s/u.test(part.trim())) return tokens.map(token => ({ tokens: [token], linked: false }));
  return [{ tokens, linked: tokens.length > 1 }];
}

function validMagicE(parts: readonly string[], { magic_e }: CapMarks): CapMarks['magic_e'] | null {
  if (!magic_e || magic_e.vowel >= magic_e.e) return null;
  const [vowel, ...afterVowel] = lettersOf(parts[magic_e.vowel] ?? '');
  const [e, ...afterE] = lettersOf(parts[magic_e.e] ?? '');
  const isValid =
    vowel !== undefined &&
    afterVowel.length === 0 &&
    letterFace(vowel) === 'vowel' &&
    e?.toLowerCase() === 'e' &&
    afterE.length === 0;
  return isValid ? magic_e : null;
}

function lettersOf(part: string): string[] {
  return Array.from(part.normalize('NFC').replace(/\s/gu, ''));
}
