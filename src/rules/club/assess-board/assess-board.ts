import { isOneOf } from '../../../base/fields.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import { currentWave } from '../../assessment/big/assessment-windows.ts';
import { isLeftFromOtherRound, isWaveRead } from '../../assessment/big/open-wave-run.ts';
import { childrenInTime } from '../../assessment/hub/children-in-time.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { leftOffNote } from '../../assessment/placement/left-off-run.ts';
import { baselineCandidates, baselineListOf } from '../../assessment/queue/baseline-waves.ts';
import {
  type ChildQueueStatus,
  type QueueStatus,
  queueStatusOf,
  statusOfChild,
} from '../../assessment/queue/session-queue.ts';
import type { BegunSkillCheck } from '../../assessment/skill/skill-check-choice.ts';
import { type Seat, WAVE_FORMS, WAVES, type Wave } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import { teamOfStudent } from '../classes/team-members.ts';
import { type AssessTodo, inCardOrder, isBigOfSession, isFirstBig } from './assess-todo.ts';
import { type BoardInput, type BoardRecords, boardRecordsOf } from './board-records.ts';
import { absentLastTime, type BoardSession } from './board-session.ts';
import { dueBigAssessments } from './due-big-assessments.ts';
import { duePlacements } from './due-placements.ts';
import { dueSkillChecks } from './due-skill-checks.ts';

export interface AssessBoard {
  /** Those for the session first. */
  cards: AssessCard[];
  /** Left out of `cards`, which are narrowed to the half of week 1 that a block stands for. */
  ofOtherHalf: AssessCard[];
  session: BoardSession | null;
  /** The round that is open, and a week of it. */
  round: { wave: Wave; week: number } | null;
  /** The session's time for assessments, and for how many children it is enough. */
  minutes: number;
  capacity: number;
  /** The children whose placement can't wait, in turn. The cards stand by all that a child is due for. */
  placed_next: string[];
  /** Children who came in week 1 and have no finished assessment; empty in other weeks. */
  week1_missing: string[];
}

/** One child with all that it is due for. */
export interface AssessCard extends Progress {
  student_id: string;
  class_id: string | null;
  todos: AssessTodo[];
  slot: 'SESSION' | 'LATER';
  /** At the session, or likely to come. */
  expected: boolean;
  /** Null until check-in is taken. */
  here: boolean | null;
  /** The week-1 list that the child is on. */
  half: 1 | 2 | null;
  half_seat: Seat | null;
  /** Of the big assessment alone: a placement, finished or open, says nothing about it. */
  big: Progress;
  begun_check: BegunSkillCheck | null;
  missed_last: boolean;
  /** Why one that was broken off is not gone on with. */
  left_off: string | null;
}

/** How far a child has come with what is due. */
export interface Progress {
  status: QueueStatus;
  /** The assessment that tells the status. */
  run: { assessment_id: string; is_big: boolean } | null;
  /** The child has read everything, but nobody has saved it: the result doesn't count yet. */
  is_unsaved: boolean;
}

/** Who is due for what, in the order in which they should be taken. */
export function buildAssessBoard(input: BoardInput): AssessBoard {
  const records = boardRecordsOf(input);
  const { session, active } = records;
  const activeById = new Map(active.map(child => [child.student_id, child]));
  const missed = absentLastTime(input.sessions, session);
  const due = dueTodos(records);
  const all = [...groupedBy(due, todo => todo.student_id)].flatMap(([id, todos]) => {
    const child = activeById.get(id);
    return child ? cardOf(child, todos, missed.has(id), records) : [];
  });
  const cards = all.filter(card => isInHalf(card, session));
  const missing = session?.week1
    ? baselineCandidates(active, input.sessions, input.assessments)
    : [];
  const week = records.endingRoundWeek ?? records.week;
  const wave = currentWave(input.config, week);
  const minutes = session?.test_minutes ?? input.config.queue_window_min;
  const dueForBig = cards.filter(
    card => card.slot === 'SESSION' && card.todos.some(isBigOfSession),
  );
  return {
    cards: [
      ...cards.filter(card => card.slot === 'SESSION'),
      ...cards.filter(card => card.slot === 'LATER'),
    ],
    ofOtherHalf: all.filter(card => !isInHalf(card, session)),
    session,
    round: wave && { wave, week },
    minutes,
    capacity: childrenInTime(minutes, session?.big_round ? 'all' : dueForBig.length, input.config),
    placed_next: due
      .filter(({ kind, for_session, can_wait }) => kind === 'PLACEMENT' && for_session && !can_wait)
      .map(todo => todo.student_id),
    week1_missing: missing.map(child => child.student_id),
  };
}

/** The half of week 1 that the board is narrowed to. Before check-in there are no lists to go by. */
export function blockHalfOf(session: BoardSession | null): 1 | 2 | null {
  return session?.lists.length ? (session.from?.half ?? null) : null;
}

/** A child's place on the board is that of its first todo. */
function dueTodos(records: BoardRecords): AssessTodo[] {
  const big = dueBigAssessments(records);
  const first = big.filter(isFirstBig);
  // A big assessment begins with a placement.
  const withBig = new Set(first.map(todo => todo.student_id));
  const pool = records.active.filter(child => !withBig.has(child.student_id));
  const waiting = big.filter(todo => !isFirstBig(todo));
  return [...first, ...dueSkillChecks(records), ...duePlacements(records, pool), ...waiting];
}

function cardOf(
  child: Student,
  todos: readonly AssessTodo[],
  missed_last: boolean,
  records: BoardRecords,
): AssessCard {
  const { student_id } = child;
  const { session, week, date } = records;
  const day = { week, date, sessionId: session?.class_session_id ?? '' };
  const here = session?.checked_in ? session.present.has(student_id) : null;
  const expected = records.expected.has(student_id);
  const isForSession = session !== null && expected && todos.some(todo => todo.for_session);
  const list = session?.lists[baselineListOf(session.lists, student_id)];
  const own = records.assessmentsOf(child);
  const dueBig = todos.find(todo => todo.kind === 'BIG');
  const ofBig = own.filter(record => isBig(record) && !isSuperseded(record, dueBig, records));
  const big = progressOf(queueStatusOf(child, day, ofBig), ofBig);
  const askedAt = records.askedAt.get(student_id);
  const status = statusOfChild(child, day, own, askedAt);
  return {
    student_id,
    class_id: teamOfStudent(child, records.teams)?.team_id ?? null,
    todos: inCardOrder(todos),
    slot: isForSession ? 'SESSION' : 'LATER',
    expected,
    here,
    half: list?.wave ?? null,
    half_seat: list?.seat ?? null,
    ...(todos.some(isFirstBig) ? big : progressOf(status, own)),
    big,
    begun_check: records.begunChecks?.get(student_id) ?? null,
    missed_last,
    left_off: leftOffNote(child, own, date),
  };
}

function progressOf(
  { status, assessment_id }: ChildQueueStatus,
  counted: readonly Assessment[],
): Progress {
  const record = counted.find(candidate => candidate.assessment_id === assessment_id);
  return {
    status,
    run: record ? { assessment_id: record.assessment_id, is_big: isBig(record) } : null,
    is_unsaved: status === 'IN_PROGRESS' && record !== undefined && isWaveRead(record),
  };
}

/** Such a run is set aside when the one that is due begins. */
function isSuperseded(
  record: Assessment,
  due: AssessTodo | undefined,
  { today, week, config }: BoardRecords,
): boolean {
  const wave = WAVES.find(id => id === due?.launch.query?.wave);
  return wave !== undefined && isLeftFromOtherRound(record, { wave, week, today }, config);
}

/** One that was refused, stopped or is open on another device is only known by its form. */
function isBig({ wave, wave_machine_state, form_id }: Assessment): boolean {
  return wave !== undefined || wave_machine_state !== undefined || isOneOf(WAVE_FORMS, form_id);
}

function isInHalf(card: AssessCard, session: BoardSession | null): boolean {
  const half = blockHalfOf(session);
  return half === null || card.half === half;
}
