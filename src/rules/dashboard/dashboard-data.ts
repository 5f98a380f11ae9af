import type { Assessment } from '../assessment/placement/assessment-record.ts';
import type { NextStepPlan } from '../assessment/skill/next-step-plans.ts';
import type { SkillCheck } from '../assessment/skill/skill-check.ts';
import type { SoundMatrix } from '../assessment/sounds/sound-matrix.ts';
import type { ClassSession } from '../model/class-session.ts';
import type { PlacementFormId, StaffMode } from '../model/club-constants.ts';
import type { Student } from '../model/student.ts';
import type { ListedTeacher } from '../model/teacher-list.ts';
import type { Team } from '../model/team.ts';
import type { VrnhFormRecord } from '../model/vrnh-form-record.ts';
import type { BookLoan } from '../stories/bank/book-loans.ts';
import type { CloudBackupAge } from '../sync/backup/cloud-backup-warning.ts';
import type { BackupFolderStatus } from '../sync/backup/folder-status.ts';

/** From this many records on, the reminder to export comes whatever their age. */
export const EXPORT_DUE_COUNT = 20;

export interface BackupStates {
  backup: BackupFolderStatus | null;
  cloud: CloudBackupAge | null;
  /** Why one of the two could not be read. No backup of that kind is made then. */
  backupFailure?: string;
  /** What has not been sent. `oldest` is read only below `EXPORT_DUE_COUNT`. */
  unexported: { count: number; oldest: string | null };
}

/** What the dashboard is first drawn from. */
export interface DashboardData extends BackupStates {
  sessions: readonly ClassSession[];
  students: readonly Student[];
  teams: readonly Team[];
  teachers: readonly (ListedTeacher & { display_name: string })[];
  assessments: readonly Assessment[];
  diagnostics: readonly SkillCheck[];
  plans: readonly NextStepPlan[];
  vrnhForms: readonly VrnhFormRecord[];
  /** Empty where the club lends no books. */
  bookLoans: readonly BookLoan[];
  /** For how many adults a session without a plan is. */
  staffMode: StaffMode;
  deviceLastForm: PlacementFormId | null;
}

/** The slower figures that follow; null where they could not be worked out. */
export interface DashboardExtras {
  matrix: SoundMatrix | null;
  catchUpGroups: number | null;
  /** Why they could not. */
  failure?: string;
}
