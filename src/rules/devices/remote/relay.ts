import { utf8Bytes } from '../../../base/bytes.ts';
import { isFields, parseJson } from '../../../base/fields.ts';

export const MAX_FRAME_BYTES = 4096;

export type LinkRole = 'screen' | 'phone';

/** What the helper tells a phone while its room has no big screen. */
export const NO_SCREEN_CONTROL = JSON.stringify({ x: 'no-screen' });

/** A null limit takes everything. */
export function fitsFrame(text: string, limit: number | null = MAX_FRAME_BYTES): boolean {
  return limit === null || utf8Bytes(text).length <= limit;
}

/** Null for an ordinary frame, which comes from the other end and not from the helper. */
export function parseHelperControl(text: string): 'no-screen' | 'other' | null {
  const message = parseJson(text);
  if (!isFields(message) || typeof message.x !== 'string' || 'v' in message) return null;
  return message.x === 'no-screen' ? 'no-screen' : 'other';
}

export function helperSocketUrl(
  base: string,
  room: string,
  role: LinkRole,
  key: string,
): string | null {
  const [, secure, host] = /^http(s?):\/\/([^/?#]+)/i.exec(base) ?? [];
  if (!host) return null;
  const query = `room=${encodeURIComponent(room)}&role=${role}&key=${encodeURIComponent(key)}`;
  return `${secure ? 'wss' : 'ws'}://${host}/ws?${query}`;
}
