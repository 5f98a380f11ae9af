/*
 * Answers `fetch` from two in-memory boxes of packs, and imitates the browser's permission
 * queries. A request is noted first, then offered to `meddle`, and only then checked against the
 * port, so calls that fail are counted too.
 */
import { onTestFinished, vi } from 'vitest';

/** Stands in for the network: answers `fetch` as a connection helper does, until the test ends. */
export class FakeHelper {
  /** Null while it is not running. */
  port: number | null = 8765;
  hello: object = { app: 'qv-helper', version: '1', protocol: 4, lan: ['192.168.1.20'] };
  readonly inbox = new Map<string, string>();
  readonly outbox = new Map<string, string>();
  /** `8765 GET /api/hello` */
  readonly calls: string[] = [];
  /** Runs before each answer, and may answer in its place. */
  meddle: (call: string) => Promise<Response | undefined> | Response | undefined = () => undefined;

  constructor() {
    vi.stubGlobal('fetch', (url: string, init: RequestInit) => {
      // This promise can only reject, which lets an abort end a request whose answer never comes.
      const givenUp = new Promise((_, reject) => init.signal?.addEventListener('abort', reject));
      return Promise.race([this.#answer(new URL(url), init), givenUp]);
    });
    onTestFinished(() => void vi.unstubAllGlobals());
  }

  count(call: string): number {
    // Matching the end lets `GET /api/hello` count calls on every port, while a leading port
    // narrows it to one.
    return this.calls.filter(made => made.endsWith(call)).length;
  }

  async #answer(url: URL, { method = 'GET', headers, body }: RequestInit): Promise<Response> {
    const call = `${url.port} ${method} ${url.pathname}`;
    this.calls.push(call);
    const [, , name, id = ''] = url.pathname.split('/');
    const box = name === 'inbox' ? this.inbox : this.outbox;
    // The list is taken before a POST stores its pack, so the reply to that POST does not show it.
    const packs = [...box].map(([id, text]) => ({ id, bytes: text.length, at: '2026-01-17' }));
    const instead = await this.meddle(call);
    if (instead) return instead;
    // A real `fetch` also rejects with a TypeError when it cannot connect. A null port equals no
    // number, so every request fails here.
    if (Number(url.port) !== this.port) throw new TypeError('Failed to fetch');
    if (name === 'hello') return Response.json(this.hello);
    if (method === 'POST') box.set(new Headers(headers).get('X-Pack-Id')!, String(body));
    if (!id) return Response.json({ packs });
    // Read before the deletion, so that a DELETE of a known pack still answers 200.
    const text = box.get(id);
    if (method === 'DELETE') box.delete(id);
    return new Response(text, { status: text ? 200 : 404 });
  }
}

/** The browser's answers for `local-network-access`, `loopback-network` and `local-network`. */
export function permissionsOf(states: () => readonly (string | null)[]) {
  const names = ['local-network-access', 'loopback-network', 'local-network'];
  return {
    async query({ name }: { name: string }) {
      const state = states()[names.indexOf(name)];
      if (!state) throw new TypeError('Unknown permission');
      return { state };
    },
  };
}

export const never = () => new Promise<never>(() => {});
