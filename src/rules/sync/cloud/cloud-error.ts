/*
 * Gives the failures of cloud sync a code and turns them into a text for the user. Codes with a
 * fixed text are the keys of `TEXTS`; `SERVER` stands apart because its text includes the details
 * of the error.
 */
import { messageOf } from '../../../base/message-of.ts';

const TEXTS = {
  AUTH: 'The server did not accept the device token. Check it with the person who runs the server.',
  NETWORK:
    'Could not reach the server. The internet may be slow or off. What was sent is kept: try again later and it continues from there.',
  TOO_LARGE: 'The backup is bigger than the server allows. Ask the person who runs the server.',
  UNSUPPORTED:
    'The server does not speak the same language as this app. Check the address, or update the app.',
  CHECKSUM: 'The data was damaged on the way. Try again.',
  GONE: 'A backup was removed from the server while it was downloading. Try again.',
};

export type CloudErrorCode = keyof typeof TEXTS | 'SERVER';

export class CloudError extends Error {
  override readonly name = 'CloudError';
  readonly code: CloudErrorCode;
  readonly detail: string | undefined;

  constructor(code: CloudErrorCode, detail?: string) {
    // With a detail the message reads like `SERVER: 400`, which `cloudSyncErrorText` shows in
    // brackets.
    super(detail === undefined ? code : `${code}: ${detail}`);
    this.code = code;
    this.detail = detail;
  }
}

export function cloudSyncErrorText(error: unknown): string {
  // Errors of another kind keep their own message.
  if (!(error instanceof CloudError)) return messageOf(error);
  // With `SERVER` ruled out, each code left has an entry in `TEXTS`.
  if (error.code !== 'SERVER') return TEXTS[error.code];
  return `The server reported a problem (${error.message}). Try again later.`;
}
