import { compareCodeUnits } from '../../../base/compare.ts';
import { isOneOf } from '../../../base/fields.ts';

export const RECORD_KINDS = [
  'NOTE',
  'ATTENDANCE',
  'PLACEMENT',
  'SKILL_CHECK',
  'SCORE',
  'PLAN',
  'HOME',
  'WAVE',
] as const;
export type RecordKind = (typeof RECORD_KINDS)[number];

export const RECORD_KIND_LABELS: Readonly<Record<RecordKind, string>> = {
  NOTE: 'Class notes',
  ATTENDANCE: 'Attendance',
  PLACEMENT: 'Placements',
  SKILL_CHECK: 'Skill checks',
  SCORE: 'Class scores',
  PLAN: 'Plans',
  HOME: 'Home practice',
  WAVE: 'Big assessments',
};

export const NOTHING_RECORDED = 'Nothing recorded for this child yet.';

/** One line of a child's timeline; never stored. */
export interface RecordEntry {
  /** A prefix for the kind and the id of the record: unique within one timeline. */
  key: string;
  kind: RecordKind;
  /** A timestamp, or the day alone where the time is not known. */
  at: string;
  date: string;
  title: string;
  lines: string[];
  /** What to practise; shown on request. */
  more: string[];
  tone: 'alert' | 'good' | 'plain';
  link: { path: string; query: Record<string, string> } | null;
}

type Falsy = false | null | undefined;

type EntryFields = Pick<RecordEntry, 'key' | 'kind' | 'at' | 'title'> &
  Partial<Pick<RecordEntry, 'date' | 'tone' | 'link'>> & {
    lines?: readonly (string | Falsy)[];
    more?: readonly (string | Falsy)[];
  };

/** Lines that say nothing are left out; the date is that of `at` unless one is given. */
export function recordEntry({ lines = [], more = [], ...fields }: EntryFields): RecordEntry {
  const said = (texts: readonly (string | Falsy)[]) => texts.flatMap(text => text || []);
  const date = fields.at.slice(0, 10);
  return { date, tone: 'plain', link: null, ...fields, lines: said(lines), more: said(more) };
}

/** What is typed in or changed days later keeps its place in the list. */
export function timeOnDay(time: string, day: string): string {
  return time.startsWith(day) ? time : day;
}

/** Newest first; within a day, what has a time stands above what has none. */
export function compareEntries(a: RecordEntry, b: RecordEntry): number {
  return compareCodeUnits(b.at, a.at) || compareCodeUnits(a.key, b.key);
}

export function countByKind(entries: readonly RecordEntry[]): Record<RecordKind, number> {
  const counts = RECORD_KINDS.map(kind => [kind, entriesOfKind(entries, kind).length]);
  return Object.fromEntries(counts);
}

export function entriesOfKind(
  entries: readonly RecordEntry[],
  kind: RecordKind | null,
): readonly RecordEntry[] {
  return kind ? entries.filter(entry => entry.kind === kind) : entries;
}

export function recordKindOf(text: string | null): RecordKind | null {
  return isOneOf(RECORD_KINDS, text) ? text : null;
}
