import { namesById } from '../../model/child-names.ts';
import { isCodeConflict } from './conflicts.ts';
import type { MergePreview } from './merge-bundle.ts';

/** Names the children whose learner code changed on another device: papers name a child by nothing else. */
export function recodedThere({ local, result }: Pick<MergePreview, 'local' | 'result'>): string[] {
  if (!result.ok) return [];
  const { students } = result.nextState;
  const names = namesById(students);
  const codesHere = new Map(local.students.map(child => [child.student_id, child.learner_code]));
  const owners = new Map(students.map(child => [child.learner_code, child.student_id]));
  // Where that one is taken here, the adult is asked about it, and told yet another one.
  const taken = result.report.conflicts
    .filter(isCodeConflict)
    .flatMap(({ incoming, kept }) => (kept === 'LOCAL' ? incoming.student_id : []));
  return students.flatMap(({ student_id, learner_code }) => {
    const before = codesHere.get(student_id);
    if (!before || before === learner_code || taken.includes(student_id)) return [];
    const owner = owners.get(before);
    const whose = owner ? ` ${before} is now ${names.get(owner)}’s.` : '';
    return `${names.get(student_id)} has a new learner code: ${learner_code}.${whose} Correct it on papers that are not typed in yet.`;
  });
}
