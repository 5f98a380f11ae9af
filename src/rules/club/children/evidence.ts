import type { LiveObservation } from '../../assessment/notes/observations.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { NextStepPlan } from '../../assessment/skill/next-step-plans.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';

/** What shows how children read, of the whole club or of one child. */
export interface Evidence {
  /** Placements and big assessments alike. */
  assessments: readonly Assessment[];
  checks: readonly SkillCheck[];
  plans: readonly NextStepPlan[];
  notes: readonly LiveObservation[];
}
