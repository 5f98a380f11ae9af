import { compareByCode, mayBeOneName, namesAmong } from '../../model/child-names.ts';
import type { Student } from '../../model/student.ts';
import { editOf } from './child-edits.ts';
import type { MergePreview } from './merge-bundle.ts';
import { incomingLists } from './merge-lists.ts';

/**
 * A child whom two devices added is on the list twice until an adult marks one of the two as alumni. Where each device's
 * adult has kept another one, the merge would leave none, and nobody would miss the child.
 */
export function leftTwice({
  local,
  bundle,
  result,
}: Pick<MergePreview, 'local' | 'bundle' | 'result'>): string[] {
  if (!result.ok) return [];
  const { students } = result.nextState;
  const keptHere = idsOfActive(local.students);
  // Of two who have left one after the other, the adult who marked the second knew of the first.
  const kept = new Set([...keptHere, ...idsOfActive(incomingLists(bundle).students)]);
  const gone = students.filter(({ active, student_id }) => !active && kept.has(student_id));
  const nameOf = namesAmong(students);
  const texts = gone
    .filter(({ student_id }) => keptHere.has(student_id))
    .flatMap(child => {
      const isDouble = ({ display_name }: Student) =>
        mayBeOneName(display_name, child.display_name);
      const double = gone.filter(isDouble).find(other => markedBy(other) !== markedBy(child));
      if (!double || students.some(other => other.active && isDouble(other))) return [];
      const [first, second] = [child, double].sort(compareByCode).map(nameOf);
      return `${first} and ${second} were paused or marked as alumni on different devices. Are they one child who still comes? Then one of them has to be active: press “Make active” on its page.`;
    });
  return [...new Set(texts)];
}

function idsOfActive(children: readonly Student[]): Set<string> {
  return new Set(children.filter(({ active }) => active).map(({ student_id }) => student_id));
}

function markedBy(child: Student): string {
  return editOf(child, 'active').updated_by_device;
}
