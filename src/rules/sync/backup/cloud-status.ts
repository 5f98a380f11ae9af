import { localDate } from '../../../base/dates.ts';
import { type BackupTrigger, isTimeToRetry } from './backup-trigger.ts';
import type { CloudBackupReason } from './cloud-answers.ts';

/** Whether uploads run by themselves, and how the last ones went. */
export interface CloudUploads {
  readonly auto: boolean;
  readonly enabled_at: string;
  readonly last_ok_at: string | null;
  /** The local calendar date, by which a daily upload is due. */
  readonly last_ok_day: string | null;
  readonly last_name: string | null;
  /** An upload was due that no network let through. */
  readonly is_owed?: boolean;
  readonly error: { readonly at: string; readonly reason: CloudBackupReason } | null;
}

export interface CloudBackupState extends CloudUploads {
  readonly token: string;
}

export interface NetworkState {
  readonly online: boolean;
  /** Most browsers on laptops do not tell. */
  readonly type?: string | undefined;
}

export function newCloudBackupState(token: string, at: string): CloudBackupState {
  return {
    token,
    auto: true,
    enabled_at: at,
    last_ok_at: null,
    last_ok_day: null,
    last_name: null,
    error: null,
  };
}

/** Mobile data costs the volunteer money. */
export function cloudNetworkAllowed({ online, type }: NetworkState): boolean {
  return online && type !== 'cellular';
}

/** Whether an upload is due; the network may still hold it back. */
export function isUploadDue(state: CloudUploads, trigger: BackupTrigger, now: Date): boolean {
  if (trigger === 'MANUAL') return true;
  if (!state.auto) return false;
  // Only what was missed, not every change: each upload pushes out an older one on the server.
  if (trigger === 'CATCH_UP') {
    return state.is_owed === true && (!state.error || isTimeToRetry(state.error, now));
  }
  return trigger === 'SESSION_END' || state.last_ok_day !== localDate(now);
}

export function withUploadOk<T extends CloudUploads>(
  state: T,
  at: string,
  day: string,
  name: string,
): T {
  return {
    ...state,
    last_ok_at: at,
    last_ok_day: day,
    last_name: name,
    is_owed: false,
    error: null,
  };
}

/** What time heals is tried again by itself; the rest waits for an adult. */
const PASSING: ReadonlySet<CloudBackupReason> = new Set(['NETWORK', 'RATE', 'SERVER']);

export function withUploadError<T extends CloudUploads>(
  state: T,
  at: string,
  reason: CloudBackupReason,
): T {
  return { ...state, is_owed: PASSING.has(reason), error: { at, reason } };
}
