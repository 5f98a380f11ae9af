import { IGBO_BAND_TRACKS, planClasses } from '../../club/classes/band-rows.ts';
import { type ClubChildren, levelsWithoutChildren } from '../../club/classes/taught-levels.ts';
import type { SessionTimeline } from '../../club/run/session-timeline.ts';
import type { TypesConfig } from '../../course/plan/block-types/block-types.ts';
import { seatClassesOfBlock } from '../../course/plan/lessons/block-lesson-scripts.ts';
import { everySlot } from '../../course/plan/lessons/lessons-by-slot.ts';
import { PHONICS_TEAMS, type PhonicsTeam, type Seat } from '../../model/club-constants.ts';
import { lessonTrackOfTier } from '../../model/tiers.ts';
import { TRACKS } from '../../model/tracks.ts';
import { seatTeam } from './call-on-steps.ts';

/**
 * The phonics team of the class that an adult leads in the running block; while the whole club is
 * together, in the next block with groups, else in the last one. A session without groups has the usual
 * team of the seat. An adult whose class has no children helps the youngest. Null where a template alone
 * sets the parts.
 */
export function teamLedBy(
  seat: Seat,
  { timeline }: { readonly timeline: SessionTimeline },
  runningId: string | null,
  config: TypesConfig,
  children: ClubChildren,
): PhonicsTeam | null {
  const { plan, staff_mode, blocks } = timeline;
  if (!blocks) return null;
  const runnable = { ...plan, blocks, staff_mode, blockTypes: config };
  const classes = planClasses(children.teams);
  const empty = levelsWithoutChildren(children);

  const at = Math.max(
    0,
    blocks.findIndex(({ instance_id }) => instance_id === runningId),
  );
  const nearest = [...blocks.slice(at), ...blocks.slice(0, at).reverse()];
  const led = nearest.flatMap(({ instance_id, enabled }) => {
    if (!enabled) return [];
    const levels = seatClassesOfBlock(runnable, instance_id, everySlot(null), classes);
    return (levels[seat] ?? []).map(lessonTrackOfTier);
  });
  const wanted = led.length > 0 ? led : IGBO_BAND_TRACKS[seatTeam(seat)];
  const level = [...wanted, ...TRACKS].find(each => !empty.includes(each));
  return PHONICS_TEAMS.find(team => level && IGBO_BAND_TRACKS[team].includes(level)) ?? null;
}
