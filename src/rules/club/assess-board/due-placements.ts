import { dateOfDay, dayNumberOf } from '../../../base/dates.ts';
import { currentWave } from '../../assessment/big/assessment-windows.ts';
import { queueCapacity } from '../../assessment/big/queue-capacity.ts';
import type { QueueTier } from '../../assessment/big/queue-tier.ts';
import { pickQueue } from '../../assessment/big/reassessment-tiers.ts';
import type { AssessmentFormId } from '../../assessment/placement/placement-bundle.ts';
import { queueRows } from '../../assessment/queue/session-queue.ts';
import { masteryWatchIds } from '../../assessment/sounds/mastery.ts';
import type { Student } from '../../model/student.ts';
import { daysAgo } from '../assess-tabs/tab-dates.ts';
import type { AssessTodo } from './assess-todo.ts';
import type { BoardRecords } from './board-records.ts';
import type { BoardSession } from './board-session.ts';

/** A child in line for a placement. */
interface InLine {
  student_id: string;
  tier: QueueTier;
  days_since_last: number | null;
  form_id: AssessmentFormId | null;
}

/** Who is taken first, and which of the others still count for the session. */
interface Turns {
  first: readonly InLine[];
  alsoCounts: (studentId: string) => boolean;
}

const NOBODY = () => false;

/** The placements of the `pool`, those of the session first. A week with a round has none. */
export function duePlacements(records: BoardRecords, pool: readonly Student[]): AssessTodo[] {
  if (currentWave(records.config, records.week)) return [];
  const ranked = rank(records, pool);
  const { first, alsoCounts } = turnsOf(records, pool, ranked);
  const taken = new Set(first.map(child => child.student_id));
  const rest = ranked.filter(child => !taken.has(child.student_id));
  return [
    ...first.map(child => placementTodo(child, true, records)),
    ...rest.map(child => placementTodo(child, alsoCounts(child.student_id), records)),
  ];
}

/** Everybody who was not assessed this week, the most urgent first. */
function rank(records: BoardRecords, pool: readonly Student[]): InLine[] {
  const { assessments, week, date, chooseForm, deviceLastForm } = records;
  return pickQueue({
    students: pool,
    assessments,
    week,
    sessionDate: date,
    config: { queue_window_min: pool.length, min_per_student: 1 },
    chooseForm,
    deviceLastForm,
    watchFirst: masteryWatchIds(records.active),
  }).queue;
}

function turnsOf(records: BoardRecords, pool: readonly Student[], ranked: InLine[]): Turns {
  const { session } = records;
  if (!session) return { first: [], alsoCounts: NOBODY };
  const mayBeHere = (id: string) => !session.checked_in || session.present.has(id);
  if (session.week1) {
    return { first: rowsOf(session.snapshot, pool, session, records), alsoCounts: mayBeHere };
  }

  const asked = [...records.askedPlacements.keys()].filter(mayBeHere);
  if (session.has_snapshot) {
    const first = rowsOf([...asked, ...session.snapshot], pool, session, records);
    // A block of one-to-one tests has time for more than the queue.
    return { first, alsoCounts: session.from ? mayBeHere : NOBODY };
  }

  const top = ranked
    .filter(({ student_id: id }) => mayBeHere(id) && !asked.includes(id))
    .slice(0, queueCapacity(records.config));
  const first = asked.flatMap(id => ranked.find(child => child.student_id === id) ?? []);
  return { first: [...first, ...top], alsoCounts: NOBODY };
}

/** Unlike the ranking, the rows of a stored queue keep a child who is done. */
function rowsOf(
  snapshot: readonly string[],
  pool: readonly Student[],
  session: BoardSession,
  { assessments, chooseForm, deviceLastForm }: BoardRecords,
): InLine[] {
  const rows = queueRows({
    snapshot,
    students: pool,
    assessments,
    week: session.week,
    sessionDate: session.date,
    sessionId: session.class_session_id,
    chooseForm,
    deviceLastForm,
  });
  return rows.map(row => ({ ...row, student_id: row.student.student_id }));
}

function placementTodo(child: InLine, for_session: boolean, records: BoardRecords): AssessTodo {
  const { student_id } = child;
  const asked = records.askedPlacements.get(student_id);
  return {
    student_id,
    kind: 'PLACEMENT',
    reason: asked === undefined ? child.tier : 'NOMINATED',
    detail: asked ?? tierDetail(child, records),
    form: child.form_id,
    launch: {
      path: '/assess',
      query: { student: student_id, class_session: records.liveSessionId },
    },
    for_session,
  };
}

const TIER_DETAILS = {
  NEW: 'Not placed yet',
  CATCH_UP: 'On the list last time, not assessed',
  WATCH: 'May be ready to move up',
} as const;

function tierDetail({ tier, days_since_last }: InLine, { date, today }: BoardRecords): string {
  if (tier !== 'DUE') return TIER_DETAILS[tier];
  if (days_since_last === null) return 'Placed longest ago';
  // They are counted up to the session's date, which may be days to come or long past.
  return `Last placed ${daysAgo(dateOfDay(dayNumberOf(date) - days_since_last), today)}`;
}
