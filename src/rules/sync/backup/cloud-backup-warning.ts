import { dayNumberOf } from '../../../base/dates.ts';

/** The part of the cloud backup's state that tells how old the online copy is. */
export interface CloudBackupAge {
  auto: boolean;
  enabled_at: string;
  last_ok_at: string | null;
}

const OUTDATED_DAYS = 7;

/** The warning for a club whose automatic backup has not reached the online copy for a week. */
export function cloudBackupWarning(
  state: CloudBackupAge | null,
  today: string,
): { title: string; detail: string } | null {
  if (!state?.auto) return null;
  const lastDay = (state.last_ok_at ?? state.enabled_at).slice(0, 10);
  if (dayNumberOf(today) - dayNumberOf(lastDay) < OUTDATED_DAYS) return null;
  return {
    title: 'Cloud backup is out of date',
    detail:
      'No backup has reached the online copy for over 7 days. Open Data › Backup and press Upload now.',
  };
}
