/*
 * Stands between messages that may be lost or doubled and requests that may fail. Chunks from the
 * application are acknowledged, gathered and posted to the inbox once complete; a fetch brings
 * either the list or one pack from the outbox, and a pack goes back in chunks that move on with
 * each accepted acknowledgement. One timer serves all repeating, so beginning to repeat one
 * message ends the repeating of the one before.
 */
import { parseJson } from '../../src/base/fields.ts';
import { type HelperAnswer, packPost } from '../../src/data/devices/helper-request.ts';
import { helperOutboxUrl } from '../../src/rules/devices/helper/helper-address.ts';
import {
  type BridgeChunk,
  type BridgeMessage,
  parseBridgeRequest,
} from '../../src/rules/devices/packs/bridge-messages.ts';
import { ChunkSender } from '../../src/rules/devices/packs/chunk-sender.ts';
import {
  addPackChunk,
  finishPackAssembly,
  MAX_CHUNK_CHARS,
  type PackAssembly,
  planPackChunks,
  RESEND_MS,
} from '../../src/rules/devices/packs/pack-chunks.ts';
import { MAX_PACK_CHARS, parsePackList } from '../../src/rules/devices/packs/phone-packs.ts';
import type { AskLaptop } from './ask-laptop.ts';
import type { Say } from './state-line.ts';

/** For as long as the application waits. */
const MAX_REPEATS = 14;
/** Even the failure of a list must name a pack. */
const LIST_ID = 'list';
const DONE_TEXT = 'Done. Go back to the app.';
/**
 * Status 0, as when nothing answered: the failure was found here and has no HTTP status.
 */
const NOT_VALID = { status: 0, text: 'The package on the laptop is not valid.' };

/** The bridge page's side of one transfer: messages of the application in, requests to the helper out. */
export class BridgeSession {
  readonly #post: (message: BridgeMessage) => void;
  readonly #ask: AskLaptop;
  readonly #say: Say;
  /**
   * The list is remembered as `undefined`, a pack by its id.
   */
  readonly #fetched = new Set<string | undefined>();
  /**
   * Kept after delivery, so that late copies of chunks are recognised.
   */
  #assembly: PackAssembly | null = null;
  #sender: ChunkSender | null = null;
  #isDelivered = false;
  #repeatTimer: ReturnType<typeof setTimeout> | undefined;

  constructor(post: (message: BridgeMessage) => void, ask: AskLaptop, say: Say) {
    this.#post = post;
    this.#ask = ask;
    this.#say = say;
  }

  /**
   * Data that is not a known request matches no case and is dropped.
   */
  receive(data: unknown): void {
    const request = parseBridgeRequest(data);
    switch (request?.t) {
      case 'qv-bridge-hello':
        this.#post({ t: 'qv-bridge-ready', max_chunk: MAX_CHUNK_CHARS, max_bytes: MAX_PACK_CHARS });
        break;
      case 'qv-bridge-chunk':
        this.#takeChunk(request);
        break;
      case 'qv-bridge-fetch':
        void this.#fetch(request.id);
        break;
      case 'qv-bridge-ack':
        // Without a sender, or when the sender does not accept it, an acknowledgement leaves the
        // repeat timer as it is.
        if (this.#sender?.takeAck(request)) this.#sendOn(this.#sender);
    }
  }

  #takeChunk(chunk: BridgeChunk): void {
    const { id, seq, total } = chunk;
    const added = addPackChunk(this.#assembly, chunk);
    if (!added.ok) {
      this.#fail(id, { status: 400, text: added.reason });
      return;
    }
    const { assembly } = added;
    // Sent for repeated chunks too: the first acknowledgement may have been lost, and the
    // application would go on repeating.
    this.#post({ t: 'qv-bridge-ack', id, seq, got: assembly.got, total });
    // The same object back means nothing new. With three chunks, the third new one makes `got` 3
    // and delivers; a later copy of any of them stops here, or the pack would be posted twice.
    if (assembly === this.#assembly) return;
    this.#assembly = assembly;
    this.#say('careful', 'Sending…');
    if (assembly.got === total) void this.#deliver(assembly);
  }

  async #deliver(assembly: PackAssembly): Promise<void> {
    const { id, size } = assembly;
    const pack = finishPackAssembly(assembly);
    if (!pack.ok) return this.#fail(id, { status: 400, text: pack.reason });
    const answer = await this.#ask(packPost('/api/inbox', id, pack.text));
    if (!answer.ok) return this.#fail(id, answer);
    // From here on a failure can only concern what is fetched afterwards, and #fail words it so.
    this.#isDelivered = true;
    this.#say('good', DONE_TEXT);
    const { status } = answer;
    this.#tell({ t: 'qv-bridge-done', id, ok: true, status, bytes: size, error: null });
  }

  async #fetch(id: string | undefined): Promise<void> {
    // Comes before the timer is cleared, since a late copy of the request would otherwise stop the
    // repeating of its own answer.
    if (this.#fetched.has(id)) return;
    // Noted before the wait, so a copy that arrives meanwhile starts no second request. A failed
    // fetch is not tried again either; its failure is repeated instead.
    this.#fetched.add(id);
    // The next request shows that the last message arrived, for example the confirmation of the
    // notes.
    clearTimeout(this.#repeatTimer);
    this.#say('careful', 'Getting it from the laptop…');
    const answer = await this.#ask({ url: helperOutboxUrl('', id) });
    if (!answer.ok) this.#fail(id ?? LIST_ID, answer);
    else if (id === undefined) this.#sendList(answer.text);
    else this.#sendPack(id, answer.text);
  }

  #sendList(text: string): void {
    const packs = parsePackList(parseJson(text));
    if (!packs) {
      this.#fail(LIST_ID, NOT_VALID);
      return;
    }
    // An empty list is a valid answer and is still sent, so that the application can say so
    // itself.
    if (packs.length === 0) this.#say('alert', 'Nothing is waiting. Go back to the app.');
    this.#tell({ t: 'qv-bridge-list', packs });
  }

  #sendPack(id: string, text: string): void {
    const planned = planPackChunks(text, id);
    // A pack that cannot be planned leaves no sender, so acknowledgements of an earlier one do
    // nothing.
    this.#sender = planned.ok ? new ChunkSender(planned.plan) : null;
    if (this.#sender) this.#sendOn(this.#sender);
    else this.#fail(id, NOT_VALID);
  }

  #sendOn(sender: ChunkSender): void {
    // The last acknowledgement ends the transfer, and no closing message follows.
    if (sender.isComplete) {
      clearTimeout(this.#repeatTimer);
      this.#say('good', DONE_TEXT);
      return;
    }
    const postAll = (chunks: BridgeChunk[]) => {
      for (const chunk of chunks) this.#post(chunk);
    };
    // Every accepted acknowledgement comes through here and starts the count afresh, so only
    // unbroken silence uses up the repeats.
    this.#repeat(left => {
      postAll(sender.repeatChunks());
      if (left === 0) this.#say('alert', 'The app does not answer. Go back to the app.');
    });
    postAll(sender.nextChunks());
  }

  #fail(id: string, { status, text }: Pick<HelperAnswer, 'status' | 'text'>): void {
    const words = this.#isDelivered
      ? 'Your notes are on the laptop, but the children’s list did not come.'
      : text;
    this.#say('alert', `${words} Go back to the app.`);
    // The application gets the real reason even when the page shows the sentence about the notes.
    // An empty text becomes null.
    this.#tell({ t: 'qv-bridge-done', id, ok: false, status, error: text || null });
  }

  /** The application does not confirm these, so they are repeated until it asks for the next thing. */
  #tell(message: BridgeMessage): void {
    this.#repeat(() => this.#post(message));
    this.#post(message);
  }

  /**
   * `left` runs from 13 down to 0, which makes 14 repeats, RESEND_MS apart, after the caller's own
   * first sending.
   */
  #repeat(act: (left: number) => void, left = MAX_REPEATS - 1): void {
    clearTimeout(this.#repeatTimer);
    this.#repeatTimer = setTimeout(() => {
      if (left > 0) this.#repeat(act, left - 1);
      act(left);
    }, RESEND_MS);
  }
}
