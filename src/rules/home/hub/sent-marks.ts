import { isFields, parseJson } from '../../../base/fields.ts';

/** Marks hold for one club and one week. */
export interface ClubWeek {
  cohort_id: string;
  week: number;
}

/** The classes whose message was copied; anything else that is stored reads as none. */
export function readSentMarks(text: string | null, { cohort_id, week }: ClubWeek): string[] {
  const stored = parseJson(text ?? '');
  if (!isFields(stored) || stored.cohort_id !== cohort_id || stored.week !== week) return [];
  if (!Array.isArray(stored.teams)) return [];
  return stored.teams.filter(team => typeof team === 'string' && team !== '');
}

export function markSent(sent: readonly string[], teamId: string): string[] {
  return [...new Set([...sent, teamId])].sort();
}
