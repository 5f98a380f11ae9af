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
import {
  withoutForgottenPart,
  withPartAfresh,
} from '../../../rules/assessment/placement/resumed-run.ts';
import type { Wave, WaveFormId } from '../../../rules/model/club-constants.ts';
import { rewriteAddress } from '../../../shell/routing/router.ts';
import { isLaunch, OpenAssessment } from '../open-assessment.ts';
import { readAgain } from '../parts/read-again.ts';
import { timerNow } from '../parts/use-running-clock.ts';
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
    this.#beginAgain();
  }

  /** Events of one press build on each other and are stored once. */
  readonly dispatch = (...events: WaveEvent[]): void => {
    const before = this.record.peek().wave_machine_state;
    if (!before || !this.progress || this.#beginAgain()) return;
    const content = this.progress.content.peek();
    const after = events.reduce((run, event) => applyWaveEvent(content, run, event), before);
    if (after === before) return;
    readAgain.value = null;
    this.#goTo(after, content);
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

  override isReading(): boolean {
    const { wave_machine_state: run } = this.record.value;
    return Boolean(run) && withPartAfresh(run!) !== run;
  }

  override readonly readAgain = (): void => {
    this.#beginAgain(withPartAfresh);
  };

  /** Takes back the open part, by itself only where the device slept or was off meanwhile. False if it stays. */
  #beginAgain(afresh = withoutForgottenPart): boolean {
    const before = this.record.peek().wave_machine_state;
    const after = before && afresh(before, timerNow());
    if (!after || after === before || !this.progress) return false;
    readAgain.value = this.id;
    this.#goTo(after, this.progress.content.peek());
    return true;
  }

  #goTo(state: WaveRunState, content: WaveRunContent): void {
    const next = applyWaveToRecord(
      this.record.peek(),
      state,
      content,
      this.start.context,
      nowIso(),
    );
    this.#show(state, () => this.keep(next));
  }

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
