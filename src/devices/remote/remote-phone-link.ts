import { signal } from '@preact/signals';
import { deflateCodec } from '../../base/deflate.ts';
import { messageOf } from '../../base/message-of.ts';
import { RtcAnswerer } from '../../data/devices/links/webrtc-transport.ts';
import { decodeLessonFrame, encodeLessonFrame } from '../../rules/devices/remote/lesson-frame.ts';
import { encodePairingCode, type PairingCode } from '../../rules/devices/remote/pairing-code.ts';
import type { RemoteScreen } from '../../rules/devices/remote/remote-frame.ts';
import type { LessonCommand } from '../../rules/lessons/messages/lesson-command.ts';
import type { LessonStatus } from '../../rules/lessons/messages/lesson-status.ts';
import { PhoneRemoteLink } from './phone-remote-link.ts';

/** The application's own remote: it also pairs by two codes, and steers the lesson screen. */
export class RemotePhoneLink extends PhoneRemoteLink {
  readonly status = signal<LessonStatus | null>(null);
  /** The QR codes of this phone's answer. */
  readonly chunks = signal<readonly string[] | null>(null);

  readonly send = (cmd: LessonCommand): boolean =>
    this.sendTo('lesson', encodeLessonFrame({ kind: 'cmd', cmd }));

  /** Answers a big screen's offer. Null when that worked, else what to tell the adult. */
  async scanned(code: PairingCode): Promise<string | null> {
    if (code.kind !== 'offer') return "That is a phone's code. Scan the code on the big screen.";
    const { screen, nonce } = code;
    if (this.step({ type: 'ANSWERED', nonce })) {
      return 'That code was already used. On the laptop, press "Pair a phone" again and scan the new code.';
    }
    this.reset(screen, code.session_id);
    let answerer: RtcAnswerer | null = null;
    try {
      answerer = new RtcAnswerer();
      this.wire(answerer);
      answerer.open();
      const sdp = await answerer.answer(code.sdp);
      const answer: PairingCode = { kind: 'answer', screen, nonce, phone: this.phone, sdp };
      const chunks = await encodePairingCode(answer, deflateCodec);
      if (this.wired === answerer) this.chunks.value = chunks;
      return null;
    } catch (error) {
      // The adult has started again meanwhile: this failure is not the new link's.
      if (this.wired !== answerer) return null;
      this.disconnect();
      return `Could not read the big screen's code: ${messageOf(error)}`;
    }
  }

  protected override reset(screen: RemoteScreen, sessionId: string | null): void {
    super.reset(screen, sessionId);
    this.status.value = null;
    this.chunks.value = null;
  }

  protected override receive(text: string): boolean {
    if (super.receive(text)) return true;
    const message = decodeLessonFrame(text);
    if (message?.kind !== 'status' || this.screen.peek() !== 'lesson') return false;
    this.status.value = message.status;
    return true;
  }
}

/** One for the application: the link outlasts a look at another page, and a lock. */
export const remotePhoneLink = new RemotePhoneLink();
