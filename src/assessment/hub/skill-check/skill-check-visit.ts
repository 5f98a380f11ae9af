import { batch, type Signal, signal } from '@preact/signals';
import { localDate, nowIso } from '../../../base/dates.ts';
import { messageOf } from '../../../base/message-of.ts';
import { skillCheckBank } from '../../../content/assessment/skill-check-bank.ts';
import { loadPlansOf } from '../../../data/assessment/next-step-decisions.ts';
import {
  remakePendingPlan,
  storeFinishedCheck,
} from '../../../data/assessment/skill-check-results.ts';
import type { Assessment } from '../../../rules/assessment/placement/assessment-record.ts';
import type { NextStepPlan } from '../../../rules/assessment/skill/next-step-plans.ts';
import { partResult } from '../../../rules/assessment/skill/part-results.ts';
import { isGridPart } from '../../../rules/assessment/skill/part-rows.ts';
import { plannedParts } from '../../../rules/assessment/skill/planned-parts.ts';
import { readParts } from '../../../rules/assessment/skill/read-parts.ts';
import {
  hasSkillCheckBegun,
  isChildReading,
  resumeCheckOnDay,
  type SkillCheck,
} from '../../../rules/assessment/skill/skill-check.ts';
import { skillCheckFormOf } from '../../../rules/assessment/skill/skill-check-bank.ts';
import type {
  OpenPartEvent,
  SkillCheckEvent,
} from '../../../rules/assessment/skill/skill-check-events.ts';
import { readsFamiliarText } from '../../../rules/assessment/skill/skill-check-outcome.ts';
import {
  finishSkillCheck,
  skillCheckReducer,
  startedParts,
  stopSkillCheck,
} from '../../../rules/assessment/skill/skill-check-run.ts';
import type {
  SkillCheckFormId,
  SkillCheckPart,
  Subtest,
} from '../../../rules/assessment/skill/skill-enums.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import type { Student } from '../../../rules/model/student.ts';
import { showSaveFailure } from '../../../shell/frame/save-failures.ts';
import { openRoute, replaceRoute, rewriteAddress, router } from '../../../shell/routing/router.ts';
import { announceMerge } from '../../../shell/windows/merges.ts';
import { ChildGoneError } from '../../../store/errors.ts';
import { boardQuery } from '../../runs/board-href.ts';
import type { SeveralChildren } from '../../runs/placement/placement-run.ts';
import { noteChild } from '../../runs/result/child-looks-on.ts';
import { openNextInRun } from '../../runs/run-list/open-next-in-run.ts';
import type { SkillCheckStart } from './load-skill-check.ts';
import { skillCheckSaves } from './skill-check-saves.ts';

export type MisreadEvent = Extract<SkillCheckEvent, { type: 'ADD_MISREAD' | 'REMOVE_MISREAD' }>;

/** By check: takes away the banner of a result that could not be stored. */
const hideFailures = new Map<string, () => void>();

/** One child's skill check on screen: what the adult does is shown at once and stored after that. */
export class SkillCheckVisit {
  /** The newest copy. It changes with every tap. */
  readonly record: Signal<SkillCheck>;
  /** The copy of the last step: it stays the same while items are marked. */
  readonly outline: Signal<SkillCheck>;
  readonly isStored: Signal<boolean>;
  readonly child: Signal<Student>;
  readonly checks: Signal<readonly SkillCheck[]>;
  readonly plans: Signal<readonly NextStepPlan[]>;
  readonly assessments: readonly Assessment[];
  readonly notice: string | null;
  /** A finished part that the adult looks at in place of the open one. */
  readonly viewed = signal<SkillCheckPart | null>(null);
  readonly several: Signal<SeveralChildren | null>;
  /** The "To assess" board that the check was opened from. */
  readonly board: string | undefined;
  /** Why the last step was not possible or could not be stored. */
  readonly problem = signal<string | null>(null);
  readonly isFinishing = signal(false);
  /** What is typed beside the wrong items and not saved yet, by item. */
  readonly typedMisreads = new Map<string, MisreadEvent>();
  readonly #cohort: Cohort;
  readonly #deviceId: string;
  readonly #noteId: string | null;
  #isLeft = false;
  #ending: Promise<void> = Promise.resolve();

  constructor(start: SkillCheckStart, params: URLSearchParams) {
    const [run, at] = [params.get('run'), params.get('at')];
    this.record = signal(start.record);
    this.outline = signal(start.record);
    this.isStored = signal(start.isStored);
    this.child = signal(start.child);
    this.checks = signal(start.checks);
    this.plans = signal(start.plans);
    this.assessments = start.assessments;
    this.notice = start.notice;
    this.several = signal(run !== null && at !== null ? { run, at } : null);
    this.board = params.get('board') ?? undefined;
    this.#cohort = start.cohort;
    this.#deviceId = start.deviceId;
    this.#noteId = start.noteId;
    this.#openNextPart();
    hideFailures.get(this.id)?.();
  }

  get id(): string {
    return this.record.peek().id;
  }

  /** What happens in the open part. Events of one press build on each other. */
  readonly dispatch = (...events: OpenPartEvent[]): void => {
    const wasOpen = this.record.peek().run?.current;
    batch(() => {
      if (needsChild(this.record.peek(), events)) {
        this.#show(resumeCheckOnDay(this.record.peek(), localDate(), this.#cohort));
      }
      if (!this.#apply(...events) || !wasOpen || this.record.peek().run?.current) return;
      this.viewed.value = null;
      this.#openNextPart();
    });
  };

  readonly showPart = (part: SkillCheckPart): void => {
    const { status, subtests } = this.record.peek();
    if (status !== 'IN_PROGRESS' || partResult(subtests, part)) this.viewed.value = part;
    else {
      this.#pauseQuestions();
      if (this.#apply({ type: 'OPEN', part })) this.viewed.value = null;
    }
  };

  /** Their time is taken, too, but no clock is on the screen that an adult could stop. */
  #pauseQuestions(): void {
    const { run } = this.record.peek();
    const part = run?.current;
    if (!part || isGridPart(part) || !run.works[part]?.running_since) return;
    this.#apply({ type: 'PAUSE', at: nowIso() });
  }

  readonly choosePart = (subtest: Subtest, isWanted: boolean): void => {
    const others = this.record.peek().planned_subtests.filter(planned => planned !== subtest);
    const subtests = isWanted ? [...others, subtest] : others;
    if (this.#apply({ type: 'SET_PLANNED', subtests })) this.#openNextPart();
  };

  readonly chooseForm = (form_id: SkillCheckFormId): void => {
    this.#apply({ type: 'SET_FORM', form_id });
  };

  readonly forgetOthers = (): void => {
    this.several.value = null;
  };

  /** The parts without a result that get theirs when the check is finished. */
  readParts(): SkillCheckPart[] {
    const check = this.record.value;
    return readParts(skillCheckFormOf(skillCheckBank, check.form_id), check);
  }

  readonly finish = (): void => {
    if (this.isFinishing.peek()) return;
    // The panel with its fields gives way to the thank-you.
    for (const note of this.typedMisreads.values()) this.#apply(note);
    this.#pauseQuestions();
    // Left out, they would be lost. After the last part many press this button in place of the part's own.
    for (const part of this.readParts()) {
      if (!this.#apply({ type: 'OPEN', part }, { type: 'FINISH_PART', at: nowIso() })) {
        // The reason stands with the part that it is about.
        this.viewed.value = null;
        return;
      }
    }
    // If the result can't be stored, the check goes on with what is left.
    this.#openNextPart();
    const open = this.record.peek();
    const finished = this.#finished(open);
    if (typeof finished === 'string') {
      this.problem.value = finished;
      return;
    }
    this.isFinishing.value = true;
    noteChild(isChildReading(open));
    this.#ending = this.#end(open, finished);
  };

  async #end(open: SkillCheck, finished: SkillCheck): Promise<void> {
    this.problem.value = null;
    this.viewed.value = null;
    // Shown first: from here on nothing can be marked that would be stored over the result.
    this.#show(finished);
    try {
      // Handed in again, in case its last write failed. The result itself is stored with its plan.
      skillCheckSaves.save(open);
      await skillCheckSaves.flush();
      const { check, plans, child } = await storeFinishedCheck(finished, this.#noteId);
      batch(() => {
        this.child.value = child;
        this.plans.value = plans;
        this.#take(check);
      });
      // The page that is open now may have read the records before the result was stored.
      if (this.#isLeft) announceMerge(() => router.path);
      else await this.#goOn();
    } catch (error) {
      if (this.record.peek() === finished) this.#show(open);
      this.problem.value = messageOf(error);
      if (this.#isLeft && !(error instanceof ChildGoneError)) this.#askAgain(open);
    }
    this.isFinishing.value = false;
  }

  /** The adult has seen "Saving…" and left, and the check is still open. */
  #askAgain({ id: diag, student_id: id }: SkillCheck): void {
    const hide = showSaveFailure({
      text: 'Could not save the result of a skill check. “Try again” opens it: finish it once more.',
      tryAgain: () => {
        hide();
        openRoute('/student/assess', { id, diag, board: this.board });
      },
    });
    hideFailures.set(diag, hide);
  }

  /** A reload shows the result; among several children the next one follows. */
  async #goOn(): Promise<void> {
    const { id, student_id } = this.record.peek();
    rewriteAddress('/student/assess', {
      id: student_id,
      diag: id,
      board: this.board,
      ...this.several.peek(),
    });
    await this.#openNextChild();
  }

  readonly stop = async (): Promise<void> => {
    const open = this.record.peek();
    const stopped = stopSkillCheck(open, nowIso(), this.#deviceId);
    if (typeof stopped === 'string') {
      this.problem.value = stopped;
      return;
    }
    if (this.isStored.peek()) {
      this.#keep(stopped);
      try {
        await skillCheckSaves.flush();
        this.problem.value = null;
      } catch (error) {
        // What is seen is what will be found again: the check is still open.
        this.#keep(open);
        this.problem.value = messageOf(error);
        return;
      }
    }
    if ((await this.#openNextChild()) || this.#isLeft) return;
    const isWatched = isChildReading(open);
    // The board says why children are on it, and the child who has just read still looks on. Another check of the
    // child would look like the one that was just stopped.
    if (this.board && !(isWatched && this.isStored.peek())) {
      replaceRoute('/assessment', boardQuery(this.board));
    } else {
      replaceRoute('/student', { id: open.student_id, board: this.board });
      noteChild(isWatched);
    }
  };

  /** Notes or forgets what the child said for an item. Fails with a sentence to show. */
  readonly editMisread = async (event: MisreadEvent): Promise<void> => {
    await this.#hearOfOtherWindows();
    const noted = skillCheckReducer(skillCheckBank, this.record.peek(), event);
    if (typeof noted === 'string') throw new Error(noted);
    const next = noted.status === 'COMPLETED' ? this.#finished(noted) : noted;
    if (typeof next === 'string') throw new Error(next);
    this.#keep(next);
    await this.#storeNotes();
  };

  /** A note that is stored with the copy shown here would undo what another window has noted. */
  async #hearOfOtherWindows(): Promise<void> {
    const shown = this.record.peek();
    if (shown.status !== 'COMPLETED') return;
    const stored = await skillCheckSaves.load(shown.id);
    // A second note of this window may have been quicker, and has heard of them.
    if (stored && this.record.peek() === shown) this.#show(stored);
  }

  async #storeNotes(): Promise<void> {
    await skillCheckSaves.flush();
    const noted = this.record.peek();
    if (noted.status !== 'COMPLETED') return;
    this.plans.value = await remakePendingPlan(noted);
  }

  /** Another window may have decided on one. */
  readonly readPlans = async (): Promise<void> => {
    try {
      this.plans.value = await loadPlansOf(this.child.peek());
    } catch (error) {
      // Whoever decides on a plan that is out of date is told so.
      console.error('Could not read the plans again', error);
    }
  };

  /** An adult has decided on a plan. */
  readonly takePlan = (stored: NextStepPlan): void => {
    this.plans.value = this.plans.peek().map(plan => (plan.id === stored.id ? stored : plan));
  };

  leave(): void {
    this.#isLeft = true;
  }

  async settle(): Promise<void> {
    await this.#ending;
    await skillCheckSaves.tryAgain();
  }

  #finished(check: SkillCheck): SkillCheck | string {
    const context = { reads_familiar_text: readsFamiliarText(this.child.peek().current_level) };
    return finishSkillCheck(skillCheckBank, check, context, nowIso(), this.#deviceId);
  }

  #openNextPart(): void {
    const { status, run, planned_subtests, subtests } = this.record.peek();
    if (status !== 'IN_PROGRESS' || run?.current) return;
    const next = plannedParts(planned_subtests).find(part => !partResult(subtests, part));
    if (next) this.#apply({ type: 'OPEN', part: next });
  }

  /** Takes the events up to the first that is refused; false when one was. */
  #apply(...events: SkillCheckEvent[]): boolean {
    const before = this.record.peek();
    let after = before;
    let refusal: string | null = null;
    for (const event of events) {
      const next = skillCheckReducer(skillCheckBank, after, event);
      if (typeof next === 'string') {
        refusal = next;
        break;
      }
      after = next;
    }
    batch(() => {
      this.problem.value = refusal;
      if (after !== before) this.#keep(after);
    });
    return refusal === null;
  }

  #keep(record: SkillCheck): void {
    this.#show(record);
    if (!this.isStored.peek() && !hasSkillCheckBegun(record)) return;
    this.isStored.value = true;
    skillCheckSaves.save(record);
  }

  #take(stored: SkillCheck): void {
    this.checks.value = [...this.checks.peek().filter(({ id }) => id !== stored.id), stored];
  }

  #show(record: SkillCheck): void {
    batch(() => {
      if (!differOnlyInMarks(this.outline.peek(), record)) this.outline.value = record;
      this.record.value = record;
    });
  }

  async #openNextChild(): Promise<boolean> {
    const several = this.several.peek();
    if (!several || this.#isLeft) return false;
    return openNextInRun(several.run, several.at, () => !this.#isLeft);
  }
}

/** Whether a child reads meanwhile. To close a part, or to put marks right once its clock has ended, none is needed. */
function needsChild({ run }: SkillCheck, events: readonly OpenPartEvent[]): boolean {
  const isOver = run?.current && run.works[run.current]?.stopped;
  return !isOver && events.some(({ type }) => type !== 'FINISH_PART');
}

function differOnlyInMarks(one: SkillCheck, other: SkillCheck): boolean {
  if (!one.run || !other.run) return false;
  return (
    one.subtests === other.subtests &&
    one.planned_subtests === other.planned_subtests &&
    one.form_id === other.form_id &&
    one.assessed_on === other.assessed_on &&
    one.misreads === other.misreads &&
    one.run.current === other.run.current &&
    startedParts(one, one.run).length === startedParts(other, other.run).length
  );
}
