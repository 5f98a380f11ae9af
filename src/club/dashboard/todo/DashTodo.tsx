import { childrenText } from '../../../base/figure-text.ts';
import { type DashboardTodo, groupTodos, todoGroupTitle } from '../../../rules/dashboard/todo.ts';
import { presentIds } from '../../../rules/model/attendance-weeks.ts';
import type { ClassSession } from '../../../rules/model/class-session.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import { mayOpenPath } from '../../../shell/session/permissions.ts';
import { Icon } from '../../../ui/Icon.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { StatusPill } from '../../../ui/status/StatusPill.tsx';
import styles from './DashTodo.module.css';
import { type ChildHandlers, TodoChildren } from './TodoChildren.tsx';

export const TODO_HEADING_ID = 'dash-todo-title';

interface ItemProps extends ChildHandlers {
  /** Null for an adult who may not see names. */
  names: ReadonlyMap<string, string> | null;
}

export interface DashTodoProps extends ItemProps {
  todos: readonly DashboardTodo[];
  /** Some to-dos follow from figures that are still to come. */
  isReading: boolean;
  next: ClassSession | null;
  /** How many children need a mission card at today's session; null on any other day. */
  cardsToday: number | null;
  /** How many children the first day is there to place; 0 on any other. */
  toPlaceToday: number;
}

export function DashTodo(props: DashTodoProps) {
  const { todos, isReading, cardsToday, toPlaceToday, ...itemProps } = props;
  const { next } = itemProps;
  const isEmpty = todos.length === 0 && !isReading;
  return (
    <Card aria-labelledby={TODO_HEADING_ID} data-testid="dash-todo">
      <div>
        <h2 id={TODO_HEADING_ID} tabIndex={-1}>
          To do
        </h2>
        <p class={styles.note} data-testid="dash-todo-count">
          {isReading ? 'Loading…' : `${todos.length} open · worked out from your records`}
        </p>
      </div>
      {isEmpty && (
        <p data-testid="dash-todo-empty">
          {cardsToday === null
            ? 'Nothing to do before the next session.'
            : 'Your records are ready for today’s session.'}
        </p>
      )}
      {next && toPlaceToday > 0 && <FirstDay next={next} toPlace={toPlaceToday} />}
      {/* That cards are due is no to-do on the day itself, but nobody knows whether they were printed. */}
      {isEmpty && next && !!cardsToday && (
        <p>
          Are the children’s cards printed?{' '}
          <Link href={href('/club/cards', { week: next.week_number })}>Mission cards</Link>
        </p>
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

function FirstDay({ next, toPlace }: { next: ClassSession; toPlace: number }) {
  const children = childrenText(toPlace);
  if (presentIds(next).size === 0) {
    return <p data-testid="dash-todo-place">Next: check-in, then a placement for {children}.</p>;
  }
  return (
    <p data-testid="dash-todo-place">
      Still to place today: {children}.{' '}
      <Link href={href('/assessment', { session: next.class_session_id })}>To assess</Link>
    </p>
  );
}

interface TodoItemProps extends ItemProps, Pick<DashTodoProps, 'next'> {
  todo: DashboardTodo;
}

function TodoItem({ todo, next, names, ...handlers }: TodoItemProps) {
  const { id, urgent, title, detail, where, action, also = [], noPrinter } = todo;
  const mayFollow = also.filter(({ path }) => mayOpenPath(path));
  return (
    <li
      class={styles.item}
      data-testid="dash-todo-item"
      data-kind={id}
      data-urgent={String(urgent)}
    >
      <span class={urgent ? styles.urgent : styles.dot} aria-hidden="true">
        {urgent && <Icon name="warning" size={18} />}
      </span>
      <div class={styles.words}>
        <p class={styles.title}>
          {urgent && <span class="visually-hidden">Urgent: </span>}
          <span data-testid="dash-todo-title">{title}</span>
        </p>
        {names && todo.studentIds.length > 0 && (
          <TodoChildren todo={todo} names={names} {...handlers} />
        )}
        {detail && <p class={styles.note}>{detail}</p>}
        {noPrinter && <p class={styles.note}>{noPrinter}</p>}
        {mayFollow.map(({ label, path, query }) => (
          <p key={label} class={styles.note}>
            <Link class="tap-link" href={href(path, query)} data-testid="dash-todo-also">
              {label}
            </Link>
          </p>
        ))}
        {id === 'PRINT' && next && action?.path !== '/schedule' && (
          <p class={styles.note}>
            <Link
              class="tap-link"
              href={href('/schedule', { session: next.class_session_id, open: 'papers' })}
              data-testid="dash-todo-needs"
            >
              What else to print, and what to bring
            </Link>
          </p>
        )}
        {id === 'PRINT' && <p class={styles.note}>Stays here until the day, printed or not.</p>}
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
