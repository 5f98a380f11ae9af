/*
 * Turns what the backup server answers into checked values or into failures with a reason and a
 * text for the user. A status and body become a failure, whose reason picks the text; bodies of
 * successful answers pass through one check per entry, so what comes out has a valid name, size
 * and time.
 */
import { compareCodeUnits } from '../../../base/compare.ts';
import { isFields, parseFields } from '../../../base/fields.ts';
import { isCloudBackupName } from './backup-names.ts';

const MIB = 1_048_576;
export const MAX_CLOUD_BACKUP_BYTES = 25 * MIB;
const MAX_DETAIL_CHARS = 200;

const ERROR_TEXTS = {
  NETWORK: 'No connection to the backup server. Try again when the laptop is online.',
  TOKEN: 'The backup server does not accept this token. Check it was copied exactly.',
  TOO_BIG: `This backup is over ${MAX_CLOUD_BACKUP_BYTES / MIB} MB, too big to upload.`,
  FULL: 'The online space for this token is full or the file is too big. Delete an older backup and try again.',
  RATE: 'Too many uploads in a minute. Wait a moment and try again.',
  ORIGIN: 'The backup server does not allow this app address.',
  SERVER: 'The backup server had a problem. Try again later.',
} as const;

export type CloudBackupReason = keyof typeof ERROR_TEXTS;

/**
 * Any status not listed here, such as 404 or 500, counts as SERVER. NETWORK and TOO_BIG have no
 * status and must be set elsewhere.
 */
const REASON_OF_STATUS = new Map<number, CloudBackupReason>([
  [401, 'TOKEN'],
  [403, 'ORIGIN'],
  [413, 'FULL'],
  [429, 'RATE'],
]);

export interface CloudBackupFailure {
  readonly ok: false;
  readonly reason: CloudBackupReason;
  /** The server's own words. */
  readonly detail: string | null;
}

export type CloudBackupResult<T> = { readonly ok: true; readonly value: T } | CloudBackupFailure;

export interface CloudBackupEntry {
  readonly name: string;
  readonly bytes: number;
  /** When the server received it. */
  readonly at: string;
}

export function cloudBackupErrorText(
  reason: CloudBackupReason,
  detail: string | null = null,
): string {
  // For the other reasons the fixed text stands alone, even when the server sent words of its own.
  const hasDetail = detail && (reason === 'FULL' || reason === 'SERVER');
  return hasDetail ? `${ERROR_TEXTS[reason]} (${detail})` : ERROR_TEXTS[reason];
}

/** For an action that shows whatever it throws. */
export function requireCloudValue<T>(result: CloudBackupResult<T>): T {
  if (!result.ok) throw new Error(cloudBackupErrorText(result.reason, result.detail));
  return result.value;
}

export function failureOfAnswer(status: number, body: string): CloudBackupFailure {
  const { error } = parseFields(body);
  // Without a usable `error` text in the body, the whole body serves as the detail; a blank body
  // ends up as null below.
  const words = (typeof error === 'string' && error.trim()) || body.trim();
  const reason = REASON_OF_STATUS.get(status) ?? 'SERVER';
  return { ok: false, reason, detail: words.slice(0, MAX_DETAIL_CHARS) || null };
}

export function parseCloudBackupEntry(body: string): CloudBackupEntry | null {
  return entryOf(parseFields(body));
}

/** The sound entries, the newest first; null when the answer is no list at all. */
export function parseCloudBackupList(body: string): CloudBackupEntry[] | null {
  const { backups } = parseFields(body);
  if (!Array.isArray(backups)) return null;
  // A bad entry is dropped without losing the rest. The entry check has ruled out unreadable
  // dates, so the subtraction can't give NaN; equal times give 0 and fall through to the name, the
  // higher first.
  return backups
    .flatMap(entry => entryOf(entry) ?? [])
    .sort((a, b) => Date.parse(b.at) - Date.parse(a.at) || compareCodeUnits(b.name, a.name));
}

export function backupSizeText(bytes: number): string {
  if (bytes >= MIB) return `${(bytes / MIB).toFixed(1)} MB`;
  // Small files never show as 0 KB: 300 bytes round to 0 and are raised to 1.
  return `${Math.max(1, Math.round(bytes / 1024))} KB`;
}

function entryOf(value: unknown): CloudBackupEntry | null {
  if (!isFields(value)) return null;
  const { name, bytes, at } = value;
  if (typeof name !== 'string' || !isCloudBackupName(name)) return null;
  if (typeof bytes !== 'number' || !Number.isFinite(bytes) || bytes < 0) return null;
  // The time keeps the server's spelling, so compare entries by parsing it, not as text.
  if (typeof at !== 'string' || Number.isNaN(Date.parse(at))) return null;
  return { name, bytes, at };
}
