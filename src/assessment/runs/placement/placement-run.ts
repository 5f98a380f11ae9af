/*
 * Holds one child's placement in signals and moves it on event by event. dispatch turns an event
 * into a new run state, works that into the record and hands the record to the inherited keep;
 * changeForm swaps the form without calling keep. Both go through #show, so state and record
 * change together. When children are assessed one after another, openNext uses the `run` and `at`
 * taken from the address to go on to the next.
 */
import { batch, type Signal, signal } from '@preact/signals';
import { nowIso } from '../../../base/dates.ts';
import { rememberPlacementForm } from '../../../data/assessment/run-device.ts';
import {
  applyRunToRecord,
  switchPlacementForm,
} from '../../../rules/assessment/placement/assessment-record.ts';
import { isPlacementForm } from '../../../rules/assessment/placement/placement-result.ts';
import {
  applyRunEvent,
  type PlacementEvent,
} from '../../../rules/assessment/placement/placement-run.ts';
import type { PlacementRunState } from '../../../rules/assessment/placement/placement-state.ts';
import type { PlacementFormId } from '../../../rules/model/club-constants.ts';
import { rewriteAddress } from '../../../shell/routing/router.ts';
import { isLaunch, OpenAssessment } from '../open-assessment.ts';
import { openNextInRun } from '../run-list/open-next-in-run.ts';
import type { PlacementStart } from './open-placement.ts';

/** The address's `run` and `at` when several children are assessed one after another. */
export interface SeveralChildren {
  run: string;
  at: string;
}

/** One child's placement on screen. */
export class PlacementRun extends OpenAssessment {
  readonly start: PlacementStart;
  readonly several: Signal<SeveralChildren | null>;
  /** The newest state of the run, also after its end. Null for a record that was over when opened. */
  readonly machine: Signal<PlacementRunState> | null;
  protected readonly place = 'assessment result';

  constructor(start: PlacementStart, params: URLSearchParams) {
    super(start, params);
    const { machine_state } = start.record;
    const [run, at] = [params.get('run'), params.get('at')];
    this.start = start;
    // Both parts are needed: an address with `run` but no `at` counts as a single child.
    this.several = signal(run !== null && at !== null ? { run, at } : null);
    // Made once, here. A record without a machine state keeps null for as long as this object
    // lives, and dispatch then returns early.
    this.machine = machine_state ? signal(machine_state) : null;
    // Has to stay last, because keepInAddress reads `several`, which is set above.
    if (start.isStored && isLaunch(params)) this.keepInAddress();
  }

  /** Every event starts from the state that the one before left, not from the one last drawn. */
  readonly dispatch = (event: PlacementEvent): void => {
    const before = this.record.peek().machine_state;
    if (!before) return;
    const { bundle, context } = this.start;
    const after = applyRunEvent(bundle, before, event);
    // The very same object back means that the event changed nothing, so nothing is drawn or
    // stored. This relies on applyRunEvent returning its input in that case and not an equal copy.
    if (after === before) return;
    const next = applyRunToRecord(this.record.peek(), after, bundle, context, nowIso());
    this.#show(after, () => this.keep(next));
    // Looking at `before` ties this to the step out of S0; later events may still carry the
    // granted assent and must not store the form again. The form comes from `after`, so a change
    // made by changeForm counts. Nothing waits for the storing.
    if (before.state === 'S0' && after.verbal_assent_granted && isPlacementForm(after.form_id)) {
      void rememberPlacementForm(after.form_id);
    }
  };

  /** Before the child is asked. Stored with the answer, not by itself. */
  readonly changeForm = (form: PlacementFormId, reason: string): void => {
    const switched = switchPlacementForm(this.record.peek(), form, this.start.autoForm, reason);
    if (!switched?.machine_state) return;
    // The record is set directly, without keep. The next dispatch reads it from the signal and so
    // passes the new form on to be stored.
    this.#show(switched.machine_state, () => {
      this.record.value = switched;
    });
  };

  readonly forgetOthers = (): void => {
    this.several.value = null;
  };

  protected override async openNext(): Promise<boolean> {
    const several = this.several.peek();
    // Checked here and again through the callback, because the adult may leave while openNextInRun
    // is still working.
    if (!several || this.isLeft) return false;
    return openNextInRun(several.run, several.at, () => !this.isLeft);
  }

  protected keepInAddress(): void {
    rewriteAddress('/assess', {
      id: this.record.peek().assessment_id,
      back: this.back === 'skill' ? this.back : undefined,
      board: this.board,
      ...this.several.peek(),
    });
  }

  #show(state: PlacementRunState, keepRecord: () => void): void {
    // Whatever reads both signals is told once, after both are set. Without the batch it could
    // draw the new state with the old record.
    batch(() => {
      if (this.machine) this.machine.value = state;
      keepRecord();
    });
  }
}
