import { withoutLevels } from './projector-words.ts';
import type { Student } from './student.ts';

const REMARKS = /\([^)]*\)?|\[[^\]]*\]?/g;
/**
 * "Chidi - stammers", "Chidi: Needs help", "Chidi Okafor, lives far away". Small letters tell it from a name: "OKAFOR -
 * Chidi", "Al - Amin". A single word before a comma may be a family name: "Okafor, chidi emeka".
 */
const REMARK_AFTER_NAME =
  /(?<=\p{Lu}.*)(?:(?:\s[-–—]|:)[^-–—:]*\s\p{Ll}|(?<=\s\S+)[,;]\s*\p{Ll}\S*\s+\p{Ll}).*$/u;
/** In small letters or, as a phone writes them, with capitals. Names have them only as in "God is good", "Praise the Lord". */
const REMARK_WORDS =
  /(?<=\S)(?<!\b(?:god|lord|jesus|christ|praise|glory))[\s,;*]+(?:cannot|can['’]?t|needs?|has|repeats?|is|very|a bit|the)\s.*$/i;
/** What other families least need to know, also as a single word after a comma. */
const PRIVATE_WORDS =
  /(?<=\S)[\s,;*]+(?:an?\s+)?(?:asthma|sickle|epilep|diabet|autis|deaf|blind|hiv\b|orphan|repeater)\p{L}*.*$/iu;
const SIGNS_AROUND = /^\P{L}+|[,;:/–-]+$/gu;

/**
 * A child's name where other children and families read it. Adults also tell two children of one name apart by what they
 * write beside it: "Chidi F1 (slow)". Where nothing else is left, it is the name.
 */
export function publicNameOf({ display_name }: Pick<Student, 'display_name'>): string {
  const typed = display_name.trim();
  const name = withoutLevels(typed.replace(REMARKS, ' '))
    .replace(REMARK_AFTER_NAME, '')
    .replace(REMARK_WORDS, '')
    .replace(PRIVATE_WORDS, '');
  if (name === typed) return name;
  const words = name.split(/\s+/).filter(word => /[\p{L}\p{N}]/u.test(word));
  return words.join(' ').replace(SIGNS_AROUND, '') || typed;
}

/** For lists that tell two children of one name apart by more than the name. */
export function withPublicName<Child extends Pick<Student, 'display_name'>>(child: Child): Child {
  return { ...child, display_name: publicNameOf(child) };
}
