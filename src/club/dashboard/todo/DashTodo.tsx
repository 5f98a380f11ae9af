import { type DashboardTodo, groupTodos, todoGroupTitle } from '../../../rules/dashboard/todo.ts';
import type { ClassSession } from '../../../rules/model/class-session.ts';
import type { Student } from '../../../rules/model/student.ts';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import { Icon } from '../../../ui/Icon.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { StatusPill } from '../../../ui/status/StatusPill.tsx';
import styles from './DashTodo.module.css';
import { type ChildHandlers, TodoChildren } from './TodoChildren.tsx';

/**
 * Exported so that code elsewhere can find the heading. The card is labelled by it, and its
 * tabIndex of -1 lets a script focus it without adding a tab stop.
 */
export const TODO_HEADING_ID = 'dash-todo-title';

interface ItemProps extends ChildHandlers {
  /** Null for an adult who may not see names. */
  students: readonly Student[] | null;
}

interface DashTodoProps extends ItemProps {
  todos: readonly DashboardTodo[];
  next: ClassSession | null;
}

/**
 * `itemProps` gathers `students` and the handlers, so a new field in `ChildHandlers` reaches the
 * items without a change here.
 */
export function DashTodo({ todos, next, ...itemProps }: DashTodoProps) {
  return (
    <Card aria-labelledby={TODO_HEADING_ID} data-testid="dash-todo">
      <div>
        <h2 id={TODO_HEADING_ID} tabIndex={-1}>
          To do
        </h2>
        <p class={styles.note} data-testid="dash-todo-count">
          {todos.length} open · worked out from your records
        </p>
      </div>
      {todos.length === 0 && (
        <p data-testid="dash-todo-empty">Nothing to do before the next session.</p>
      )}
      {groupTodos(todos).map(({ group, items }) => (
        <section key={group} data-testid="dash-todo-group" data-group={group}>
          <h3 class={styles.group}>
            <span>{todoGroupTitle(group, next)}</span>{' '}
            <StatusPill class={styles.count}>{items.length}</StatusPill>
          </h3>
          <ul class={styles.items}>
            {items.map(todo => (
              <TodoItem key={todo.id} todo={todo} {...itemProps} />
            ))}
          </ul>
        </section>
      ))}
    </Card>
  );
}

/**
 * Children are listed only when `students` is not null and the to-do names at least one child; the
 * title, detail and action show either way. Urgency is told twice, because the icon is hidden from
 * screen readers and the word "Urgent" is hidden from sight.
 */
function TodoItem({ todo, students, ...handlers }: ItemProps & { todo: DashboardTodo }) {
  const { id, urgent, title, detail, where, action } = todo;
  return (
    <li class={styles.item} data-testid="dash-todo-item" data-kind={id}>
      <span class={urgent ? styles.urgent : styles.dot} aria-hidden="true">
        {urgent && <Icon name="warning" size={18} />}
      </span>
      <div class={styles.words}>
        <p class={styles.title}>
          {urgent && <span class="visually-hidden">Urgent: </span>}
          <span data-testid="dash-todo-title">{title}</span>
        </p>
        {students && todo.studentIds.length > 0 && (
          <TodoChildren todo={todo} students={students} {...handlers} />
        )}
        {detail && <p class={styles.note}>{detail}</p>}
        <div class={styles.way}>
          <p class={styles.where}>{where}</p>
          {action && (
            <LinkButton
              size="small"
              variant={urgent ? 'primary' : 'plain'}
              href={href(action.path, action.query)}
              data-testid="dash-todo-action"
            >
              {action.label}
            </LinkButton>
          )}
        </div>
      </div>
    </li>
  );
}
