/*
 * Collects a request body into one string, and rejects with a `Refusal` when it grows too long or
 * breaks off.
 */
import type { IncomingMessage } from 'node:http';
import { Refusal } from './reply.ts';

/** Keeps no more than `maxBytes` of whatever comes. */
export function readBody(request: IncomingMessage, maxBytes: number): Promise<string> {
  return new Promise((resolve, reject) => {
    const parts: Buffer[] = [];
    let size = 0;
    request.on('data', (part: Buffer) => {
      size += part.length;
      if (size <= maxBytes) parts.push(part);
      else reject(new Refusal(413, 'That is too big for the helper. Use a file instead.'));
    });
    // Latin-1 gives one character per byte. After a refusal this `resolve` changes nothing,
    // because the promise is settled already.
    request.on('end', () => resolve(Buffer.concat(parts).toString('latin1')));
    request.on('error', () => reject(new Refusal(400, 'The connection broke off.')));
  });
}
