import {
  neverPlaced,
  papersOfTests,
  skillCardsOfSession,
} from '../assessment/hub/assessment-blocks.ts';
import { testsChildren } from '../club/run/children-to-test.ts';
import { type AdultsDay, asTold, seatName, takerOf, taskSeats } from '../club/run/day-adults.ts';
import { minutesOfPart, nameOfPart, type PartsDay, taskInPart } from '../club/run/part-tasks.ts';
import type { ScriptAdult } from '../course/lesson/lesson-script.ts';
import type { ScriptRow } from '../course/run/adult-scripts.ts';
import { adultOfSeat } from '../course/run/script-adults.ts';
import { thingsOfNote } from '../course/run/script-bring-list.ts';
import { compareByCode } from '../model/child-names.ts';
import type { Seat } from '../model/club-constants.ts';
import { withPublicName } from '../model/public-name.ts';
import { sessionLabel } from '../model/session-label.ts';
import type { Student } from '../model/student.ts';
import type { RepeatedScreens } from './repeated-screens.ts';

/** What one adult does in a session without a lesson: each part of the day in a line. */
export interface TaskCard {
  readonly adult: ScriptAdult;
  /** `A2 · Sani` */
  readonly name: string;
  /** `Sat 6 Feb 2027 · 10:00` */
  readonly session: string;
  readonly rows: readonly TaskRow[];
  readonly tested: TestedChildren | null;
}

/** Whom an adult tests on a first day, with the codes that the record sheets ask for. */
interface TestedChildren {
  /** Only the check-in shares them among several adults: until then everybody's paper has all who wait. */
  readonly isShared: boolean;
  readonly children: readonly Student[];
  /** Among whom two may have one name. */
  readonly everyone: readonly Student[];
}

export interface TaskRow {
  readonly minutes: string;
  readonly name: string;
  readonly doing: string;
}

/** On a lesson's card, what the adult does in a part of the session that is none of the lesson's screens. */
export interface PartRow extends TaskRow {
  readonly bring: readonly string[];
}

/** One card for each chosen adult who is there that day. */
export function taskCards(day: PartsDay, chosen: readonly ScriptAdult[]): TaskCard[] {
  return taskSeats(day).flatMap((seat): TaskCard[] => {
    const adult = adultOfSeat(seat);
    if (!adult || !chosen.includes(adult)) return [];
    const rows = taskRows(day, seat);
    const tested = rows.some(({ doing }) => testsChildren(doing))
      ? testedOnFirstDay(day, seat)
      : null;
    return [{ adult, name: seatName(day, seat), session: startOfDay(day), rows, tested }];
  });
}

function testedOnFirstDay(day: PartsDay, seat: Seat): TestedChildren | null {
  const { mode, baseline_waves: lists = [] } = day.session;
  if (mode !== 'WEEK1_BASELINE') return null;
  const own = lists.filter(list => list.seat === takerOf(day, seat));
  const ids = new Set(own.flatMap(({ student_ids }) => student_ids));
  const hasLists = lists.length > 0;
  const isShared = hasLists || taskSeats(day).length === 1;
  // The paper lies before the child who reads.
  const everyone = day.records.students.map(withPublicName);
  const due = hasLists
    ? everyone.filter(child => child.active && ids.has(child.student_id))
    : neverPlaced(everyone);
  const children = [...due].sort(compareByCode);
  return children.length > 0 ? { isShared, children, everyone } : null;
}

/** `A2 · Sani · Sat 6 Feb 2027 · 10:00` */
export function dayOfAdult(day: PartsDay, seat: Seat): string {
  return `${seatName(day, seat)} · ${startOfDay(day)}`;
}

/**
 * The rows count their minutes from the start: without a device only the card can say when that is. Nobody has
 * chosen the time of a ready-made plan.
 */
function startOfDay({ session, timeline }: PartsDay): string {
  const start = session.club_plan && timeline.plan?.start_clock;
  return start ? `${sessionLabel(session)} · ${start}` : sessionLabel(session);
}

/** A lesson's rows in words that are true of whoever has the card that day. */
export function rowsAsTold(
  rows: readonly ScriptRow[],
  day: AdultsDay,
  seat: Seat,
): readonly ScriptRow[] {
  const told = (text: string) => asTold(day, seat, text);
  return rows.map(row => ({
    ...row,
    doing: told(row.doing),
    quick: row.quick.map(told),
    chain: row.chain.map(told),
  }));
}

/** What is asked for beside the plan's own tests. */
interface DueTests {
  readonly isSkillDue?: boolean;
  readonly isPlacementAsked?: boolean;
}

/**
 * A lesson has rows for its own screens, each of them once. Between them come the adult's tasks in all other
 * parts of the session: tests, a break, a second game.
 */
export function withOtherParts(
  rows: readonly ScriptRow[],
  day: PartsDay,
  seat: Seat,
  due: DueTests = {},
  repeated: RepeatedScreens = new Map(),
): (ScriptRow | PartRow)[] {
  return taskRows(day, seat).map((task, index) => {
    const own = rows.find(({ minutes }) => minutes === task.minutes);
    if (own) return own;
    const again = repeated.get(task.minutes);
    if (again) return { ...task, ...again, doing: asTold(day, seat, again.doing) };
    const papers = papersOfTester(day, index, task.doing, due);
    return { ...task, bring: [...papers, ...thingsOfNote(task.doing)] };
  });
}

function papersOfTester(
  day: PartsDay,
  index: number,
  task: string,
  { isSkillDue = false, isPlacementAsked = false }: DueTests,
): string[] {
  if (!/\b(tests|skill checks)\b/i.test(task) && !testsChildren(task)) return [];
  const { config, records, session, timeline } = day;
  const id = timeline.pacing.segments[index]?.club_instance;
  const blocks = timeline.blocks?.filter(({ instance_id }) => instance_id === id) ?? [];
  const papers = papersOfTests(blocks, { ...records, config }, session, isPlacementAsked);
  const cards = papers.map(each => each.cards.name);
  const skillCards = skillCardsOfSession(blocks, isSkillDue);
  return [
    ...(skillCards ? [skillCards.name] : []),
    ...cards,
    ...(cards.length > 0 ? ['Without a device: record sheets'] : []),
  ];
}

function taskRows(day: PartsDay, seat: Seat): TaskRow[] {
  return day.timeline.pacing.segments.map((segment, index) => ({
    minutes: minutesOfPart(segment),
    name: nameOfPart(day, index),
    doing: taskInPart(day, segment, seat),
  }));
}
