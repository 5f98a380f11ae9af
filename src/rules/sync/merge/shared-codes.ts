import { compareCodeUnits } from '../../../base/compare.ts';
import { nextStamp } from '../../../base/stamps.ts';
import { newLearnerCode, normalizeLearnerCode } from '../../club/children/learner-codes.ts';
import type { Cohort } from '../../model/club-config.ts';
import type { Student } from '../../model/student.ts';
import { type CodeConflict, type ConflictChoices, chosenSide } from './conflicts.ts';

/*
 * Two devices that each add a child give both the same next learner code, and the spreadsheets know
 * children by nothing else.
 */

/**
 * The children whom the merge brings with a code that another child has here. Earlier versions merged such
 * children as they were, so two who are both here may share one, too. A phone leaves those to the laptop,
 * whose list it follows.
 */
export function codeConflicts(
  club: Cohort,
  local: readonly Student[],
  merged: readonly Student[],
  isList: boolean,
): CodeConflict[] {
  const codeHere = new Map(local.map(child => [child.student_id, child.learner_code]));
  const isHere = (child: Student) => codeHere.get(child.student_id) === child.learner_code;
  const newcomers = merged.filter(child => !isHere(child));
  if (newcomers.length === 0 && isList) return [];
  // Who keeps the code comes last, and so holds it.
  const here = merged.filter(isHere).sort((a, b) => (keepsCode(a, b) ? 1 : -1));
  const holders = new Map(here.map(child => [codeOf(child), child]));
  const sharing = isList ? [] : here.filter(child => holders.get(codeOf(child)) !== child);
  const codes = merged.map(codeOf);
  return [...sharing, ...newcomers].flatMap(incoming => {
    const holder = holders.get(codeOf(incoming));
    if (!holder) return [];
    const new_code = newLearnerCode(club, codes);
    codes.push(new_code);
    const kept = keepsCode(incoming, holder) ? 'INCOMING' : 'LOCAL';
    const { student_id } = incoming;
    const are_both_here = sharing.includes(incoming);
    return [
      { kind: 'LEARNER_CODE', student_id, local: holder, incoming, kept, new_code, are_both_here },
    ];
  });
}

/**
 * The children who give up their code, with their new one. They keep their stamps: with new ones, this
 * copy would undo what another device has changed in the child.
 */
export function recodedChildren(
  students: readonly Student[],
  conflicts: readonly CodeConflict[],
  choices: ConflictChoices,
  now: string,
): Student[] {
  const byId = new Map(students.map(child => [child.student_id, child]));
  return conflicts.flatMap(conflict => {
    const pair = [conflict.local, conflict.incoming].map(child => byId.get(child.student_id)!);
    // Another choice may have settled it already.
    if (codeOf(pair[0]!) !== codeOf(pair[1]!)) return [];
    const recoded = chosenSide(conflict, choices) === 'LOCAL' ? pair[1]! : pair[0]!;
    const learner_code_at = nextStamp(now, recoded.learner_code_at);
    return [{ ...recoded, learner_code: conflict.new_code, learner_code_at }];
  });
}

function codeOf({ learner_code }: Student): string {
  return normalizeLearnerCode(learner_code);
}

/**
 * Papers have the code of a child who has read, else the older one keeps it. The same from both sides, so that two adults
 * who leave the suggestion come to one result.
 */
function keepsCode(a: Student, b: Student): boolean {
  const hasRead = ({ last_assessed_at }: Student) => !!last_assessed_at;
  if (hasRead(a) !== hasRead(b)) return hasRead(a);
  const order =
    compareCodeUnits(a.created_at, b.created_at) || compareCodeUnits(a.student_id, b.student_id);
  return order < 0;
}
