import { messageOf } from '../../../base/message-of.ts';
import {
  type BridgeChunk,
  type BridgeMessage,
  type BridgeReady,
  type BridgeRequest,
  parseBridgeMessage,
} from '../../../rules/devices/packs/bridge-messages.ts';
import {
  addPackChunk,
  finishPackAssembly,
  type PackAssembly,
} from '../../../rules/devices/packs/pack-chunks.ts';
import type { TextResult } from '../../../rules/devices/packs/pack-text.ts';
import {
  BRIDGE_STEPS,
  type BridgeStepId,
  freshSteps,
  type StepStatus,
  setStep,
  type TransferStep,
} from '../../../rules/devices/packs/transfer-steps.ts';
import { type HelperPopup, WAIT_MS } from './helper-popup.ts';

const GREETING_MS = 500;
const BLOCKED_TEXT =
  'The browser blocked the new window. Allow pop-ups for this site, then tap Try again.';

/** What a screen shows of a run. */
export interface BridgeView {
  readonly steps: readonly TransferStep<BridgeStepId>[];
  readonly problem: string | null;
  readonly isBlocked: boolean;
  /** The pack has reached the other side. */
  readonly isThrough: boolean;
  /** After sending: how it goes with the children's list. */
  readonly list: { readonly text: string; readonly state: 'running' | 'ok' | 'fail' } | null;
}

export interface BridgeSetting {
  readonly popup: HelperPopup;
  readonly appOrigin: string;
  readonly onView: (view: BridgeView) => void;
}

/** The nonce makes the browser load the page anew. */
export function bridgeUrl(base: string, appOrigin: string): string {
  const nonce = Date.now().toString(36) + Math.floor(Math.random() * 36 ** 6).toString(36);
  return `${base}/bridge?r=${nonce}#origin=${encodeURIComponent(appOrigin)}`;
}

/** What sending and getting share: the pop-up, the handshake, the waits and the steps. */
export abstract class BridgeRun {
  protected readonly popup: HelperPopup;
  protected ready: BridgeReady | null = null;
  protected assembly: PackAssembly | null = null;
  protected isEnded = false;
  readonly #setting: BridgeSetting;
  #view: BridgeView = {
    steps: freshSteps(BRIDGE_STEPS),
    problem: null,
    isBlocked: false,
    isThrough: false,
    list: null,
  };
  /** The wait that ran out, while a late answer can still make up for it. */
  #missed: [BridgeStepId, string] | null = null;

  constructor(setting: BridgeSetting) {
    this.popup = setting.popup;
    this.#setting = setting;
  }

  /** After the first `qv-bridge-ready`. */
  protected abstract begin(): void;
  protected abstract receive(message: BridgeMessage): void;
  /** "3 of 12", once chunks are on their way. */
  protected abstract progress(): string | null;

  start(): void {
    const url = bridgeUrl(this.popup.base, this.#setting.appOrigin);
    const name = `qv-bridge-${Date.now().toString(36)}`;
    try {
      if (this.popup.open(url, name, data => this.#hear(data))) {
        this.#showReached();
        this.wait('handshake', 'No answer from the helper page');
        this.popup.greet(() => this.post('handshake', { t: 'qv-bridge-hello' }), GREETING_MS);
      } else {
        this.show({ isBlocked: true });
        this.fail('open', BLOCKED_TEXT);
      }
    } catch (error) {
      this.fail('open', messageOf(error));
    }
  }

  /** Nothing of this run is heard or shown any more. */
  end(): void {
    this.isEnded = true;
    this.stopTimers();
    this.popup.stopListening();
  }

  protected stopTimers(): void {
    this.popup.stopTimers();
  }

  protected show(change: Partial<BridgeView>): void {
    this.#view = { ...this.#view, ...change };
    if (!this.isEnded) this.#setting.onView(this.#view);
  }

  protected step(id: BridgeStepId, status: StepStatus, detail: string | null = null): void {
    this.show({ steps: setStep(this.#view.steps, id, status, detail) });
  }

  protected fail(id: BridgeStepId, problem: string): void {
    this.stopTimers();
    this.#missed = null;
    this.show({ steps: setStep(this.#view.steps, id, 'fail', problem), problem });
  }

  protected post(id: BridgeStepId, request: BridgeRequest): boolean {
    const failure = this.popup.post(request);
    if (failure) this.fail(id, failure);
    return !failure;
  }

  protected wait(id: BridgeStepId, what: string): void {
    this.popup.wait(notes => {
      const advice = '(keep this tab in front and try again)';
      this.fail(id, `${what} within ${WAIT_MS / 1000} s ${advice}.${notes}`);
      this.#missed = [id, what];
    });
  }

  /** Keeps and answers a chunk. Gives the pack or a failure once that is settled, and null till then. */
  protected takeChunk(chunk: BridgeChunk): TextResult | null {
    const added = addPackChunk(this.assembly, chunk);
    if (!added.ok) return added;
    this.assembly = added.assembly;
    const reason = this.popup.post({ t: 'qv-bridge-ack', id: chunk.id, seq: chunk.seq });
    if (reason) return { ok: false, reason };
    return added.assembly.got === added.assembly.total ? finishPackAssembly(added.assembly) : null;
  }

  /** Takes back the failure of a wait that ran out. */
  protected revive(): void {
    if (!this.#missed) return;
    // With a new wait, or an answer that brings nothing would leave the run standing without a word.
    this.wait(...this.#missed);
    this.#missed = null;
    this.#showReached();
  }

  #hear(data: unknown): void {
    const message = parseBridgeMessage(data);
    if (!message) return;
    this.revive();
    if (message.t === 'qv-bridge-hello') this.post('handshake', message);
    else if (message.t === 'qv-bridge-ready') this.#takeReady(message);
    else this.receive(message);
  }

  #takeReady(ready: BridgeReady): void {
    const isFirst = !this.ready;
    this.ready = ready;
    if (!isFirst) return;
    this.popup.stopGreeting();
    this.#showReached();
    this.begin();
  }

  #showReached(): void {
    const { base } = this.popup;
    const progress = this.progress();
    let steps = setStep(freshSteps(BRIDGE_STEPS), 'open', 'ok', base);
    steps = this.ready
      ? setStep(
          setStep(steps, 'handshake', 'ok', `Answer from ${base}`),
          'send',
          'running',
          progress,
        )
      : setStep(steps, 'handshake', 'running');
    this.show({ steps, problem: null });
  }
}
