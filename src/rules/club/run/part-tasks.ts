import { asSentence } from '../../../base/as-sentence.ts';
import { assessmentDayText, currentWave } from '../../assessment/big/assessment-windows.ts';
import type { RoundsClub } from '../../assessment/big/missed-start.ts';
import { queueCapacity } from '../../assessment/big/queue-capacity.ts';
import { countDueInRound } from '../../assessment/big/round-status.ts';
import { neverPlaced } from '../../assessment/hub/assessment-blocks.ts';
import { placedLongAgo } from '../../assessment/queue/placed-again.ts';
import { expectedChildren } from '../../assessment/queue/present-children.ts';
import { isShowDay } from '../../course/lesson/lesson-stages.ts';
import { segmentName } from '../../course/plan/block-types/block-names.ts';
import { withTypeTasks } from '../../course/plan/block-types/type-tasks.ts';
import { stationCounts } from '../../course/plan/classes/class-timeline.ts';
import { leftGroupOf } from '../../course/plan/lesson-plan.ts';
import { planLessonsOfClass } from '../../course/plan/lessons/block-lessons.ts';
import { beginsWithF2 } from '../../course/plan/lessons/round-order.ts';
import { PAIRS_IN_SHOW, TABLES_IN_PAIRS } from '../../course/plan/staff-note-texts.ts';
import { oneAdultLabel, REST_OF_CLASS } from '../../course/run/one-adult.ts';
import type { PacingSegment } from '../../course/run/pacing.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { Seat } from '../../model/club-constants.ts';
import { TRACKS, type Track } from '../../model/tracks.ts';
import { groupFullName } from '../classes/band-rows.ts';
import { firstLessonOfTaught, tablesInPairs, taskNotes } from '../classes/empty-classes.ts';
import { childrenTaughtIn, plannedLesson } from '../classes/group-rounds.ts';
import { pairsAtTables } from '../classes/one-table.ts';
import { notesBesideOneClass } from '../classes/part-of-one-class.ts';
import { noLessonNotes } from '../classes/session-blocks.ts';
import { lessonOfPlan } from '../classes/session-lessons.ts';
import {
  type ClubChildren,
  levelsOfOneChild,
  levelsWithoutChildren,
  planClassesOf,
} from '../classes/taught-levels.ts';
import {
  childrenToShare,
  filledForDay,
  type SharedChildren,
  testsChildren,
} from './children-to-test.ts';
import { type AdultsDay, asTold, taskSeats } from './day-adults.ts';
import type { SessionTimeline } from './session-timeline.ts';

const PAIRS_TO_THE_END = new RegExp(`${TABLES_IN_PAIRS}.*`);

/** The day of the adults with the parts of its session. */
export interface PartsDay extends AdultsDay {
  readonly config: ClubConfig;
  readonly records: AdultsDay['records'] & ClubChildren & Pick<RoundsClub, 'sessions'>;
  readonly timeline: Pick<SessionTimeline, 'plan' | 'staff_mode' | 'pacing' | 'blocks'>;
}

/**
 * What the adult of a seat does in one part of the session; one adult alone has the tasks of all. Two who test at the
 * same time are told where on the list each begins.
 */
export function taskInPart(day: PartsDay, segment: PacingSegment, seat: Seat): string {
  const task = ownTask(day, segment, seat);
  const shared = isTesting(task) && sharedChildren(day);
  if (!shared) return task;
  const pairs = day.timeline.pacing.segments
    .filter(part => part.club_block === segment.club_block && part.from_min <= segment.from_min)
    .map(part => taskSeats(day).filter(each => isTesting(ownTask(day, part, each))));
  if (pairs.at(-1)?.length !== 2) return task;
  const [first] = pairs.reduce(keepingEnds);
  // A printed list still names those who have read, and so does a phone that has not heard of them.
  const left = pairs.length > 1 ? ' not tested yet' : '';
  return `${asSentence(task)} Begin with the ${seat === first ? 'first' : 'last'} ${shared}${left}.`;
}

/** Of those who test next, whoever has tested before goes on at the same end of the list. */
function keepingEnds(before: Seat[], next: Seat[]): Seat[] {
  const [first, last] = next;
  const hasChanged = first === before[1] || last === before[0];
  return hasChanged ? [...next].reverse() : next;
}

function sharedChildren({ config, records, session }: PartsDay): SharedChildren | null {
  if (session.mode === 'WEEK1_BASELINE') return null;
  const children = expectedChildren(session, records.students);
  if (currentWave(config, session.week_number)) {
    // The children’s own records say who has had the latest one: no page needs to read all results for this.
    return childrenToShare(0, countDueInRound(config, session.week_number, children, []));
  }
  const longAgo = placedLongAgo(children, config, session);
  return childrenToShare(neverPlaced(children).length, longAgo.length);
}

function ownTask(day: PartsDay, segment: PacingSegment, seat: Seat): string {
  const { config, records, session, timeline } = day;
  const { plan, blocks, staff_mode } = timeline;
  const block = blocks?.find(({ instance_id }) => instance_id === segment.club_instance);
  const runPlan = { ...plan, blocks: blocks ?? [], staff_mode, blockTypes: config };
  const classes = planClassesOf(records);
  // Before the course "no lesson" is the calendar's word, and the groups have the sample lesson.
  const hasLessons =
    lessonOfPlan(config, session) ||
    (plan &&
      classes.some(({ key, level }) => planLessonsOfClass(plan, key, level).lessons.length > 0));
  const taught = { config, plan: hasLessons ? plan : null, classes };
  const children = block ? childrenTaughtIn(taught, [block], records) : records;
  const notes: Partial<Record<Seat, string>> = block
    ? {
        ...noLessonNotes(taught, block),
        ...taskNotes(runPlan, block, children),
        ...notesBesideOneClass(block, records, staff_mode),
      }
    : {};
  const ofOne = levelsOfOneChild(children, session);
  const empty = levelsWithoutChildren(children);
  const taskOf = (of: Seat) => {
    const counts = stationCounts(session, of, queueCapacity(config), groupFullName);
    const { students, sessions } = records;
    const testDay = { config, session, students, sessions, blocks: blocks ?? [] };
    const label = firstLessonOfTaught(
      filledForDay(segment.label_by_seat[of], counts, block, testDay),
      empty,
    );
    return notes[of] ?? pairsAtTables(ofDay(label), tablesInPairs(children), ofOne) ?? '';
  };
  const here = TRACKS.filter(level => !empty.includes(level));
  const isShown = (level: Track) =>
    block !== undefined && isShowDay(plannedLesson(taught, block, level)?.lesson);
  const isShow = here.length > 0 && here.every(isShown);
  const firstGroup = beginsWithF2(blocks ?? []) ? 'B2' : 'B1';
  const ofDay = (label: string) => {
    if (!block || !isShow) return label;
    const round = leftGroupOf(block) === firstGroup ? 'FIRST' : 'NEXT';
    return label.replace(PAIRS_TO_THE_END, PAIRS_IN_SHOW[round]);
  };
  const isAlone = taskSeats(day).length === 1;
  const task =
    isAlone && block
      ? oneAdultLabel(
          withTypeTasks(config, block),
          { T1: taskOf('T1'), T2: taskOf('T2') },
          empty,
          isShow,
        )
      : asTold(day, seat, taskOf(seat));
  return assessmentDayText(task, session);
}

/** Tests that give a child a level, also on paper. */
const isTesting = (task: string) => /\btests one by one\b/i.test(task);

/** Who tests children while this adult has the rest of the class; empty for one with another task. */
export function testersBeside(day: PartsDay, segment: PacingSegment, seat: Seat): readonly Seat[] {
  if (!taskInPart(day, segment, seat).startsWith(REST_OF_CLASS)) return [];
  return taskSeats(day).filter(each => testsChildren(taskInPart(day, segment, each)));
}

/** A custom card goes by its title. */
export function nameOfPart({ config, timeline }: PartsDay, index: number): string {
  const { pacing, blocks } = timeline;
  const id = pacing.segments[index]?.club_instance;
  const block = blocks?.find(({ instance_id }) => instance_id === id);
  const title = block?.block_type === 'custom_card' && block.content?.card_title;
  return title || segmentName(pacing, index, config, blocks ?? []);
}

export function minutesOfPart({ from_min, to_min }: PacingSegment): string {
  return `${from_min}–${to_min}`;
}
