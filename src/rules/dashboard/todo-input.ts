import type { Assessment } from '../assessment/placement/assessment-record.ts';
import type { ClubConfig } from '../model/club-config.ts';
import type { BackupStates, DashboardData, DashboardExtras } from './dashboard-data.ts';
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
  | 'deviceId'
  | 'staffMode';

export interface TodoInput
  extends Pick<DashboardData, Lists>,
    Partial<Omit<BackupStates, 'unexported'>> {
  today: string;
  config: ClubConfig;
  placements: readonly Assessment[];
  /** The children still to assess at the next session. */
  assessmentList: readonly string[] | null;
  print: {
    missionCards: number;
    catchUpGroups: number;
  } | null;
  askedChecks?: DashboardExtras['askedChecks'];
  lostBooks?: DashboardExtras['lostBooks'];
  unexported: { count: number; oldestDays: number | null };
  phonePacks?: number;
  mayApproveMoves: boolean;
  mayMergeResults: boolean;
  /** The way to the newer list, on a device that gets its sessions from another one. */
  listFrom?: TodoAction | null;
}
