import { isOneOf } from '../../../base/fields.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import { queueCapacity } from '../../assessment/big/queue-capacity.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { baselineCandidates, baselineListOf } from '../../assessment/queue/baseline-waves.ts';
import {
  type QueueStatus,
  queueStatusOf,
  statusOfChild,
} from '../../assessment/queue/session-queue.ts';
import { type Seat, WAVE_FORMS } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import { teamOfStudent } from '../classes/team-members.ts';
import { type AssessTodo, TODO_KINDS } from './assess-todo.ts';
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
  /** For how many children the session has time. */
  capacity: number;
  /** Children who came in week 1 and have no finished assessment; empty in other weeks. */
  week1_missing: string[];
}

/** One child with all that it is due for. */
export interface AssessCard {
  student_id: string;
  class_id: string | null;
  todos: AssessTodo[];
  slot: 'SESSION' | 'LATER';
  /** Null until check-in is taken. */
  here: boolean | null;
  /** The week-1 list that the child is on. */
  half: 1 | 2 | null;
  half_seat: Seat | null;
  status: QueueStatus;
  /** The assessment that tells the status. */
  run: { assessment_id: string; is_big: boolean } | null;
  missed_last: boolean;
}

/** Who is due for what, in the order in which they should be taken. */
export function buildAssessBoard(input: BoardInput): AssessBoard {
  const records = boardRecordsOf(input);
  const { session, active } = records;
  const activeById = new Map(active.map(child => [child.student_id, child]));
  const missed = absentLastTime(input.sessions, records.date);
  const all = [...groupedBy(dueTodos(records), todo => todo.student_id)].flatMap(([id, todos]) => {
    const child = activeById.get(id);
    return child ? cardOf(child, todos, missed.has(id), records) : [];
  });
  const cards = all.filter(card => isInHalf(card, session));
  const missing = session?.week1
    ? baselineCandidates(active, input.sessions, input.assessments)
    : [];
  return {
    cards: [
      ...cards.filter(card => card.slot === 'SESSION'),
      ...cards.filter(card => card.slot === 'LATER'),
    ],
    ofOtherHalf: all.filter(card => !isInHalf(card, session)),
    session,
    capacity: queueCapacity(input.config),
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
  // A big assessment begins with a placement.
  const withBig = new Set(big.map(todo => todo.student_id));
  const pool = records.active.filter(child => !withBig.has(child.student_id));
  return [...big, ...dueSkillChecks(records), ...duePlacements(records, pool)];
}

function cardOf(
  child: Student,
  todos: readonly AssessTodo[],
  missed_last: boolean,
  records: BoardRecords,
): AssessCard {
  const { student_id } = child;
  const { session } = records;
  const here = session?.checked_in ? session.present.has(student_id) : null;
  const isForSession = session !== null && here !== false && todos.some(todo => todo.for_session);
  const list = session?.lists[baselineListOf(session.lists, student_id)];
  return {
    student_id,
    class_id: teamOfStudent(child, records.teams)?.team_id ?? null,
    todos: [...todos].sort((a, b) => TODO_KINDS.indexOf(a.kind) - TODO_KINDS.indexOf(b.kind)),
    slot: isForSession ? 'SESSION' : 'LATER',
    here,
    half: list?.wave ?? null,
    half_seat: list?.seat ?? null,
    ...progressOf(child, todos, records),
    missed_last,
  };
}

function progressOf(
  child: Student,
  todos: readonly AssessTodo[],
  { session, week, date, assessmentsOf }: BoardRecords,
): Pick<AssessCard, 'status' | 'run'> {
  const day = { week, date, sessionId: session?.class_session_id ?? '' };
  const own = assessmentsOf(child);
  // A placement, finished or open, says nothing of a big assessment that is still due.
  const { status, assessment_id } = todos.some(todo => todo.kind === 'BIG')
    ? queueStatusOf(child, day, own.filter(isBig))
    : statusOfChild(child, day, own);
  const record = own.find(candidate => candidate.assessment_id === assessment_id);
  return {
    status,
    run: record ? { assessment_id: record.assessment_id, is_big: isBig(record) } : null,
  };
}

/** One that was refused, stopped or is open on another device is only known by its form. */
function isBig({ wave, wave_machine_state, form_id }: Assessment): boolean {
  return wave !== undefined || wave_machine_state !== undefined || isOneOf(WAVE_FORMS, form_id);
}

function isInHalf(card: AssessCard, session: BoardSession | null): boolean {
  const half = blockHalfOf(session);
  return half === null || card.half === half;
}
