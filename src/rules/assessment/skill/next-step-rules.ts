import type { Track } from '../../model/tracks.ts';
import { type PartStatus, partResult, worstStatus } from './part-results.ts';
import { takesGrammar } from './planned-parts.ts';
import type { SkillCheck } from './skill-check.ts';
import { understandStatus } from './skill-scoring.ts';
import { SKILL_CHECK_THRESHOLDS } from './skill-thresholds.ts';

/** In the order in which the skills build on each other. */
export const PLAN_RULES = ['SOUNDS', 'BLEND', 'READ', 'UNDERSTAND', 'GRAMMAR'] as const;
export type PlanRule = (typeof PLAN_RULES)[number];

export interface RuleHit {
  rule: PlanRule;
  status: Exclude<PartStatus, 'MASTERED'>;
}

export type CheckForPlan = Pick<SkillCheck, 'subtests' | 'computed'>;

/** The skills that a child still has to practise. */
export function planRuleHits(check: CheckForPlan, track: Track): RuleHit[] {
  return PLAN_RULES.flatMap((rule): RuleHit[] => {
    const status = ruleStatus(rule, check, track);
    return status && status !== 'MASTERED' ? [{ rule, status }] : [];
  });
}

/** The skill to work on: the first with a gap, else the first that is still developing. */
export function focusRuleOf(hits: readonly RuleHit[]): PlanRule | null {
  const focus = hits.find(({ status }) => status === 'GAP') ?? hits[0];
  return focus?.rule ?? null;
}

function ruleStatus(
  rule: PlanRule,
  { subtests, computed }: CheckForPlan,
  track: Track,
): PartStatus | null {
  switch (rule) {
    case 'SOUNDS':
      return worstStatus([subtests.subtest1_letters, subtests.subtest2_sounds]);
    case 'BLEND': {
      const blend = partResult(subtests, 'subtest3_blend');
      const isWeak =
        (blend?.nonword_pct ?? 100) < SKILL_CHECK_THRESHOLDS.blend.nonword_pct_min ||
        computed?.memorisation_alert;
      return isWeak ? 'GAP' : (blend?.status ?? null);
    }
    case 'READ':
      return worstStatus([partResult(subtests, '4A'), partResult(subtests, '4B')]);
    case 'UNDERSTAND': {
      const status = understandStatus(subtests.subtest5_understand?.responses ?? []);
      // A child who is still developing can go on with other skills.
      return status === 'GAP' ? status : null;
    }
    case 'GRAMMAR':
      return takesGrammar(track) ? (subtests.subtest6_grammar?.status ?? null) : null;
  }
}
