import type { Assessment } from '../assessment/placement/assessment-record.ts';
import { lastSessionBefore, nextOpenSession } from '../club/sessions/session-days.ts';
import type { ClubConfig } from '../model/club-config.ts';
import type { ThemePackId } from '../model/club-constants.ts';
import { beforeTodos } from './before-todos.ts';
import type { BackupStates, DashboardData } from './dashboard-data.ts';
import { followUpTodos } from './follow-up-todos.ts';
import { recordsTodos } from './records-todos.ts';
import type { DashboardTodo } from './todo.ts';

type Lists = 'sessions' | 'students' | 'teachers' | 'diagnostics' | 'plans' | 'vrnhForms';

export interface TodoInput extends Pick<DashboardData, Lists>, Partial<BackupStates> {
  today: string;
  config: ClubConfig;
  placements: readonly Assessment[];
  /** Of the next session's week. */
  pack: ThemePackId;
  /** The children still to assess at the next session. */
  assessmentList: readonly string[] | null;
  print: { missionCards: number; catchUpGroups: number } | null;
  unexported: { count: number; oldestDays: number | null };
  phonePacks?: number;
}

/** Everything that waits for the club's adults, in the order in which it is shown. */
export function dashboardTodos(input: TodoInput): DashboardTodo[] {
  const next = nextOpenSession(input.sessions, input.today);
  const last = lastSessionBefore(input.sessions, input.today, next);
  return [...beforeTodos(next, input), ...followUpTodos(input), ...recordsTodos(last, input)];
}
