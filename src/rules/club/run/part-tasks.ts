import { assessmentDayText } from '../../assessment/big/assessment-windows.ts';
import { queueCapacity } from '../../assessment/big/queue-capacity.ts';
import { segmentName } from '../../course/plan/block-types/block-names.ts';
import { stationCounts } from '../../course/plan/classes/class-timeline.ts';
import { fillLabel } from '../../course/plan/staff-notes.ts';
import { oneAdultLabel } from '../../course/run/one-adult.ts';
import type { PacingSegment } from '../../course/run/pacing.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { Seat } from '../../model/club-constants.ts';
import { teamsInSession } from '../../model/team.ts';
import { groupFullName, planClasses } from '../classes/band-rows.ts';
import { firstLessonOfTaught, olderTables, taskNotes } from '../classes/empty-classes.ts';
import { pairsAtTables } from '../classes/one-table.ts';
import { noLessonNotes } from '../classes/session-blocks.ts';
import {
  type ClubChildren,
  levelsOfOneChild,
  levelsWithoutChildren,
} from '../classes/taught-levels.ts';
import { countsOfTests } from './children-to-test.ts';
import { type AdultsDay, asTold, taskSeats } from './day-adults.ts';
import type { SessionTimeline } from './session-timeline.ts';

/** The day of the adults with the parts of its session. */
export interface PartsDay extends AdultsDay {
  readonly config: ClubConfig;
  readonly records: AdultsDay['records'] & ClubChildren;
  readonly timeline: Pick<SessionTimeline, 'plan' | 'staff_mode' | 'pacing' | 'blocks'>;
}

/** What the adult of a seat does in one part of the session; one adult alone has the tasks of all. */
export function taskInPart(day: PartsDay, segment: PacingSegment, seat: Seat): string {
  const { config, session, timeline } = day;
  const { plan, blocks, staff_mode } = timeline;
  const records = { ...day.records, teams: teamsInSession(day.records.teams, session) };
  const block = blocks?.find(({ instance_id }) => instance_id === segment.club_instance);
  const runPlan = { ...plan, blocks: blocks ?? [], staff_mode, blockTypes: config };
  const taught = { config, plan, classes: planClasses(records.teams) };
  const notes: Partial<Record<Seat, string>> = block
    ? { ...noLessonNotes(taught, block), ...taskNotes(runPlan, block, records) }
    : {};
  const ofOne = levelsOfOneChild(records, session);
  const taskOf = (of: Seat) => {
    const stationed = stationCounts(session, of, queueCapacity(config), groupFullName);
    const counts = countsOfTests(stationed, block, { config, session, students: records.students });
    const label = firstLessonOfTaught(fillLabel(segment.label_by_seat[of], counts), records);
    return notes[of] ?? pairsAtTables(label, olderTables(records), ofOne) ?? '';
  };
  const isAlone = taskSeats(day).length === 1;
  const task =
    isAlone && block
      ? oneAdultLabel(block, { T1: taskOf('T1'), T2: taskOf('T2') }, levelsWithoutChildren(records))
      : asTold(day, seat, taskOf(seat));
  return assessmentDayText(task, session);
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
