import { MOVE_UP_LENGTH } from '../../assessment/hub/how-to-texts.ts';
import type { Launch } from '../../assessment/hub/launch.ts';
import { shortLevelName } from '../../model/levels.ts';
import type { Student } from '../../model/student.ts';
import { moveUpToCheck } from '../figures/club-figures.ts';
import type { MoveUpReason } from '../move-up/move-up-advice.ts';
import { moveUpAdvice } from '../move-up/move-up-advice.ts';
import { moveUpState } from '../move-up/move-up-state.ts';
import type { AssessTodo, TodoReason } from './assess-todo.ts';
import type { BoardRecords } from './board-records.ts';

const CLOSER_LOOK_DETAILS: Readonly<Partial<Record<MoveUpReason, string>>> = {
  ROTE_MEMORIZER: 'Reads from memory, not by sounding out',
  BELOW_TRACK: 'Last placement is below the class level',
  NO_PROGRESS: 'No progress in 4 weeks',
};

/** First what an adult asked for, then children who may move up, then those who are stuck. */
export function dueSkillChecks(records: BoardRecords): AssessTodo[] {
  const nominated = [...records.nominations.skill].map(([studentId, { note, detail }]) => {
    // An empty list joins to an empty string, which `||` turns into undefined; two entries `a` and
    // `b` give `a,b`.
    const prefill = note.trigger.prefill_subtests.join(',') || undefined;
    return skillTodo(studentId, 'NOMINATED', detail, { obs: note.id, prefill });
  });
  return [
    ...nominated,
    ...records.active.flatMap(child => moveUpCheck(child, records) ?? []),
    ...records.active.flatMap(child => closerLook(child, records) ?? []),
  ];
}

function moveUpCheck(child: Student, records: BoardRecords): AssessTodo | null {
  const assessments = records.assessmentsOf(child);
  const checks = records.checksOf(child);
  // With no entry for the child, `waiting` is undefined and ends in null just as another step
  // does.
  const [waiting] = moveUpToCheck([child], assessments, checks, records.moveUpDecisions);
  if (waiting?.step !== 'RUN_CHECK') return null;
  const track = shortLevelName(moveUpAdvice(child, assessments).to_track ?? '');
  const detail = `Ready for ${track}? ${MOVE_UP_LENGTH} made-up word check first`;
  return skillTodo(child.student_id, 'MOVE_UP_CHECK', detail, { purpose: 'MOVE_UP_CHECK' });
}

function closerLook(child: Student, records: BoardRecords): AssessTodo | null {
  const { advice, needsCloserLook } = moveUpState(
    child,
    records.assessmentsOf(child),
    records.checksOf(child),
  );
  if (!needsCloserLook) return null;
  // Only the first reason is looked up; one without a text leaves the detail empty.
  const detail = CLOSER_LOOK_DETAILS[advice.reasons[0]!] ?? '';
  return { ...skillTodo(child.student_id, 'STUCK', detail), for_session: false };
}

/** The link names no session: a skill check takes that of the class note. */
function skillTodo(
  student_id: string,
  reason: TodoReason,
  detail: string,
  query?: Launch['query'],
): AssessTodo {
  const launch = { path: '/student/assess', query: { id: student_id, ...query } };
  // `for_session` is true even without a session; the card's slot tests for that itself.
  return { student_id, kind: 'SKILL', reason, detail, form: null, launch, for_session: true };
}
