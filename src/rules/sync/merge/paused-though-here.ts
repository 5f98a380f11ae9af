import { listText } from '../../../base/figure-text.ts';
import { namesById } from '../../model/child-names.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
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
  const asked = result.report.conflicts.flatMap(conflict =>
    conflict.kind === 'STUDENT_FIELDS' && conflict.fields.includes('active')
      ? conflict.student_id
      : [],
  );
  // Where the other device knew of the pause, too, it was the one to tell its adult.
  const pausedThere = idsOf(incomingLists(bundle).students.filter(({ active }) => !active));
  const known = cameTo(local.class_sessions, local.students);
  const came = cameTo(class_sessions, students);
  const nameOf = namesById(students);
  const names = local.students
    .filter(({ active, student_id }) => active || !pausedThere.has(student_id))
    .map(({ student_id }) => student_id)
    .filter(id => came.has(id) && !known.has(id) && !asked.includes(id))
    .map(id => nameOf.get(id)!);
  if (names.length === 0) return [];
  return [
    `Paused or marked as alumni on one device, but present on another since: ${listText(names)}. Still coming? Press “Make active” on the child’s page.`,
  ];
}

function cameTo(sessions: readonly ClassSession[], children: readonly Student[]): Set<string> {
  const paused = children.filter(({ active }) => !active);
  return idsOf(sessions.flatMap(held => cameWhilePaused(held, paused)));
}

function idsOf(children: readonly Student[]): Set<string> {
  return new Set(children.map(({ student_id }) => student_id));
}
