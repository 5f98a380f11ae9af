import { useSignal } from '@preact/signals';
import { useCallback, useEffect } from 'preact/hooks';
import { messageOf } from '../../base/message-of.ts';
import { loadBackupStates, loadDashboardData } from '../../data/club/dashboard-data.ts';
import { updateStudent } from '../../data/club/students.ts';
import { BACKUP_EVENT, CLOUD_BACKUP_EVENT } from '../../data/sync/backup-events.ts';
import type { NextStepPlan } from '../../rules/assessment/skill/next-step-plans.ts';
import { setFollowUpContacted } from '../../rules/club/sessions/attendance.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { BOOK_BANK } from '../../shell/build-settings.ts';
import { useRecords } from '../../shell/use-records.ts';
import { onTimelineMessage } from '../../shell/windows/screen-channel.ts';
import { useWindowEvent } from '../../shell/windows/use-window-event.ts';

export type DashboardRecords = ReturnType<typeof useDashboardRecords>;

/** The club's records, kept in step with other windows, and the two changes made on the dashboard. */
export function useDashboardRecords(club: Cohort, today: string) {
  const load = () => loadDashboardData(club, BOOK_BANK);
  const records = useRecords(load, [club.cohort_id, club.updated_by_device]);
  const contactError = useSignal<string | null>(null);
  useEffect(() => onTimelineMessage(records.read), [records]);

  // The daily backups start with the unlock, and end when this page is already shown.
  const readBackups = useCallback(
    () => records.change(async shown => shown && { ...shown, ...(await loadBackupStates()) }),
    [records],
  );
  useWindowEvent(BACKUP_EVENT, readBackups);
  useWindowEvent(CLOUD_BACKUP_EVENT, readBackups);

  /** Not through `useAction`: a mark for the next family must count while this one is being saved. */
  async function markContacted(id: string, contacted: boolean): Promise<void> {
    contactError.value = null;
    const day = contacted ? today : null;
    try {
      await records.change(async shown => {
        const stored = await updateStudent(id, child => setFollowUpContacted(child, day));
        if (!stored) return load();
        const students = shown.students.map(child => (child.student_id === id ? stored : child));
        return { ...shown, students };
      });
    } catch (error) {
      contactError.value = messageOf(error);
    }
  }

  const showPlan = (plan: NextStepPlan) =>
    records.change(async shown => ({
      ...shown,
      plans: [...shown.plans.filter(({ id }) => id !== plan.id), plan],
    }));

  return {
    // An old list of to-dos would say that nothing else is to be done.
    value: records.failure ? undefined : records.value,
    failure: records.failure,
    read: records.read,
    contactError: contactError.value,
    markContacted,
    showPlan,
  };
}
