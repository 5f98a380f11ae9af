import { signal } from '@preact/signals';
import type { LinkTransport } from '../../data/devices/links/link-transport.ts';
import { randomToken } from '../../data/devices/links/random-token.ts';
import {
  decodeRemoteFrame,
  encodeRemoteFrame,
  type RemoteScreen,
} from '../../rules/devices/remote/remote-frame.ts';
import type { TransportState } from '../../rules/devices/remote/socket-link.ts';
import type { ClubCommand } from '../../rules/screen/club/club-command.ts';
import type { ClubStatus } from '../../rules/screen/club/club-status.ts';
import { LinkEnd } from '../pairing/link-end.ts';
import { phoneId } from './phone-id.ts';

/** Longer than the second after a status in which the big screen takes no hello. */
const HELLO_AGAIN_MS = 1500;
/** An older big screen tells only what a press has changed, so the phone asks, as soon as it takes a hello again. */
const ASK_AFTER_MS = 1100;
/** Even an old laptop answers sooner. */
const ANSWER_MS = 900;

export interface ReceivedClubStatus {
  readonly status: ClubStatus;
  readonly at_ms: number;
}

/** The phone's end of the link to a club screen. The helper's page runs it, too, on old browsers. */
export class PhoneRemoteLink extends LinkEnd {
  readonly club = signal<ReceivedClubStatus | null>(null);
  readonly sessionId = signal<string | null>(null);
  /** A press got no answer: the Wi-Fi stalls, or the projector shows a page that no phone steers. */
  readonly isUnanswered = signal(false);
  /** What was pressed while a press is on its way; null when none is. */
  #held: string[] | null = null;
  #phone: string | null = null;
  #helloTimer: ReturnType<typeof setTimeout> | undefined;
  #answerTimer: ReturnType<typeof setTimeout> | undefined;

  get phone(): string {
    this.#phone ??= phoneId();
    return this.#phone;
  }

  get isConnected(): boolean {
    return this.link.value.phase === 'CONNECTED' && !this.isUnanswered.value;
  }

  /** Joins a room of the helper or the demo. */
  connect(transport: LinkTransport): void {
    this.reset('club', null);
    this.step({ type: 'FORGET' });
    this.step({ type: 'ANSWERED', nonce: randomToken() });
    this.wire(transport);
    transport.open();
  }

  /** Whether the command was handed on. */
  readonly sendClub = (cmd: ClubCommand): boolean =>
    this.sendTo('club', encodeRemoteFrame({ kind: 'club-cmd', cmd }));

  /** Says hello until a status comes: the big screen may have missed it, or had nothing to show. */
  askForStatus(): void {
    clearTimeout(this.#helloTimer);
    if (!this.wired || this.wired.state === 'closed') return;
    this.#helloTimer = setTimeout(() => this.askForStatus(), HELLO_AGAIN_MS);
    this.#sayHello();
  }

  disconnect(): void {
    this.reset(this.screen.peek(), this.sessionId.peek());
    this.step({ type: 'FORGET' });
  }

  protected reset(screen: RemoteScreen, sessionId: string | null): void {
    clearTimeout(this.#helloTimer);
    this.#forgetPresses();
    this.closeTransport();
    this.club.value = null;
    this.screen.value = screen;
    this.sessionId.value = sessionId;
  }

  /** Whether it was the status of the big screen that this phone steers. */
  protected receive(text: string): boolean {
    const message = decodeRemoteFrame(text);
    if (message?.kind !== 'club-status' || this.screen.peek() !== 'club') return false;
    this.club.value = { status: message.status, at_ms: Date.now() };
    return true;
  }

  /**
   * One press at a time is on its way. A network that stalls delivers everything later at once, and the
   * class would jump by as many pages as the adult has pressed in vain.
   */
  protected sendTo(screen: RemoteScreen, frame: string): boolean {
    if (!this.isConnected || this.screen.peek() !== screen) return false;
    if (!this.#held) return this.#press(frame);
    this.#held.push(frame);
    return true;
  }

  #press(frame: string): boolean {
    if (!this.wired?.send(frame)) return false;
    this.#held ??= [];
    clearTimeout(this.#answerTimer);
    this.#answerTimer = setTimeout(() => this.#askForAnswer(), ASK_AFTER_MS);
    return true;
  }

  #askForAnswer(): void {
    this.askForStatus();
    this.#answerTimer = setTimeout(() => {
      this.#forgetPresses();
      this.isUnanswered.value = true;
    }, ANSWER_MS);
  }

  #pressNext(): void {
    const next = this.#held?.shift();
    if (next === undefined || !this.#press(next)) this.#forgetPresses();
  }

  #forgetPresses(): void {
    clearTimeout(this.#answerTimer);
    this.#held = null;
    this.isUnanswered.value = false;
  }

  protected onState(state: TransportState): void {
    if (state === 'connecting') return;
    this.#forgetPresses();
    this.step(state === 'open' ? { type: 'OPEN' } : { type: 'CLOSED', now_ms: Date.now() });
    if (state === 'open' || state === 'no-peer') this.askForStatus();
  }

  protected onFrame(text: string): void {
    if (!this.receive(text)) return;
    clearTimeout(this.#helloTimer);
    // A big screen whose own socket was gone obeys again only after a hello.
    if (this.isRelay) this.#sayHello();
    this.#pressNext();
  }

  #sayHello(): void {
    const { phone, screen } = this;
    this.wired?.send(encodeRemoteFrame({ kind: 'hello', phone, screen: screen.peek() }));
  }
}
