interface SessionUse {
  ended_at?: string | null;
  club_plan?: unknown;
  timeline_run?: unknown;
}

/** Whether anybody has planned the session, run it or ended it. */
export function isUsed({ ended_at, club_plan, timeline_run }: SessionUse): boolean {
  return Boolean(ended_at || club_plan || timeline_run);
}

/** On a day that fell out nobody was taught, though its session stays in the list. */
export function countsAsHeld(session: SessionUse & { attendance_records: unknown[] }): boolean {
  return isUsed(session) || session.attendance_records.length > 0;
}
