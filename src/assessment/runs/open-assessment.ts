import { type Signal, signal } from '@preact/signals';
import { nowIso } from '../../base/dates.ts';
import { messageOf } from '../../base/message-of.ts';
import { takeOutResult } from '../../data/assessment/child-assessments.ts';
import {
  type Assessment,
  abandonAssessment,
  overridePlacementGroup,
} from '../../rules/assessment/placement/assessment-record.ts';
import type { Band } from '../../rules/model/levels.ts';
import type { Student } from '../../rules/model/student.ts';
import { replaceRoute, router } from '../../shell/routing/router.ts';
import { writeAudit } from '../../shell/session/write-audit.ts';
import { announceMerge } from '../../shell/windows/merges.ts';
import { assessmentSaves } from './assessment-saves.ts';
import { finishRun } from './finish-run.ts';
import { noteChild } from './result/child-looks-on.ts';
import { type OverridePlace, storeOverride } from './result/store-override.ts';

export interface AssessmentStart {
  record: Assessment;
  child: Student;
  /** A record without an event yet is not stored and leaves no trace. */
  isStored: boolean;
  /** Why the child could not be brought up to date with a finished record. */
  saveError: string | null;
}

/**
 * Whether the address starts something rather than names a record. Left in it, the class session would
 * also be taken for that of a later day, when the page is unlocked or loaded again.
 */
export function isLaunch(params: URLSearchParams): boolean {
  return !params.has('id') || params.has('class_session');
}

/** One child's assessment on screen: what the adult does is shown at once and stored after that. */
export abstract class OpenAssessment {
  readonly record: Signal<Assessment>;
  readonly child: Signal<Student>;
  readonly isStored: Signal<boolean>;
  readonly saveError: Signal<string | null>;
  /** The result is there, but not all of it is stored yet. */
  readonly isFinishing = signal(false);
  /** The "To assess" board that the run was opened from, where its record doesn't tell. */
  readonly board: string | undefined;
  /** Another page that it was opened from, such as the child's record. */
  readonly back: string | null;
  protected isLeft = false;
  #ending: Promise<void> = Promise.resolve();

  constructor({ record, child, isStored, saveError }: AssessmentStart, params: URLSearchParams) {
    this.board = params.get('board') ?? undefined;
    this.back = params.get('back');
    this.record = signal(record);
    this.child = signal(child);
    this.isStored = signal(isStored);
    this.saveError = signal(saveError);
  }

  get id(): string {
    return this.record.peek().assessment_id;
  }

  /** The "To assess" board to go back to. */
  get boardBack(): string | undefined {
    return this.board ?? this.record.peek().class_session_id ?? undefined;
  }

  /** Names the level override in the activity log. */
  protected abstract readonly place: OverridePlace;

  /** From the first event on, a reload finds the same record again. */
  protected abstract keepInAddress(): void;

  /** Where several children follow one another, goes on to the next. */
  protected async openNext(): Promise<boolean> {
    return false;
  }

  /** The adult has gone elsewhere: what still has to be stored is, but nothing is opened any more. */
  leave(): void {
    this.isLeft = true;
  }

  /** Settles once everything that was done here is stored, as far as it can be. */
  async settle(): Promise<void> {
    await this.#ending;
    await assessmentSaves.tryAgain();
  }

  /** Takes the record as the last event left it. */
  protected keep(record: Assessment): void {
    this.record.value = record;
    if (!this.isStored.peek()) {
      this.isStored.value = true;
      this.keepInAddress();
    }
    assessmentSaves.save(record);
    if (record.status === 'IN_PROGRESS') return;
    // A finished big assessment is saved once the child has left.
    noteChild(!record.wave || record.status === 'ABORTED_NO_ASSENT');
    this.#ending = this.#end(record);
  }

  async #end(record: Assessment): Promise<void> {
    this.isFinishing.value = true;
    const isDone = await this.#try(async () => {
      if (record.status === 'COMPLETED') this.child.value = await finishRun(record);
      else await assessmentSaves.flush();
    });
    this.isFinishing.value = false;
    if (!isDone) return;
    // The page that is open now may have read the records before all was stored.
    if (this.isLeft) announceMerge(() => router.path);
    else await this.openNext();
  }

  readonly stop = async (): Promise<void> => {
    const open = this.record.peek();
    const abandoned = abandonAssessment(open, nowIso());
    if (this.isStored.peek() && abandoned) {
      this.record.value = abandoned;
      assessmentSaves.save(abandoned);
      if (!(await this.#try(() => assessmentSaves.flush()))) {
        // What is seen is what will be found again: the run is still open.
        this.record.value = open;
        assessmentSaves.save(open);
        return;
      }
    }
    if ((await this.openNext()) || this.isLeft) return;
    const board = this.boardBack;
    const { current_level, current_group } = this.child.peek();
    const hasLevel = current_level !== 'UNASSESSED' || current_group !== null;
    replaceRoute('/student', { id: open.student_id, board });
    // The child's page names its level, and after a wrong pick another child looks on. A newcomer has none yet.
    noteChild(this.isStored.peek() || board !== undefined || hasLevel);
  };

  readonly override = async (band: Band, reason: string): Promise<void> => {
    const changed = overridePlacementGroup(this.record.peek(), band, reason);
    if (!changed) throw new Error('Write one sentence on why.');
    this.record.value = changed;
    this.child.value = await storeOverride(changed, this.child.peek(), this.place);
  };

  /** For a result in which another child read. */
  readonly takeOut = async (): Promise<void> => {
    await this.settle();
    const { assessment_id, student_id } = this.record.peek();
    const { current_group: from } = this.child.peek();
    const { current_group: to } = await takeOutResult(this.record.peek());
    const details = { from, to, where: 'result taken out', assessment_id };
    await writeAudit('GROUP_OVERRIDE', student_id, details);
    if (!this.isLeft) replaceRoute('/student', { id: student_id, board: this.boardBack });
  };

  /** Runs a step that stores something; a failure is shown and the page stays. */
  async #try(step: () => Promise<void>): Promise<boolean> {
    this.saveError.value = null;
    try {
      await step();
      return true;
    } catch (error) {
      this.saveError.value = messageOf(error);
      return false;
    }
  }
}
