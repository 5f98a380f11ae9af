import { isOneOf } from '../../../base/fields.ts';
import { CARD_TRACKS } from '../../course/cards/mission-cards.ts';
import { isPlanLevel } from '../../course/plan/classes/plan-classes.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import type { Seat, StaffMode } from '../../model/club-constants.ts';
import type { Team } from '../../model/team.ts';
import { lessonTrackOfTier } from '../../model/tiers.ts';
import type { Track } from '../../model/tracks.ts';
import { type ClubChildren, classesWithChildren } from './taught-levels.ts';

/* What usually the whole club does can be for one class alone: groups, a picture book, its questions, a game. */

export interface OneClass {
  readonly level: Track;
  /** More than one where a ready-made plan names a level. */
  readonly teams: readonly Team[];
}

const ONE_CLASS_TYPES = ['station_split', 'storytelling', 'learning_game', 'tiered_qa'] as const;

export const WITH_THE_OTHERS = 'Stay with the other classes.';

type PartBlock = Pick<PlanBlock, 'block_type' | 'only' | 'staff_notes'>;

/** Null for what the whole club does. */
export function oneClassOf(block: PartBlock | null, teams: readonly Team[]): OneClass | null {
  const only = block?.only;
  if (!only || !isOneOf(ONE_CLASS_TYPES, block.block_type)) return null;
  if (isPlanLevel(only)) {
    const level = lessonTrackOfTier(only);
    return { level, teams: teams.filter(team => team.level === level) };
  }
  const own = teams.find(({ team_id }) => team_id === only);
  return own ? { level: own.level, teams: [own] } : null;
}

/**
 * A2 usually helps the younger groups and A3 the older ones: whoever has none of them here is with the others. Groups
 * have notes of their own.
 */
export function notesBesideOneClass(
  block: PartBlock | null,
  children: ClubChildren,
  staff_mode: StaffMode,
): Partial<Record<Seat, string>> {
  const own = block?.block_type !== 'station_split' && oneClassOf(block, children.teams);
  const hasOthers = own && classesWithChildren(children).some(team => !own.teams.includes(team));
  if (!hasOthers) return {};
  const notes: Partial<Record<Seat, string>> =
    staff_mode === '2_ADULTS'
      ? { T2: WITH_THE_OTHERS, T3: '' }
      : { [isOneOf(CARD_TRACKS, own.level) ? 'T2' : 'T3']: WITH_THE_OTHERS };
  return { ...notes, ...block?.staff_notes };
}
