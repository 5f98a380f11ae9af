import { dateOfDay, dayNumberOf } from '../../base/dates.ts';

// What the codes of home practice share: the class link, the children's codes and the report codes.

/** Digits and capitals without I, L, O and U, which people mistake for others. */
export const CODE_ALPHABET = '0123456789ABCDEFGHJKMNPQRSTVWXYZ';

/** Codes count their days from here. */
export const HOME_CODE_EPOCH = '2026-01-01';

/** The largest week that a class link has room for. */
export const MAX_CLASS_LINK_WEEK = 1023;

const FIRST_NAME_MAX = 24;

/** A typed code as codes are written: people type blanks, small letters, and O for 0. */
export function normaliseHomeCode(text: string): string {
  return text
    .toUpperCase()
    .replace(/[\s-]+/g, '')
    .replaceAll('O', '0')
    .replace(/[IL]/g, '1');
}

/** The check value of a code: it shows any one wrong character and most swapped neighbours. */
export function luhnMod32(values: readonly number[]): number {
  const last = values.length - 1;
  const sum = values.reduce((total, value, i) => {
    const product = (last - i) % 2 === 0 ? value * 2 : value;
    return total + Math.floor(product / 32) + (product % 32);
  }, 0);
  return (32 - (sum % 32)) % 32;
}

/** Days since the epoch; negative before it. */
export function dayNumber(date: string): number {
  return dayNumberOf(date) - dayNumberOf(HOME_CODE_EPOCH);
}

export function dateOfDayNumber(day: number): string {
  return dateOfDay(day + dayNumberOf(HOME_CODE_EPOCH));
}

/** The first word of a name, short enough for a link. */
export function cleanFirstName(text: string): string {
  const [first = ''] = text.trim().split(/\s/);
  return [...first].slice(0, FIRST_NAME_MAX).join('');
}

/** What families open for their class's practice; `address` is where the application runs. */
export function classLinkUrl(address: string, code: string): string {
  const [page] = address.split('#');
  return `${page}#/home?k=${code}`;
}
