/*
 * Keeps a family's plans, practice days and settings in one small database, and is the way other
 * code reads and changes them. Every write goes through #change, which opens a transaction on the
 * named tables and waits until it has completed. Reads that concern plans or the PIN first wait
 * for #migratePin, which replaces a PIN stored as plain text with its hash. The current plan is
 * not marked on the plan itself: the setting current_level names its track.
 */
import type { IDBPTransaction, StoreNames } from 'idb';
import type { HomePayload, HomePlan } from '../../rules/home/home-payload.ts';
import { withGate } from '../../rules/home/play/gate-order.ts';
import { clampDailyCap } from '../../rules/model/device-defaults.ts';
import { TRACKS, type Track } from '../../rules/model/tracks.ts';
import { causeOf, type SmallDatabase } from '../../store/small-database.ts';
import { HOME_DB } from '../local-databases.ts';
import {
  type HomeSchema,
  homeDatabase,
  type SettingKey,
  type StoredDay,
  WEEKS_KEPT,
} from './home-database.ts';
import { hashParentPin, isParentPin, type ParentPinHash, verifyParentPin } from './parent-pin.ts';

/**
 * Asks the browser to report a transaction as complete only after its data has been flushed to
 * storage.
 */
const STRICT = { durability: 'strict' } as const;

/** All that a family's phone keeps. It is not encrypted, and none of it leaves the phone. */
export class HomeStore {
  readonly #database: SmallDatabase<HomeSchema>;
  /**
   * The promise is kept rather than a flag, so calls that arrive while the hash is computed wait
   * for the same run.
   */
  #pinMigration: Promise<void> | null = null;

  constructor({ name = HOME_DB }: { name?: string } = {}) {
    this.#database = homeDatabase(name);
  }

  /** In the order of the tracks. */
  async plans(): Promise<HomePlan[]> {
    await this.#migratePin();
    const plans = await this.#database.use(database => database.getAll('plans'));
    // The database returns plans by key, which would put ADV before B1; the order of TRACKS puts
    // it after B2.
    return plans.sort((a, b) => TRACKS.indexOf(a.level) - TRACKS.indexOf(b.level));
  }

  async currentPlan(): Promise<HomePlan | null> {
    const [plans, level] = await Promise.all([this.plans(), this.setting('current_level')]);
    // If the setting is absent or names a track without a plan, the first plan in track order
    // stands in; null means there are no plans.
    return plans.find(plan => plan.level === level) ?? plans[0] ?? null;
  }

  choosePlan(level: Track): Promise<HomePlan | null> {
    return this.#change(['plans', 'settings'], async transaction => {
      const plan = await transaction.objectStore('plans').get(level);
      // Leaves before the setting is written, so the former choice stands.
      if (!plan) return null;
      await transaction.objectStore('settings').put({ key: 'current_level', value: level });
      return plan;
    });
  }

  /** Replaces the plan of the same track; that track's days stay. */
  savePlan(
    raw: string,
    payload: HomePayload,
    kind: HomePlan['kind'],
    saved_at: string,
  ): Promise<HomePlan> {
    return this.#change(['plans', 'settings'], async transaction => {
      const plans = transaction.objectStore('plans');
      const settings = transaction.objectStore('settings');
      const level = payload.track;
      const [before, hint] = await Promise.all([plans.get(level), settings.get('install_hint')]);
      // A week opened again is taken out here and added at the end: [3, 4, 5] with week 4 becomes
      // [3, 5, 4]. The list thus runs by when a link was last saved, not by week number.
      const otherWeeks = before?.weeks.filter(week => week !== payload.week) ?? [];
      const weeks = [...otherWeeks, payload.week].slice(-WEEKS_KEPT);
      const plan = { level, kind, raw, payload, saved_at, weeks };
      // The hint is written only when it has no row yet; otherwise a dismissed one, stored as
      // DONE, would return with each new link.
      await Promise.all([
        plans.put(plan),
        settings.put({ key: 'current_level', value: level }),
        hint ?? settings.put({ key: 'install_hint', value: 'PENDING' }),
      ]);
      return plan;
    });
  }

  async installHintPending(): Promise<boolean> {
    return (await this.setting('install_hint')) === 'PENDING';
  }

  dismissInstallHint(): Promise<void> {
    return this.#set('install_hint', 'DONE');
  }

  async day(level: Track, date: string): Promise<StoredDay | null> {
    return (await this.#database.use(database => database.get('pdays', [level, date]))) ?? null;
  }

  /** The oldest first. */
  days(level: Track): Promise<StoredDay[]> {
    // Rows with the same level come out by their primary key, [level, date], which puts them in
    // date order as long as dates are written like 2026-01-20.
    return this.#database.use(database => database.getAllFromIndex('pdays', 'level', level));
  }

  /** One transaction, or the timer and a finished gate would overwrite each other. */
  updateDay(level: Track, date: string, change: (day: StoredDay) => StoredDay): Promise<StoredDay> {
    return this.#change(['plans', 'pdays'], async transaction => {
      const days = transaction.objectStore('pdays');
      const [plan, stored] = await Promise.all([
        transaction.objectStore('plans').get(level),
        days.get([level, date]),
      ]);
      // Nothing has been written yet, so the error leaves the day as it was.
      if (!plan) throw new Error('No home practice link for this class on this phone yet.');
      const { week } = plan.payload;
      // A new day takes the plan's present week. A stored day keeps its own, even when a link for
      // another week has arrived since.
      const day = change(stored ?? { level, date, week, minutes: 0, stages_done: [] });
      await days.put(day);
      return day;
    });
  }

  addMinutes(level: Track, date: string, minutes: number): Promise<StoredDay> {
    // Negative, infinite and NaN values add 0, since one NaN would spoil the day's total for good.
    // The day is written even then, so it may be created with 0 minutes.
    const added = Number.isFinite(minutes) && minutes > 0 ? minutes : 0;
    return this.updateDay(level, date, day => ({ ...day, minutes: day.minutes + added }));
  }

  markStageDone(level: Track, date: string, gate: number): Promise<StoredDay> {
    return this.updateDay(level, date, day => ({
      ...day,
      stages_done: withGate(day.stages_done, gate),
    }));
  }

  async setting(key: SettingKey): Promise<unknown> {
    // Undefined means that the key has no row.
    return (await this.#database.use(database => database.get('settings', key)))?.value;
  }

  /** The parent's limit, else the teacher's. */
  async cap(): Promise<number> {
    // The plan is looked up only when the parent has set no limit. The result is clamped again
    // because a teacher's value comes straight from the payload.
    return clampDailyCap((await this.setting('cap')) ?? (await this.currentPlan())?.payload.cap);
  }

  async setCap(value: unknown): Promise<number> {
    // Clamped before saving and then returned, so the caller can show the limit that really holds:
    // 25 comes back as 20.
    const cap = clampDailyCap(value);
    await this.#set('cap', cap);
    return cap;
  }

  async pinHash(): Promise<ParentPinHash | null> {
    // Without this wait, a phone that still holds a plain PIN would seem to have none.
    await this.#migratePin();
    return ((await this.setting('parent_pin_hash')) as ParentPinHash | undefined) ?? null;
  }

  async hasParentPin(): Promise<boolean> {
    return (await this.pinHash()) !== null;
  }

  async checkParentPin(text: string): Promise<boolean> {
    const stored = await this.pinHash();
    const pin = text.trim();
    // The form is checked first, so text that can't be a PIN never costs a slow key derivation.
    return stored !== null && isParentPin(pin) && verifyParentPin(stored, pin);
  }

  /** Null removes the PIN. */
  async setParentPin(pin: string | null): Promise<void> {
    // The migration must finish first: run later, it could put the old PIN's hash back after a
    // parent had removed it.
    await this.#migratePin();
    if (pin === null) {
      return this.#change(['settings'], transaction =>
        transaction.objectStore('settings').delete('parent_pin_hash'),
      );
    }
    if (!isParentPin(pin)) throw new Error('The parent PIN must be exactly 4 digits.');
    // The hash is ready before #set opens its transaction, which would not stay open during the
    // computation.
    await this.#set('parent_pin_hash', await hashParentPin(pin));
  }

  /** Once for each store; a run that failed is tried again. */
  #migratePin(): Promise<void> {
    this.#pinMigration ??= this.#hashPlainPin().catch(error => {
      // Calls already waiting get the error; clearing the field lets the next call start a new
      // run.
      this.#pinMigration = null;
      throw error;
    });
    return this.#pinMigration;
  }

  /** An earlier version kept the PIN itself. */
  async #hashPlainPin(): Promise<void> {
    const plain = await this.setting('parent_pin');
    if (plain === undefined) return;
    // Before the transaction, which would end while the hash is computed.
    const hash = isParentPin(plain) ? await hashParentPin(plain) : null;
    await this.#change(['settings'], async transaction => {
      const settings = transaction.objectStore('settings');
      // Looked up inside the transaction, because another window may have stored a hash in the
      // meantime, and that one is kept.
      if (hash && !(await settings.get('parent_pin_hash'))) {
        await settings.put({ key: 'parent_pin_hash', value: hash });
      }
      // Also reached when the old value was no valid PIN. Deleting in the transaction that stores
      // the hash means a failure can't lose both.
      await settings.delete('parent_pin');
    });
  }

  async #set(key: SettingKey, value: unknown): Promise<void> {
    await this.#change(['settings'], transaction =>
      transaction.objectStore('settings').put({ key, value }),
    );
  }

  /** Ends when the change is on the disk. */
  #change<const Tables extends StoreNames<HomeSchema>[], T>(
    tables: Tables,
    work: (transaction: IDBPTransaction<HomeSchema, Tables, 'readwrite'>) => Promise<T>,
  ): Promise<T> {
    return this.#database.change(async database => {
      const transaction = database.transaction(tables, 'readwrite', STRICT);
      try {
        // The result is held back until the transaction completes, so a caller never hears of a
        // change that failed to commit. The work may await only requests of this transaction, or
        // it would end early.
        const [result] = await Promise.all([work(transaction), transaction.done]);
        return result;
      } catch (error) {
        throw causeOf(error, transaction);
      }
    });
  }
}

/** Opens its database on first use. */
export const homeStore = new HomeStore();
