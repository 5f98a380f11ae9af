/*
 * Gives a phone at most two to-dos: fetch the list when no open session is known, and send records
 * when some are unexported. The path in listFrom decides whether both point to syncing or to the
 * import and export pages.
 */
import { countText } from '../../base/figure-text.ts';
import type { ClassSession } from '../model/class-session.ts';
import { type DashboardTodo, makeTodo, type TodoAction } from './todo.ts';
import type { TodoInput } from './todo-input.ts';

const BY_SYNC = 'Phone › Class notes › Sync';

/** A phone beside a laptop takes the list and gives its records; all else is done on the laptop. */
export function phoneTodos(
  next: ClassSession | null,
  { unexported: { count } }: TodoInput,
  listFrom: TodoAction,
): DashboardTodo[] {
  const isSynced = listFrom.path === '/teacher/sync';
  // Each condition yields false or a to-do, hence the filter on false rather than null. With no
  // next session and 3 unsent records both appear, fetching first.
  return [
    !next &&
      makeTodo('CREATE_SESSION', {
        title: 'Get the laptop’s list',
        where: isSynced ? BY_SYNC : 'Data › Import',
        action: listFrom,
      }),
    count > 0 &&
      makeTodo('EXPORT', {
        title: `Send ${countText(count, 'record')}`,
        where: isSynced ? BY_SYNC : 'Data › Export',
        action: {
          label: 'Send',
          ...(isSynced ? { path: listFrom.path } : { path: '/export', query: { kind: 'full' } }),
        },
      }),
  ].filter(todo => todo !== false);
}
