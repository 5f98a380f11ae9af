/*
 * Fetches one pack in two rounds. Once the handshake is done, `begin` asks without an id and the
 * helper answers with a list; `#choose` picks the newest and asks again with its id, and `#take`
 * then collects the chunks until the pack is whole or fails. Only a whole pack reaches `onPack`. A
 * refusal may come in either round and fails the run.
 */
import {
  type BridgeChunk,
  type BridgeDone,
  type BridgeMessage,
  doneResult,
} from '../../../rules/devices/packs/bridge-messages.ts';
import { NOTHING_WAITING_TEXT } from '../../../rules/devices/packs/pack-words.ts';
import { newestPack, type PhonePack } from '../../../rules/devices/packs/phone-packs.ts';
import { BridgeRun, type BridgeSetting } from './bridge-run.ts';

const REFUSAL_TEXTS = new Map([
  [
    404,
    'The pack is gone from the helper (removed on the laptop, or older than 24 hours). Ask for it again on the laptop.',
  ],
  [403, 'The helper refused this phone.'],
]);

/** Gets the newest pack from the helper's outbox. */
export class BridgeGetRun extends BridgeRun {
  readonly #onPack: (packText: string) => void;
  #isListed = false;
  #packId: string | null = null;

  constructor(setting: BridgeSetting, onPack: (packText: string) => void) {
    super(setting);
    this.#onPack = onPack;
  }

  protected begin(): void {
    // The wait comes first: a failed post stops the timers, and a wait begun after it would still
    // run out and replace the message.
    this.wait('send', 'The helper did not answer');
    this.post('send', { t: 'qv-bridge-fetch' });
  }

  protected progress(): string | null {
    return this.assembly && `${this.assembly.got} of ${this.assembly.total}`;
  }

  protected receive(message: BridgeMessage): void {
    if (message.t === 'qv-bridge-list' && !this.#isListed) this.#choose(message.packs);
    else if (message.t === 'qv-bridge-chunk' && message.id === this.#packId) this.#take(message);
    else if (message.t === 'qv-bridge-done' && !message.ok) this.#refused(message);
  }

  #choose(packs: readonly PhonePack[]): void {
    this.#isListed = true;
    const id = newestPack(packs)?.id;
    if (id === undefined) {
      this.fail('send', NOTHING_WAITING_TEXT);
      return;
    }
    this.#packId = id;
    this.wait('send', 'The helper did not send the pack');
    this.post('send', { t: 'qv-bridge-fetch', id });
  }

  #take(chunk: BridgeChunk): void {
    const pack = this.takeChunk(chunk);
    if (!pack) {
      this.wait('send', 'The helper stopped sending the pack');
      this.step('send', 'running', this.progress());
    } else if (pack.ok) {
      this.step('send', 'ok');
      this.step('confirm', 'ok', `${pack.text.length} characters`);
      this.show({ isThrough: true });
      // `show` is silent once the run has ended, so the last view goes out before this. Ending
      // before `onPack` keeps a repeated chunk from handing the pack over twice.
      this.end();
      this.#onPack(pack.text);
    } else {
      // No chunk's id matches null, so later ones are ignored.
      this.#packId = null;
      this.fail('send', pack.reason);
    }
  }

  #refused(done: BridgeDone): void {
    const text = REFUSAL_TEXTS.get(done.status) ?? doneResult(done).detail;
    this.fail(this.ready ? 'send' : 'handshake', text);
  }
}
