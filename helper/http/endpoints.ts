/*
 * Builds two tables of handlers, one for the laptop and one for anybody, which meet in shared
 * stores. A phone's pack goes into the inbox, where the laptop lists, reads and deletes it; the
 * laptop's packs go to the outbox, where phones fetch them. Handlers return a reply or throw a
 * `Refusal`, so whoever calls them has to handle both.
 */
import type { IncomingMessage } from 'node:http';
import { formatBytes } from '../../src/base/format-bytes.ts';
import { messageOf } from '../../src/base/message-of.ts';
import { HELPER_APP, HELPER_PROTOCOL } from '../../src/rules/devices/helper/helper-replies.ts';
import { isPackId, isPackText, MAX_PACK_CHARS } from '../../src/rules/devices/packs/phone-packs.ts';
import type { HelperWindow } from '../helper-window.ts';
import { DayShelf } from '../packs/day-shelf.ts';
import type { Inbox } from '../packs/inbox.ts';
import type { Relay } from '../relay.ts';
import type { Caller, Gate } from './gate.ts';
import { type BuiltPages, type PageName, pageReply } from './phone-pages.ts';
import { readBody } from './read-body.ts';
import { jsonReply, NO_CONTENT, Refusal, type Reply, textReply } from './reply.ts';

const MAX_OUTBOX_PACKS = 20;
const PROBE_ID = 'code';

export interface Call {
  readonly request: IncomingMessage;
  readonly query: URLSearchParams;
  readonly caller: Caller;
  /** What stands for `:id` in the path. */
  readonly id: string;
}

/** By method and path. */
export type Endpoints = Readonly<Record<string, (call: Call) => Reply | Promise<Reply>>>;

/**
 * `lan` is a function, so each hello reports the addresses of that moment.
 */
export interface EndpointParts {
  readonly version: string;
  readonly pages: BuiltPages;
  readonly lan: () => readonly string[];
  readonly window: HelperWindow;
  readonly inbox: Inbox;
  readonly relay: Relay;
  readonly gate: Gate;
}

/** All that the helper answers over HTTP. It never opens a pack, and could not: they are sealed. */
export function makeEndpoints(parts: EndpointParts): Record<'laptop' | 'anybody', Endpoints> {
  const { version, pages, lan, window, inbox, relay, gate } = parts;
  // Both tables close over these two shelves, so what one handler puts there another can read. A
  // second call of `makeEndpoints` would start with new ones.
  const outbox = new DayShelf(MAX_OUTBOX_PACKS);
  const probe = new DayShelf(1);
  const page = (name: PageName) => (call: Call) => pageReply(pages, name, call.caller.host);
  // The helper's window gets the sentence with its cause, the caller the sentence alone. The
  // refusal is returned, not thrown, so each use needs its own `throw`.
  const noRoom = (sentence: string, cause = '') => {
    window.problem(`${sentence} ${cause}`.trim());
    return new Refusal(507, sentence);
  };

  const laptop: Endpoints = {
    'GET /api/hello': () =>
      jsonReply({ app: HELPER_APP, version, protocol: HELPER_PROTOCOL, lan: lan() }),
    'POST /api/room': ({ request }) =>
      jsonReply({ ...relay.newRoom(), port: request.socket.localPort }),
    'GET /api/inbox': () => jsonReply({ packs: inbox.list() }),
    'GET /api/inbox/:id': async ({ id }) => packReply(await inbox.read(checkedId(id))),
    'DELETE /api/inbox/:id': async ({ id }) => {
      if (!(await inbox.delete(checkedId(id)))) throw gone();
      window.say('The app is done with a pack.');
      return NO_CONTENT;
    },
    'POST /api/outbox': async ({ request }) => {
      const { id, text } = await readPack(request);
      if (!outbox.put(id, text)) throw noRoom('The helper has no room for more packs for phones.');
      return NO_CONTENT;
    },
    'GET /api/probe': () =>
      jsonReply({ token: probe.read(PROBE_ID), at: probe.list()[0]?.at ?? null }),
  };

  const anybody: Endpoints = {
    'POST /api/inbox': async ({ request, caller }) => {
      const { id, text } = await readPack(request);
      // Saving can fail in two ways, both answered with 507: a rejected `put` becomes the disk
      // message here, and a false result means too many packs are waiting.
      const isKept = await inbox.put(id, text).catch(error => {
        const sentence = 'The laptop could not save the pack. Its disk may be full.';
        throw noRoom(sentence, `(${messageOf(error)})`);
      });
      if (!isKept) {
        throw noRoom(
          'Too many packs wait on the laptop for a lead teacher. The phone keeps its results.',
        );
      }
      window.say(`A pack (${formatBytes(text.length)}) came from the phone at ${caller.peer}.`);
      return textReply(201, 'The pack is on the laptop.');
    },
    'GET /api/outbox': () => jsonReply({ packs: outbox.list() }),
    'GET /api/outbox/:id': ({ id }) => packReply(outbox.read(checkedId(id))),
    'POST /api/probe': async ({ request }) => {
      const code = await readBody(request, 64);
      // The `+` also turns down an empty body.
      if (!/^[A-Za-z0-9]+$/.test(code)) throw new Refusal(400, 'That is not a probe code.');
      probe.put(PROBE_ID, code);
      return NO_CONTENT;
    },
    // The helper's pages ask this before they talk to the window that opened them.
    'GET /api/app': ({ query, caller }) => {
      // A missing origin goes to the gate as an empty string, so the gate rules on that case too.
      gate.requireAllowed(query.get('origin') ?? '', caller.host);
      return NO_CONTENT;
    },
    'GET /r/:id': page('remote'),
    'GET /remote': page('remote'),
    'GET /bridge': page('bridge'),
    'GET /probe': page('probe'),
    // What an adult sees who types the address into a browser to try it.
    'GET /': () => textReply(200, 'The connection helper is running. Go back to the app.'),
  };

  return { laptop, anybody };
}

/**
 * The name is checked before the body is read, so a bad one costs no upload. A body that is not
 * plain text is not read either: `text` is then `false` and ends in the same 400 as a malformed
 * pack.
 */
async function readPack(request: IncomingMessage): Promise<{ id: string; text: string }> {
  const id = checkedId(request.headers['x-pack-id']);
  // Parameters may follow the type: `text/plain; charset=utf-8` passes, `text/plainer` does not.
  const isPlain = /^text\/plain\s*(;|$)/i.test(request.headers['content-type'] ?? '');
  const text = isPlain && (await readBody(request, MAX_PACK_CHARS));
  if (!isPackText(text)) throw new Refusal(400, 'That is not a pack.');
  return { id, text };
}

/**
 * Takes `unknown` because a header can be missing; path ids go through the same check before they
 * reach a store.
 */
function checkedId(id: unknown): string {
  if (!isPackId(id)) throw new Refusal(400, 'That is not the name of a pack.');
  return id;
}

/**
 * Only `null` means that there is no such pack.
 */
function packReply(text: string | null): Reply {
  if (text === null) throw gone();
  return textReply(200, text);
}

/**
 * Returns the refusal, so that `throw gone()` at the call shows the compiler that the path ends
 * there.
 */
function gone(): Refusal {
  return new Refusal(404, 'That pack is not on the helper.');
}
