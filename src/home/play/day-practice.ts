import { batch, computed, signal } from '@preact/signals';
import { localDate } from '../../base/dates.ts';
import { messageOf } from '../../base/message-of.ts';
import { sleep } from '../../base/sleep.ts';
import type { HomeStore } from '../../data/home/home-store.ts';
import { homeLessonContext } from '../../data/home/lesson-context.ts';
import type { HomePlan } from '../../rules/home/home-payload.ts';
import { buildHomeSession, type HomeSession } from '../../rules/home/home-session.ts';
import {
  gateAfter,
  gatesOfPractice,
  openGate,
  withGate,
} from '../../rules/home/play/gate-order.ts';
import { capReached, creditedMs, daysSinceIssue } from '../../rules/home/practice-days.ts';
import { rememberDay, rememberedDay } from './unsaved-day.ts';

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
  readonly minutes = computed(() => this.#storedMinutes.value + this.#pendingMs.value / MINUTE_MS);
  readonly isResting = computed(() => {
    const day = this.day.value;
    return day !== null && capReached(this.minutes.value, day.cap);
  });

  readonly #store: HomeStore;
  #lastTick = Date.now();
  #loads = 0;
  readonly #unsaved: (() => Promise<unknown>)[] = [];

  constructor(store: HomeStore) {
    this.#store = store;
  }

  /** Makes a plan the phone's current one and opens it. */
  choose(plan: HomePlan): Promise<void> {
    // A full phone can't note the choice, and asks again next time.
    const choose = () => this.#store.choosePlan(plan.level).catch(() => null);
    return this.#load(async () => (await choose()) ?? plan);
  }

  open(plan: HomePlan): Promise<void> {
    return this.#load(async () => plan);
  }

  async #load(planOf: () => Promise<HomePlan>): Promise<void> {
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
      const unsaved = rememberedDay(plan.raw, date);
      const finished = unsaved.finished.reduce(withGate, [...gatesOfPractice(stored, payload)]);
      const gate = openGate(session.gates.length, finished);
      this.skipTime();
      batch(() => {
        this.#storedMinutes.value = Math.max(stored?.minutes ?? 0, unsaved.minutes);
        this.day.value = { plan, date, cap, session, finished, gate, isRepeat: false };
      });
    } catch (error) {
      if (load === this.#loads) this.loadFailure.value = messageOf(error);
    }
  }

  /**
   * Another window may have opened a newer link or gone on with the day, as each tap on a link in a
   * message opens one more. The step on show stays while its practice is the same.
   */
  async follow(): Promise<void> {
    const shown = this.day.value;
    if (!shown) return;
    const plan = await this.#newest(shown.plan);
    // Somebody may have chosen the other child meanwhile.
    if (this.day.value?.plan !== shown.plan) return;
    if (plan.raw !== shown.plan.raw) return this.open(plan);
    const [stored, cap] = await Promise.all([
      this.#store.day(plan.level, shown.date),
      this.#store.cap(),
    ]);
    const day = this.day.value;
    if (day?.session !== shown.session) return;
    const done = gatesOfPractice(stored, plan.payload);
    const finished = done.reduce(withGate, [...day.finished]);
    const gate =
      day.isRepeat || day.gate === null || !finished.includes(day.gate)
        ? day.gate
        : openGate(day.session.gates.length, finished, day.gate);
    batch(() => {
      this.#storedMinutes.value = Math.max(this.#storedMinutes.value, stored?.minutes ?? 0);
      this.day.value = { ...day, cap, finished, gate };
    });
  }

  /** The link that was opened last for the same class. */
  async #newest(plan: HomePlan): Promise<HomePlan> {
    const plans = await this.#store.plans();
    return plans.find(({ level }) => level === plan.level) ?? plan;
  }

  /** `isInSight`: the page is visible and nothing covers the gates. */
  tick(isInSight: boolean): void {
    const day = this.day.value;
    if (!day) return;
    const now = Date.now();
    const isActive = isInSight && day.gate !== null && !this.isResting.value;
    this.#pendingMs.value += creditedMs(this.#lastTick, now, isActive);
    this.#lastTick = now;
    if (localDate() !== day.date) void this.#load(() => this.#newest(day.plan));
    else if (this.#pendingMs.value >= SAVE_EVERY_MS || this.isResting.value) this.savePending();
  }

  /** The time since the last tick was no practice. */
  skipTime(): void {
    this.#lastTick = Date.now();
  }

  savePending(): void {
    const day = this.day.value;
    const minutes = this.#pendingMs.value / MINUTE_MS;
    if (!day || minutes === 0) return;
    batch(() => {
      this.#storedMinutes.value += minutes;
      this.#pendingMs.value = 0;
    });
    void this.#save(day, () => this.#store.addMinutes(day.plan.level, day.date, minutes));
  }

  finishGate(gate: number): void {
    const day = this.day.value;
    if (!day) return;
    const finished = withGate(day.finished, gate);
    const next = gateAfter(gate, day.session.gates.length, finished, day.isRepeat);
    const after = { ...day, finished, gate: next };
    this.day.value = after;
    void this.#save(after, () => this.#store.markStageDone(day.plan.level, day.date, gate));
  }

  practiseAgain(): void {
    this.savePending();
    const day = this.day.value;
    if (day) this.day.value = { ...day, gate: 0, isRepeat: true };
  }

  async #save({ plan, date, finished }: OpenDay, write: () => Promise<unknown>): Promise<void> {
    const minutes = this.#storedMinutes.value;
    try {
      await write();
    } catch (error) {
      rememberDay(plan.raw, date, { minutes, finished });
      this.saveFailure.value = messageOf(error);
      this.#unsaved.push(write);
      if (this.#unsaved.length === 1) await this.#saveUnsaved();
    }
  }

  /** Tried until all is stored: a phone that was full may have space by then. */
  async #saveUnsaved(): Promise<void> {
    while (this.#unsaved.length > 0) {
      await sleep(SAVE_EVERY_MS);
      try {
        for (let write = this.#unsaved[0]; write; write = this.#unsaved[0]) {
          await write();
          this.#unsaved.shift();
        }
      } catch (error) {
        this.saveFailure.value = messageOf(error);
      }
    }
    this.saveFailure.value = null;
  }
}
