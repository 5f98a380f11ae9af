import { timingSafeEqual } from 'node:crypto';
import type { WebSocket } from 'ws';
import { randomBytes } from '../src/base/random-bytes.ts';
import { ROOM_KEY_LENGTH, ROOM_LENGTH } from '../src/rules/devices/helper/phone-links.ts';
import { readableCode } from '../src/rules/devices/helper/readable-code.ts';
import {
  type LinkRole,
  MAX_FRAME_BYTES,
  NO_SCREEN_CONTROL,
} from '../src/rules/devices/remote/relay.ts';
import { CLOSE_REPLACED, CLOSE_ROOM_GONE } from '../src/rules/devices/remote/socket-link.ts';
import type { HelperWindow } from './helper-window.ts';
import type { Caller } from './http/gate.ts';
import { RateLimit } from './rate-limit.ts';

export const PING_MS = 15_000;
const WRONG_KEYS_A_MINUTE = 10;
const CLOSE_TRY_LATER = 1013;
/** More than this waits only for an end that has stopped reading. */
const MAX_UNSENT_BYTES = 1_000_000;

interface Room {
  readonly name: string;
  readonly keys: Readonly<Record<LinkRole, string>>;
  readonly seats: Partial<Record<LinkRole, { socket: WebSocket; peer: string }>>;
}

/** Passes frames between one big screen and one phone. There is one room at a time. */
export class Relay {
  readonly #window: HelperWindow;
  readonly #wrongKeys = new RateLimit(WRONG_KEYS_A_MINUTE);
  #room: Room | null = null;

  constructor(window: HelperWindow) {
    this.#window = window;
  }

  /** Ends the room before it. */
  newRoom(): { room: string; screen_key: string; phone_key: string } {
    const old = this.#room;
    const keys = { screen: code(ROOM_KEY_LENGTH), phone: code(ROOM_KEY_LENGTH) };
    this.#room = { name: code(ROOM_LENGTH), keys, seats: {} };
    for (const { socket } of Object.values(old?.seats ?? {})) socket.close(CLOSE_ROOM_GONE);
    return { room: this.#room.name, screen_key: keys.screen, phone_key: keys.phone };
  }

  /** Also to say no: a browser learns a close code, but not why an upgrade was refused. */
  join(socket: WebSocket, query: URLSearchParams, caller: Caller): void {
    socket.on('error', () => socket.terminate());
    dropWhenSilent(socket);
    // Counted apart, or any page in the laptop's browser could lock the big screen out.
    const who = caller.isForeignPage ? `a foreign page at ${caller.peer}` : caller.peer;
    const room = this.#room;
    const role = query.get('role');
    const mayTakeRole = role === 'phone' || (role === 'screen' && caller.isLaptop);
    if (this.#wrongKeys.isReached(who)) {
      this.#window.problem(`Too many wrong codes from ${who}. It must wait a minute.`);
      socket.close(CLOSE_TRY_LATER);
    } else if (
      room?.name === query.get('room') &&
      mayTakeRole &&
      isSameKey(query.get('key') ?? '', room.keys[role])
    ) {
      this.#seat(room, role, socket, caller.peer);
    } else {
      this.#wrongKeys.count(who);
      socket.close(CLOSE_ROOM_GONE);
    }
  }

  #seat({ seats }: Room, role: LinkRole, socket: WebSocket, peer: string): void {
    const who = role === 'screen' ? 'The big screen' : `The phone at ${peer}`;
    const before = seats[role];
    seats[role] = { socket, peer };
    // An end that comes back has given up its old socket, and so never hears this code.
    before?.socket.close(CLOSE_REPLACED);
    if (before?.peer !== peer) this.#window.say(`${who} is connected.`);
    if (!seats.screen) socket.send(NO_SCREEN_CONTROL);

    const isSeated = () => seats[role]?.socket === socket;
    socket.on('message', (frame: Buffer, isBinary) => {
      const other = seats[role === 'screen' ? 'phone' : 'screen']?.socket;
      if (!other || !isSeated() || isBinary || frame.length > MAX_FRAME_BYTES) return;
      if (other.bufferedAmount > MAX_UNSENT_BYTES) other.terminate();
      else other.send(frame, { binary: false });
    });
    socket.on('close', () => {
      if (!isSeated()) return;
      delete seats[role];
      this.#window.say(`${who} has left.`);
      seats.phone?.socket.send(NO_SCREEN_CONTROL);
    });
  }
}

/** A phone that falls asleep closes nothing. */
function dropWhenSilent(socket: WebSocket): void {
  let hasAnswered = true;
  const timer = setInterval(() => {
    if (hasAnswered) socket.ping();
    else socket.terminate();
    hasAnswered = false;
  }, PING_MS);
  socket.on('pong', () => {
    hasAnswered = true;
  });
  socket.on('close', () => clearInterval(timer));
}

function code(length: number): string {
  return readableCode(length, randomBytes);
}

function isSameKey(given: string, right: string): boolean {
  const [a, b] = [Buffer.from(given), Buffer.from(right)];
  return a.length === b.length && timingSafeEqual(a, b);
}
