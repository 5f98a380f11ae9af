/*
 * Sends packs to the helper on the laptop and fetches packs from it through a request function
 * that the caller passes in. Every request goes through `ask`, which turns a failed call or an
 * HTTP error into a result with a reason to show, so callers test `ok` and need no catch. Fetched
 * text must also pass `isPackText` before it is handed on.
 */
import { parseJson } from '../../base/fields.ts';
import {
  helperOutboxUrl,
  privateHelperAddress,
} from '../../rules/devices/helper/helper-address.ts';
import type { TextResult } from '../../rules/devices/packs/pack-text.ts';
import {
  NO_LIST_TEXT,
  NOTHING_WAITING_TEXT,
  packSizeText,
} from '../../rules/devices/packs/pack-words.ts';
import {
  isPackText,
  MAX_PACK_CHARS,
  newestPack,
  parsePackList,
  ROSTER_PACK_ID,
} from '../../rules/devices/packs/phone-packs.ts';
import type { DirectCall, DirectRequest } from './native-request.ts';

/* Inside the native shell a phone calls the helper itself, without the bridge page. */

type DirectResult = TextResult & { readonly error?: 'UNREACHABLE' };

/**
 * Only this result carries `error`, so a caller can tell a laptop that gave no answer from one
 * that refused.
 */
const UNREACHABLE: DirectResult = {
  ok: false,
  error: 'UNREACHABLE',
  reason:
    'Could not reach the laptop. Check this phone is on the same Wi-Fi or hotspot, and the helper is open on the laptop.',
};
const INVALID: TextResult = { ok: false, reason: 'The package on the laptop is not valid.' };

export function laptopBase(typedAddress: string): string | null {
  const address = privateHelperAddress(typedAddress);
  // A null from the address check passes straight through.
  return address && `http://${address}`;
}

export async function postPackToHelper(
  request: DirectRequest,
  base: string,
  packText: string,
  packId: string,
): Promise<DirectResult> {
  // A pack of exactly the limit is still sent.
  if (packText.length > MAX_PACK_CHARS) {
    const [size, limit] = [packText.length, MAX_PACK_CHARS].map(packSizeText);
    const reason = `The package is ${size} but the laptop takes at most ${limit}. Use Show QR codes instead.`;
    return { ok: false, reason };
  }
  const headers = { 'Content-Type': 'text/plain', 'X-Pack-Id': packId };
  return ask(request, { url: `${base}/api/inbox`, method: 'POST', headers, body: packText });
}

export function getLaptopRoster(request: DirectRequest, base: string): Promise<TextResult> {
  return getOutboxPack(request, base, ROSTER_PACK_ID, NO_LIST_TEXT);
}

/**
 * Takes two requests: the list first, then the pack whose id `newestPack` picks from it.
 */
export async function getNewestPack(request: DirectRequest, base: string): Promise<TextResult> {
  const list = await ask(request, { url: helperOutboxUrl(base), method: 'GET', headers: {} });
  if (!list.ok) return list;
  const packs = parsePackList(parseJson(list.text));
  // An unreadable list is an invalid answer, while a readable but empty one means that nothing is
  // waiting.
  if (!packs) return INVALID;
  const newest = newestPack(packs);
  if (!newest) return { ok: false, reason: NOTHING_WAITING_TEXT };
  // If the pack goes away between the two requests, the 404 gives the same words as an empty list.
  return getOutboxPack(request, base, newest.id, NOTHING_WAITING_TEXT);
}

async function getOutboxPack(
  request: DirectRequest,
  base: string,
  id: string,
  notFoundText: string,
): Promise<TextResult> {
  const call = { url: helperOutboxUrl(base, id), method: 'GET', headers: {} } as const;
  const pack = await ask(request, call, notFoundText);
  // A failure keeps its own reason; only text that did arrive is checked.
  return !pack.ok || isPackText(pack.text) ? pack : INVALID;
}

async function ask(
  request: DirectRequest,
  call: DirectCall,
  notFoundText?: string,
): Promise<DirectResult> {
  // Set after the caller's headers, so a call cannot override it.
  const headers = { ...call.headers, 'X-Qv-Bridge': '1' };
  const answer = await request({ ...call, headers }).catch(() => null);
  if (!answer) return UNREACHABLE;
  const { status, text } = answer;
  if (status >= 200 && status <= 299) return { ok: true, text };
  // Without a text for it, as when posting or listing, a 404 falls through to the general message.
  if (status === 404 && notFoundText) return { ok: false, reason: notFoundText };
  // Status 500 with " down\n" gives "500 down". An empty body leaves just the status, as the outer
  // trim takes off the space. The cut at 200 characters keeps a long error page out of the
  // message.
  const said = `${status} ${text.trim().slice(0, 200)}`.trim();
  return { ok: false, reason: `The laptop answered HTTP ${said}.` };
}
