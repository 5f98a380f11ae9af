import { isFields, parseJson } from '../../../base/fields.ts';

/** Marks hold for one club and one week. */
export interface ClubWeek {
  cohort_id: string;
  week: number;
  /** Of that week: its number changes when the club's start date is put right. Earlier versions kept none. */
  monday?: string;
}

/** The lesson that each class's message was copied for; empty where an earlier version kept none. */
export type SentMarks = ReadonlyMap<string, string>;

/** Anything else that is stored reads as no marks. */
export function readSentMarks(
  text: string | null,
  { cohort_id, week, monday }: ClubWeek,
): SentMarks {
  const stored = parseJson(text ?? '');
  if (!isFields(stored) || stored.cohort_id !== cohort_id) return new Map();
  const isOfWeek = stored.monday ? stored.monday === monday : stored.week === week;
  if (!isOfWeek || !Array.isArray(stored.teams)) return new Map();
  const lessons = isFields(stored.lessons) ? stored.lessons : {};
  return new Map(
    stored.teams
      .filter(team => typeof team === 'string' && team !== '')
      .map(team => [team, typeof lessons[team] === 'string' ? lessons[team] : '']),
  );
}

export function sentMarksText(clubWeek: ClubWeek, sent: SentMarks): string {
  const teams = [...sent.keys()].sort();
  return JSON.stringify({ ...clubWeek, teams, lessons: Object.fromEntries(sent) });
}

/** A class that takes another lesson after all needs another link. */
export function isSent(sent: SentMarks, teamId: string, lesson: string | undefined): boolean {
  const copied = sent.get(teamId);
  return copied === '' || (copied !== undefined && copied === lesson);
}
