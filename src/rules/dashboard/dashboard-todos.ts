import { lastSessionBefore, nextOpenSession } from '../club/sessions/session-days.ts';
import { beforeTodos } from './before-todos.ts';
import { followUpTodos } from './follow-up-todos.ts';
import { phoneTodos } from './phone-todos.ts';
import { recordsTodos } from './records-todos.ts';
import type { DashboardTodo } from './todo.ts';
import type { TodoInput } from './todo-input.ts';

/** Everything that waits for the club's adults, in the order in which it is shown. */
export function dashboardTodos(input: TodoInput): DashboardTodo[] {
  const next = nextOpenSession(input.sessions, input.today);
  if (input.listFrom) return phoneTodos(next, input, input.listFrom);
  // The next session is passed in so that the last one is sought relative to it.
  const last = lastSessionBefore(input.sessions, input.today, next);
  return [...beforeTodos(next, input), ...followUpTodos(input), ...recordsTodos(last, input)];
}
