import { localDate } from '../../base/dates.ts';
import { messageOf } from '../../base/message-of.ts';
import { isTouchDevice } from '../../base/touch-device.ts';
import { daysOfResults } from '../../rules/assessment/placement/newest-result.ts';
import { isOwnSession } from '../../rules/club/sessions/session-adults.ts';
import { isOnLessonScreen } from '../../rules/course/plan/session-templates.ts';
import {
  type BackupStates,
  type DashboardData,
  EXPORT_DUE_COUNT,
} from '../../rules/dashboard/dashboard-data.ts';
import { hasAnybodyCome } from '../../rules/model/check-in.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { defaultStaffMode } from '../../rules/model/device-defaults.ts';
import { daysTaughtUnplanned } from '../../rules/model/paper-days.ts';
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

type OwnSessions = Pick<DashboardData, 'sessions' | 'deviceId' | 'restoredClub' | 'teachers'>;

/**
 * `lendsBooks`: without the book bank its loans are nobody's work. `isForLaptop` says whether a phone has the place of
 * the club's laptop, `hasListOf` whether the laptop's list of a club day, or a later one, has come to it.
 */
export async function loadDashboardData(
  club: { cohort_id: string },
  lendsBooks: boolean,
  isForLaptop: (own: OwnSessions) => boolean = () => false,
  hasListOf: (day: ClassSession) => boolean = () => false,
): Promise<DashboardData> {
  const store = getStore();
  const [tables, { bookLoans }, teachers, device, backups] = await Promise.all([
    loadClub(club.cohort_id, TABLES),
    lendsBooks ? loadClub(club.cohort_id, ['bookLoans']) : { bookLoans: [] },
    store.listTeachers(),
    store.getDevice(),
    loadBackupStates(),
  ]);
  const { classSessions, nextStepPlans: plans, ...rest } = tables;
  const { device_id: deviceId, last_form_used, restored_club: restoredClub = null } = device;
  const unplanned = daysTaughtUnplanned(classSessions, localDate(), daysOfResults(rest.students));
  // A phone that stood in for the laptop made these days itself: nobody else can say what was taught on them.
  const isOwn = (day: ClassSession) => isOwnSession(day, deviceId, teachers);
  const hasAllRecords =
    !isTouchDevice() ||
    unplanned.every(isOwn) ||
    isForLaptop({ sessions: classSessions, deviceId, restoredClub, teachers });
  // A day's own list tells of all days before, but brings the day without a plan if nobody has run or ended it yet.
  const isTold = (day: ClassSession) => isOwn(day) || (hasAnybodyCome(day) && hasListOf(day));
  // A day with the weekly lesson gets no plan, and some clubs have a year of them.
  const lacksPlans =
    (hasAllRecords || unplanned.every(isTold)) && !unplanned.every(isOnLessonScreen);
  const sessions = lacksPlans
    ? await withPlansOfPastDays(club.cohort_id, classSessions, hasAllRecords)
    : classSessions;
  const own = { deviceId, restoredClub, deviceLastForm: last_form_used ?? null };
  const staffMode = defaultStaffMode(device);
  return { ...rest, ...backups, ...own, staffMode, bookLoans, sessions, plans, teachers };
}

/** The first look after a Saturday on paper comes before the daily task, and would name its lessons once more. */
async function withPlansOfPastDays(
  clubId: string,
  read: ClassSession[],
  hasAllRecords: boolean,
): Promise<ClassSession[]> {
  // The club's records must show without a line, too, before the offline copy is complete.
  const writes = await import('./run-writes.ts').catch(error => {
    console.error('Could not give the past days their plans', error);
    return null;
  });
  if (!writes) return read;
  await writes.followTaughtDays(clubId, { hasAllRecords, isForPhone: !hasAllRecords });
  return (await loadClub(clubId, ['classSessions'])).classSessions;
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
