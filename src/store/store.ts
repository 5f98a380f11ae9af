/*
 * Gathers everything the application does with stored data into one object. `Store` inherits the
 * database access and the key from `Vault`, and nearly every method passes the store itself to a
 * function of a neighbouring module, which does the work; all of them thus share one lock state.
 * Records go through the `RecordTable` fields or the generic methods and need an unlocked store,
 * while story packs, cloud state and some facts about the device can be read when it is locked.
 * `getStore` hands out the instance that the application shares.
 */
import type { Seat, StaffRole } from '../rules/model/club-constants.ts';
import type { ReadableAfter } from '../rules/stories/readable-after.ts';
import type { BundleRef } from '../rules/sync/bundle/bundle-refs.ts';
import * as log from './audit-entries.ts';
import { changeCount } from './change-count.ts';
import type { DeletionEntry } from './deletions.ts';
import * as device from './device-data.ts';
import * as deviceRecord from './device-record.ts';
import * as exports from './export-marks.ts';
import * as profiles from './profiles.ts';
import { type Filter, getRecord, queryFromWeek, queryRecords } from './reads.ts';
import { RecordTable } from './record-table.ts';
import * as stories from './story-packs.ts';
import type { SyncPlan } from './sync-plan.ts';
import type { Records, TableName, WeekTable } from './tables.ts';
import * as tombs from './tombstones.ts';
import * as unlocking from './unlocking.ts';
import { Vault } from './vault.ts';
import type { WriteOp, WriteOptions } from './write-ops.ts';
import { write } from './writes.ts';

/**
 * The one door to the club's records on this device. They lie encrypted; without a PIN that opens
 * the store, every read and write of a record fails with `LockedError`.
 */
export class Store extends Vault {
  /**
   * Field initializers run after the `Vault` constructor, so `this` is already a working vault
   * when the tables receive it. They keep no key of their own: once the store is locked, reads and
   * writes through them fail. A new table needs a field here as well as its entries in `Records`
   * and `RECORD_TABLES`.
   */
  readonly cohorts = new RecordTable(this, 'cohorts');
  readonly students = new RecordTable(this, 'students');
  readonly assessments = new RecordTable(this, 'assessments');
  readonly classSessions = new RecordTable(this, 'classSessions');
  readonly vrnhForms = new RecordTable(this, 'vrnhForms');
  readonly irrRuns = new RecordTable(this, 'irrRuns');
  readonly quizAttempts = new RecordTable(this, 'quizAttempts');
  readonly bankBooks = new RecordTable(this, 'bankBooks');
  readonly bookLoans = new RecordTable(this, 'bookLoans');
  readonly diagnostics = new RecordTable(this, 'diagnostics');
  readonly nextStepPlans = new RecordTable(this, 'nextStepPlans');
  readonly liveObservations = new RecordTable(this, 'liveObservations');
  readonly homeLinks = new RecordTable(this, 'homeLinks');
  readonly homeSyncReports = new RecordTable(this, 'homeSyncReports');
  readonly teams = new RecordTable(this, 'teams');

  // Records

  getRecord<T extends TableName>(table: T, id: string): Promise<Records[T] | undefined> {
    // The bare name means the imported function; the method of the same name is reached only
    // through `this`, so nothing calls itself here. The other methods that share a name with their
    // function work the same way.
    return getRecord(this, table, id);
  }

  /**
   * The filter must name at least one field that the row holds in plain: for class sessions `{
   * week_number: 3, session_date: '2026-01-24' }` works, and the date alone is rejected. Fields
   * set to undefined count as left out. The predicate is given whole records, so it can test
   * fields that lie encrypted.
   */
  queryRecords<T extends TableName>(
    table: T,
    filter: Filter<Records[T]>,
    predicate?: (record: Records[T]) => boolean,
  ): Promise<Records[T][]> {
    return queryRecords(this, table, filter, predicate);
  }

  /**
   * `firstWeek` itself is included, and the records come in the order of their ids, not of their
   * weeks. Rows of earlier weeks are not opened, so a damaged one among them does not make the
   * read fail.
   */
  queryFromWeek<T extends WeekTable>(
    table: T,
    clubId: string,
    firstWeek: number,
  ): Promise<Records[T][]> {
    return queryFromWeek(this, table, clubId, firstWeek);
  }

  /** Stores records of any tables in one transaction: all of them or none. */
  write<const Ops extends readonly WriteOp[]>(ops: Ops, options?: WriteOptions) {
    return write(this, ops, options);
  }

  // The lock screen waits for this file, so what only deletions and merges need is loaded by them.

  async deleteStudent(
    id: string,
    by: { readonly by_seat: Seat | null; readonly by_roles: readonly StaffRole[] },
  ): Promise<DeletionEntry> {
    // The first call loads the module and later calls reuse it. If loading fails, the promise
    // rejects before anything has been deleted.
    const { deleteStudent } = await import('./deletions.ts');
    return deleteStudent(this, id, by);
  }

  /**
   * `changesWith` is passed on uncalled, so the deletion itself decides when those further writes
   * are worked out.
   */
  async deleteClassSession(id: string, changesWith?: () => Promise<readonly WriteOp[]>) {
    const { deleteClassSession } = await import('./deletions.ts');
    return deleteClassSession(this, id, changesWith);
  }

  changeCount(): Promise<number> {
    return changeCount(this);
  }

  // Devices of one club

  async applySyncPlan(clubId: string, plan: SyncPlan): Promise<'APPLIED' | 'CHANGED'> {
    // A plan that no longer fits does not throw: it resolves to `CHANGED` with nothing written, so
    // callers must look at the answer and work the merge out again.
    const { applySyncPlan } = await import('./sync-plan.ts');
    return applySyncPlan(this, clubId, plan);
  }

  /**
   * The deleted children of one club. `readTombstones` gives the entries of all clubs, so a child
   * deleted in two clubs appears there twice.
   */
  tombstones(clubId: string) {
    return tombs.tombstones(this, clubId);
  }

  sessionTombstones(clubId: string) {
    return tombs.sessionTombstones(this, clubId);
  }

  readTombstones(): Promise<tombs.ChildTombstone[]> {
    return tombs.readTombstones(this);
  }

  readSessionTombstones(): Promise<tombs.SessionTombstone[]> {
    return tombs.readSessionTombstones(this);
  }

  markExported(refs: readonly BundleRef[]): Promise<void> {
    return exports.markExported(this, refs);
  }

  listUnexported(): Promise<exports.UnexportedEntry[]> {
    return exports.listUnexported(this);
  }

  /**
   * Works on a locked store too, since counting opens no record.
   */
  unexportedCount(): Promise<number> {
    return exports.unexportedCount(this);
  }

  oldestUnexportedAt(): Promise<string | null> {
    return exports.oldestUnexportedAt(this);
  }

  // Adults and this device

  initDevice(setup: unlocking.FirstSetup): Promise<profiles.Teacher> {
    return unlocking.initDevice(this, setup);
  }

  /**
   * Resolves to null when the PIN does not open the key for this adult.
   */
  tryUnwrap(teacherId: string, pin: string) {
    return unlocking.tryUnwrap(this, teacherId, pin);
  }

  unlock(teacherId: string, pin: string): Promise<profiles.Teacher> {
    return unlocking.unlock(this, teacherId, pin);
  }

  /**
   * Reduces the answer of `tryUnwrap` to yes or no and drops what was unwrapped. An error is not
   * turned into false; it reaches the caller.
   */
  async verifyPin(teacherId: string, pin: string): Promise<boolean> {
    return (await unlocking.tryUnwrap(this, teacherId, pin)) !== null;
  }

  /**
   * For a caller that already holds the unwrapped key, so no PIN is asked for here.
   */
  adoptUnlock(dek: CryptoKey, teacherId: string): Promise<profiles.Teacher> {
    return unlocking.adoptUnlock(this, dek, teacherId);
  }

  listTeachersForLogin(): Promise<profiles.LoginEntry[]> {
    return profiles.listTeachersForLogin(this);
  }

  listTeachers(): Promise<profiles.Teacher[]> {
    return profiles.listTeachers(this);
  }

  addTeacher(
    profile: profiles.TeacherProfile,
    pin: string,
    teacherId?: string,
  ): Promise<profiles.Teacher> {
    return profiles.addTeacher(this, profile, pin, teacherId);
  }

  updateTeacher(teacherId: string, profile: profiles.TeacherProfile): Promise<profiles.Teacher> {
    return profiles.updateTeacher(this, teacherId, profile);
  }

  changePin(teacherId: string, pin: string): Promise<void> {
    return profiles.changePin(this, teacherId, pin);
  }

  deleteTeacher(teacherId: string): Promise<void> {
    return profiles.deleteTeacher(this, teacherId);
  }

  rereadOwnProfile(): Promise<boolean> {
    return profiles.rereadOwnProfile(this);
  }

  getDevice(): Promise<deviceRecord.DeviceRecord> {
    return deviceRecord.getDevice(this);
  }

  updateDevice(fields: Partial<deviceRecord.DeviceRecord>): Promise<deviceRecord.DeviceRecord> {
    return deviceRecord.updateDevice(this, fields);
  }

  // Activity log

  /** Works locked or unlocked. */
  audit(input: log.AuditInput): Promise<log.AuditEntry> {
    return log.audit(this, input);
  }

  /**
   * Takes finished entries, whereas `audit` makes the entry from its input and returns it.
   */
  appendAudit(entries: readonly log.AuditEntry[]): Promise<void> {
    return log.appendAudit(this, entries);
  }

  auditLog(): Promise<log.AuditEntry[]> {
    return log.auditLog(this);
  }

  readPendingAudit(): Promise<log.AuditEntry[]> {
    return log.readPendingAudit(this);
  }

  // Stories and cloud clients, which need no key

  listStoryMeta(): Promise<stories.StoryMetaRow[]> {
    return stories.listStoryMeta(this);
  }

  getStoryMeta(storyId: string): Promise<stories.StoryMetaRow | null> {
    return stories.getStoryMeta(this, storyId);
  }

  /**
   * Null when the story has no picture of that name.
   */
  getStoryImage(storyId: string, name: string): Promise<Blob | null> {
    return stories.getStoryImage(this, storyId, name);
  }

  listStoryImages(storyId: string): Promise<stories.StoryImageRow[]> {
    return stories.listStoryImages(this, storyId);
  }

  /**
   * Pictures of the earlier pack are removed in the same transaction, so none is left over when
   * the new pack has fewer. Every image must carry the story id of `meta`, because only that
   * story's pictures are cleared. Of two images with the same name the last one stays.
   */
  putStoryPack(
    meta: stories.StoryMetaRow,
    images: readonly stories.StoryImageRow[],
  ): Promise<void> {
    return stories.putStoryPack(this, meta, images);
  }

  /**
   * Does nothing, and does not say so, when the story is gone or its `content_sha256` differs from
   * the given fingerprint. An answer worked out for a pack that has since been replaced is thus
   * dropped. Without a fingerprint the content is not compared.
   */
  setStoryReadable(
    storyId: string,
    readableAfter: ReadableAfter,
    version: number,
    fingerprint?: string,
  ): Promise<void> {
    return stories.setStoryReadable(this, storyId, readableAfter, version, fingerprint);
  }

  /**
   * Removes the pictures and the pack's own row in one transaction. An unknown id is no error.
   */
  deleteStoryPack(storyId: string): Promise<void> {
    return stories.deleteStoryPack(this, storyId);
  }

  /**
   * Gives an empty map when the stored value is not an object of fields, so callers need no check
   * for null.
   */
  getBundledReadable(): Promise<Record<string, unknown>> {
    return stories.getBundledReadable(this);
  }

  putBundledReadable(map: Readonly<Record<string, unknown>>): Promise<void> {
    return stories.putBundledReadable(this, map);
  }

  /**
   * The prefix keeps these names apart from other values in the same place: `upload` is stored as
   * `cloud:upload`. Only a missing value becomes null; a stored false or 0 comes back as it is.
   */
  async getCloudState(name: string): Promise<unknown> {
    return (await this.meta(`cloud:${name}`)) ?? null;
  }

  /** Null forgets the value. */
  setCloudState(name: string, value: unknown): Promise<void> {
    return this.setMeta(`cloud:${name}`, value);
  }

  // The device's storage

  /** Asks the browser not to clear this application's data; null when it cannot be asked. */
  async requestPersist(): Promise<boolean | null> {
    // Both the storage manager and its method may be missing in a browser, and either gap ends as
    // null. False is a real answer: the browser was asked and refused.
    return (await this.storage?.persist?.()) ?? null;
  }

  async isPersisted(): Promise<boolean | null> {
    return (await this.storage?.persisted?.()) ?? null;
  }

  /**
   * Null means that no estimate could be had. A figure that the browser leaves out becomes 0, so
   * `{ usage: 5 }` gives a quota of 0; check for that before dividing by it.
   */
  async storageEstimate(): Promise<{ usage: number; quota: number } | null> {
    const estimate = await this.storage?.estimate?.();
    return estimate ? { usage: estimate.usage ?? 0, quota: estimate.quota ?? 0 } : null;
  }

  wipeDevice(): Promise<void> {
    return device.wipeDevice(this);
  }

  /**
   * Gives the rows as they lie in the database: ids are readable, the content of records stays
   * encrypted.
   */
  dumpAllTables(): Promise<device.DeviceDump> {
    return device.dumpAllTables(this);
  }

  restoreAllTables(dump: device.DeviceDump): Promise<void> {
    return device.restoreAllTables(this, dump);
  }
}

/**
 * Stays null until the first `getStore`, so importing this module creates no store. Later calls
 * return the same object, and an unlock made through one caller holds for all of them.
 */
let store: Store | null = null;

/** The application's one store. */
export function getStore(): Store {
  store ??= new Store();
  return store;
}
