/**
 * Why a backup runs: the first unlock of the day, the end of a session, changes that the last one lacks, or
 * a press of the button.
 */
export type BackupTrigger = 'DAILY' | 'SESSION_END' | 'CATCH_UP' | 'MANUAL';

const PAUSE_MS = 5 * 60_000;

/** Each try seals the whole club, which a slow laptop feels. A clock set back must not end the tries. */
export function isTimeToRetry(error: { readonly at: string }, now: Date): boolean {
  return Math.abs(now.getTime() - Date.parse(error.at)) >= PAUSE_MS;
}
