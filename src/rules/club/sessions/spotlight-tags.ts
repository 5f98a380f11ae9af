import type { ClassSession } from '../../model/class-session.ts';

/** The tags that a week's review chose for the next week, latest choice first; null without any. */
export function nextWeekFocus(sessions: readonly ClassSession[], week: number): string[] | null {
  let latest: { tags: string[]; at: string } | null = null;
  for (const { week_number, huddle_summary } of sessions) {
    const tags = huddle_summary?.next_week_focus;
    const at = huddle_summary?.next_week_focus_at;
    if (week_number !== week || !tags || !at) continue;
    if (!latest || at > latest.at) latest = { tags, at };
  }
  return latest && [...latest.tags];
}

/** Starts a new session with the focus of the week before, unless it has tags of its own. */
export function carrySpotlightTags(
  session: ClassSession,
  sessions: readonly ClassSession[],
): ClassSession {
  if (session.spotlight_contrast_tags.length > 0) return session;
  const tags = nextWeekFocus(sessions, session.week_number - 1);
  return tags?.length ? { ...session, spotlight_contrast_tags: tags } : session;
}
