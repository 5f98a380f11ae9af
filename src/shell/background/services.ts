import type { ComponentType } from 'preact';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { BackupTrigger } from '../../rules/sync/backup/backup-trigger.ts';
import type { Store } from '../../store/store.ts';

type Loader<T> = () => Promise<T>;

/** What the frame starts in other areas, loaded when first needed. */
export interface Services {
  /** Writes the club's backup into the chosen folder when one is due. */
  runBackup: Loader<(club: Cohort, trigger: BackupTrigger) => Promise<unknown>>;
  /** Uploads the club's encrypted backup when one is due. */
  runCloudUpload: Loader<(club: Cohort, trigger: BackupTrigger) => Promise<unknown>>;
  /** Looks for packs that phones have sent; both starts give the function that stops them. */
  startPhonePolling: Loader<() => () => void>;
  startAutoSync: Loader<(onMerged: () => void) => () => void>;
  PhonesBanner: Loader<ComponentType>;
  /** Keeps the connection helper's address that came with a link. */
  takeAddress: Loader<() => void>;
  /** Puts a saved sample club into the store; false when none was saved. */
  restoreSampleSnapshot: Loader<(store: Store) => Promise<boolean>>;
  /** Erases the device and fills it with the sample club, whose adults all have this PIN. */
  loadSampleData: Loader<
    (pin: string, store: Store, options: { upcomingFrom: string }) => Promise<unknown>
  >;
}

/** Filled by the boot, as the frame imports no screen. A frame mounted without it starts none. */
export const services: Partial<Services> = {};
