import { messageOf } from '../../base/message-of.ts';
import {
  type BackupStates,
  type DashboardData,
  EXPORT_DUE_COUNT,
} from '../../rules/dashboard/dashboard-data.ts';
import { defaultStaffMode } from '../../rules/model/device-defaults.ts';
import { getStore } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';
import { backupFolderStatus } from '../sync/backup/backup-folder.ts';
import { loadCloudState, recordsAtRisk, resultsAtRisk } from '../sync/phones/unsent-results.ts';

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
  const { classSessions: sessions, nextStepPlans: plans, ...rest } = tables;
  const { device_id: deviceId, last_form_used, restored_club: restoredClub = null } = device;
  const own = { deviceId, restoredClub, deviceLastForm: last_form_used ?? null };
  const staffMode = defaultStaffMode(device);
  return { ...rest, ...backups, ...own, staffMode, bookLoans, sessions, plans, teachers };
}

async function loadUnexported(...backups: Parameters<typeof recordsAtRisk>) {
  const { count, saved, oldest } = await recordsAtRisk(...backups);
  if (count === 0 || count >= EXPORT_DUE_COUNT) return { count, saved, oldest: null };
  const [since, results] = await Promise.all([oldest(), resultsAtRisk()]);
  return { count, saved, oldest: since, results };
}

/** The club's records must show whatever is wrong with a backup's own database. */
export async function loadBackupStates(): Promise<BackupStates> {
  let backupFailure: string | undefined;
  const unread = (error: unknown) => {
    backupFailure = messageOf(error);
    return null;
  };
  const [backup, cloud] = await Promise.all([
    backupFolderStatus().catch(unread),
    loadCloudState().catch(unread),
  ]);
  return { backup, cloud, backupFailure, unexported: await loadUnexported(backup, cloud) };
}
