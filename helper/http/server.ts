/*
 * Takes the helper's HTTP requests and WebSocket upgrades, and lets the gate decide first who is
 * calling. A request then goes through the checks on origin, endpoint and right to change
 * something, and ends in a `Reply`; whatever is thrown on the way becomes one too. An upgrade on
 * `/ws` is handed to the relay together with its caller. Endpoints, relay and gate are made once
 * for each server and shared by all its connections.
 */
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import type { Socket } from 'node:net';
import type { Duplex } from 'node:stream';
import { WebSocketServer } from 'ws';
import { messageOf } from '../../src/base/message-of.ts';
import type { Inbox } from '../packs/inbox.ts';
import { RateLimit } from '../rate-limit.ts';
import { Relay } from '../relay.ts';
import { trackConnections } from './connections.ts';
import { type EndpointParts, makeEndpoints } from './endpoints.ts';
import { type Caller, Gate } from './gate.ts';
import { Refusal, type Reply, textReply } from './reply.ts';

const POSTS_A_MINUTE = 30;
/** A frame that is merely too long is dropped; beyond this its socket is. */
const MAX_MESSAGE_BYTES = 65_536;
const TIMEOUTS = {
  headersTimeout: 10_000,
  requestTimeout: 60_000,
  connectionsCheckingInterval: 5000,
};

const COMMON_HEADERS = {
  'Cache-Control': 'no-store',
  'X-Content-Type-Options': 'nosniff',
  'Referrer-Policy': 'no-referrer',
  // Pictures and scripts of a foreign page come without an Origin.
  'Cross-Origin-Resource-Policy': 'same-origin',
  Vary: 'Origin',
};

/**
 * Sent only after the origin has passed, so the permission to call from that origin stands beside
 * these headers.
 */
const PREFLIGHT: Reply = {
  status: 204,
  headers: {
    'Access-Control-Allow-Methods': 'GET, POST, DELETE',
    'Access-Control-Allow-Headers': 'content-type, x-pack-id, x-qv-bridge',
    'Access-Control-Allow-Private-Network': 'true',
  },
};

export interface HelperSetting extends Omit<EndpointParts, 'inbox' | 'relay' | 'gate'> {
  /** Where the application is hosted. */
  readonly appOrigins: () => readonly string[];
}

/** The helper's server, not yet listening. */
export function createHelperServer(
  setting: HelperSetting,
  inbox: Inbox,
): { server: Server; stop(): Promise<void> } {
  const { window } = setting;
  const gate = new Gate(setting.appOrigins, window);
  const relay = new Relay(window);
  const { laptop, anybody } = makeEndpoints({ ...setting, inbox, relay, gate });
  const posts = new RateLimit(POSTS_A_MINUTE);
  const sockets = new WebSocketServer({ noServer: true, maxPayload: MAX_MESSAGE_BYTES });

  // The order matters: the origin is judged before the path is read, so a foreign page gets 403
  // whether or not the endpoint exists.
  async function answer(request: IncomingMessage, response: ServerResponse): Promise<Reply> {
    const caller = gate.callerOf(request);
    if (caller.origin !== null) {
      gate.requireAllowed(caller.origin, caller.host);
      response.setHeader('Access-Control-Allow-Origin', caller.origin);
    }
    if (request.method === 'OPTIONS') return PREFLIGHT;
    const { pattern, id, query } = readTarget(request);
    const name = `${request.method} ${pattern}`;
    const endpoint = laptop[name] ?? anybody[name];
    if (!endpoint) throw new Refusal(404, 'The helper has no such page.');
    if (laptop[name] && !caller.isLaptop) throw new Refusal(403, 'Only the laptop may do that.');
    if (request.method !== 'GET') admitChange(caller);
    return endpoint({ request, query, caller, id });
  }

  function admitChange({ origin, isNative, isLaptop, peer }: Caller): void {
    if (origin === null && !isNative) throw new Refusal(403, 'Only the Lumbrel app may do that.');
    // The laptop is not limited. For others the limit is checked before counting, so a refused try
    // does not add to the count.
    if (isLaptop) return;
    if (posts.isReached(peer)) throw new Refusal(429, 'Too many tries. Wait a minute.');
    posts.count(peer);
  }

  function replyToFailure(error: unknown): Reply {
    if (error instanceof Refusal) return textReply(error.status, error.message);
    window.problem(`A request failed: ${messageOf(error)}`);
    return textReply(500, 'The helper had a problem. Try again.');
  }

  // `answer` is async, so even what the gate throws at once arrives in `catch`, and every request
  // gets a reply.
  const server = createServer(TIMEOUTS, async (request, response) => {
    const { status, headers, body } = await answer(request, response).catch(replyToFailure);
    // An endpoint's own headers come last and win over the common ones.
    response.writeHead(status, { ...COMMON_HEADERS, ...headers }).end(body);
  });

  server.on('upgrade', (request, socket: Duplex, head) => {
    // Without a listener an error on this socket, such as a broken connection, would end the whole
    // program.
    socket.on('error', () => socket.destroy());
    try {
      const caller = gate.callerOf(request);
      const { pattern, query } = readTarget(request);
      if (pattern !== '/ws') throw new Refusal(404, 'The helper has no such page.');
      sockets.handleUpgrade(request, socket, head, joined => relay.join(joined, query, caller));
    } catch (error) {
      // There is no response object for an upgrade, so the refusal is written by hand and carries
      // just the status. `destroySoon` closes the socket after these bytes are out.
      socket.write(`HTTP/1.1 ${replyToFailure(error).status} Refused\r\nConnection: close\r\n\r\n`);
      (socket as Socket).destroySoon();
    }
  });

  return { server, stop: trackConnections(server) };
}

/** `/api/inbox/a1` is the pattern `/api/inbox/:id` with the id `a1`. */
function readTarget({ url = '' }: IncomingMessage) {
  // Both groups may be empty, so this matches any text. `/r/Room2345/?app=x` gives the pattern
  // `/r/:id`, the id `Room2345` and a query with `app`. The id stays as it was sent, with no
  // percent signs decoded.
  const [, path = '', query] = /^([^?]*)(.*)/.exec(url)!;
  const [, parent, id = ''] = /^(\/api\/inbox|\/api\/outbox|\/r)\/([^/]*)\/?$/.exec(path) ?? [];
  return { pattern: parent ? `${parent}/:id` : path, id, query: new URLSearchParams(query) };
}
