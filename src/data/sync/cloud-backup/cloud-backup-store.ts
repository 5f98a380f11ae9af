import type { CloudBackupState, CloudUploads } from '../../../rules/sync/backup/cloud-status.ts';
import { DamagedRecordError } from '../../../store/errors.ts';
import { openSecret, sealSecret } from '../../../store/secrets.ts';
import { SmallDatabase } from '../../../store/small-database.ts';
import { getStore } from '../../../store/store.ts';
import { CLOUD_BACKUP_DB } from '../../local-databases.ts';

interface CloudRow extends CloudUploads {
  readonly id: 'cloud';
  /** Encrypted under the data key. The rest is plain, so an upload can end after a lock. */
  readonly token: string;
}

interface CloudSchema {
  cloud: { key: string; value: CloudRow };
}

/** Exists only while the cloud backup is on. */
const database = new SmallDatabase<CloudSchema>({
  name: CLOUD_BACKUP_DB,
  version: 1,
  upgrade: db => {
    db.createObjectStore('cloud', { keyPath: 'id' });
  },
});

/** The token was stored under another data key, or is damaged. */
class UnreadableTokenError extends Error {
  override name = 'UnreadableTokenError';
  constructor() {
    super('The backup token on this laptop cannot be read. Turn Cloud backup off and on again.');
  }
}

/** The state with its token, for which the store must be unlocked. */
export async function getCloudStatus(): Promise<CloudBackupState | null> {
  const row = await readRow();
  if (!row) return null;
  const token = await openSecret(getStore(), CLOUD_BACKUP_DB, row.token).catch(error => {
    throw error instanceof DamagedRecordError ? new UnreadableTokenError() : error;
  });
  return { ...uploadsOf(row), token };
}

/** The state without its token: all that a warning needs. */
export async function getCloudUploads(): Promise<CloudUploads | null> {
  const row = await readRow();
  return row ? uploadsOf(row) : null;
}

export async function saveCloudStatus(state: CloudBackupState): Promise<void> {
  const token = await sealSecret(getStore(), CLOUD_BACKUP_DB, state.token);
  await database.change(db => db.put('cloud', { ...state, id: 'cloud', token }));
}

/**
 * Changes the state as it is stored now, unless the cloud backup was turned off since `seen` was
 * read: an upload takes up to two minutes, and must not bring a forgotten token back.
 */
export async function changeCloudStatus(
  seen: CloudUploads,
  change: (stored: CloudUploads) => CloudUploads,
): Promise<void> {
  await database.changeExisting(async db => {
    const { store, done } = db.transaction('cloud', 'readwrite');
    const row = await store.get('cloud');
    const isSame = row?.enabled_at === seen.enabled_at;
    await Promise.all([isSame && store.put({ ...row, ...change(uploadsOf(row)) }), done]);
  });
}

/** Forgets the token; the backups on the server stay. */
export function deleteCloudBackupStore(): Promise<void> {
  return database.delete();
}

function readRow(): Promise<CloudRow | undefined> {
  return database.useExisting(db => db.get('cloud', 'cloud'));
}

function uploadsOf({ id, token, ...uploads }: CloudRow): CloudUploads {
  return uploads;
}
