import { batch, computed, signal } from '@preact/signals';
import { localDate } from '../../base/dates.ts';
import { messageOf } from '../../base/message-of.ts';
import { serialQueue } from '../../base/serial-queue.ts';
import { lessonStoryOf } from '../../content/seasons/lesson-stories.ts';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { makeWeekOne } from '../../data/club/first-day.ts';
import { loadPlannerRecords, type PlannerRecords } from '../../data/planning/planner-records.ts';
import type { LessonPlan } from '../../rules/course/plan/lesson-plan.ts';
import { seasonsInRoundOrder } from '../../rules/course/plan/lessons/round-order.ts';
import type { StaffModeChange } from '../../rules/course/plan/staff-mode-change.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { type PlanDay, planDay } from '../../rules/planning/builder/plan-day.ts';
import {
  type OpenedPlan,
  openedPlan,
  planToFold,
  refusalText,
  settledPlan,
} from '../../rules/planning/builder/settled-plan.ts';
import { isTouchDevice } from '../../shell/device.ts';
import { showSaveFailure } from '../../shell/frame/save-failures.ts';
import { session as signedIn } from '../../shell/session/session.ts';
import { postScreenMessage } from '../../shell/windows/screen-channel.ts';
import { getStore } from '../../store/store.ts';
import { finishBeforeLock } from '../../ui/finish-before-lock.ts';
import type { SavingState } from '../../ui/status/SaveState.tsx';

export const SESSION_GONE = 'This session is not on this device.';

/** Outlives a planner, so that a session opened again is read after its last save. */
const inTurn = serialQueue();

/** The writes bring the session clock with them, which showing a plan doesn't need. */
const planWrites = () => import('../../data/planning/plan-writes.ts');
type PlanWrites = Awaited<ReturnType<typeof planWrites>>;

/**
 * The template that each adult is building, by club and adult. It is stored only under a name: until then a
 * lock or a look at another page must not lose it, or show it to the next adult as hers.
 */
const unsavedTemplates = new Map<string, LessonPlan>();

interface LeftPlan {
  readonly plan: LessonPlan;
  /** The store's database that it belongs to: an erased one must not come back. */
  readonly epoch: number;
  readonly takeBack: () => void;
}

interface ReplacedPlan {
  readonly before: LessonPlan;
  readonly after: LessonPlan | null;
  readonly choice: string;
}

/** Plans that were left unsaved, by session: the planner that opens one next goes on with it. */
const leftUnsaved = new Map<string, LeftPlan>();

export const afterPlanWrites = (): Promise<void> => inTurn(async () => {});

const writeInTurn = (write: () => Promise<void>) => finishBeforeLock(inTurn(write));

/**
 * The plan of one session, or of a template, while it is being built. Another session gets another
 * planner: a slow load or save can never end up under the wrong one.
 */
export class Planner {
  /** Null for a template, which is never stored from here. */
  readonly sessionId: string | null;
  readonly records = signal<PlannerRecords | null>(null);
  readonly plan = signal<LessonPlan | null>(null);
  /** An object, so that the same failure twice is news twice. */
  readonly error = signal<{ readonly text: string } | null>(null);
  /** Why the last refresh failed: another window may have stored a newer plan than the one shown. */
  readonly refreshFailure = signal<string | null>(null);
  readonly saveState = signal<SavingState>('idle');
  /** Why the stored plan can't be read. While there are reasons, a change waits for a yes. */
  readonly unreadable = signal<readonly string[]>([]);
  readonly waitingPlan = signal<LessonPlan | null>(null);
  /** `preset:<id>` or `tpl:<id>`; empty shows the plan's own name. */
  readonly presetChoice = signal('');
  /** The plan before presets took its place, for as long as nothing else has changed. */
  readonly replaced = signal<ReplacedPlan | null>(null);
  readonly staffAdvice = signal<StaffModeChange | null>(null);

  readonly #openedClub: Cohort;
  readonly #seasons = computed(() =>
    seasonsInRoundOrder(seasonRegistry, this.plan.value?.blocks ?? []),
  );
  readonly #day = computed(() => {
    const { sessions = [], teams = [], students = [] } = this.records.value ?? {};
    const session = sessions.find(each => each.class_session_id === this.sessionId) ?? null;
    const today = localDate();
    return planDay({
      seasons: this.#seasons.value,
      storyOf: lessonStoryOf,
      club: this.club,
      session,
      sessions,
      teams,
      students,
      today,
    });
  });
  #pendingSaves = 0;
  /** The plan that the records gave when the shown one was last read or written. */
  #source = '';
  #isClosed = false;
  #isSessionGone = false;
  readonly #epoch = getStore().epoch;

  constructor(club: Cohort, sessionId: string | null) {
    this.#openedClub = club;
    this.sessionId = sessionId;
  }

  get club(): Cohort {
    return signedIn.cohort ?? this.#openedClub;
  }

  get day(): PlanDay {
    return this.#day.value;
  }

  get #templateKey(): string {
    return `${this.club.cohort_id} ${signedIn.teacher?.teacher_id}`;
  }

  readonly load = (): Promise<void> =>
    inTurn(async () => {
      this.error.value = null;
      try {
        const records = await loadPlannerRecords(this.club.cohort_id, this.sessionId);
        const own = records.sessions.find(each => each.class_session_id === this.sessionId);
        const folded = own && (await this.#storeFolded(own));
        batch(() => {
          this.records.value = records;
          if (folded) this.#keepSession(folded);
          this.#openPlan();
          this.#goOnWithUnsaved();
        });
        // Ready for the first change, whose save reports a failure.
        if (own) planWrites().catch(() => {});
      } catch (error) {
        this.fail(messageOf(error));
      }
    });

  /** Reads the records again, after another window or a merge may have changed them. */
  readonly refresh = (): Promise<void> =>
    inTurn(async () => {
      const records = this.records.value;
      if (!records) return;
      try {
        const read = await loadPlannerRecords(this.club.cohort_id, this.sessionId, records);
        batch(() => {
          this.records.value = read;
          this.refreshFailure.value = null;
          this.#followStoredPlan();
        });
      } catch (error) {
        this.refreshFailure.value = messageOf(error);
      }
    });

  /** The one way in for every change; says whether the plan was taken. */
  commitPlan(changed: LessonPlan): boolean {
    if (changed === this.plan.value) return true;
    const settled = settledPlan(changed, this.day);
    if (!settled.ok) {
      this.fail(refusalText(changed, settled.problems));
      return false;
    }
    if (this.unreadable.value.length > 0) {
      this.waitingPlan.value = changed;
      return false;
    }
    batch(() => {
      this.plan.value = settled.schedule;
      if (this.sessionId) this.savePlan();
      else {
        this.error.value = null;
        unsavedTemplates.set(this.#templateKey, settled.schedule);
      }
    });
    return true;
  }

  /** Changes the plan as it is by now, which a field that was typed in may not have seen. */
  change(edit: (plan: LessonPlan) => LessonPlan): boolean {
    const plan = this.plan.value;
    return plan !== null && this.commitPlan(edit(plan));
  }

  /** The same for one block, wherever it stands by now. */
  changeBlock(instanceId: string, edit: (plan: LessonPlan, index: number) => LessonPlan): void {
    this.change(plan => {
      const index = plan.blocks.findIndex(block => block.instance_id === instanceId);
      return index === -1 ? plan : edit(plan, index);
    });
  }

  /** The adult agreed to give up the stored plan that can't be read. */
  readonly overwriteUnreadable = (): void => {
    const waiting = this.waitingPlan.value;
    batch(() => {
      this.waitingPlan.value = null;
      this.unreadable.value = [];
      this.presetChoice.value = '';
      if (waiting) this.commitPlan(waiting);
    });
  };

  /** Stores the shown plan. */
  readonly savePlan = (): void => {
    const { sessionId } = this;
    const plan = this.plan.value;
    if (!sessionId || !plan) return;
    const seat = ownSeat();
    this.#pendingSaves += 1;
    this.saveState.value = 'saving';
    void writeInTurn(async () => {
      const stored = await this.#write(writes =>
        writes.storePlan(sessionId, plan, seat, !isTouchDevice()),
      );
      this.#pendingSaves -= 1;
      if (stored) this.#source = JSON.stringify(this.#planOfRecords().plan);
      if (this.#pendingSaves > 0) return;
      this.saveState.value = stored ? 'saved' : 'failed';
      if (stored) this.error.value = null;
      else if (this.#isClosed) this.#reportLostSave();
    });
  };

  /** The session becomes the club's first day. Edits still being stored would bring its old plan back. */
  readonly beginClub = async (): Promise<void> => {
    const { sessionId } = this;
    if (!sessionId) return;
    await writeInTurn(() => makeWeekOne(sessionId));
    await signedIn.refreshCohort();
    postScreenMessage({ kind: 'timeline', class_session_id: sessionId });
    await this.refresh();
  };

  /** The template is stored under a name: the next one starts afresh. */
  templateIsSaved(): void {
    unsavedTemplates.delete(this.#templateKey);
  }

  toggleBlockDone(key: { id: string; track: string | null }, isDone: boolean): void {
    const { sessionId } = this;
    if (!sessionId) return;
    const seat = ownSeat();
    void writeInTurn(async () => {
      if (await this.#write(writes => writes.storeBlockDone(sessionId, key, isDone, seat))) {
        if (this.saveState.value !== 'failed') this.error.value = null;
        this.#followStoredPlan();
      } else if (this.saveState.value === 'saved') {
        // Not 'failed': "Save again" would store the plan, and not the mark.
        this.saveState.value = 'idle';
      }
    });
  }

  fail(text: string): void {
    this.error.value = { text };
  }

  /** The page is gone: a save that has failed, or fails from now on, is reported by the frame. */
  close(): void {
    this.#isClosed = true;
    if (this.saveState.peek() === 'failed') this.#reportLostSave();
  }

  async #storeFolded(session: ClassSession): Promise<ClassSession | null> {
    const folded = planToFold(session, this.club.config);
    if (!folded) return null;
    const { storePlan } = await planWrites();
    return storePlan(session.class_session_id, folded, ownSeat(), !isTouchDevice());
  }

  async #write(
    write: (writes: PlanWrites) => Promise<ClassSession | null>,
  ): Promise<ClassSession | null> {
    try {
      const stored = await write(await planWrites());
      if (stored) this.#keepSession(stored);
      else {
        this.#isSessionGone = true;
        this.fail(SESSION_GONE);
      }
      postScreenMessage({ kind: 'timeline', class_session_id: this.sessionId! });
      return stored;
    } catch (error) {
      this.fail(messageOf(error));
      return null;
    }
  }

  #keepSession(stored: ClassSession): void {
    const records = this.records.value!;
    const sessions = records.sessions.map(each =>
      each.class_session_id === stored.class_session_id ? stored : each,
    );
    this.records.value = { ...records, sessions };
  }

  #planOfRecords(): OpenedPlan {
    const { sessions, staffMode } = this.records.value!;
    return openedPlan(this.day, sessions, staffMode);
  }

  #openPlan(): void {
    const opened = this.#planOfRecords();
    const { plan, isNew, unreadable } = this.#withUnsavedTemplate(opened);
    this.#source = JSON.stringify(opened.plan);
    batch(() => {
      this.plan.value = plan;
      this.unreadable.value = unreadable;
      this.presetChoice.value = isNew ? `preset:${plan.preset_id}` : '';
    });
  }

  #withUnsavedTemplate(opened: OpenedPlan): OpenedPlan {
    const unsaved = unsavedTemplates.get(this.#templateKey);
    if (this.sessionId || !unsaved) return opened;
    // The club's block types may have changed meanwhile.
    const settled = settledPlan(unsaved, this.day);
    return settled.ok ? { ...opened, plan: settled.schedule, isNew: false } : opened;
  }

  /** The next edit would undo what another window stored. Edits not yet stored are never dropped. */
  #followStoredPlan(): void {
    const hasUnsaved = this.#pendingSaves > 0 || this.saveState.value === 'failed';
    if (!this.day.session || hasUnsaved) return;
    if (JSON.stringify(this.#planOfRecords().plan) !== this.#source) this.#openPlan();
  }

  #reportLostSave(): void {
    const { sessionId } = this;
    const plan = this.plan.peek();
    if (!sessionId || !plan || this.#isSessionGone) return;
    const hide = showSaveFailure({
      text: `Could not save the session plan: ${this.error.peek()?.text}`,
      tryAgain: () => {
        takeBack();
        this.savePlan();
      },
    });
    const takeBack = () => {
      hide();
      leftUnsaved.delete(sessionId);
    };
    leftUnsaved.set(sessionId, { plan, epoch: this.#epoch, takeBack });
  }

  #goOnWithUnsaved(): void {
    const left = leftUnsaved.get(this.sessionId ?? '');
    if (!left) return;
    left.takeBack();
    if (left.epoch !== this.#epoch) return;
    this.plan.value = left.plan;
    this.savePlan();
  }
}

function ownSeat() {
  return signedIn.teacher?.seat ?? null;
}
