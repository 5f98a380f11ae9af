import { once } from 'node:events';
import { type AddressInfo, connect, type Server } from 'node:net';
import { join } from 'node:path';
import { findHelper } from '../src/data/devices/find-helper.ts';
import { createHelperServer, type HelperSetting } from './http/server.ts';
import { Inbox } from './packs/inbox.ts';

const CONNECT_TIMEOUT_MS = 500;
/** Longer than the application waits: a busy helper must not be taken for another program. */
const HELLO_TIMEOUT_MS = 3000;

export interface StartOptions extends HelperSetting {
  readonly ports: readonly number[];
  /** One address of this laptop; all of them when not given. */
  readonly listenOn?: string;
  /** Where the packs of phones are kept. */
  readonly folder: string;
}

export type Started =
  | { readonly ok: true; readonly port: number; stop(): Promise<void> }
  | { readonly ok: false; readonly error: 'ALREADY_RUNNING' | 'NO_FREE_PORT' };

/** Callers stop at the first port that greets, so a second helper would get packs that nobody fetches. */
export async function startHelper(options: StartOptions): Promise<Started> {
  const { ports, listenOn, folder, window } = options;
  const answers = await Promise.all(ports.map(isAnswered));
  const taken = ports.filter((_, index) => answers[index]);
  if (await hasHelper(taken)) return { ok: false, error: 'ALREADY_RUNNING' };

  const inbox = await Inbox.open(join(folder, 'inbox'), window);
  const { server, stop } = createHelperServer(options, inbox);
  for (const port of ports.filter(port => !taken.includes(port))) {
    if (await listen(server, port, listenOn)) {
      server.on('error', error => window.problem(`A connection failed: ${error.message}`));
      return { ok: true, port: (server.address() as AddressInfo).port, stop };
    }
    // A second double-click, a moment after the first.
    if (await hasHelper([port])) return { ok: false, error: 'ALREADY_RUNNING' };
  }
  return { ok: false, error: 'NO_FREE_PORT' };
}

async function hasHelper(ports: readonly number[]): Promise<boolean> {
  return (await findHelper({ ports, timeoutMs: HELLO_TIMEOUT_MS })) !== null;
}

/** Asked first, because Windows and macOS let us listen beside a program that holds only 127.0.0.1. */
async function isAnswered(port: number): Promise<boolean> {
  const signal = AbortSignal.timeout(CONNECT_TIMEOUT_MS);
  const socket = connect(port, '127.0.0.1');
  try {
    await once(socket, 'connect', { signal });
    return true;
  } catch {
    return false;
  } finally {
    socket.destroy();
  }
}

async function listen(server: Server, port: number, host?: string): Promise<boolean> {
  try {
    await once(server.listen(port, host), 'listening');
    return true;
  } catch (error) {
    const { code } = error as NodeJS.ErrnoException;
    if (code === 'EADDRINUSE' || code === 'EACCES') return false;
    throw error;
  }
}
