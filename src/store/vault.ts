import { fixedTimeMs } from '../base/ids.ts';
import {
  type ClubDatabase,
  type ClubSchema,
  DATABASE_NAME,
  type ReadTransaction,
  SCHEMA_VERSION,
  type StoreName,
  upgradeDatabase,
  type WriteTransaction,
} from './database.ts';
import { LockedError, NotInitializedError } from './errors.ts';
import { withNamedLock } from './named-lock.ts';
import { calibrateKdf, type KdfSettings } from './pin-key.ts';
import type { Teacher } from './profiles.ts';
import { decryptRecord } from './record-cipher.ts';
import { causeOf, SmallDatabase } from './small-database.ts';

/** What a store works with; each part has its everyday default. */
export interface StoreParts {
  readonly name?: string;
  readonly now?: () => Date;
  /** Iterations that make one PIN check take about 300 ms on this device. */
  readonly calibrateKdf?: () => Promise<number>;
  readonly caches?: CacheStorage | null;
  readonly storage?: StorageManager | null;
}

/**
 * The database together with the key that opens its records. Everything else in this folder is
 * functions on it; `Store` gathers them for the rest of the application.
 */
export class Vault {
  readonly calibrateKdf: () => Promise<number>;
  readonly caches: CacheStorage | null;
  readonly storage: StorageManager | null;
  /** The activity log keeps its newest entries. */
  readonly auditLogMax = 2000;
  readonly #name: string;
  readonly #now: () => Date;
  readonly #database: SmallDatabase<ClubSchema>;
  readonly #replacedListeners = new Set<() => void>();
  readonly #storedListeners = new Set<(tables: ReadonlySet<StoreName>) => void>();
  readonly #deletionListeners = new Set<(studentIds: readonly string[]) => void>();
  #dek: CryptoKey | null = null;
  #teacher: Teacher | null = null;
  #deviceId: string | null = null;
  #epoch = 0;
  #isReplacing = false;
  #replacedElsewhere: Promise<unknown> = Promise.resolve();

  constructor(parts: StoreParts = {}) {
    this.#name = parts.name ?? DATABASE_NAME;
    this.#now = parts.now ?? (() => new Date());
    this.calibrateKdf = parts.calibrateKdf ?? calibrateKdf;
    this.caches = parts.caches === undefined ? (globalThis.caches ?? null) : parts.caches;
    this.storage =
      parts.storage === undefined ? (globalThis.navigator?.storage ?? null) : parts.storage;
    this.#database = new SmallDatabase<ClubSchema>({
      name: this.#name,
      version: SCHEMA_VERSION,
      upgrade: upgradeDatabase,
      onOpen: database => this.#recognise(database),
      onReplaced: () => this.#giveWay(),
    });
  }

  /** Now; in fixed-id mode its fixed time. */
  nowIso(): string {
    const fixed = fixedTimeMs();
    return (fixed === null ? this.#now() : new Date(fixed)).toISOString();
  }

  // The key

  requireDek(): CryptoKey {
    if (!this.#dek) throw new LockedError();
    return this.#dek;
  }

  currentDek(): CryptoKey | null {
    return this.#dek;
  }

  currentTeacher(): Teacher | null {
    return this.#teacher;
  }

  isUnlocked(): boolean {
    return this.#dek !== null;
  }

  lock(): void {
    this.#dek = null;
    this.#teacher = null;
  }

  /** Keeps a key that opened the database of the given epoch. */
  keepKey(dek: CryptoKey, teacher: Teacher, epoch: number): void {
    if (epoch !== this.#epoch) throw new NotInitializedError();
    this.#dek = dek;
    this.#teacher = teacher;
  }

  /** The signed-in adult's own profile changed. */
  followTeacher(teacher: Teacher): void {
    if (this.#teacher?.teacher_id === teacher.teacher_id) this.#teacher = teacher;
  }

  // The device

  async isInitialized(): Promise<boolean> {
    return (await this.meta('kdf')) !== undefined;
  }

  async kdf(): Promise<KdfSettings> {
    const settings = await this.meta('kdf');
    if (settings === undefined) throw new NotInitializedError();
    return settings as KdfSettings;
  }

  async deviceId(): Promise<string> {
    if (this.#deviceId !== null) return this.#deviceId;
    const id = await this.meta('device_id');
    if (typeof id !== 'string') throw new NotInitializedError();
    this.#deviceId = id;
    return id;
  }

  meta(key: string): Promise<unknown> {
    return this.read(['meta'], async tx => (await tx.objectStore('meta').get(key))?.value);
  }

  /** Stores a plain value; null forgets it. */
  setMeta(key: string, value: unknown): Promise<void> {
    return this.change(['meta'], async tx => {
      if (value === null) await tx.objectStore('meta').delete(key);
      else await tx.objectStore('meta').put({ key, value });
    });
  }

  // Transactions

  async read<T>(
    tables: readonly StoreName[],
    work: (tx: ReadTransaction) => Promise<T>,
  ): Promise<T> {
    await this.#replacedElsewhere;
    return this.#database.use(database => work(database.transaction([...tables], 'readonly')));
  }

  /**
   * Stores everything that the work writes, or nothing. Work that writes encrypted rows names the
   * epoch they were encrypted in: should the device have been erased since, their key opens
   * nothing there any more, and they are refused.
   */
  async change<T>(
    tables: readonly StoreName[],
    work: (tx: WriteTransaction) => Promise<T>,
    epoch?: number,
  ): Promise<T> {
    await this.#replacedElsewhere;
    return this.#database.change(async database => {
      if (epoch !== undefined && epoch !== this.#epoch) throw new LockedError();
      const tx = database.transaction([...tables], 'readwrite', { durability: 'strict' });
      tx.done.catch(() => undefined);
      try {
        const result = await work(tx);
        await tx.done;
        return result;
      } catch (error) {
        abort(tx);
        throw causeOf(error, tx);
      }
    });
  }

  /** Grows whenever another database may have taken the place of this one. */
  get epoch(): number {
    return this.#epoch;
  }

  /**
   * Runs a task that reads records, changes them and writes them back, while no other window does
   * the same. Not to be nested.
   */
  inTurn<T>(task: () => Promise<T>): Promise<T> {
    return withNamedLock(`${this.#name}:changes`, task);
  }

  /** Calls back with the tables whenever this window has stored records, by whichever way. */
  onStored(listener: (tables: ReadonlySet<StoreName>) => void): () => void {
    this.#storedListeners.add(listener);
    return () => this.#storedListeners.delete(listener);
  }

  tellStored(tables: ReadonlySet<StoreName>): void {
    for (const listener of this.#storedListeners) listener(tables);
  }

  /** Calls back with the ids of the children that this window has deleted, by whichever way. */
  onChildrenDeleted(listener: (studentIds: readonly string[]) => void): () => void {
    this.#deletionListeners.add(listener);
    return () => this.#deletionListeners.delete(listener);
  }

  tellChildrenDeleted(studentIds: readonly string[]): void {
    for (const listener of this.#deletionListeners) listener(studentIds);
  }

  // The database as a whole

  /** Calls back when another window has erased or replaced this device's data; the store is locked. */
  onReplaced(listener: () => void): () => void {
    this.#replacedListeners.add(listener);
    return () => this.#replacedListeners.delete(listener);
  }

  /** Puts a new database in the place of this one and fills it. */
  async replaceDatabase(fill: () => Promise<void>): Promise<void> {
    this.#forget();
    this.#isReplacing = true;
    try {
      await withNamedLock(this.#replacingLock, () => this.#database.delete(fill));
    } finally {
      this.#isReplacing = false;
    }
  }

  close(): void {
    this.lock();
    this.#database.close();
  }

  /** The browser had cut the connection: is this still the database that the key belongs to? */
  async #recognise(database: ClubDatabase): Promise<void> {
    if (this.#dek && (await opensDevice(this.#dek, database))) return;
    const wasUnlocked = this.#dek !== null;
    this.#forget();
    if (wasUnlocked) this.#tellReplaced();
  }

  /** Another window deletes the database. Reads wait on its lock until it has filled the new one. */
  #giveWay(): void {
    if (this.#isReplacing) return;
    this.#replacedElsewhere = withNamedLock(this.#replacingLock, async () => undefined);
    this.#forget();
    this.#tellReplaced();
  }

  #forget(): void {
    this.lock();
    this.#deviceId = null;
    this.#epoch += 1;
  }

  #tellReplaced(): void {
    for (const listener of this.#replacedListeners) listener();
  }

  get #replacingLock(): string {
    return `${this.#name}:replacing`;
  }
}

async function opensDevice(dek: CryptoKey, database: ClubDatabase): Promise<boolean> {
  const [row] = await database.getAll('device');
  if (!row) return false;
  return decryptRecord(dek, { table: 'device', id: row.id }, row.enc).then(
    () => true,
    () => false,
  );
}

function abort(tx: WriteTransaction): void {
  try {
    tx.abort();
  } catch {
    // It is over already.
  }
}
