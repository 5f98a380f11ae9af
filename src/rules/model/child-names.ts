import { countText } from '../../base/figure-text.ts';
import { groupedBy } from '../../base/grouped-by.ts';
import { searchKey } from '../../base/search-key.ts';
import type { Student } from './student.ts';

export type NamedChild = Pick<
  Student,
  'student_id' | 'display_name' | 'learner_code' | 'age_years'
>;

const names = new Intl.Collator('en', { sensitivity: 'base' });
const codes = new Intl.Collator('en', { numeric: true });

/** The order of names wherever adults read a list: Ọlụchi stands beside Oluchi, not after Zara. */
export function byChildName(
  a: Pick<Student, 'display_name' | 'learner_code'>,
  b: Pick<Student, 'display_name' | 'learner_code'>,
): number {
  return names.compare(a.display_name, b.display_name) || compareByCode(a, b);
}

/** The active children, as an adult looks for them. */
export function activeByName(students: readonly Student[]): Student[] {
  return students.filter(child => child.active).sort(byChildName);
}

export function compareByCode(
  a: Pick<Student, 'learner_code'>,
  b: Pick<Student, 'learner_code'>,
): number {
  return codes.compare(a.learner_code, b.learner_code);
}

/** Without dots, tone marks and full stops. */
export function namePartsOf(name: string): readonly string[] {
  return searchKey(name).match(/[\p{L}\p{N}]+/gu) ?? [];
}

/**
 * Whether two names may be one child's: "Somto M." and "Somto Mbah". The first names are the same, and each other
 * part of one begins the same part of the other.
 */
export function mayBeOneName(a: string, b: string): boolean {
  return namePartsOf(a).length === namePartsOf(b).length && mayBeShortName(a, b);
}

/** The same where one of them may lack the family name: "Somto" and "Somto M." */
export function mayBeShortName(a: string, b: string): boolean {
  const [short, long] = [namePartsOf(a), namePartsOf(b)].sort((x, y) => x.length - y.length);
  return (
    short![0] !== undefined &&
    short![0] === long![0] &&
    short!.every((part, i) => part.startsWith(long![i]!) || long![i]!.startsWith(part))
  );
}

/** Tells whether another child of a list has the same name; dots and tone marks are too small to tell two apart. */
export function hasNamesake(child: NamedChild, among: readonly NamedChild[]): boolean {
  return namesakesOf(child, among).length > 0;
}

/**
 * What tells a child from those of its name in the same list: its age, which adults see in the child itself, else its
 * learner code. Null where the name is enough.
 */
export function namesakeMark(child: NamedChild, among: readonly NamedChild[]): string | null {
  const namesakes = namesakesOf(child, among);
  if (namesakes.length === 0) return null;
  const isOwnAge = namesakes.every(({ age_years }) => age_years !== child.age_years);
  return isOwnAge ? countText(child.age_years, 'year') : child.learner_code;
}

/** Writes children's names in plain texts, with the mark that tells two of one name apart. */
export function namesAmong(children: readonly NamedChild[]): (child: NamedChild) => string {
  return child => {
    const mark = namesakeMark(child, children);
    return mark ? `${child.display_name} (${mark})` : child.display_name;
  };
}

/** The same by id, in the order of the list: for records that name a child only so. */
export function namesById(children: readonly NamedChild[]): ReadonlyMap<string, string> {
  const nameOf = namesAmong(children);
  return new Map(children.map(child => [child.student_id, nameOf(child)]));
}

/** Each row of a list asks about the same children. */
const bearersByList = new WeakMap<readonly NamedChild[], Map<string, NamedChild[]>>();

function namesakesOf(child: NamedChild, among: readonly NamedChild[]): NamedChild[] {
  const bearers = bearersIn(among).get(nameKey(child)) ?? [];
  return bearers.filter(({ student_id }) => student_id !== child.student_id);
}

function bearersIn(children: readonly NamedChild[]): Map<string, NamedChild[]> {
  let bearers = bearersByList.get(children);
  if (!bearers) {
    bearers = groupedBy(children, nameKey);
    bearersByList.set(children, bearers);
  }
  return bearers;
}

/** Nobody tells "Ada O" and "Ada O." apart either. */
function nameKey({ display_name }: NamedChild): string {
  return namePartsOf(display_name).join(' ');
}
