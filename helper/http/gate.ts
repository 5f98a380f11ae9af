import type { IncomingMessage } from 'node:http';
import { isIPv4 } from 'node:net';
import { isLoopbackHost } from '../../src/rules/devices/helper/helper-address.ts';
import { APP_ADDRESSES_FILE } from '../app-addresses.ts';
import type { HelperWindow } from '../helper-window.ts';
import { isLaptopPeer, isLocalPeer, peerOf } from '../network.ts';
import { Refusal } from './reply.ts';

const HOST = /^(\[[0-9a-f:.]+\]|[a-z0-9.-]+)(?::\d{1,5})?$/;

export interface Caller {
  readonly peer: string;
  /** The helper's `host:port` as the caller wrote it. */
  readonly host: string;
  readonly isLaptop: boolean;
  /** Of the web page that asks. */
  readonly origin: string | null;
  readonly isForeignPage: boolean;
  /** The application in its native shell. A web page cannot send its header without a preflight. */
  readonly isNative: boolean;
}

/** Strangers can be on the same Wi-Fi, and any page in the laptop's browser can try 127.0.0.1. */
export class Gate {
  readonly #appOrigins: () => readonly string[];
  readonly #window: HelperWindow;

  constructor(appOrigins: () => readonly string[], window: HelperWindow) {
    this.#appOrigins = appOrigins;
    this.#window = window;
  }

  /** Refuses who comes from outside the local network, or by a name that anybody could point here. */
  callerOf({ socket, headers }: IncomingMessage): Caller {
    const peer = peerOf(socket);
    if (!isLocalPeer(peer)) {
      this.#window.problem(`Refused ${peer}: it is not on a private Wi-Fi or hotspot.`);
      throw new Refusal(403, 'The helper answers only on a private Wi-Fi or hotspot.');
    }
    const host = headers.host?.toLowerCase() ?? '';
    const name = HOST.exec(host)?.[1] ?? '';
    const isAddress = name === 'localhost' || name.startsWith('[') || isIPv4(name);
    if (!isAddress && !name.endsWith('.local')) {
      throw new Refusal(403, 'Use the address that the helper shows.');
    }
    const isNative = headers['x-qv-bridge'] === '1' && !/^https?:/i.test(headers.origin ?? '');
    const origin = isNative ? null : (headers.origin ?? null);
    return {
      peer,
      host,
      // Anybody on the network can announce a .local name for a page, and then turn it to 127.0.0.1.
      isLaptop: isLaptopPeer(peer) && isAddress,
      origin,
      isForeignPage: origin !== null && !this.#isAllowed(origin, host),
      isNative,
    };
  }

  requireAllowed(origin: string, host: string): void {
    if (this.#isAllowed(origin, host)) return;
    // Only as the URL reader writes it: nothing of a stranger's text can steer the terminal.
    const page = URL.canParse(origin) ? new URL(origin).origin.slice(0, 100) : 'null';
    this.#window.problem(
      `Refused a page from ${page}. If that is your Lumbrel app, add this address to ${APP_ADDRESSES_FILE} beside the helper.`,
    );
    throw new Refusal(403, "The helper does not know this app's address. Look at its window.");
  }

  #isAllowed(origin: string, host: string): boolean {
    const url = URL.canParse(origin) ? new URL(origin) : null;
    if (url?.origin !== origin) return false;
    return (
      isLoopbackHost(url.hostname) ||
      origin === `http://${host}` ||
      this.#appOrigins().includes(origin)
    );
  }
}
