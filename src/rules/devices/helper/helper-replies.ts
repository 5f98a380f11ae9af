/*
 * Checks replies of unknown shape and copies the expected fields into a new object, so extra
 * fields never travel on. One field of the wrong type refuses the whole reply with null.
 */
import { isFields, isListOf, isText } from '../../../base/fields.ts';

export const HELPER_APP = 'qv-helper';
export const HELPER_PROTOCOL = 4;

export interface HelperHello {
  readonly version: string;
  readonly protocol: number;
  /** The laptop's addresses on the local network, the likeliest first. */
  readonly lan: readonly string[];
}

/** Where one big screen and one phone meet; each has a key of its own. */
export interface HelperRoom {
  readonly room: string;
  readonly screen_key: string;
  readonly phone_key: string;
  readonly port: number;
}

export function parseHelperHello(reply: unknown): HelperHello | null {
  if (!isFields(reply) || reply.app !== HELPER_APP) return null;
  const { version, protocol, lan } = reply;
  // A protocol other than `HELPER_PROTOCOL` still passes here, so that `helperFindState` can
  // answer VERSION instead of treating the helper as absent.
  const isSound =
    typeof version === 'string' &&
    typeof protocol === 'number' &&
    isListOf(lan, address => typeof address === 'string');
  return isSound ? { version, protocol, lan } : null;
}

export function parseHelperRoom(reply: unknown): HelperRoom | null {
  if (!isFields(reply)) return null;
  const { room, screen_key, phone_key, port } = reply;
  const isSound =
    isText(room) && isText(screen_key) && isText(phone_key) && typeof port === 'number';
  return isSound ? { room, screen_key, phone_key, port } : null;
}

export function pickLanAddress(lan: readonly string[], chosen: string | null): string | null {
  // The chosen address counts only while the list still holds it. Otherwise the first one is
  // taken, and an empty list gives null.
  return lan.find(address => address === chosen) ?? lan[0] ?? null;
}
