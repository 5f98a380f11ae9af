import type { StaffRole } from '../model/club-constants.ts';
import { type DashboardTodo, makeTodo } from './todo.ts';
import type { TodoInput } from './todo-input.ts';

/** Whether no adult of the device is a lead teacher although an admin could give somebody the role. */
export function lacksLead({ teachers }: Pick<TodoInput, 'teachers'>): boolean {
  const isAny = (role: StaffRole) => teachers.some(({ roles }) => roles.includes(role));
  return isAny('ADMIN') && !isAny('LEAD_TEACHER');
}

/**
 * Once the club's only lead teacher has left, moves up would wait for ever: an admin has no to-do for them. Of phones'
 * results the banner on every page tells.
 */
export function leadTodo(input: TodoInput): DashboardTodo | null {
  if (input.listFrom || !lacksLead(input)) return null;
  return makeTodo('LEAD', {
    title: 'Nobody here is a lead teacher',
    detail:
      'Only a lead teacher can approve moves up and merge phones’ results. Tick “Lead teacher” for somebody.',
    where: 'Settings › Teachers',
    action: { label: 'Teachers', path: '/settings/teachers' },
  });
}
