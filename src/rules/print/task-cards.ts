import { seatName, taskSeats } from '../club/run/day-adults.ts';
import { type PartsDay, taskInPart } from '../club/run/part-tasks.ts';
import type { ScriptAdult } from '../course/lesson/lesson-script.ts';
import { segmentName } from '../course/plan/block-types/block-names.ts';
import { adultOfSeat } from '../course/run/script-adults.ts';
import { sessionLabel } from '../model/session-label.ts';

/** What one adult does in a session without a lesson: each part of the day in a line. */
export interface TaskCard {
  readonly adult: ScriptAdult;
  /** `A2 · Sani` */
  readonly name: string;
  readonly session: string;
  readonly rows: readonly TaskRow[];
}

interface TaskRow {
  readonly minutes: string;
  readonly name: string;
  readonly doing: string;
}

/** One card for each chosen adult who is there that day. */
export function taskCards(day: PartsDay, chosen: readonly ScriptAdult[]): TaskCard[] {
  const { config, session, timeline } = day;
  const blocks = timeline.blocks ?? [];
  return taskSeats(day).flatMap((seat): TaskCard[] => {
    const adult = adultOfSeat(seat);
    if (!adult || !chosen.includes(adult)) return [];
    const rows = timeline.pacing.segments.map((segment, index) => {
      const block = blocks.find(({ instance_id }) => instance_id === segment.club_instance);
      const title = block?.block_type === 'custom_card' && block.content?.card_title;
      return {
        minutes: `${segment.from_min}–${segment.to_min}`,
        name: title || segmentName(timeline.pacing, index, config, blocks),
        doing: taskInPart(day, segment, seat),
      };
    });
    return [{ adult, name: seatName(day, seat), session: sessionLabel(session), rows }];
  });
}
