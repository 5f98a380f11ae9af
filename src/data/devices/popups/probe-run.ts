/*
 * Takes a code through four steps with a page in a pop-up: open it, greet it until it answers,
 * post the code and hear it echoed, then hear how the upload went. Each message passes through
 * `#hear`, which first undoes a time-out, to `#receive`, which acts only if the matching step is
 * running. All changes go through `#step`, which reports them and ends the run once no step is
 * open, unless a late answer may still revive it.
 */
import { messageOf } from '../../../base/message-of.ts';
import {
  type ProbeMessage,
  parseProbeMessage,
  probePageUrl,
} from '../../../rules/devices/helper/probe.ts';
import {
  freshSteps,
  isStepOpen,
  type StepStatus,
  setStep,
  type TransferStep,
} from '../../../rules/devices/packs/transfer-steps.ts';
import { type HelperPopup, WAIT_MS } from './helper-popup.ts';

const PROBE_STEPS = ['open', 'handshake', 'deliver', 'post'] as const;
export type ProbeStepId = (typeof PROBE_STEPS)[number];
export type ProbeSteps = readonly TransferStep<ProbeStepId>[];

const GREETING_MS = 400;
const BLOCKED_TEXT = 'Opening the window gave nothing: the browser blocked the new window.';

/** Hands a code to the helper the way a pack would go, and says how far it came. */
export class ProbeRun {
  readonly #popup: HelperPopup;
  readonly #code: string;
  readonly #onSteps: (steps: ProbeSteps) => void;
  #steps: ProbeSteps = freshSteps(PROBE_STEPS);
  /** The wait that ran out, and the steps as they stood before. */
  #missed: { id: ProbeStepId; what: string; steps: ProbeSteps } | null = null;

  constructor(popup: HelperPopup, code: string, onSteps: (steps: ProbeSteps) => void) {
    this.#popup = popup;
    this.#code = code;
    this.#onSteps = onSteps;
  }

  start(): void {
    const url = probePageUrl(this.#popup.base);
    try {
      if (this.#popup.open(url, 'qv-probe', data => this.#hear(data))) {
        this.#step('open', 'ok', url);
        this.#await('handshake', 'No answer from the helper page');
        this.#popup.greet(() => this.#post('handshake', { t: 'qv-probe-hello' }), GREETING_MS);
      } else this.#step('open', 'fail', BLOCKED_TEXT);
    } catch (error) {
      this.#step('open', 'fail', messageOf(error));
    }
  }

  /**
   * Leaves the window itself open.
   */
  end(): void {
    this.#popup.stopTimers();
    this.#popup.stopListening();
  }

  #hear(data: unknown): void {
    const message = parseProbeMessage(data);
    if (!message) return;
    // Any message that parses revives the run, whichever step it is for. The steps return to what
    // they were before the failure, and the same wait starts over with its full time.
    if (this.#missed) {
      const { id, what, steps } = this.#missed;
      this.#missed = null;
      this.#steps = steps;
      this.#await(id, what);
    }
    this.#receive(message);
  }

  #receive(message: ProbeMessage): void {
    // The page may answer several greetings. Once this step is no longer running, further ready
    // messages are ignored and the code is not posted again.
    if (message.t === 'qv-probe-ready' && this.#isRunning('handshake')) {
      this.#popup.stopGreeting();
      this.#step('handshake', 'ok', `Answer from ${this.#popup.base}`);
      // Waits before posting: a failed post ends the run and clears this timer. The other way
      // round, the failed step would be set running again.
      this.#await('deliver', 'The helper page did not confirm the code');
      this.#post('deliver', { t: 'qv-probe-data', token: this.#code });
    } else if (message.t === 'qv-probe-got' && this.#isRunning('deliver')) {
      if (message.token === this.#code) {
        this.#step('deliver', 'ok', `${this.#code.length} characters`);
        this.#await('post', 'The helper page did not report the upload');
      } else this.#step('deliver', 'fail', 'The helper page got a different code.');
    } else if (message.t === 'qv-probe-sent' && this.#isRunning('post')) {
      const http = `HTTP ${message.status}`;
      // An empty or null error falls back to the status, such as "HTTP 500".
      if (message.ok) this.#step('post', 'ok', http);
      else this.#step('post', 'fail', message.error || http);
    }
  }

  #isRunning(id: ProbeStepId): boolean {
    return this.#steps.some(step => step.id === id && step.status === 'running');
  }

  #await(id: ProbeStepId, what: string): void {
    this.#step(id, 'running');
    this.#popup.wait(notes => {
      const advice = '(a late answer can still turn this OK: keep this tab in front)';
      this.#popup.stopTimers();
      // Set before the step fails. Otherwise `#step` would find no step open, stop listening and
      // lose the late answer. The steps are kept while this one is still running, so they can be
      // restored.
      this.#missed = { id, what, steps: this.#steps };
      this.#step(id, 'fail', `${what} within ${WAIT_MS / 1000} s ${advice}.${notes}`);
    });
  }

  #post(id: ProbeStepId, message: object): void {
    const failure = this.#popup.post(message);
    if (failure) this.#step(id, 'fail', failure);
  }

  #step(id: ProbeStepId, status: StepStatus, detail: string | null = null): void {
    this.#steps = setStep(this.#steps, id, status, detail);
    this.#onSteps(this.#steps);
    if (!this.#missed && !this.#steps.some(isStepOpen)) this.end();
  }
}
