import { messageOf } from '../../../base/message-of.ts';
import { randomBytes } from '../../../base/random-bytes.ts';
import {
  type BridgeChunk,
  type BridgeDone,
  type BridgeMessage,
  doneResult,
} from '../../../rules/devices/packs/bridge-messages.ts';
import { ChunkSender } from '../../../rules/devices/packs/chunk-sender.ts';
import { planPackChunks, RESEND_MS } from '../../../rules/devices/packs/pack-chunks.ts';
import { NO_LIST_TEXT, tooBigText } from '../../../rules/devices/packs/pack-words.ts';
import { newPackId, ROSTER_PACK_ID } from '../../../rules/devices/packs/phone-packs.ts';
import { packTextOf } from '../pack-file.ts';
import { BridgeRun, type BridgeSetting } from './bridge-run.ts';

export interface SendJob {
  /** Makes the sealed file to send. */
  readonly build: () => Promise<Blob>;
  /** Once the helper has it. */
  readonly onTaken: () => unknown;
  /** Takes the laptop's children's list and gives the sentence to show. The pack itself may have been refused. */
  readonly onList: (packText: string) => Promise<string> | string;
}

/** Sends a phone's pack to the helper's inbox, then gets the children's list from its outbox. */
export class BridgeSendRun extends BridgeRun {
  readonly #job: SendJob;
  #sender: ChunkSender | null = null;
  /** The laptop's answer to the pack. */
  #answer: 'taken' | 'refused' | null = null;
  #resendTimer: ReturnType<typeof setTimeout> | undefined;

  constructor(setting: BridgeSetting, job: SendJob) {
    super(setting);
    this.#job = job;
  }

  protected begin(): void {
    this.wait('send', 'The package was not ready');
    void this.#makeAndSend();
  }

  protected progress(): string | null {
    return this.#sender?.progress ?? null;
  }

  protected override stopTimers(): void {
    super.stopTimers();
    clearTimeout(this.#resendTimer);
  }

  protected receive(message: BridgeMessage): void {
    const sender = this.#sender;
    if (this.#answer) this.#receiveList(message);
    else if (message.t === 'qv-bridge-ack' && sender?.takeAck(message)) this.#goOn(sender);
    else if (message.t === 'qv-bridge-done' && message.id === sender?.plan.id) {
      this.#confirm(message);
    }
  }

  async #makeAndSend(): Promise<void> {
    try {
      const text = await packTextOf(await this.#job.build());
      if (!this.isEnded) this.#send(text);
    } catch (error) {
      this.fail('send', `Could not make the package: ${messageOf(error)}`);
    }
  }

  #send(text: string): void {
    const { max_chunk, max_bytes } = this.ready!;
    const planned = planPackChunks(text, newPackId(randomBytes), max_chunk, max_bytes);
    if (planned.ok) {
      this.#sender = new ChunkSender(planned.plan);
      this.revive();
      this.#goOn(this.#sender);
    } else if (planned.error === 'too-big') this.fail('send', tooBigText(planned.size, max_bytes));
    else this.fail('send', `The package cannot be split (${planned.error}).`);
  }

  #goOn(sender: ChunkSender): void {
    this.step('send', 'running', sender.progress);
    this.wait('confirm', 'The helper did not confirm the package');
    this.#postChunks(sender, sender.nextChunks());
  }

  #postChunks(sender: ChunkSender, chunks: readonly BridgeChunk[]): void {
    clearTimeout(this.#resendTimer);
    if (sender.isComplete || !chunks.every(chunk => this.post('send', chunk))) return;
    this.#resendTimer = setTimeout(
      () => this.#postChunks(sender, sender.repeatChunks()),
      RESEND_MS,
    );
  }

  #confirm(done: BridgeDone): void {
    const { ok, detail } = doneResult(done);
    this.step('send', 'ok');
    this.#answer = ok ? 'taken' : 'refused';
    if (ok) {
      void this.#job.onTaken();
      this.stopTimers();
      this.step('confirm', 'ok', detail);
    } else {
      // Packs may wait there until a lead teacher comes, and today's children can't.
      this.fail('confirm', detail);
    }
    this.show({
      isThrough: ok,
      list: { text: 'Getting the children’s list…', state: 'running' },
    });
    this.#waitForList();
    const failure = this.popup.post({ t: 'qv-bridge-fetch', id: ROSTER_PACK_ID });
    if (failure) this.#endList('fail', failure);
  }

  #waitForList(): void {
    this.popup.wait(() => this.#endList('fail', 'The list did not arrive. Tap Sync again.'));
  }

  #receiveList(message: BridgeMessage): void {
    if (message.t === 'qv-bridge-chunk' && message.id === ROSTER_PACK_ID) {
      const pack = this.takeChunk(message);
      if (!pack) this.#waitForList();
      else if (pack.ok) void this.#handOver(pack.text);
      else this.#endList('fail', pack.reason);
    } else if (message.t === 'qv-bridge-done' && message.id === ROSTER_PACK_ID && !message.ok) {
      this.#endList('fail', message.status === 404 ? NO_LIST_TEXT : doneResult(message).detail);
    }
  }

  async #handOver(packText: string): Promise<void> {
    // A repeated chunk must not merge the list a second time, nor a slow merge count as a lost list.
    this.stopTimers();
    this.popup.stopListening();
    try {
      this.#endList('ok', await this.#job.onList(packText));
      this.popup.close();
    } catch (error) {
      this.#endList('fail', messageOf(error));
    }
  }

  #endList(state: 'ok' | 'fail', text: string): void {
    // A laptop that took no pack may have no list either: one problem is enough.
    const isSaid = state === 'ok' || this.#answer === 'taken';
    this.show({ list: isSaid ? { text, state } : null });
    this.end();
  }
}
