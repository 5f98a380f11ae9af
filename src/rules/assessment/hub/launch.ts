import type { Wave, WaveFormId } from '../../model/club-constants.ts';

/** A route to open. The values of its query keep their order; those that are undefined are left out. */
export interface Launch {
  path: string;
  query?: Readonly<Record<string, string | undefined>>;
}

/**
 * A run's `board` names the session of the "To assess" board that it was opened from and, after a blank,
 * the block whose list the board showed; or it is this, for the board that picks its session by itself.
 */
export const NEXT_BOARD = 'next';

/** Starts a child's big assessment, or goes on with the one that is open. */
export function bigLaunch(
  studentId: string,
  { wave, form_id }: { wave: Wave; form_id: WaveFormId | null },
  sessionId: string | undefined,
): Launch {
  return {
    path: '/assess/wave',
    query: { student: studentId, wave, form: form_id ?? undefined, class_session: sessionId },
  };
}
