import { dateOfDay, dayNumberOf } from '../../../base/dates.ts';
import { currentWave, nextRound } from '../../assessment/big/assessment-windows.ts';
import { queueCapacity } from '../../assessment/big/queue-capacity.ts';
import type { QueueTier } from '../../assessment/big/queue-tier.ts';
import { pickQueue } from '../../assessment/big/reassessment-tiers.ts';
import { waveStatusLists } from '../../assessment/big/round-status.ts';
import type { AssessmentFormId } from '../../assessment/placement/placement-bundle.ts';
import { levelStands, weeksToRound } from '../../assessment/queue/placed-again.ts';
import { queueRows, queueStatusOf } from '../../assessment/queue/session-queue.ts';
import { masteryWatchIds } from '../../assessment/sounds/mastery.ts';
import type { Student } from '../../model/student.ts';
import { daysAgo } from '../assess-tabs/tab-dates.ts';
import { TO_HEAR_AGAIN_TEXT } from '../move-up/to-hear-again.ts';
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
  const open = openForms(records, pool);
  const beforeBig = childrenBeforeBig(records);
  const todo = (child: InLine, isForSession: boolean) => {
    const { student_id } = child;
    const begun = open.get(student_id);
    const form_id = begun ?? child.form_id;
    const due = placementTodo({ ...child, form_id }, isForSession, records);
    return { ...due, can_wait: due.can_wait && !begun, is_before_big: beforeBig.has(student_id) };
  };
  return [
    ...first.map(child => todo(child, true)),
    ...rest.map(child => todo(child, alsoCounts(child.student_id))),
  ];
}

/** Those whom a round that is soon will reach: it passes over who had a big assessment just before it. */
function childrenBeforeBig({ config, week, active, assessments }: BoardRecords) {
  const round = weeksToRound(config, week) === null ? null : nextRound(config, week);
  if (!round) return new Set<string>();
  const { due } = waveStatusLists(round.wave, config, active, assessments, round.from_week);
  return new Set(due.map(child => child.student_id));
}

/** What was left open goes on with the cards on which the child began. */
function openForms(
  { assessmentsOf, session, week, date }: BoardRecords,
  pool: readonly Student[],
): Map<string, AssessmentFormId> {
  const day = { week, date, sessionId: session?.class_session_id ?? '' };
  const forms = new Map<string, AssessmentFormId>();
  for (const child of pool) {
    const { status, form_id } = queueStatusOf(child, day, assessmentsOf(child));
    if (status === 'IN_PROGRESS') forms.set(child.student_id, form_id!);
  }
  return forms;
}

/** Everybody who was not assessed this week, the most urgent first. */
function rank(records: BoardRecords, pool: readonly Student[]): InLine[] {
  const { assessments, week, date, chooseForm, deviceLastForm, toHearAgain } = records;
  return pickQueue({
    students: pool,
    assessments,
    week,
    sessionDate: date,
    config: { queue_window_min: pool.length, min_per_student: 1 },
    chooseForm,
    deviceLastForm,
    hearFirst: toHearAgain,
    watchFirst: masteryWatchIds(records.active),
  }).queue;
}

function turnsOf(records: BoardRecords, pool: readonly Student[], ranked: InLine[]): Turns {
  const { session } = records;
  if (!session) return { first: [], alsoCounts: NOBODY };
  const mayBeHere = (id: string) => records.expected.has(id);
  if (session.week1) {
    return { first: rowsOf(session.snapshot, pool, session, records), alsoCounts: mayBeHere };
  }

  // The queue is cut to the usual time. A plan with tests has more, and nobody new is to wait for another week.
  const isNew = (id: string) =>
    ranked.some(child => child.student_id === id && child.tier === 'NEW') && mayBeHere(id);
  const newcomers = session.test_minutes === null ? NOBODY : isNew;
  const nominated = [...records.nominations.placement.keys()].filter(mayBeHere);
  if (session.has_snapshot) {
    // Whoever of them came late is not on the stored queue.
    const again = ranked
      .map(({ student_id }) => student_id)
      .filter(id => records.toHearAgain.has(id) && mayBeHere(id));
    const first = rowsOf([...nominated, ...again, ...session.snapshot], pool, session, records);
    // A block of one-to-one tests has time for more than the queue.
    return { first, alsoCounts: session.from ? mayBeHere : newcomers };
  }

  const top = ranked
    .filter(({ student_id: id }) => mayBeHere(id) && !nominated.includes(id))
    .slice(0, queueCapacity(records.config));
  const asked = nominated.flatMap(id => ranked.find(child => child.student_id === id) ?? []);
  return { first: [...asked, ...top], alsoCounts: newcomers };
}

/** Unlike the ranking, the rows of a stored queue keep a child who is done. */
function rowsOf(
  snapshot: readonly string[],
  pool: readonly Student[],
  session: BoardSession,
  { assessments, chooseForm, deviceLastForm, askedAt }: BoardRecords,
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
    askedAt,
  });
  return rows.map(row => ({ ...row, student_id: row.student.student_id }));
}

function placementTodo(child: InLine, for_session: boolean, records: BoardRecords): AssessTodo {
  const { student_id, days_since_last } = child;
  const { config, week } = records;
  const nomination =
    records.nominations.placement.get(student_id) ??
    (records.toHearAgain.has(student_id) ? TO_HEAR_AGAIN : undefined);
  const is_asked = nomination !== undefined;
  const can_wait =
    !is_asked &&
    ['CATCH_UP', 'DUE'].includes(child.tier) &&
    levelStands(days_since_last ?? 0, config, week);
  // The queue stands as at check-in: a child who was placed since may be asked for again.
  const isAskedAgain =
    nomination !== undefined &&
    records.active.some(other => other.student_id === student_id && other.last_assessed_at);
  return {
    student_id,
    kind: 'PLACEMENT',
    reason: nomination ? 'NOMINATED' : child.tier,
    is_first: child.tier === 'NEW' && !isAskedAgain,
    is_asked,
    can_wait,
    detail: nomination?.detail ?? tierDetail(child, records),
    form: child.form_id,
    launch: {
      path: '/assess',
      query: { student: student_id, class_session: records.liveSessionId },
    },
    for_session,
  };
}

const TO_HEAR_AGAIN = { detail: TO_HEAR_AGAIN_TEXT };

const TIER_DETAILS = {
  NEW: 'Not placed yet',
  CATCH_UP: 'On the list last time, not assessed',
  WATCH: 'May be ready to move up',
} as const;

function tierDetail({ tier, days_since_last }: InLine, { date, today }: BoardRecords): string {
  if (tier === 'NEW' || tier === 'WATCH') return TIER_DETAILS[tier];
  // They are counted up to the session's date, which may be days to come or long past.
  const ago =
    days_since_last === null
      ? null
      : daysAgo(dateOfDay(dayNumberOf(date) - days_since_last), today);
  if (tier === 'DUE') return ago ? `Last placed ${ago}` : 'Placed longest ago';
  // Who of them waits longest comes first, whatever class they are in.
  return ago ? `${TIER_DETAILS.CATCH_UP} · placed ${ago}` : TIER_DETAILS.CATCH_UP;
}
