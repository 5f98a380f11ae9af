import type { Assessment } from '../assessment/placement/assessment-record.ts';
import type { ClubConfig } from '../model/club-config.ts';
import type { BackupStates, DashboardData } from './dashboard-data.ts';
import type { TodoAction } from './todo.ts';

type Lists =
  | 'sessions'
  | 'students'
  | 'teachers'
  | 'teams'
  | 'diagnostics'
  | 'plans'
  | 'vrnhForms'
  | 'bookLoans'
  | 'staffMode';

export interface TodoInput
  extends Pick<DashboardData, Lists>,
    Partial<Omit<BackupStates, 'unexported'>> {
  today: string;
  config: ClubConfig;
  placements: readonly Assessment[];
  /** The children still to assess at the next session. */
  assessmentList: readonly string[] | null;
  print: { missionCards: number; catchUpGroups: number } | null;
  unexported: { count: number; oldestDays: number | null };
  phonePacks?: number;
  /** The way to the newer list, on a device that gets its sessions from another one. */
  listFrom?: TodoAction | null;
}
