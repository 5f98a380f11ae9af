import { lastSessionBefore, nextOpenSession } from '../club/sessions/session-days.ts';
import { beforeTodos } from './before-todos.ts';
import { followUpTodos } from './follow-up-todos.ts';
import { recordsTodos } from './records-todos.ts';
import type { DashboardTodo } from './todo.ts';
import type { TodoInput } from './todo-input.ts';

/** Everything that waits for the club's adults, in the order in which it is shown. */
export function dashboardTodos(input: TodoInput): DashboardTodo[] {
  const next = nextOpenSession(input.sessions, input.today);
  // The device that has the next session knows how the last one ended; an older copy does not.
  const isOutdated = !next && !!input.listFrom;
  const last = isOutdated ? null : lastSessionBefore(input.sessions, input.today, next);
  const before = beforeTodos(next, input);
  return [...before, ...followUpTodos(last, before, input), ...recordsTodos(last, input)];
}
