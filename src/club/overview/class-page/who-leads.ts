/*
 * Words for who leads a plan row: a fixed phrase for mentors, otherwise the row's own text.
 */
import type { PlanRow } from '../../../rules/club/classes/plan-rows.ts';

export function whoLeads({ who, who_text }: PlanRow): string {
  return who === 'MENTOR' ? 'Mentors lead' : who_text;
}
