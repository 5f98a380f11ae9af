import { listText } from '../../../base/figure-text.ts';
import { namesById } from '../../model/child-names.ts';
import { cameWhilePaused } from './came-while-paused.ts';
import type { MergePreview } from './merge-bundle.ts';
import { incomingLists } from './merge-lists.ts';

/** Names the children who went on coming to the club where nobody had heard that they were paused or had left. */
export function pausedThoughHere({
  local,
  bundle,
  result,
}: Pick<MergePreview, 'local' | 'bundle' | 'result'>): string[] {
  if (!result.ok) return [];
  const { students, class_sessions } = result.nextState;
  const copies = [...local.students, ...incomingLists(bundle).students];
  const expected = new Set(copies.filter(({ active }) => active).map(child => child.student_id));
  const asked = result.report.conflicts.flatMap(conflict =>
    conflict.kind === 'STUDENT_FIELDS' && conflict.fields.includes('active')
      ? conflict.student_id
      : [],
  );
  const unheard = students.filter(
    ({ student_id }) => expected.has(student_id) && !asked.includes(student_id),
  );
  const came = unheard.filter(child =>
    class_sessions.some(held => cameWhilePaused(held, [child]).length > 0),
  );
  if (came.length === 0) return [];
  const names = namesById(students);
  return [
    `Paused or marked as alumni on one device, but present on another since: ${listText(came.map(child => names.get(child.student_id)!))}. Still coming? Press “Make active” on the child’s page.`,
  ];
}
