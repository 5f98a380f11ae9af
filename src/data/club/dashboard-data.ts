/*
 * Collects what the dashboard shows: the club's tables, book loans, teachers, device facts and the
 * state of the backups. Most reads run side by side, and a failure in the club's tables fails the
 * whole load, while a failure in reading a backup's state is turned into a message.
 */
import { messageOf } from '../../base/message-of.ts';
import {
  type BackupStates,
  type DashboardData,
  EXPORT_DUE_COUNT,
} from '../../rules/dashboard/dashboard-data.ts';
import type { CloudUploads } from '../../rules/sync/backup/cloud-status.ts';
import { databaseExists } from '../../store/small-database.ts';
import { getStore } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';
import { CLOUD_BACKUP_DB } from '../local-databases.ts';
import { backupFolderStatus } from '../sync/backup/backup-folder.ts';
import { loadStaffMode } from './staff-mode.ts';

const TABLES = [
  'classSessions',
  'students',
  'teams',
  'assessments',
  'diagnostics',
  'nextStepPlans',
  'vrnhForms',
] as const;

/** `lendsBooks`: without the book bank its loans are nobody's work. */
export async function loadDashboardData(
  club: { cohort_id: string },
  lendsBooks: boolean,
): Promise<DashboardData> {
  const store = getStore();
  const [tables, { bookLoans }, teachers, device, backups] = await Promise.all([
    loadClub(club.cohort_id, TABLES),
    lendsBooks ? loadClub(club.cohort_id, ['bookLoans']) : { bookLoans: [] },
    store.listTeachers(),
    store.getDevice(),
    loadBackupStates(),
  ]);
  // Taken out under shorter names, so that the rest can be spread into the result unchanged.
  const { classSessions: sessions, nextStepPlans: plans, ...rest } = tables;
  const deviceLastForm = device.last_form_used ?? null;
  // Has to wait for the tables, as it is worked out from the sessions.
  const staffMode = await loadStaffMode(sessions, store);
  return { ...rest, ...backups, deviceLastForm, staffMode, bookLoans, sessions, plans, teachers };
}

async function loadUnexported(): Promise<BackupStates['unexported']> {
  const store = getStore();
  const count = await store.unexportedCount();
  // The age is looked up only from one record up to just below EXPORT_DUE_COUNT; with none there
  // is no oldest, and from that count on the number alone decides.
  const ageCounts = count > 0 && count < EXPORT_DUE_COUNT;
  return { count, oldest: ageCounts ? await store.oldestUnexportedAt() : null };
}

/** The club's records must show whatever is wrong with a backup's own database. */
export async function loadBackupStates(): Promise<BackupStates> {
  // Shared by both reads: if both fail, the message of the later failure stays. A null without a
  // message means that nothing failed.
  let backupFailure: string | undefined;
  const unread = (error: unknown) => {
    backupFailure = messageOf(error);
    return null;
  };
  const [backup, cloud] = await Promise.all([
    backupFolderStatus().catch(unread),
    loadCloudState().catch(unread),
  ]);
  return { backup, cloud, backupFailure, unexported: await loadUnexported() };
}

/** The state without its token: where that can't be read, no upload works and the warning matters most. */
async function loadCloudState(): Promise<CloudUploads | null> {
  // Asked first, so a device without cloud backup gets null and doesn't load that module.
  if (!(await databaseExists(CLOUD_BACKUP_DB))) return null;
  const { getCloudUploads } = await import('../sync/cloud-backup/cloud-backup-store.ts');
  return getCloudUploads();
}
