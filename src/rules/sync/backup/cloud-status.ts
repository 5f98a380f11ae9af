import type { BackupTrigger } from './backup-trigger.ts';
import type { CloudBackupReason } from './cloud-answers.ts';

/** Whether uploads run by themselves, and how the last ones went. */
export interface CloudUploads {
  readonly auto: boolean;
  readonly enabled_at: string;
  readonly last_ok_at: string | null;
  /** The local calendar date, by which a daily upload is due. */
  readonly last_ok_day: string | null;
  readonly last_name: string | null;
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

export function shouldUploadBackup(
  state: CloudUploads | null,
  trigger: BackupTrigger,
  today: string,
  network: NetworkState,
): boolean {
  if (!state) return false;
  if (trigger === 'MANUAL') return true;
  if (!state.auto || !cloudNetworkAllowed(network)) return false;
  return trigger === 'SESSION_END' || state.last_ok_day !== today;
}

export function withUploadOk<T extends CloudUploads>(
  state: T,
  at: string,
  day: string,
  name: string,
): T {
  return { ...state, last_ok_at: at, last_ok_day: day, last_name: name, error: null };
}

export function withUploadError<T extends CloudUploads>(
  state: T,
  at: string,
  reason: CloudBackupReason,
): T {
  return { ...state, error: { at, reason } };
}
