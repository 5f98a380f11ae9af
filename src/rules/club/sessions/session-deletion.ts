/*
 * Works out which children's records hang on a session, words the warning shown before it is
 * deleted, and merges the notes that devices keep of deletions. One table gives each kind of
 * record its label, its place in the text and whether it goes with the session, and the functions
 * for the warning all read it. Callers first collect the kinds, then turn them into a sentence or
 * into the two consequences. The notes of deletions are independent of that: they are merged by
 * session id and then compared with the sessions that data sets still hold.
 */
import { capitalised } from '../../../base/capitalised.ts';
import { compareCodeUnits } from '../../../base/compare.ts';
import { listText } from '../../../base/figure-text.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { ClassSession } from '../../model/class-session.ts';

/** What children's records a session can have; some live in it, the others only point to it. */
const LINKED_RECORDS = [
  { kind: 'CHECK_INS', label: 'check-ins', goes: true },
  { kind: 'ASSESSMENTS', label: 'assessments', goes: false },
  { kind: 'QUIZ', label: 'quiz or call-on scores', goes: false },
  { kind: 'SKILL_CHECKS', label: 'skill checks', goes: false },
  { kind: 'CLASS_NOTES', label: 'class notes', goes: false },
  { kind: 'HUDDLE', label: 'moving-up decisions', goes: true },
  { kind: 'BUDDIES', label: 'reading buddies', goes: true },
] as const;
/**
 * Derived from the table, so a new row there doesn't compile until `linkedRecordKinds` has a test
 * for it.
 */
export type LinkedRecordKind = (typeof LINKED_RECORDS)[number]['kind'];

/**
 * Each list may be absent, which counts as no records. Assessments and quiz attempts point to
 * their session by `class_session_id`, the other two by `session_id`.
 */
export interface LinkedRecords {
  assessments?: readonly Pick<Assessment, 'class_session_id'>[];
  quiz_attempts?: readonly { class_session_id?: string | null }[];
  diagnostics?: readonly { session_id?: string | null }[];
  live_observations?: readonly { session_id?: string | null }[];
}

export function linkedRecordKinds(
  session: ClassSession,
  ...recordSets: readonly LinkedRecords[]
): LinkedRecordKind[] {
  const id = session.class_session_id;
  // One match in one set is enough. An absent list gives undefined, which `some` takes as no
  // match.
  const anySet = (test: (records: LinkedRecords) => boolean | undefined) => recordSets.some(test);
  const has: Record<LinkedRecordKind, boolean> = {
    CHECK_INS: session.attendance_records.length > 0,
    ASSESSMENTS: anySet(set => set.assessments?.some(record => record.class_session_id === id)),
    QUIZ: anySet(set => set.quiz_attempts?.some(record => record.class_session_id === id)),
    SKILL_CHECKS: anySet(set => set.diagnostics?.some(record => record.session_id === id)),
    CLASS_NOTES: anySet(set => set.live_observations?.some(record => record.session_id === id)),
    HUDDLE: Boolean(session.huddle_summary?.promotion_decisions?.length),
    BUDDIES: hasBuddies(session),
  };
  // Filtering the table, not the findings, gives each kind once and in the table's order.
  return LINKED_RECORDS.map(({ kind }) => kind).filter(kind => has[kind]);
}

/**
 * A trial or a review counts by being there. A plan counts only with at least one entry in
 * `groups` or `with_a3`, as an empty one holds nothing to lose.
 */
function hasBuddies({ buddy_trial, buddy_review, buddy_plan }: ClassSession): boolean {
  if (buddy_trial || buddy_review) return true;
  return Boolean(buddy_plan && buddy_plan.groups.length + buddy_plan.with_a3.length > 0);
}

/** Empty when nothing is linked. */
export function linkedRecordsSentence(kinds: readonly LinkedRecordKind[]): string {
  const list = listOf(kinds);
  // An empty list is returned as it is, so no "It has ." can appear.
  return list && `It has ${list}.`;
}

/** What deleting the session takes with it and what it leaves; null for a side without records. */
export function deleteConsequences(kinds: readonly LinkedRecordKind[]): {
  goes: string | null;
  stays: string | null;
} {
  // The table's `goes` flag alone splits the kinds, so each lands on exactly one side. Check-ins
  // and class notes, for example, give one sentence for each side.
  const going = new Set(LINKED_RECORDS.filter(({ goes }) => goes).map(({ kind }) => kind));
  const goes = capitalised(listOf(kinds.filter(kind => going.has(kind))));
  const stays = capitalised(listOf(kinds.filter(kind => !going.has(kind))));
  return {
    goes: goes ? `${goes} are deleted with it.` : null,
    stays: stays ? `${stays} stay on each child’s record.` : null,
  };
}

/**
 * Goes through the table, so the order and any duplicates in `kinds` have no effect on the text.
 */
function listOf(kinds: readonly LinkedRecordKind[]): string {
  const linked = LINKED_RECORDS.filter(({ kind }) => kinds.includes(kind));
  return listText(linked.map(({ label }) => label));
}

export interface SessionTombstone {
  class_session_id: string;
  deleted_at: string;
  /** The device that deleted it knew of nobody who came. Older versions lack it. */
  was_unmarked?: true;
}

/** One entry for each session, the earliest deletion; devices end with the same list. */
export function mergeSessionTombstones<Tombstone extends SessionTombstone>(
  first: readonly Tombstone[],
  second: readonly Tombstone[],
): Tombstone[] {
  const merged = new Map<string, Tombstone>();
  for (const entry of [...first, ...second]) {
    const held = merged.get(entry.class_session_id);
    // Compares moments, not text, since devices may write the same time with another offset or
    // precision. At equal times the entry met first stays, so `first` wins over `second`.
    if (!held || Date.parse(entry.deleted_at) < Date.parse(held.deleted_at)) {
      merged.set(entry.class_session_id, entry);
    }
  }
  // A map keeps the order of insertion, which differs between devices. Sorting by id removes that
  // difference.
  return [...merged.values()].sort((a, b) =>
    compareCodeUnits(a.class_session_id, b.class_session_id),
  );
}

/** The deleted sessions that some of the data sets still hold. */
export function tombstonedSessionIds(
  tombstones: readonly SessionTombstone[],
  bundles: readonly { class_sessions: readonly Pick<ClassSession, 'class_session_id'>[] }[],
): Set<string> {
  const held = new Set(
    bundles.flatMap(({ class_sessions }) =>
      class_sessions.map(session => session.class_session_id),
    ),
  );
  // Keeps only deletions that still have something to remove. An id that no data set holds is left
  // out.
  return new Set(tombstones.map(entry => entry.class_session_id).filter(id => held.has(id)));
}
