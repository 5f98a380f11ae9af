/*
 * Stores, lists, downloads and deletes backups on a server over HTTP. The exported calls go
 * through `ask`, which turns a failed request into null, and give back a result object with a
 * reason instead of throwing for a failed connection. Their last parameter lets a caller replace
 * the timed `fetch`.
 */
import { nowIso } from '../../../base/dates.ts';
import {
  type CloudBackupEntry,
  type CloudBackupResult,
  failureOfAnswer,
  MAX_CLOUD_BACKUP_BYTES,
  parseCloudBackupEntry,
  parseCloudBackupList,
} from '../../../rules/sync/backup/cloud-answers.ts';
import { readBundleHeader } from '../../../rules/sync/bundle/bundle-envelope.ts';

const TIME_LIMIT_MS = 120_000;
const NO_CONNECTION = { ok: false, reason: 'NETWORK', detail: null } as const;

export type HttpRequest = (url: string, request: RequestInit) => Promise<Response>;

/** The limit holds until the last byte of the answer. */
export const timedRequest: HttpRequest = (url, request) =>
  fetch(url, { ...request, signal: AbortSignal.timeout(TIME_LIMIT_MS) });

export async function putCloudBackup(
  base: string,
  token: string,
  name: string,
  file: Blob,
  request = timedRequest,
): Promise<CloudBackupResult<CloudBackupEntry>> {
  // Checked before anything is sent; a file of exactly the maximum size still passes.
  if (file.size < 1 || file.size > MAX_CLOUD_BACKUP_BYTES) {
    return { ok: false, reason: 'TOO_BIG', detail: null };
  }
  const answer = await ask(request, `${backupsUrl(base)}/${name}`, token, 'PUT', file);
  // A Wi-Fi login page answers 200 to anything.
  if (answer?.status !== 201) return failureOf(answer);
  const entry = parseCloudBackupEntry(answer.body ?? '');
  // After a 201 an unreadable body does not undo the upload, so the entry is made from the name,
  // the size and this device's time.
  return { ok: true, value: entry ?? { name, bytes: file.size, at: nowIso() } };
}

export async function listCloudBackups(
  base: string,
  token: string,
  request = timedRequest,
): Promise<CloudBackupResult<CloudBackupEntry[]>> {
  const text = await getText(request, backupsUrl(base), token);
  if (!text.ok) return text;
  const value = parseCloudBackupList(text.value);
  // An empty array is truthy, so a server without backups gives a successful empty list.
  return value ? { ok: true, value } : { ok: false, reason: 'SERVER', detail: 'unreadable list' };
}

export async function downloadCloudBackup(
  base: string,
  token: string,
  name: string,
  request = timedRequest,
): Promise<CloudBackupResult<string>> {
  const text = await getText(request, `${backupsUrl(base)}/${name}`, token);
  if (!text.ok) return text;
  const read = readBundleHeader(text.value);
  // A Wi-Fi login page, or half a file. One from a newer version passes: the import names that.
  const isNone = !read.ok && read.error === 'NOT_QVB';
  return isNone ? { ok: false, reason: 'SERVER', detail: 'unreadable backup' } : text;
}

export async function deleteCloudBackup(
  base: string,
  token: string,
  name: string,
  request = timedRequest,
): Promise<CloudBackupResult<true>> {
  const answer = await ask(request, `${backupsUrl(base)}/${name}`, token, 'DELETE');
  // Requires exactly 204, so a login page that answers 200 does not pass for a deletion.
  return answer?.status === 204 ? { ok: true, value: true } : failureOf(answer);
}

interface Answer {
  readonly status: number;
  /** Null when the line broke before its end. */
  readonly body: string | null;
}

function backupsUrl(base: string): string {
  // Drops one slash at the end of the base, so that the path does not begin with two.
  return `${base.replace(/\/$/, '')}/v1/backups`;
}

async function getText(
  request: HttpRequest,
  url: string,
  token: string,
): Promise<CloudBackupResult<string>> {
  const answer = await ask(request, url, token, 'GET');
  if (!answer || answer.status < 200 || answer.status > 299) return failureOf(answer);
  // A good status with a broken body counts as no connection, not as an empty file.
  return answer.body === null ? NO_CONNECTION : { ok: true, value: answer.body };
}

/** Null when no answer came. */
async function ask(
  request: HttpRequest,
  url: string,
  token: string,
  method: string,
  body: Blob | null = null,
): Promise<Answer | null> {
  const headers = {
    Authorization: `Bearer ${token}`,
    ...(body && { 'Content-Type': 'application/octet-stream' }),
  };
  try {
    const response = await request(url, { method, headers, body, cache: 'no-store' });
    // Catches a broken body here to keep the status: an upload answered with 201 still counts as
    // stored when the line breaks after that.
    return { status: response.status, body: await response.text().catch(() => null) };
  } catch {
    // A refused connection and an expired time limit both end here, and callers report them alike
    // as NETWORK.
    return null;
  }
}

function failureOf(answer: Answer | null) {
  // A broken body is passed on as empty text, so the status alone decides the reason.
  return answer ? failureOfAnswer(answer.status, answer.body ?? '') : NO_CONNECTION;
}
