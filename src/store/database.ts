/*
 * Defines the layout of the IndexedDB database and brings an older one up to it. ClubSchema gives
 * the types of the tables, while ADDED, PLAIN_KEYS and the indexes of RECORD_TABLES say what is
 * really created. On an upgrade, upgradeDatabase walks ADDED, creates the tables that are newer
 * than the stored version, and then moves old story packs from the meta table into their own two.
 * Records lie encrypted with a few plain fields beside them; the other tables have row types of
 * their own.
 */
import type { DBSchema, IDBPDatabase, IDBPTransaction, OpenDBCallbacks } from 'idb';
import { isFields } from '../base/fields.ts';
import { decodeDataUrl } from '../rules/stories/pack/data-url.ts';
import type { AuditRow } from './audit-entries.ts';
import type { DeviceRow } from './device-record.ts';
import type { TeacherRow } from './profiles.ts';
import type { Sealed } from './record-cipher.ts';
import type { StoryImageRow, StoryMetaRow } from './story-packs.ts';
import { RECORD_TABLES, type TableName } from './tables.ts';

export const DATABASE_NAME = 'quorvel';
/**
 * The browser upgrades a database only when it is opened with a higher version, so a new row in
 * ADDED has to come with a higher number here.
 */
export const SCHEMA_VERSION = 8;

/** 0 while a change made here has not left this device, 1 once a bundle has carried it. */
export type ExportMark = 0 | 1;

/** One record as stored; beside these fields lie plain copies of those it is looked up by. */
export interface EncryptedRow {
  readonly id: string;
  readonly updated_at: string;
  /**
   * A number and not a boolean, since IndexedDB can't index booleans and would leave the row out
   * of the exported index.
   */
  readonly exported: ExportMark;
  readonly enc: Sealed;
  /**
   * An index can't see into enc, so a field that is searched by must also lie here.
   */
  readonly [plainCopy: string]: unknown;
}

export interface MetaRow {
  readonly key: string;
  readonly value: unknown;
}

type RecordStores = {
  [T in TableName]: {
    key: string;
    value: EncryptedRow;
    indexes: Record<string, IDBValidKey>;
  };
};

export interface ClubSchema extends DBSchema, RecordStores {
  teachers: { key: string; value: TeacherRow };
  device: { key: string; value: DeviceRow };
  meta: { key: string; value: MetaRow };
  /**
   * The key is the seq that the database counts up, so the lowest keys are the oldest entries;
   * trimming the log relies on it.
   */
  auditLog: { key: number; value: AuditRow };
  storyMeta: { key: string; value: StoryMetaRow };
  storyImages: {
    key: [string, string];
    value: StoryImageRow;
    indexes: { story_id: string };
  };
}

export type StoreName = TableName | PlainTable;
type PlainTable = 'teachers' | 'device' | 'meta' | 'auditLog' | 'storyMeta' | 'storyImages';

export type ClubDatabase = IDBPDatabase<ClubSchema>;
export type ReadTransaction = IDBPTransaction<ClubSchema, StoreName[], 'readonly'>;
export type WriteTransaction = IDBPTransaction<ClubSchema, StoreName[], 'readwrite'>;

const PLAIN_KEYS: Readonly<Record<PlainTable, IDBObjectStoreParameters>> = {
  teachers: { keyPath: 'id' },
  device: { keyPath: 'id' },
  meta: { keyPath: 'key' },
  auditLog: { keyPath: 'seq', autoIncrement: true },
  storyMeta: { keyPath: 'story_id' },
  storyImages: { keyPath: ['story_id', 'name'] },
};

/** What each version of the schema added. It only ever grows. */
const ADDED: readonly (readonly [version: number, tables: readonly StoreName[]])[] = [
  [1, ['cohorts', 'students', 'assessments', 'classSessions', 'vrnhForms']],
  [1, ['teachers', 'device', 'meta']],
  [2, ['auditLog', 'irrRuns']],
  [3, ['quizAttempts']],
  [4, ['bankBooks', 'bookLoans']],
  [5, ['diagnostics', 'nextStepPlans', 'liveObservations', 'homeLinks', 'homeSyncReports']],
  [6, ['storyMeta', 'storyImages']],
  [8, ['teams']],
];

export const STORE_NAMES: readonly StoreName[] = ADDED.flatMap(([, tables]) => tables);

/** Tables whose records are looked up by club and week together. */
export const WEEKLY_INDEX = 'cohort_id+week_number';
/**
 * Used for an index only when a table is created: a name added here later gives existing databases
 * none.
 */
export const WEEKLY_TABLES: readonly string[] = ['assessments', 'classSessions'];

export const upgradeDatabase: NonNullable<OpenDBCallbacks<ClubSchema>['upgrade']> = async (
  database,
  oldVersion,
  _newVersion,
  transaction,
) => {
  for (const [version, tables] of ADDED) {
    // A new database has version 0 and gets everything; one at version 5 gets the rows for 6 and
    // 8.
    if (version <= oldVersion) continue;
    for (const table of tables) createTable(database as unknown as IDBPDatabase, table);
  }
  // A new database has no packs to move, and from version 6 on they lie in their own tables, which
  // the loop must have created first. Only database requests may be awaited in there: the
  // transaction commits by itself once it has none left.
  if (oldVersion > 0 && oldVersion < 6) await moveStoryPacks(transaction);
};

function createTable(database: IDBPDatabase, table: StoreName): void {
  if (isPlainTable(table)) {
    const store = database.createObjectStore(table, PLAIN_KEYS[table]);
    if (table === 'storyImages') store.createIndex('story_id', 'story_id');
    return;
  }
  const store = database.createObjectStore(table, { keyPath: 'id' });
  for (const field of [...RECORD_TABLES[table].indexes, 'updated_at', 'exported']) {
    store.createIndex(field, field);
  }
  if (WEEKLY_TABLES.includes(table)) store.createIndex(WEEKLY_INDEX, ['cohort_id', 'week_number']);
}

function isPlainTable(table: StoreName): table is PlainTable {
  return Object.hasOwn(PLAIN_KEYS, table);
}

const OLD_STORY_KEY = 'storypack:';

/** Story packs used to lie whole in the meta table, their pictures as texts. */
async function moveStoryPacks(
  transaction: IDBPTransaction<ClubSchema, StoreName[], 'versionchange'>,
): Promise<void> {
  const meta = transaction.objectStore('meta');
  for (const { key, value } of await meta.getAll()) {
    if (!key.startsWith(OLD_STORY_KEY)) continue;
    const { pack, images } = (value ?? {}) as { pack?: unknown; images?: unknown };
    if (isFields(pack) && isFields(images)) {
      const story_id = key.slice(OLD_STORY_KEY.length);
      let bytes = JSON.stringify(pack).length;
      for (const [name, text] of Object.entries(images)) {
        const picture = typeof text === 'string' ? decodeDataUrl(text) : null;
        // A picture that can't be decoded is left out, and the story is moved without it.
        if (!picture) continue;
        const blob = new Blob([picture.bytes], { type: picture.type });
        bytes += blob.size;
        await transaction.objectStore('storyImages').put({ story_id, name, blob });
      }
      const row = { story_id, pack, imported_at: '', bytes } as unknown as StoryMetaRow;
      await transaction.objectStore('storyMeta').put(row);
    }
    await meta.delete(key);
  }
}
