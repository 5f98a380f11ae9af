import { withoutLevels } from './projector-words.ts';
import type { Student } from './student.ts';

const REMARKS = /\([^)]*\)?|\[[^\]]*\]?/g;
/**
 * "Chidi - stammers", "Chidi: Needs help", "Chidi, cannot read". Small letters tell it from a name: "OKAFOR - Chidi",
 * "Al - Amin", "Bello, ade".
 */
const REMARK_AFTER_NAME =
  /(?<=\p{Lu}.*)(?:(?:\s[-–—]|:)[^-–—:]*\s\p{Ll}|[,;]\s*\p{Ll}\S*\s+\p{Ll}).*$/u;
const SIGNS_AROUND = /^\P{L}+|[,;:/–-]+$/gu;

/**
 * A child's name where other children and families read it. Adults also tell two children of one name apart by what they
 * write beside it: "Chidi F1 (slow)". Where nothing else is left, it is the name.
 */
export function publicNameOf({ display_name }: Pick<Student, 'display_name'>): string {
  const typed = display_name.trim();
  const name = withoutLevels(typed.replace(REMARKS, ' ')).replace(REMARK_AFTER_NAME, '');
  if (name === typed) return name;
  const words = name.split(/\s+/).filter(word => /[\p{L}\p{N}]/u.test(word));
  return words.join(' ').replace(SIGNS_AROUND, '') || typed;
}

/** For lists that tell two children of one name apart by more than the name. */
export function withPublicName<Child extends Pick<Student, 'display_name'>>(child: Child): Child {
  return { ...child, display_name: publicNameOf(child) };
}
