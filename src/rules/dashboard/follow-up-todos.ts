import { localDateOf } from '../../base/dates.ts';
import { childrenText, countText } from '../../base/figure-text.ts';
import { currentWave } from '../assessment/big/assessment-windows.ts';
import { countDueInRound } from '../assessment/big/round-status.ts';
import {
  hasNoPlacementChecks,
  neverPlaced,
  TYPE_IN_SHEETS,
} from '../assessment/hub/assessment-blocks.ts';
import { isShowSession } from '../club/classes/show-families.ts';
import { moveUpToCheck } from '../club/figures/club-figures.ts';
import { latestPromotionDecisions } from '../club/move-up/promotions.ts';
import { planForTests } from '../club/run/ready-made-plan.ts';
import { checkedInDays } from '../club/sessions/club-days.ts';
import { lastSessionBefore } from '../club/sessions/session-days.ts';
import { absenceFollowUps, attendanceOfWeek, presentIds } from '../model/attendance-weeks.ts';
import { hasFallenOut, isCheckedIn } from '../model/check-in.ts';
import type { ClassSession } from '../model/class-session.ts';
import { sessionLabel } from '../model/session-label.ts';
import { loanOverview } from '../stories/bank/book-loans.ts';
import { type DashboardTodo, makeTodo, mergeResultsText } from './todo.ts';
import type { TodoInput } from './todo-input.ts';

const MOVE_UP_STEP_NOTES = {
  RUN_CHECK: 'needs the nonword check first',
  SEND: 'passed the check: send to the lead teacher',
};

/** The children whom somebody should look after this week. */
export function followUpTodos(
  last: ClassSession | null,
  before: readonly DashboardTodo[],
  input: TodoInput,
): DashboardTodo[] {
  return [
    unplacedTodo(last, before, input),
    roundSheetsTodo(last, input),
    askedTodo(input),
    missedTodo(last, input),
    moveUpTodo(input),
    overdueBooksTodo(input),
  ].filter(todo => todo !== null);
}

/** Those who have come and have no level yet: their sheets may lie in a bag. */
function unplacedTodo(
  last: ClassSession | null,
  before: readonly DashboardTodo[],
  input: TodoInput,
) {
  const { students, sessions, listFrom } = input;
  // The other device may have their results.
  if (!last || listFrom) return null;
  const listed = before.find(({ id }) => id === 'PLACEMENT_LIST')?.studentIds ?? [];
  const waiting = neverPlaced(students).filter(({ student_id: id }) => !listed.includes(id));
  if (waiting.length === 0) return null;
  const held = sessions.filter(({ session_date }) => session_date <= last.session_date);
  const came = attendanceOfWeek(held);
  const unplaced = waiting.filter(({ student_id: id }) => came.get(id) === 'P');
  if (unplaced.length === 0) return null;
  return makeTodo('UNPLACED', {
    title: `Came, but not placed yet: ${childrenText(unplaced.length)}`,
    detail: `${TYPE_IN_SHEETS} Tested on a phone? ${mergeResultsText(input)}. Place the others next time.`,
    where: 'Assessment › To assess',
    action: { label: 'Open list', path: '/assessment' },
    studentIds: unplaced.map(({ student_id }) => student_id),
  });
}

/** The others may have read for an adult who marked on paper, or on a phone: once the round is over, nobody asks again. */
function roundSheetsTodo(last: ClassSession | null, input: TodoInput) {
  const { config, students, sessions, placements, listFrom } = input;
  // A day since then may have fallen out.
  const held = last && lastSessionBefore(checkedInDays(sessions), last.session_date, null);
  // The other device may have their results.
  if (!held || listFrom) return null;
  const week = held.week_number;
  const present = presentIds(held);
  // Those without a level have a to-do of their own.
  const came = students.filter(child => present.has(child.student_id) && child.last_assessed_at);
  // Whoever was only placed that day has read enough.
  const unread = came.filter(
    child => (localDateOf(child.last_assessed_at ?? '') ?? '') < held.session_date,
  );
  const due = countDueInRound(config, week, unread, placements);
  if (due === 0) return null;
  // With the families there nobody is tested outside the plan, where the round goes on in the week after.
  const goesOn = currentWave(config, week) === currentWave(config, week + 1);
  const isUntested =
    goesOn && due === came.length && hasNoPlacementChecks(planForTests(input, held));
  if (isUntested && isShowSession(held, input)) return null;
  return makeTodo('ROUND_SHEETS', {
    title: `Came, but no big assessment yet: ${childrenText(due)}`,
    detail: `${TYPE_IN_SHEETS} Tested on a phone? ${mergeResultsText(input)}.`,
    where: 'Assessment › Big assessment',
    action: { label: 'Open', path: '/assessment/big' },
  });
}

function askedTodo({ askedChecks = new Map() }: TodoInput) {
  const way = {
    where: 'Assessment › To assess',
    action: { label: 'Open list', path: '/assessment' },
  };
  if (typeof askedChecks === 'string') {
    const title = 'Could not read which checks class notes ask for';
    return makeTodo('ASKED', { ...way, title, detail: askedChecks });
  }
  if (askedChecks.size === 0) return null;
  return makeTodo('ASKED', {
    ...way,
    title: `Class notes ask for a check: ${childrenText(askedChecks.size)}`,
    detail: 'No time for it in the session? Do it before or after.',
    studentIds: [...askedChecks.keys()],
    notes: askedChecks,
  });
}

function missedTodo(last: ClassSession | null, input: TodoInput) {
  const { students, sessions, listFrom } = input;
  const away = absenceFollowUps(students, sessions);
  if (away.length === 0) return null;
  // On a day marked on paper they may have come.
  const lacksMarks = last && !isCheckedIn(last) && !hasFallenOut(last);
  const markFirst = lacksMarks
    ? `${sessionLabel(last)} isn’t checked in yet: mark first who came. `
    : '';
  return makeTodo('MISSED', {
    title: `Missed 2 weeks or more: ${childrenText(away.length)}`,
    detail: `${listFrom ? 'Ask before you call: another adult may have called already. ' : markFirst}Call or visit the family (in Igbo if that is easier for them). A child leaves the list when they are checked in again.`,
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
  const ready = moveUpToCheck(students, placements, diagnostics, decisions);
  const [only, ...others] = ready.map(({ student }) => student.student_id);
  if (!only) return null;
  return makeTodo('MOVE_UP', {
    title: `Move up? ${childrenText(ready.length)} to check`,
    where: 'Students',
    // Another suggestion may stand in the child's row.
    action: {
      label: 'Open',
      path: '/students',
      ...(others.length === 0 && { query: { moveup: only } }),
    },
    studentIds: [only, ...others],
    notes: new Map(
      ready.map(({ student, step }) => [student.student_id, MOVE_UP_STEP_NOTES[step]]),
    ),
  });
}

function overdueBooksTodo({ bookLoans, today, listFrom }: TodoInput) {
  // The children's list says nothing of books that were given back on the other device.
  if (listFrom) return null;
  const overdue = loanOverview(bookLoans, today).out.filter(({ status }) => status === 'OVERDUE');
  if (overdue.length === 0) return null;
  return makeTodo('BOOKS', {
    title: `Overdue: ${countText(overdue.length, 'book')}`,
    detail: 'Out for 14 days or more. Ask kindly; never in front of the class.',
    where: 'Book bank',
    action: { label: 'Book Bank', path: '/books' },
    studentIds: [...new Set(overdue.map(({ loan }) => loan.student_id))],
  });
}
