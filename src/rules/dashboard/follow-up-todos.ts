/*
 * Turns student, move-up and loan records into at most three to-dos, one per kind of follow-up.
 * Each helper works alone and returns null when nobody is concerned, and followUpTodos drops the
 * nulls while keeping the order. The per-child maps use the same student ids as studentIds, so
 * that a note can be found for each listed child.
 */
import { childrenText, countText } from '../../base/figure-text.ts';
import { moveUpToCheck } from '../club/figures/club-figures.ts';
import { latestPromotionDecisions } from '../club/move-up/promotions.ts';
import { absenceFollowUps } from '../model/attendance-weeks.ts';
import { loanOverview } from '../stories/bank/book-loans.ts';
import { type DashboardTodo, makeTodo } from './todo.ts';
import type { TodoInput } from './todo-input.ts';

/**
 * Looked up by the step that moveUpToCheck gives, so a new step there needs a text here.
 */
const MOVE_UP_STEP_NOTES = {
  RUN_CHECK: 'needs the nonword check first',
  SEND: 'passed the check: send to the lead teacher',
};

/** The children whom somebody should look after this week. */
export function followUpTodos(input: TodoInput): DashboardTodo[] {
  return [missedTodo(input), moveUpTodo(input), overdueBooksTodo(input)].filter(
    todo => todo !== null,
  );
}

function missedTodo({ students }: TodoInput) {
  const away = absenceFollowUps(students);
  if (away.length === 0) return null;
  return makeTodo('MISSED', {
    title: `Missed 2 weeks or more: ${childrenText(away.length)}`,
    detail:
      'Call or visit the family (in Igbo if that is easier for them). A child leaves the list when they are checked in again.',
    where: 'Mark each family Contacted here.',
    studentIds: away.map(child => child.student_id),
    notes: new Map(
      away.map(child => [child.student_id, countText(child.consecutive_absences, 'week')]),
    ),
    contacted: new Map(away.map(child => [child.student_id, child.follow_up_contacted_on ?? null])),
  });
}

function moveUpTodo({ students, placements, diagnostics, sessions }: TodoInput) {
  const decisions = latestPromotionDecisions(sessions);
  // The latest decisions are taken from the sessions first and handed over, so that the check can
  // take them into account.
  const ready = moveUpToCheck(students, placements, diagnostics, decisions);
  if (ready.length === 0) return null;
  return makeTodo('MOVE_UP', {
    title: `Move up? ${childrenText(ready.length)} to check`,
    where: 'Students',
    action: { label: 'Open', path: '/students' },
    studentIds: ready.map(({ student }) => student.student_id),
    notes: new Map(
      ready.map(({ student, step }) => [student.student_id, MOVE_UP_STEP_NOTES[step]]),
    ),
  });
}

function overdueBooksTodo({ bookLoans, today }: TodoInput) {
  const overdue = loanOverview(bookLoans, today).out.filter(({ status }) => status === 'OVERDUE');
  if (overdue.length === 0) return null;
  // The title counts books and the ids count children: a child with two overdue books adds 2 to
  // the title but appears once in studentIds, thanks to the Set.
  return makeTodo('BOOKS', {
    title: `Overdue: ${countText(overdue.length, 'book')}`,
    detail: 'Ask kindly; never in front of the class.',
    where: 'Book bank',
    action: { label: 'Book Bank', path: '/books' },
    studentIds: [...new Set(overdue.map(({ loan }) => loan.student_id))],
  });
}
