import { withField } from '../../../base/fields.ts';
import {
  latestPromotionDecisions,
  promotionDecisionsOf,
  reviewOfDecisions,
} from '../../club/move-up/promotions.ts';
import { withAdultNames } from '../../club/sessions/session-adults.ts';
import {
  END_PART,
  fieldsOfDay,
  PLAN_PART,
  QUEUE_PART,
} from '../../club/sessions/session-changes.ts';
import { mergeBlocksDone } from '../../course/run/finished-blocks.ts';
import { hasRunOnItsDay } from '../../model/begun.ts';
import type { AttendanceRecord, ClassSession } from '../../model/class-session.ts';
import { withLaterParts } from '../../model/mark-parts.ts';
import { mergeTable } from './merge-table.ts';
import { compareStamps, compareTexts, compareTimes, pickNewer } from './pick-newer.ts';

type Fields = readonly (keyof ClassSession)[];
type Order = (a: ClassSession, b: ClassSession) => number;

const byTime =
  (timeOf: (session: ClassSession) => string | undefined): Order =>
  (a, b) =>
    compareTimes(timeOf(a), timeOf(b));

/**
 * Each part of a session comes from the version in which that part was changed last, and what goes by children or
 * blocks from both.
 */
export function mergeSession(local: ClassSession, incoming: ClassSession): ClassSession {
  const both =
    compareStamps(incoming, local) > 0
      ? ([incoming, local] as const)
      : ([local, incoming] as const);
  const [{ updated_at, updated_by_device }] = both;
  const partOf = (fields: Fields, order: Order) => laterPart(both, fields, order);
  const { merged: attendance_records } = mergeTable(
    local.attendance_records,
    incoming.attendance_records,
    mark => mark.student_id,
    mergeMark,
  );
  const merged = {
    ...partOf(
      fieldsOfDay(local, incoming),
      byTime(held => held.day_at),
    ),
    ...partOf(
      QUEUE_PART,
      byTime(held => held.queue_at),
    ),
    ...partOf(PLAN_PART, comparePlans),
    ...partOf(
      END_PART,
      byTime(held => held.ended_at),
    ),
    ...partOf(
      ['buddy_plan'],
      byTime(held => held.buddy_plan?.saved_at),
    ),
    ...partOf(
      ['buddy_trial'],
      byTime(held => held.buddy_trial?.at),
    ),
    ...partOf(
      ['buddy_review'],
      byTime(held => held.buddy_review?.at),
    ),
    ...partOf(['huddle_summary'], byTime(lastDecidedAt)),
    attendance_records,
    updated_at,
    updated_by_device,
  } as ClassSession;
  const blocks_done = mergeBlocksDone(local.blocks_done, incoming.blocks_done);
  const decided = both.reduce(withNewerMoves, withField(merged, 'blocks_done', blocks_done));
  // The plan may come from one version, and the seats from the other.
  const adult_names = both.flatMap(held => held.adult_names ?? []);
  return adult_names.length > 0 ? withAdultNames({ ...decided, adult_names }, []) : decided;
}

/** An answer stays also beside an absence, where it doesn't show: a third device may say that the child came. */
function mergeMark(local: AttendanceRecord, incoming: AttendanceRecord): AttendanceRecord {
  const newer = pickNewer(local, incoming);
  return withLaterParts(newer, newer === local ? incoming : local);
}

/** Equal times are decided alike on every device. A version without the part has nothing to say about it. */
function laterPart(
  versions: readonly [ClassSession, ClassSession],
  fields: Fields,
  order: Order,
): Partial<ClassSession> {
  const [first, second] = versions.map((held): Partial<ClassSession> => {
    const own = fields.filter(field => held[field] !== undefined);
    return Object.fromEntries(own.map(field => [field, held[field]]));
  }) as [Partial<ClassSession>, Partial<ClassSession>];
  const isEmpty = [first, second].map(part => Object.keys(part).length === 0);
  if (isEmpty[0] || isEmpty[1]) return isEmpty[0] ? second : first;
  return (order(...versions) || compareTexts(first, second)) < 0 ? second : first;
}

/** Plan and run go together. What the laptop shows to the class counts before anything that was planned elsewhere. */
function comparePlans(a: ClassSession, b: ClassSession): number {
  const isLedByLaptop = (held: ClassSession) =>
    Number(held.timeline_run?.from_laptop === true && hasRunOnItsDay(held));
  return (
    isLedByLaptop(a) - isLedByLaptop(b) ||
    compareTimes(a.planned_at, b.planned_at) ||
    compareTimes(a.plan_at, b.plan_at)
  );
}

function lastDecidedAt(session: ClassSession): string | undefined {
  return promotionDecisionsOf(session)
    .map(({ decided_at }) => decided_at)
    .sort()
    .at(-1);
}

/** The session with the last decision on each child's move up that it or the other one has. */
function withNewerMoves(session: ClassSession, other: ClassSession): ClassSession {
  const latest = [...latestPromotionDecisions([session, other]).values()];
  if (latest.length === 0) return session;
  const decisions = latest.sort((a, b) =>
    compareTexts([a.decided_at, a.student_id], [b.decided_at, b.student_id]),
  );
  const huddle_summary = {
    ...other.huddle_summary!,
    ...session.huddle_summary,
    ...reviewOfDecisions(decisions),
  };
  return { ...session, huddle_summary };
}
