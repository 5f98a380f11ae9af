/*
 * Puts the state of waiting packs into words for the screen: fixed notices, list rows, counts and
 * sizes. The functions only format what they are given and leave the choice of notice to their
 * callers.
 */
import { timeOfDay } from '../../../base/dates.ts';
import { formatBytes } from '../../../base/format-bytes.ts';
import type { PhonePack } from './phone-packs.ts';

export const NO_HELPER_TEXT =
  'No connection helper found on this laptop. Start it from the USB stick, then try again.';
export const NO_ONLINE_COPY_TEXT = 'A phone first needs the app from the club’s online copy.';
export const NO_LIST_TEXT =
  'No list is waiting on the laptop. Keep the app open and unlocked there, then tap Sync again.';
export const NOTHING_WAITING_TEXT =
  'Nothing is waiting on the laptop. Keep the app open and unlocked on the laptop for a moment, then try again.';

export interface PackRow {
  readonly id: string;
  readonly received: string;
  readonly size: string;
}

export function packListRows(packs: readonly PhonePack[]): PackRow[] {
  return packs.map(({ id, at, bytes }) => ({
    id,
    received: timeOfDay(at),
    size: formatBytes(bytes),
  }));
}

export function packCountText(count: number): string {
  return count === 1 ? '1 pack from a phone.' : `${count} packs from phones.`;
}

/** For the dashboard's to-do list. */
export function phonesWaitingAlert(count: number): { title: string; detail: string } | null {
  // Null means that there is nothing to show.
  if (count <= 0) return null;
  // Verb and pronoun change together: 1 gives '1 pack has' and 'it', 2 gives '2 packs have' and
  // 'them'.
  const [packs, them] = count === 1 ? ['1 pack has', 'it'] : [`${count} packs have`, 'them'];
  return {
    title: 'Packs from phones waiting',
    detail: `${packs} not been merged yet. Merge ${them} or discard ${them}.`,
  };
}

export function tooBigText(size: number, maxChars: number): string {
  return `The package is ${packSizeText(size)} but the helper takes at most ${packSizeText(maxChars)}. Use Save as a file instead, then open Import on the laptop.`;
}

export function packSizeText(chars: number): string {
  // Whole units of 1024 characters, so 2,097,152 gives 2048 KB and 1500 gives 1 KB, while
  // `packListRows` shows 1500 bytes as 1.5 KB.
  return `${Math.round(chars / 1024)} KB`;
}
