import { publicNameOf } from './public-name.ts';
import type { Student } from './student.ts';

/** What a child is called in class and in a tip for its parents; empty for a blank name. */
export function firstNameOf(child: Pick<Student, 'display_name'>): string {
  const [first = ''] = publicNameOf(child).split(/\s+/);
  // As in a school register: "Bello, Ade".
  return first.replace(/,$/, '');
}
