/*
 * Writes and reads the JSON frames between a phone and a big screen. The version number of a frame
 * also tells which screen it is for, so frameVersionOf and screenOfFrameVersion must stay each
 * other's inverse. Reading goes through parseFrameEnvelope, which checks size, shape and version;
 * decodeRemoteFrame then chooses by the type letter and leaves the content to the club decoders.
 */
import { type Fields, isFields, parseJson } from '../../../base/fields.ts';
import {
  type ClubCommand,
  decodeClubCommand,
  encodeClubCommand,
} from '../../screen/club/club-command.ts';
import { type ClubStatus, decodeClubStatus } from '../../screen/club/club-status.ts';
import { CLUB_FRAME_VERSION, clubStatusFrame } from './club-status-frame.ts';
import { isToken } from './tokens.ts';

export const LESSON_FRAME_VERSION = 1;
const MAX_FRAME_CHARS = 16_384;

/** The two big screens that a phone can steer. */
export type RemoteScreen = 'club' | 'lesson';

/** All that the club remote needs; the lesson's messages are in `lesson-frame.ts`. */
export type ClubMessage =
  | { readonly kind: 'hello'; readonly phone: string; readonly screen: RemoteScreen }
  | { readonly kind: 'club-cmd'; readonly cmd: ClubCommand }
  | { readonly kind: 'club-status'; readonly status: ClubStatus };

export function frameVersionOf(screen: RemoteScreen): number {
  return screen === 'club' ? CLUB_FRAME_VERSION : LESSON_FRAME_VERSION;
}

export function screenOfFrameVersion(version: unknown): RemoteScreen | null {
  // Compared strictly, so a version sent as the text "1" is refused.
  if (version === CLUB_FRAME_VERSION) return 'club';
  return version === LESSON_FRAME_VERSION ? 'lesson' : null;
}

export function encodeRemoteFrame(message: ClubMessage): string {
  switch (message.kind) {
    case 'hello':
      return JSON.stringify({ v: frameVersionOf(message.screen), t: 'h', p: message.phone });
    case 'club-cmd':
      return JSON.stringify({ v: CLUB_FRAME_VERSION, t: 'k', c: encodeClubCommand(message.cmd) });
    case 'club-status':
      return clubStatusFrame(message.status);
  }
}

/** A frame is taken whole or not at all. */
export function decodeRemoteFrame(text: unknown): ClubMessage | null {
  const envelope = parseFrameEnvelope(text);
  if (!envelope) return null;
  const { frame, screen } = envelope;
  if (frame.t === 'h') return isToken(frame.p) ? { kind: 'hello', phone: frame.p, screen } : null;
  // A hello is read for both screens; other lesson frames give null here.
  if (screen !== 'club') return null;
  if (frame.t === 'k') {
    const cmd = decodeClubCommand(frame.c);
    return cmd && { kind: 'club-cmd', cmd };
  }
  // An unknown type letter ends here too and gives null, as does a status that cannot be decoded.
  const status = frame.t === 'u' ? decodeClubStatus(frame.s) : null;
  return status && { kind: 'club-status', status };
}

export function parseFrameEnvelope(text: unknown): { frame: Fields; screen: RemoteScreen } | null {
  // The length is checked before parsing, so an oversized text costs no parse. It counts UTF-16
  // units, not bytes.
  if (typeof text !== 'string' || text.length > MAX_FRAME_CHARS) return null;
  const frame = parseJson(text);
  if (!isFields(frame)) return null;
  const screen = screenOfFrameVersion(frame.v);
  return screen && { frame, screen };
}
