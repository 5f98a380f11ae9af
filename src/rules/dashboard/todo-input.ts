import type { Assessment } from '../assessment/placement/assessment-record.ts';
import type { ClubConfig } from '../model/club-config.ts';
import type { ThemePackId } from '../model/club-constants.ts';
import type { BackupStates, DashboardData } from './dashboard-data.ts';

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
