import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import {
  type RunnablePlan,
  seatClassesOfBlock,
} from '../../course/plan/lessons/block-lesson-scripts.ts';
import { everySlot } from '../../course/plan/lessons/lessons-by-slot.ts';
import { SEATS, type Seat } from '../../model/club-constants.ts';
import { shortLevelName } from '../../model/levels.ts';
import type { Student } from '../../model/student.ts';
import type { Team } from '../../model/team.ts';
import { planClasses } from './band-rows.ts';
import { trackOfStudent } from './team-members.ts';

export interface ClubChildren {
  readonly students: readonly Student[];
  readonly teams: readonly Team[];
}

/**
 * What the adults read in place of the built-in task when no class that they would lead in the block has
 * children: lessons and notes are written for a club with every level. A note of the plan's own stays.
 */
export function nobodyYetNotes(
  plan: RunnablePlan,
  block: Pick<PlanBlock, 'instance_id' | 'staff_notes'>,
  { students, teams }: ClubChildren,
): Partial<Record<Seat, string>> {
  const active = students.filter(child => child.active);
  const taught = new Set<string>(active.flatMap(child => trackOfStudent(child, teams) ?? []));
  // On the first day nobody is placed yet: there is no other group to help.
  if (taught.size === 0) return {};
  const led = seatClassesOfBlock(plan, block.instance_id, everySlot(null), planClasses(teams));
  const notes = SEATS.flatMap(seat => {
    const levels = led[seat] ?? [];
    const hasTask = levels.length === 0 || levels.some(level => taught.has(level));
    if (hasTask || block.staff_notes?.[seat]) return [];
    const names = levels.map(shortLevelName).join(' and ');
    return [[seat, `${names}: nobody yet, so help another group.`]];
  });
  return Object.fromEntries(notes);
}
