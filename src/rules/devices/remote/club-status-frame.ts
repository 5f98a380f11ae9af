import {
  type ClubStatus,
  encodeClubStatus,
  MAX_HIDDEN_LINES,
} from '../../screen/club/club-status.ts';
import { fitsFrame } from './relay.ts';

export const CLUB_FRAME_VERSION = 4;

export function clubStatusFrame(status: ClubStatus): string {
  return JSON.stringify({ v: CLUB_FRAME_VERSION, t: 'u', s: encodeClubStatus(status) });
}

/** The frame with as many of the adults' notes as fit; null when it is too big even without them. */
export function fitClubStatus(status: ClubStatus, limit: number | null): string | null {
  const { prompt } = status;
  for (let kept = prompt.lines.length; kept >= 0; kept -= 1) {
    // A phone drops the whole status over a larger count.
    const hidden = Math.min(prompt.hidden + prompt.lines.length - kept, MAX_HIDDEN_LINES);
    const lines = prompt.lines.slice(0, kept);
    const frame = clubStatusFrame({ ...status, prompt: { ...prompt, lines, hidden } });
    if (fitsFrame(frame, limit)) return frame;
  }
  return null;
}
