import { deleteDB, type IDBPDatabase, type OpenDBCallbacks, openDB, wrap } from 'idb';
import { OtherWindowsError } from './errors.ts';
import { mayOpen, noteCut, requireRoom, soundLog } from './storage-log.ts';

/** How long another window may keep a database from being deleted or upgraded. */
const PATIENCE_MS = 5000;

export interface DatabasePlan<Schema> {
  readonly name: string;
  readonly version: number;
  readonly upgrade: NonNullable<OpenDBCallbacks<Schema>['upgrade']>;
  /** Runs for every new connection before anyone uses it. */
  readonly onOpen?: (database: IDBPDatabase<Schema>) => Promise<void>;
  /** Another window deletes or upgrades the database; the connection is closed already. */
  readonly onReplaced?: () => void;
}

/**
 * One local database of this device. It opens on first use, gives way when another window deletes
 * or upgrades it, and opens again when the browser has cut the connection.
 */
export class SmallDatabase<Schema = unknown> {
  readonly #plan: DatabasePlan<Schema>;
  #connection: Promise<IDBPDatabase<Schema>> | null = null;

  constructor(plan: DatabasePlan<Schema>) {
    this.#plan = plan;
  }

  /** Does the work of one transaction that only reads, in a new database when there is none. */
  async use<T>(work: (database: IDBPDatabase<Schema>) => Promise<T>): Promise<T> {
    return this.#run(work, async () => undefined);
  }

  /** The same for work that writes. */
  async change<T>(work: (database: IDBPDatabase<Schema>) => Promise<T>): Promise<T> {
    return this.#run(work, soundLog);
  }

  /** As `use`, but a missing database stays missing and answers with undefined. */
  async useExisting<T>(
    work: (database: IDBPDatabase<Schema>) => Promise<T>,
  ): Promise<T | undefined> {
    return (await this.#exists()) ? this.use(work) : undefined;
  }

  /** As `change`, but a missing database stays missing. */
  async changeExisting(work: (database: IDBPDatabase<Schema>) => Promise<unknown>): Promise<void> {
    if (await this.#exists()) await this.change(work);
  }

  close(): void {
    this.#connection?.then(
      database => database.close(),
      () => undefined,
    );
    this.#connection = null;
  }

  /** Closes and deletes the database; see `deleteDatabase`. */
  async delete(afterwards?: () => Promise<void>): Promise<void> {
    this.close();
    await deleteDatabase(this.#plan.name, afterwards);
  }

  async #exists(): Promise<boolean> {
    return this.#connection !== null || databaseExists(this.#plan.name);
  }

  async #run<T>(
    work: (database: IDBPDatabase<Schema>) => Promise<T>,
    ready: () => Promise<void>,
  ): Promise<T> {
    await ready();
    const connection = this.#open();
    try {
      return await work(await connection);
    } catch (error) {
      // All that Chromium says of a full disk may be "Internal error" or "Unknown error".
      if (isUnexplained(error)) await requireRoom();
      if (!isClosed(error)) throw error;
      // The browser closed the connection without an event. No transaction has begun, so a retry is safe.
      this.#forget(connection);
      noteCut();
      await ready();
      return work(await this.#open());
    }
  }

  #open(): Promise<IDBPDatabase<Schema>> {
    if (this.#connection) return this.#connection;
    const connection = this.#connect();
    this.#connection = connection;
    connection.catch(() => this.#forget(connection));
    return connection;
  }

  async #connect(): Promise<IDBPDatabase<Schema>> {
    const { name, version, upgrade, onOpen, onReplaced } = this.#plan;
    await mayOpen();
    const patience = startPatience();
    const opened = openDB<Schema>(name, version, {
      upgrade,
      blocked: patience.begin,
      blocking: (_current, _next, event) => {
        (event.target as IDBDatabase).close();
        this.#connection = null;
        onReplaced?.();
      },
      terminated: () => {
        this.#connection = null;
        noteCut();
      },
    }).finally(patience.end);
    try {
      const database = await Promise.race([opened, patience.over]);
      await onOpen?.(database);
      return database;
    } catch (error) {
      // A connection that comes too late would stand in the way of the next deletion.
      opened.then(
        database => database.close(),
        () => undefined,
      );
      throw error;
    }
  }

  #forget(connection: Promise<unknown>): void {
    if (this.#connection === connection) this.#connection = null;
  }
}

/** Whether this device has the database; asking does not create it. */
export async function databaseExists(name: string): Promise<boolean> {
  const database = await openExisting(name);
  database?.close();
  return database !== null;
}

/** A connection to the database in whatever version it has; a missing one stays missing. */
export async function openExisting(name: string): Promise<IDBPDatabase | null> {
  await mayOpen();
  // Firefox has this list only since 2024. To open a missing database writes, though nothing stays.
  const known = await indexedDB.databases?.();
  if (known && !known.some(database => database.name === name)) return null;
  return new Promise((resolve, reject) => {
    const request = indexedDB.open(name);
    let isMissing = false;
    request.onupgradeneeded = () => {
      isMissing = true;
      request.transaction?.abort();
    };
    request.onsuccess = () => resolve(wrap(request.result));
    request.onerror = () => (isMissing ? resolve(null) : reject(request.error));
  });
}

/**
 * Deletes a database, then does the work that follows. While another window holds on to it, this
 * fails after some seconds; deletion and work still happen as soon as that window lets go.
 */
export async function deleteDatabase(
  name: string,
  afterwards: () => Promise<void> = async () => undefined,
): Promise<void> {
  const patience = startPatience();
  const deleted = deleteDB(name, { blocked: patience.begin }).finally(patience.end);
  await Promise.race([deleted.then(afterwards), patience.over]);
}

function startPatience() {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let giveUp = (_reason: Error) => {};
  const over = new Promise<never>((_, reject) => {
    giveUp = reject;
  });
  const begin = () => {
    timer = setTimeout(() => giveUp(new OtherWindowsError()), PATIENCE_MS);
  };
  return { over, begin, end: () => clearTimeout(timer) };
}

/** Why a write failed: its requests only say that the transaction was aborted. */
export function causeOf(error: unknown, { error: cause }: { error: DOMException | null }): unknown {
  return error instanceof DOMException && error.name === 'AbortError' ? (cause ?? error) : error;
}

function isUnexplained(error: unknown): boolean {
  return error instanceof DOMException && error.name === 'UnknownError';
}

function isClosed(error: unknown): boolean {
  return error instanceof DOMException && error.name === 'InvalidStateError';
}
