import { type EnrollmentFields, withoutAlumni } from './enrollment.ts';
import { publicNameOf } from './public-name.ts';
import type { Student } from './student.ts';

/** Groups and the mascot go by these names: a child who shares one does not hide a line about them. */
const GROUP_WORDS: ReadonlySet<string> = new Set(['ugo', 'odum', 'enyi', 'dez']);

/**
 * In every other sentence, and in what adults add to a name: "Chidi (the small one)". A child may be called Welcome or
 * Good Luck, too, which only a capital within a sentence tells.
 */
const EVERYDAY_WORDS: ReadonlySet<string> = new Set(
  `the of and in on at to for by with from who is has her his will may
  slow weak cannot needs help very reads reader reading
  small little big tall short young old new one two first second boy girl child class junior senior
  good luck well welcome`.split(/\s+/),
);

const FIRST_WORDS = /(?:^|[.!?:])\P{L}*[\p{L}\p{M}]+/gu;

/** "na-agụ" is "reads", also where a child is called Agu. */
const BETWEEN_WORDS = /(?:^|[^\p{L}\p{M}])[NnGg]a-[\p{Ll}\p{M}]+|[^\p{L}\p{M}]+/u;

/**
 * Finds the names of the given children in a text, as they stand there. Many names are words, too, but "well done joy"
 * is typed as often as "Joy".
 */
export function childNameFinder(displayNames: readonly string[]): (text: string) => string[] {
  const names = new Set<string>();
  const everyday = new Set<string>();
  for (const word of displayNames.flatMap(nameWordsOf)) {
    const plain = plainWord(word);
    if (plain.length < 2 || GROUP_WORDS.has(plain)) continue;
    if (!EVERYDAY_WORDS.has(plain)) names.add(plain);
    else if (startsWithCapital(word)) everyday.add(plain);
  }
  const isWithin = (text: string, word: string) =>
    startsWithCapital(word) && wordsOf(text.replace(FIRST_WORDS, ' ')).includes(word);
  return text =>
    wordsOf(text).flatMap(word => {
      const plain = plainWord(word);
      if (names.has(plain) || (everyday.has(plain) && isWithin(text, word))) return word;
      // "Chidis turn" is typed as often as "Chidi's turn".
      return /^\p{Lu}.*s$/u.test(word) && names.has(plain.slice(0, -1)) ? word.slice(0, -1) : [];
    });
}

/**
 * Whom no text on the big screen may name. Those who have left would take ever more words from the adults: Joy, Gift,
 * Sunday.
 */
export function namesToHide(
  students: readonly (EnrollmentFields & Pick<Student, 'display_name'>)[],
): string[] {
  return withoutAlumni(students).map(child => child.display_name);
}

/** "(Emeka)" beside a name is one, too; "(cannot read)" is a remark. Only capitals tell, where there are any. */
function nameWordsOf(display_name: string): string[] {
  const words = wordsOf(display_name);
  if (!words.some(startsWithCapital)) return words;
  const inName = wordsOf(publicNameOf({ display_name }));
  return words.filter(word => startsWithCapital(word) || inName.includes(word));
}

function wordsOf(text: string): string[] {
  return text.split(BETWEEN_WORDS);
}

function plainWord(word: string): string {
  return word.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();
}

function startsWithCapital(word: string): boolean {
  return /^\p{Lu}/u.test(word);
}
