/*
 * Builds the links that a phone opens and reads them back from scanned or pasted text. Room links
 * are matched by one pattern, and their room and key must pass `roomTarget`, which also checks the
 * room stored from last time. Sync links carry just the helper's address. Both kinds accept an
 * address only through `privateHelperAddress`.
 */
import { isFields, parseJson } from '../../../base/fields.ts';
import { isLoopbackHost, privateHelperAddress } from './helper-address.ts';

export const ROOM_LENGTH = 8;
export const ROOM_KEY_LENGTH = 16;

/** What lets a phone into a room. */
export interface RoomTarget {
  readonly room: string;
  readonly key: string;
}

export interface FoundRoom {
  readonly url: string;
  /** The helper's `host:port`. */
  readonly address: string;
}

const APP_ADDRESS = /^(https?):\/\/(\[[^\]]+\]|[^/:?#]+)(:\d+)?([^?#]*)/i;
const ROOM_LINK = /^([Hh][Tt]{2}[Pp]:\/\/[^/?#]+)\/r\/([^/?#]+)\/?(?:\?[^#]*)?#(.*)$/;
/**
 * The name must follow the question mark or an ampersand, so otherhelper= does not match. The
 * first helper wins.
 */
const SYNC_LINK = /#\/teacher\/sync\?(?:[^#]*?&)??helper=([^&#]*)/;

/** Only a hosted copy: on a phone `localhost` is the phone, and plain http has no encryption. */
export function canPhoneOpenApp(appAddress: string): boolean {
  const [, scheme, host = ''] = APP_ADDRESS.exec(appAddress) ?? [];
  return scheme?.toLowerCase() === 'https' && !isLoopbackHost(host);
}

/** Opens Sync on a phone with the laptop's address filled in. */
export function syncLinkFor(appAddress: string, helperAddress: string): string | null {
  const [, scheme, host, port = '', path] = APP_ADDRESS.exec(appAddress) ?? [];
  if (!scheme) return null;
  const helper = encodeURIComponent(helperAddress);
  return `${scheme}://${host}${port}${path || '/'}#/teacher/sync?helper=${helper}`;
}

export function addressFromSyncLink(text: string): string | null {
  const [, helper = ''] = SYNC_LINK.exec(text.trim()) ?? [];
  // `decodeURIComponent` throws on a broken escape such as %E0%A4%A.
  try {
    return privateHelperAddress(decodeURIComponent(helper));
  } catch {
    return null;
  }
}

/** Opens the remote on a phone. The key stands in the fragment, which no request carries. */
export function roomLink(
  lanAddress: string,
  port: number,
  room: string,
  phoneKey: string,
  appAddress: string | null,
): string {
  const page = `http://${lanAddress}:${port}/r/${encodeURIComponent(room)}`;
  const query =
    appAddress && canPhoneOpenApp(appAddress) ? `?app=${encodeURIComponent(appAddress)}` : '';
  return `${page}${query}#${encodeURIComponent(phoneKey)}`;
}

export function parseRoomLink(text: string): FoundRoom | null {
  const url = text.trim();
  const [, origin, room, key] = ROOM_LINK.exec(url) ?? [];
  const address = privateHelperAddress(origin);
  return address && roomTarget(room, key) ? { url, address } : null;
}

/**
 * Meant for a link that `parseRoomLink` has accepted. Nothing is checked again, and a url that
 * does not match gives two empty strings.
 */
export function roomOfLink({ url }: FoundRoom): RoomTarget {
  const [, , room = '', key = ''] = ROOM_LINK.exec(url) ?? [];
  return { room, key };
}

export function roomTarget(room: unknown, key: unknown): RoomTarget | null {
  // Codes hold nothing that `encodeURIComponent` would change, which is why `parseRoomLink` can
  // check room and key without decoding them.
  return isCode(room, ROOM_LENGTH) && isCode(key, ROOM_KEY_LENGTH) ? { room, key } : null;
}

export function lastRoomText({ room, key }: RoomTarget): string {
  return JSON.stringify({ room, key });
}

export function readLastRoom(text: string | null): RoomTarget | null {
  const stored = parseJson(text ?? '');
  return isFields(stored) ? roomTarget(stored.room, stored.key) : null;
}

function isCode(value: unknown, length: number): value is string {
  return typeof value === 'string' && value.length === length && /^[A-Za-z0-9]+$/.test(value);
}
