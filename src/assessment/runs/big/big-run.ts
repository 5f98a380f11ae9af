import { batch, computed, type ReadonlySignal, type Signal, signal } from '@preact/signals';
import { nowIso } from '../../../base/dates.ts';
import { waveFormOf } from '../../../rules/assessment/big/wave-bundle.ts';
import { applyWaveToRecord, chooseWave } from '../../../rules/assessment/big/wave-record.ts';
import {
  applyWaveEvent,
  type WaveEvent,
  waveRunContent,
} from '../../../rules/assessment/big/wave-run.ts';
import type { WaveRunContent, WaveRunState } from '../../../rules/assessment/big/wave-state.ts';
import type { Assessment } from '../../../rules/assessment/placement/assessment-record.ts';
import type { Wave, WaveFormId } from '../../../rules/model/club-constants.ts';
import { rewriteAddress } from '../../../shell/routing/router.ts';
import { isLaunch, OpenAssessment } from '../open-assessment.ts';
import type { BigStart } from './open-big-run.ts';

/** The part of a big assessment that is still to be run. */
export interface BigRunInProgress {
  /** The newest state of the run, also after its end. */
  machine: Signal<WaveRunState>;
  /** The texts that are read. They change only while the form is being chosen. */
  content: ReadonlySignal<WaveRunContent>;
}

/** One child's big assessment on screen. */
export class BigRun extends OpenAssessment {
  readonly start: BigStart;
  /** Null for a record that was over when it was opened. */
  readonly progress: BigRunInProgress | null;
  protected readonly place = 'big assessment summary';

  constructor(start: BigStart, params: URLSearchParams) {
    super(start, params);
    this.start = start;
    const { wave_machine_state: state } = start.record;
    this.progress = state ? progressOf(start, state) : null;
    if (start.isStored && isLaunch(params)) this.keepInAddress();
  }

  /** Events of one press build on each other and are stored once. */
  readonly dispatch = (...events: WaveEvent[]): void => {
    const before = this.record.peek().wave_machine_state;
    if (!before || !this.progress) return;
    const content = this.progress.content.peek();
    const after = events.reduce((run, event) => applyWaveEvent(content, run, event), before);
    if (after === before) return;
    const { context } = this.start;
    const next = applyWaveToRecord(this.record.peek(), after, content, context, nowIso());
    this.#show(after, () => this.keep(next));
  };

  /** Before the child is asked. Nothing is stored yet. */
  readonly choose = (wave: Wave, form_id: WaveFormId): void => {
    if (this.isStored.peek()) return;
    const chosen = chooseWave(this.record.peek(), wave, form_id);
    if (chosen.wave_machine_state) {
      this.#show(chosen.wave_machine_state, () => {
        this.record.value = chosen;
      });
    }
  };

  /** The record as it would be if the adult finished now. */
  readonly preview = (): Assessment => {
    const record = this.record.value;
    const { machine, content } = this.progress!;
    const done: WaveRunState = { ...machine.value, phase: 'DONE' };
    return applyWaveToRecord(record, done, content.value, this.start.context, nowIso());
  };

  #show(state: WaveRunState, keepRecord: () => void): void {
    batch(() => {
      if (this.progress) this.progress.machine.value = state;
      keepRecord();
    });
  }

  protected keepInAddress(): void {
    rewriteAddress('/assess/wave', { id: this.record.peek().assessment_id, board: this.board });
  }
}

function progressOf({ bundle, forms }: BigStart, state: WaveRunState): BigRunInProgress {
  const machine = signal(state);
  const formId = computed(() => machine.value.form_id);
  const content = computed(() => waveRunContent(bundle, waveFormOf(forms, formId.value)));
  return { machine, content };
}
