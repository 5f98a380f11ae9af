/*
 * Holds the state of one open day and writes its minutes and finished gates to the store. Opening
 * or choosing a plan reads the day and publishes it as `day`; ticks then gather milliseconds,
 * which are moved to the stored minutes and saved every 15 seconds, at the cap, and before another
 * day is loaded. Changes show on the page at once and the write follows without being awaited. Its
 * answer is merged in later, or its failure lands in `saveFailure`.
 */
import { batch, computed, signal } from '@preact/signals';
import { localDate } from '../../base/dates.ts';
import { messageOf } from '../../base/message-of.ts';
import type { StoredDay } from '../../data/home/home-database.ts';
import type { HomeStore } from '../../data/home/home-store.ts';
import { homeLessonContext } from '../../data/home/lesson-context.ts';
import type { HomePlan } from '../../rules/home/home-payload.ts';
import { buildHomeSession, type HomeSession } from '../../rules/home/home-session.ts';
import { gateAfter, openGate, withGate } from '../../rules/home/play/gate-order.ts';
import { capReached, creditedMs, daysSinceIssue } from '../../rules/home/practice-days.ts';

const SAVE_EVERY_MS = 15_000;
const MINUTE_MS = 60_000;

export interface OpenDay {
  plan: HomePlan;
  date: string;
  cap: number;
  session: HomeSession;
  finished: readonly number[];
  /** Null when the practice is done. */
  gate: number | null;
  isRepeat: boolean;
}

/** One plan's practice of today: its gates and its clock. The child never waits for a save. */
export class DayPractice {
  /** Null while a day is being read. */
  readonly day = signal<OpenDay | null>(null);
  readonly loadFailure = signal<string | null>(null);
  readonly saveFailure = signal<string | null>(null);
  readonly #storedMinutes = signal(0);
  readonly #pendingMs = signal(0);
  /**
   * The sum of both parts, so moving time from pending to stored does not change what the page
   * shows.
   */
  readonly minutes = computed(() => this.#storedMinutes.value + this.#pendingMs.value / MINUTE_MS);
  readonly isResting = computed(() => {
    const day = this.day.value;
    return day !== null && capReached(this.minutes.value, day.cap);
  });

  readonly #store: HomeStore;
  #lastTick = Date.now();
  /**
   * Number of the latest load. A slower, earlier one compares its own number and drops its result.
   */
  #loads = 0;

  constructor(store: HomeStore) {
    this.#store = store;
  }

  /** Makes a plan the phone's current one and opens it. */
  choose(plan: HomePlan): Promise<void> {
    // When the store returns no plan for the level, the given one is opened.
    return this.#load(async () => (await this.#store.choosePlan(plan.level)) ?? plan);
  }

  open(plan: HomePlan): Promise<void> {
    return this.#load(async () => plan);
  }

  async #load(planOf: () => Promise<HomePlan>): Promise<void> {
    // Must come before `day` is cleared: the pending time is saved under the level and date found
    // there.
    this.savePending();
    const load = ++this.#loads;
    this.day.value = null;
    this.loadFailure.value = null;
    try {
      const plan = await planOf();
      const { payload } = plan;
      const date = localDate();
      const [content, stored, cap] = await Promise.all([
        homeLessonContext(payload),
        this.#store.day(plan.level, date),
        this.#store.cap(),
      ]);
      if (load !== this.#loads) return;
      const session = buildHomeSession(payload, content, daysSinceIssue(payload.issued_on, date));
      const finished = stored?.stages_done ?? [];
      const gate = openGate(session.gates.length, finished);
      // Ticks return early while `day` is null and leave `#lastTick` behind, so the reading time
      // would otherwise count as practice.
      this.skipTime();
      // In one batch, so that `isResting` never sets the new day's cap against the old day's
      // minutes.
      batch(() => {
        this.#storedMinutes.value = stored?.minutes ?? 0;
        this.day.value = { plan, date, cap, session, finished, gate, isRepeat: false };
      });
    } catch (error) {
      if (load === this.#loads) this.loadFailure.value = messageOf(error);
    }
  }

  /** `isInSight`: the page is visible and nothing covers the gates. */
  tick(isInSight: boolean): void {
    const day = this.day.value;
    if (!day) return;
    const now = Date.now();
    // At the cap the clock stops by itself, so the minutes do not run on while the child rests.
    const isActive = isInSight && day.gate !== null && !this.isResting.value;
    this.#pendingMs.value += creditedMs(this.#lastTick, now, isActive);
    // Moved on even when nothing was credited, or covered time would count at the next active
    // tick.
    this.#lastTick = now;
    // Runs after the crediting, so the last seconds stay with the old day. `open` saves them and
    // clears `day` before its first await, so the next tick cannot open the new day a second time.
    if (localDate() !== day.date) void this.open(day.plan);
    else if (this.#pendingMs.value >= SAVE_EVERY_MS || this.isResting.value) this.savePending();
  }

  /** The time since the last tick was no practice. */
  skipTime(): void {
    this.#lastTick = Date.now();
  }

  savePending(): void {
    const day = this.day.value;
    const minutes = this.#pendingMs.value / MINUTE_MS;
    // With nothing pending no write is made, so this may be called as often as needed.
    if (!day || minutes === 0) return;
    // The time leaves pending before the write begins; a second call straight after finds 0 and
    // cannot add it twice.
    batch(() => {
      this.#storedMinutes.value += minutes;
      this.#pendingMs.value = 0;
    });
    void this.#save(this.#store.addMinutes(day.plan.level, day.date, minutes));
  }

  finishGate(gate: number): void {
    const day = this.day.value;
    if (!day) return;
    const finished = withGate(day.finished, gate);
    // With gate 1 of three already done, finishing gate 0 leads to 2, but on a repeat it leads to
    // 1.
    const next = gateAfter(gate, day.session.gates.length, finished, day.isRepeat);
    this.day.value = { ...day, finished, gate: next };
    void this.#save(this.#store.markStageDone(day.plan.level, day.date, gate));
  }

  practiseAgain(): void {
    this.savePending();
    const day = this.day.value;
    // `finished` is kept: a repeat takes nothing away from what is stored as done.
    if (day) this.day.value = { ...day, gate: 0, isRepeat: true };
  }

  async #save(saving: Promise<StoredDay>): Promise<void> {
    try {
      const { level, date, minutes } = await saving;
      // The child may have changed plan or passed midnight while the write ran; those minutes
      // belong to another day then.
      const day = this.day.value;
      // With the minutes of other windows: the daily limit is for all of them.
      if (day?.plan.level === level && day.date === date) {
        // An answer can be older than what the page has counted since. If it says 0.25 when the
        // page is at 0.5, the page keeps 0.5.
        this.#storedMinutes.value = Math.max(this.#storedMinutes.value, minutes);
      }
    } catch (error) {
      // It stays on the page: a later save does not bring back what this one lost.
      this.saveFailure.value = messageOf(error);
    }
  }
}
