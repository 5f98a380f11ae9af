import { batch, type Signal, signal } from '@preact/signals';
import type { PlacementForm as PlacementFormId } from '../../../base/club-constants.ts';
import { nowIso } from '../../../base/dates.ts';
import type { Band } from '../../../base/levels.ts';
import type { Student } from '../../../club/rules/student.ts';
import { openRoute, rewriteAddress } from '../../../shell/router.ts';
import { getStore } from '../../../store/store.ts';
import {
  type Assessment,
  abandonAssessment,
  applyRunToRecord,
  overridePlacementGroup,
  switchPlacementForm,
} from '../../engine/placement/assessment-record.ts';
import { isPlacementForm } from '../../engine/placement/placement-result.ts';
import {
  applyRunEvent,
  type PlacementEvent,
  type PlacementRunState,
} from '../../engine/placement/placement-run.ts';
import { finishRun, messageOf } from '../finish-run.ts';
import { storeOverride } from '../result/store-override.ts';
import { openNextInRun } from '../run-list/open-next-in-run.ts';
import { assessmentSaves } from '../save-queue.ts';
import type { PlacementStart } from './open-placement.ts';

/** The address's `run` and `at` when several children are assessed one after another. */
export interface SeveralChildren {
  run: string;
  at: string;
}

/**
 * One child's placement on screen. Every event starts from the state that the one before left, is
 * drawn at once and stored after that.
 */
export class OpenRun {
  readonly start: PlacementStart;
  readonly back: string | null;
  readonly several: Signal<SeveralChildren | null>;
  readonly record: Signal<Assessment>;
  /** The newest state of the run, also after its end. Null for a record that was over when opened. */
  readonly machine: Signal<PlacementRunState> | null;
  readonly child: Signal<Student>;
  readonly isStored: Signal<boolean>;
  readonly saveError: Signal<string | null>;
  #isLeft = false;
  #ending: Promise<void> = Promise.resolve();

  constructor(start: PlacementStart, params: URLSearchParams) {
    const { record, child, isStored, saveError } = start;
    const [run, at] = [params.get('run'), params.get('at')];
    this.start = start;
    this.back = params.get('back');
    this.several = signal(run !== null && at !== null ? { run, at } : null);
    this.record = signal(record);
    this.machine = record.machine_state ? signal(record.machine_state) : null;
    this.child = signal(child);
    this.isStored = signal(isStored);
    this.saveError = signal(saveError);
    if (isStored && !params.has('id')) this.#keepInAddress();
  }

  /** The adult has gone elsewhere: what still has to be stored is, but no other child is opened. */
  leave(): void {
    this.#isLeft = true;
  }

  /** Settles once everything that was done here is stored, as far as it can be. */
  async settle(): Promise<void> {
    await this.#ending;
    await assessmentSaves.flush();
  }

  readonly dispatch = (event: PlacementEvent): void => {
    const { bundle, context } = this.start;
    const record = this.record.peek();
    const before = record.machine_state;
    if (!before || !this.machine) return;
    const after = applyRunEvent(bundle, before, event);
    if (after === before) return;
    const next = applyRunToRecord(record, after, bundle, context, nowIso());
    this.#show(next, after);
    if (!this.isStored.peek()) {
      this.isStored.value = true;
      this.#keepInAddress();
    }
    assessmentSaves.save(next);
    if (before.state === 'S0' && after.verbal_assent_granted) rememberForm(after);
    if (next.status !== 'IN_PROGRESS') this.#ending = this.#end(next);
  };

  /** Before the child is asked. Stored with the answer, not by itself. */
  readonly changeForm = (form: PlacementFormId, reason: string): void => {
    const switched = switchPlacementForm(this.record.peek(), form, this.start.autoForm, reason);
    if (switched?.machine_state) this.#show(switched, switched.machine_state);
  };

  readonly stop = async (): Promise<void> => {
    const abandoned = abandonAssessment(this.record.peek(), nowIso());
    if (this.isStored.peek() && abandoned) {
      this.record.value = abandoned;
      assessmentSaves.save(abandoned);
      if (!(await this.#try(() => assessmentSaves.flush()))) return;
    }
    if (!(await this.#openNext()) && !this.#isLeft) {
      openRoute('/student', { id: this.child.peek().student_id });
    }
  };

  readonly forgetOthers = (): void => {
    this.several.value = null;
  };

  readonly override = async (band: Band, reason: string): Promise<void> => {
    const changed = overridePlacementGroup(this.record.peek(), band, reason);
    if (!changed) throw new Error('Write one sentence on why.');
    this.record.value = changed;
    this.child.value = await storeOverride(changed, band);
  };

  #show(record: Assessment, state: PlacementRunState): void {
    batch(() => {
      this.record.value = record;
      if (this.machine) this.machine.value = state;
    });
  }

  async #end(record: Assessment): Promise<void> {
    const isDone = await this.#try(async () => {
      if (record.status === 'COMPLETED') this.child.value = await finishRun(record);
      else if (this.several.peek()) await assessmentSaves.flush();
    });
    if (isDone) await this.#openNext();
  }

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

  async #openNext(): Promise<boolean> {
    const several = this.several.peek();
    if (!several || this.#isLeft) return false;
    return openNextInRun(several.run, several.at, () => !this.#isLeft);
  }

  /** From the first event on, a reload finds the same record again. */
  #keepInAddress(): void {
    rewriteAddress('/assess', {
      id: this.record.peek().assessment_id,
      back: this.back === 'skill' ? 'skill' : undefined,
      ...this.several.peek(),
    });
  }
}

/** The next child on this device starts with the other form. Nobody waits for it. */
function rememberForm({ form_id }: PlacementRunState): void {
  if (!isPlacementForm(form_id)) return;
  getStore()
    .updateDevice({ last_form_used: form_id })
    .catch(error => console.error('Could not keep the last form', error));
}
