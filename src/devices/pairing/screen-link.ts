import { signal } from '@preact/signals';
import { messageOf } from '../../base/message-of.ts';
import type { LinkTransport } from '../../data/devices/links/link-transport.ts';
import { randomToken } from '../../data/devices/links/random-token.ts';
import { RtcOfferer } from '../../data/devices/links/webrtc-transport.ts';
import { fitClubStatus } from '../../rules/devices/remote/club-status-frame.ts';
import { decodeLessonFrame, encodeLessonFrame } from '../../rules/devices/remote/lesson-frame.ts';
import { PAIRING_REFUSAL_TEXTS } from '../../rules/devices/remote/pair-texts.ts';
import type { PairingPhase } from '../../rules/devices/remote/pairing.ts';
import { encodePairingCode, type PairingCode } from '../../rules/devices/remote/pairing-code.ts';
import type { RemoteScreen } from '../../rules/devices/remote/remote-frame.ts';
import type { TransportState } from '../../rules/devices/remote/socket-link.ts';
import type { LessonCommand } from '../../rules/lessons/messages/lesson-command.ts';
import type { LessonStatus } from '../../rules/lessons/messages/lesson-status.ts';
import type { ClubCommand } from '../../rules/screen/club/club-command.ts';
import type { ClubStatus } from '../../rules/screen/club/club-status.ts';
import { LinkEnd } from './link-end.ts';

export const PAIRING_STUCK_MS = 15_000;
/** A phone answers every status with a hello. One this soon after a status is such an answer. */
const HELLO_ECHO_MS = 1000;

export type AttachedScreen =
  | { kind: 'club'; command(command: ClubCommand): void; status(): ClubStatus | null }
  | { kind: 'lesson'; command(command: LessonCommand): void; status(): LessonStatus | null };

/** What the code for a phone is made of. */
export interface RoomInUse {
  readonly base: string;
  readonly port: number;
  readonly room: string;
  readonly phone_key: string;
  readonly lan: readonly string[];
}

/** The big screen's end of the link to one phone. */
export class ScreenLink extends LinkEnd {
  /** The QR codes of the offer on show. */
  readonly chunks = signal<readonly string[] | null>(null);
  /** Why the last offer could not be made. */
  readonly error = signal<string | null>(null);
  /** The phone's answer was taken, and no channel came of it. */
  readonly stuck = signal(false);
  readonly helper = signal<RoomInUse | null>(null);
  readonly demoRoom = signal<string | null>(null);
  readonly roomGone = signal(false);
  #attached: AttachedScreen | null = null;
  #hasHello = false;
  #isOffering = false;
  #sentFrame: string | null = null;
  #statusSentAt = Number.NEGATIVE_INFINITY;
  #stuckTimer: ReturnType<typeof setTimeout> | undefined;

  get ready(): boolean {
    return this.#hasHello && this.link.peek().phase === 'CONNECTED';
  }

  /** A phone that steers the other big screen does nothing on this one, which may get a phone of its own. */
  phaseOn(screen: RemoteScreen): PairingPhase {
    return this.screen.value === screen ? this.link.value.phase : 'IDLE';
  }

  /** The old way: puts an offer into `chunks`, or why there is none into `error`. */
  async pair(session_id: string | null, screen: RemoteScreen = 'lesson'): Promise<void> {
    this.#begin(screen);
    // Until the new offer is out, no old code may be answered and no phone counts as connected.
    this.step(
      this.#isIn('CONNECTED') ? { type: 'FORGET' } : { type: 'CANCEL', now_ms: Date.now() },
    );
    let offerer: RtcOfferer | null = null;
    try {
      offerer = new RtcOfferer();
      this.#isOffering = true;
      this.wire(offerer);
      offerer.onIceFailed(() => this.#markStuck());
      offerer.open();
      const nonce = randomToken();
      const sdp = await offerer.offer();
      const { deflateCodec } = await import('../../base/deflate.ts');
      const code: PairingCode = { kind: 'offer', screen, nonce, session_id, sdp };
      const chunks = await encodePairingCode(code, deflateCodec);
      if (this.wired !== offerer) return;
      this.#isOffering = false;
      this.step({ type: 'OFFER', nonce, now_ms: Date.now() });
      this.chunks.value = chunks;
    } catch (error) {
      if (this.wired === offerer) this.error.value = messageOf(error);
    }
  }

  /** Null when the code was taken, else what to tell the adult. */
  async answer(code: PairingCode): Promise<string | null> {
    if (code.kind !== 'answer') return 'That is a big-screen code. Scan the code on the phone.';
    if (code.screen !== this.screen.peek()) {
      return 'That phone code is for the other big screen. On the phone, press "Start again" and scan the code on this screen.';
    }
    const { nonce, phone, sdp } = code;
    const refusal = this.step({ type: 'ANSWER', nonce, phone, now_ms: Date.now() });
    if (refusal) return PAIRING_REFUSAL_TEXTS[refusal];
    const offerer = this.wired;
    this.chunks.value = null;
    this.#stuckTimer = setTimeout(() => this.#markStuck(), PAIRING_STUCK_MS);
    try {
      if (!(offerer instanceof RtcOfferer)) throw new Error('no pairing code is open');
      await offerer.accept(sdp);
      return null;
    } catch (error) {
      if (this.wired === offerer) this.#lose();
      return `Could not connect: ${messageOf(error)}`;
    }
  }

  connect(transport: LinkTransport, screen: RemoteScreen = 'club'): void {
    this.#begin(screen);
    this.wire(transport);
    this.step({ type: 'OFFER', nonce: randomToken(), now_ms: Date.now() });
    transport.open();
  }

  connectHelper(transport: LinkTransport, room: RoomInUse, screen?: RemoteScreen): void {
    this.connect(transport, screen);
    this.helper.value = room;
  }

  connectDemo(transport: LinkTransport, room: string, screen?: RemoteScreen): void {
    this.connect(transport, screen);
    this.demoRoom.value = room;
  }

  /** Leaves a connected or lost phone alone. */
  cancel(): void {
    if (this.#isOffering || this.#isIn('PAIRING') || this.#isIn('CONNECTING')) this.#reset();
    this.step({ type: 'CANCEL', now_ms: Date.now() });
    this.chunks.value = null;
  }

  forget(): void {
    this.#reset();
    this.step({ type: 'FORGET' });
  }

  /** Gives the function that detaches it. */
  attach(screen: AttachedScreen): () => void {
    this.#attached = screen;
    if (this.ready) this.#tellStatus();
    return () => {
      if (this.#attached === screen) this.#attached = null;
    };
  }

  sendStatus(status: LessonStatus): void {
    if (this.ready) this.#sendChange(this.#lessonFrame(status));
  }

  sendClubStatus(status: ClubStatus): void {
    if (this.ready) this.#sendChange(this.#clubFrame(status));
  }

  protected onState(state: TransportState): void {
    if (state === 'connecting') return;
    if (state !== 'open') {
      // A data channel that comes back has the same phone, which may have slept through the gap
      // and so says no new hello.
      if (this.isRelay) this.#hasHello = false;
      const { wired } = this;
      if (wired && 'reason' in wired && wired.reason === 'ROOM_GONE') this.roomGone.value = true;
      this.#lose();
      return;
    }
    if (!this.isRelay) {
      this.#clearStuck();
      this.step({ type: 'OPEN' });
    }
    // A phone that waits in the room answers this with its hello.
    if (this.isRelay || this.ready) this.#tellStatus();
  }

  protected onFrame(text: string): void {
    const message = decodeLessonFrame(text);
    if (message?.kind === 'hello') this.#hearHello(message.phone);
    const screen = this.#hasHello ? this.#attached : null;
    if (message?.kind === 'cmd' && screen?.kind === 'lesson') screen.command(message.cmd);
    else if (message?.kind === 'club-cmd' && screen?.kind === 'club') screen.command(message.cmd);
    else return;
    // Also when nothing has changed: the phone waits for it before it sends the next press.
    this.#tellStatus();
  }

  #hearHello(phone: string): void {
    const isPaired = phone === this.link.peek().phone;
    const now_ms = Date.now();
    if (!this.isRelay && !isPaired) {
      this.#reset();
      this.step({ type: 'CLOSED', now_ms });
      return;
    }
    if (this.isRelay && isPaired && this.#hasHello) {
      // Any later hello comes from a page that has loaded again and knows nothing.
      if (performance.now() - this.#statusSentAt < HELLO_ECHO_MS) return;
    } else if (this.isRelay) {
      // The helper lets in one phone at a time, and only with the room's key.
      const nonce = randomToken();
      this.step({ type: 'FORGET' });
      this.step({ type: 'OFFER', nonce, now_ms });
      this.step({ type: 'ANSWER', nonce, phone, now_ms });
      this.step({ type: 'OPEN' });
    }
    this.#hasHello = true;
    this.#tellStatus();
  }

  #tellStatus(): void {
    const screen = this.#attached;
    if (screen?.kind === 'club') this.#send(this.#clubFrame(screen.status()));
    if (screen?.kind === 'lesson') this.#send(this.#lessonFrame(screen.status()));
  }

  #clubFrame(status: ClubStatus | null): string | null {
    if (!status || this.screen.peek() !== 'club') return null;
    return fitClubStatus(status, this.wired?.maxFrameBytes ?? null);
  }

  #lessonFrame(status: LessonStatus | null): string | null {
    if (!status || this.screen.peek() !== 'lesson') return null;
    return encodeLessonFrame({ kind: 'status', status });
  }

  /** The answer to the press that made the change may have told it already. */
  #sendChange(frame: string | null): void {
    if (frame !== this.#sentFrame) this.#send(frame);
  }

  #send(frame: string | null): void {
    if (frame === null || !this.wired?.send(frame)) return;
    this.#sentFrame = frame;
    this.#statusSentAt = performance.now();
  }

  #isIn(phase: 'PAIRING' | 'CONNECTING' | 'CONNECTED'): boolean {
    return this.link.peek().phase === phase;
  }

  #lose(): void {
    this.#markStuck();
    this.step({ type: 'CLOSED', now_ms: Date.now() });
  }

  #markStuck(): void {
    if (this.#isIn('CONNECTING')) this.stuck.value = true;
  }

  #clearStuck(): void {
    clearTimeout(this.#stuckTimer);
    this.stuck.value = false;
  }

  #begin(screen: RemoteScreen): void {
    this.#reset();
    this.screen.value = screen;
    this.error.value = null;
  }

  #reset(): void {
    this.#clearStuck();
    this.closeTransport();
    this.#hasHello = false;
    this.#sentFrame = null;
    this.#isOffering = false;
    this.chunks.value = null;
    this.helper.value = null;
    this.demoRoom.value = null;
    this.roomGone.value = false;
  }
}

/** One for the window: the phone stays paired through moves between the big screen's pages. */
export const screenLink = new ScreenLink();
