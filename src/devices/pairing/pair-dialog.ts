/*
 * Decides which way of pairing is on and starts it on the shared `screenLink`. `open` resumes what
 * the link is already doing or begins afresh, and the dialog's views follow `mode`. The search for
 * the helper is asynchronous, so each change of way raises a run number, and the search compares
 * it after each wait before touching anything. `end` raises it too, which silences a search
 * without closing the link.
 */
import { signal } from '@preact/signals';
import { createRoom, probeHelper } from '../../data/devices/find-helper.ts';
import { BroadcastTransport } from '../../data/devices/links/broadcast-transport.ts';
import { makeTransport } from '../../data/devices/links/make-transport.ts';
import { randomToken } from '../../data/devices/links/random-token.ts';
import {
  PHONE_DEMO_FEATURES,
  PHONE_DEMO_WINDOW,
  phoneDemoLink,
} from '../../rules/devices/remote/demo-link.ts';
import type { RemoteScreen } from '../../rules/devices/remote/remote-frame.ts';
import { screenLink } from './screen-link.ts';

export type PairMode =
  | 'PROBING'
  | 'NOT_STARTED'
  | 'NO_PERMISSION'
  | 'VERSION'
  | 'ROOM_FAILED'
  | 'HELPER'
  | 'DEMO'
  | 'OLD';

/** Which of the three ways the pairing dialog is on. The link itself outlives the dialog. */
export class PairDialog {
  readonly mode = signal<PairMode>('PROBING');
  /** The browser is about to ask about the local network. */
  readonly expectsQuestion = signal(false);
  readonly isOldWayOpen = signal(false);
  readonly screen: RemoteScreen;
  readonly #sessionId: string | null;
  /** Rises with every change of way: what an earlier search still brings is dropped. */
  #run = 0;

  constructor(screen: RemoteScreen, sessionId: string | null) {
    this.screen = screen;
    this.#sessionId = sessionId;
  }

  /** Takes up a pairing that is still under way. */
  open(): void {
    const { helper, roomGone, demoRoom, transport, link, screen } = screenLink;
    // A room that has ended or a lost link is not resumed. Unless a demo or WebRTC link is there
    // to take up, the club screen then searches again.
    const isRoomLive = helper.peek() !== null && !roomGone.peek() && link.peek().phase !== 'LOST';
    if (this.screen === 'lesson') this.#openOldWay();
    else if (screen.peek() !== 'club') void this.probe();
    else if (isRoomLive) this.mode.value = 'HELPER';
    else if (demoRoom.peek() !== null) this.mode.value = 'DEMO';
    else if (transport.peek() === 'webrtc') this.#openOldWay();
    else void this.probe();
  }

  end(): void {
    this.#run += 1;
  }

  readonly probe = async (): Promise<void> => {
    const run = this.#takeWay('PROBING');
    const isCurrent = () => run === this.#run;
    this.expectsQuestion.value = false;
    // Drops a pairing that still waits on another way before the search begins.
    screenLink.cancel();

    const { find, base, hello } = await probeHelper(() => {
      if (isCurrent()) this.expectsQuestion.value = true;
    });
    if (!isCurrent()) return;
    // A failed `find` is itself the name of a mode. READY without an address or greeting counts as
    // NOT_STARTED.
    if (find !== 'READY' || !base || !hello) {
      this.mode.value = find === 'READY' ? 'NOT_STARTED' : find;
      return;
    }
    const made = await createRoom(base);
    if (!isCurrent()) return;
    const transport =
      made &&
      makeTransport({ kind: 'ws', base, room: made.room, role: 'screen', key: made.screen_key });
    if (!made || !transport) {
      this.mode.value = 'ROOM_FAILED';
      return;
    }
    // The screen's key went into the transport above; the phone gets its own key along with the
    // room.
    const { port, room, phone_key } = made;
    screenLink.connectHelper(
      transport,
      { base, port, room, phone_key, lan: hello.lan },
      this.screen,
    );
    this.mode.value = 'HELPER';
  };

  readonly startDemo = (): void => {
    this.#takeWay('DEMO');
    const room = randomToken();
    // The same token names the channel and goes into the phone's address. The link must be
    // connected first, because `openPhoneWindow` reads the room from it.
    screenLink.connectDemo(new BroadcastTransport({ role: 'screen', room }), room, this.screen);
    this.openPhoneWindow();
  };

  readonly openPhoneWindow = (): void => {
    const room = screenLink.demoRoom.peek();
    if (room === null) return;
    const address = `${location.pathname}${location.search}${phoneDemoLink(room)}`;
    // The fixed window name makes a second call reuse a demo window that is still open.
    window.open(address, PHONE_DEMO_WINDOW, PHONE_DEMO_FEATURES);
  };

  readonly makeNewCode = (): void => void screenLink.pair(this.#sessionId, this.screen);

  toggleOldWay(isOpen: boolean): void {
    // Setting the signal from code can make the fold report a toggle as well. That echo matches
    // the state and stops here.
    if (isOpen === this.isOldWayOpen.peek()) return;
    if (isOpen) this.#openOldWay();
    else if (this.screen === 'club') void this.probe();
    else this.isOldWayOpen.value = false;
  }

  #openOldWay(): void {
    this.#takeWay('OLD');
    const { link, screen, chunks } = screenLink;
    // A code already on show for this screen is kept, as the phone may have scanned it and a new
    // offer would make its answer outdated.
    const isOnShow =
      link.peek().phase === 'PAIRING' && screen.peek() === this.screen && chunks.peek() !== null;
    if (!isOnShow) this.makeNewCode();
  }

  /**
   * Returns the new run number for the caller to compare after its waits. The fold follows from
   * the mode, so it is open in OLD alone.
   */
  #takeWay(mode: PairMode): number {
    this.mode.value = mode;
    this.isOldWayOpen.value = mode === 'OLD';
    this.#run += 1;
    return this.#run;
  }
}
