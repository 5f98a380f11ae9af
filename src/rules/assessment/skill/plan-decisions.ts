import { trimmedTo } from '../../../base/typed-text.ts';
import {
  HOME_PACKS,
  type HomePackId,
  parentTipById,
  personaliseTip,
} from '../../course/cards/home-packs.ts';
import type { NextStepPlan } from './next-step-plans.ts';

const NOTE_MAX = 280;

export type PlanReview<E extends string> =
  { ok: true; plan: NextStepPlan } | { ok: false; error: E };

export function approvePlan(
  plan: NextStepPlan,
  teacherId: string,
  at: string,
): PlanReview<'NOT_PENDING'> {
  if (plan.decision !== 'PENDING_REVIEW') return { ok: false, error: 'NOT_PENDING' };
  return {
    ok: true,
    plan: { ...plan, decision: 'APPROVED', decided_by: teacherId, decided_at: at },
  };
}

export interface PlanChanges {
  classroom_next_step?: string;
  tier_suggestion?: string;
  home_pack_id?: string;
  /** For the parent tip of another home pack. */
  first_name?: string;
}

/** An adult's own version of the plan; a text left blank keeps the suggested one. */
export function overridePlan(
  plan: NextStepPlan,
  note: string,
  teacherId: string,
  at: string,
  changes: PlanChanges = {},
): PlanReview<'NOT_PENDING' | 'NOTE_REQUIRED' | 'BAD_PACK'> {
  if (plan.decision !== 'PENDING_REVIEW') return { ok: false, error: 'NOT_PENDING' };
  const override_note = trimmedTo(note, NOTE_MAX);
  if (override_note === '') return { ok: false, error: 'NOTE_REQUIRED' };

  const { home_pack_id = plan.home_pack.id, first_name = '' } = changes;
  const homePractice = homePracticeAfter(plan, home_pack_id, first_name);
  if (!homePractice) return { ok: false, error: 'BAD_PACK' };
  return {
    ok: true,
    plan: {
      ...plan,
      decision: 'OVERRIDDEN',
      override_note,
      decided_by: teacherId,
      decided_at: at,
      classroom_next_step: changes.classroom_next_step?.trim() || plan.classroom_next_step,
      tier_suggestion: changes.tier_suggestion?.trim() || plan.tier_suggestion,
      ...homePractice,
    },
  };
}

/** Nothing changes with the plan's own pack, even one that only a newer version knows. */
function homePracticeAfter(
  plan: NextStepPlan,
  packId: string,
  firstName: string,
): Partial<HomePractice> | null {
  if (packId === plan.home_pack.id) return {};
  return isHomePackId(packId) ? homePracticeOf(packId, firstName) : null;
}

function isHomePackId(id: string): id is HomePackId {
  return Object.hasOwn(HOME_PACKS, id);
}

type HomePractice = Pick<
  NextStepPlan,
  'home_pack' | 'parent_tip_id' | 'parent_tip_en' | 'parent_tip_ig'
>;

/** The home pack's part of a plan, with the tip that goes with the pack. */
export function homePracticeOf(id: HomePackId, firstName: string): HomePractice {
  const { minutes, tip_id } = HOME_PACKS[id];
  const { en, ig } = personaliseTip(parentTipById(tip_id)!, firstName);
  return {
    home_pack: { id, minutes },
    parent_tip_id: tip_id,
    parent_tip_en: en,
    parent_tip_ig: ig,
  };
}
