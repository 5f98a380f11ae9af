import type { ClassSession } from '../model/class-session.ts';
import { sessionLabel } from '../model/session-label.ts';

export const TODO_GROUPS = ['BEFORE', 'FOLLOW_UP', 'RECORDS'] as const;
export type TodoGroup = (typeof TODO_GROUPS)[number];

export const TODO_GROUP_OF = {
  CREATE_SESSION: 'BEFORE',
  PLAN: 'BEFORE',
  ADULTS: 'BEFORE',
  REVIEW_PLANS: 'BEFORE',
  PLACEMENT_LIST: 'BEFORE',
  PRINT: 'BEFORE',
  MISSED: 'FOLLOW_UP',
  MOVE_UP: 'FOLLOW_UP',
  BOOKS: 'FOLLOW_UP',
  END_SESSION: 'RECORDS',
  HUDDLE: 'RECORDS',
  VRNH: 'RECORDS',
  EXPORT: 'RECORDS',
  PHONE_PACKS: 'RECORDS',
  BACKUP: 'RECORDS',
  CLOUD_BACKUP_STALE: 'RECORDS',
} as const satisfies Record<string, TodoGroup>;
export type TodoKind = keyof typeof TODO_GROUP_OF;

const URGENT: readonly TodoKind[] = [
  'CREATE_SESSION',
  'PLAN',
  'ADULTS',
  'MISSED',
  'EXPORT',
  'BACKUP',
];

export interface TodoAction {
  label: string;
  path: string;
  query?: Record<string, string>;
}

/** Worked out from the records and never stored: it goes away when the thing is done. */
export interface DashboardTodo {
  id: TodoKind;
  group: TodoGroup;
  urgent: boolean;
  title: string;
  detail: string | null;
  /** Where in the application it is done. */
  where: string;
  action: TodoAction | null;
  studentIds: readonly string[];
  /** By child: what stands beside the name. */
  notes?: ReadonlyMap<string, string>;
  /** By child: the day on which the family was contacted. */
  contacted?: ReadonlyMap<string, string | null>;
}

type TodoFields = Pick<DashboardTodo, 'title' | 'where'> &
  Partial<Omit<DashboardTodo, 'id' | 'group' | 'urgent'>>;

export function makeTodo(kind: TodoKind, fields: TodoFields): DashboardTodo {
  const fixed = { id: kind, group: TODO_GROUP_OF[kind], urgent: URGENT.includes(kind) };
  return { ...fixed, detail: null, action: null, studentIds: [], ...fields };
}

/** The page that an adult must be allowed to open; families are contacted by who takes attendance. */
export function todoPath({ action }: DashboardTodo): string {
  return action?.path ?? '/checkin';
}

export function groupTodos(
  todos: readonly DashboardTodo[],
): { group: TodoGroup; items: DashboardTodo[] }[] {
  return TODO_GROUPS.map(group => ({
    group,
    items: todos.filter(todo => todo.group === group),
  })).filter(({ items }) => items.length > 0);
}

export function todoGroupTitle(group: TodoGroup, next: ClassSession | null): string {
  if (group === 'FOLLOW_UP') return 'Follow up this week';
  if (group === 'RECORDS') return 'Records and admin';
  return `Before ${next ? sessionLabel(next) : 'the next session'}`;
}
