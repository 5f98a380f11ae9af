import type { Wave, WaveForm as WaveFormId } from '../../model/club-constants.ts';

/** A route to open. The values of its query keep their order; those that are undefined are left out. */
export interface Launch {
  path: string;
  query?: Readonly<Record<string, string | undefined>>;
}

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
