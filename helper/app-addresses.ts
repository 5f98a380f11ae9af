import { readFileSync } from 'node:fs';
import { join } from 'node:path';

export const APP_ADDRESSES_FILE = 'app-addresses.txt';

/** The origins of the hosted application. Read each time, so that a mended file needs no restart. */
export function readAppAddresses(folder: string): string[] {
  try {
    return originsIn(readFileSync(join(folder, APP_ADDRESSES_FILE), 'utf8'));
  } catch {
    return [];
  }
}

export function originsIn(text: string): string[] {
  return text
    .split('\n')
    .map(line => line.trim())
    .filter(line => /^https?:\/\//i.test(line) && URL.canParse(line))
    .map(line => new URL(line).origin);
}
