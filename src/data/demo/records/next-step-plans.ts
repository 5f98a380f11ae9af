/*
 * Writes five next-step plans, each resting on the skill check of the same child. A row gives the
 * focus, items and advice; the helper adds the record's base, the home practice of the pack and
 * the decision. The checks must be made beforehand, since a plan stores the id of its source.
 */
import type { NextStepPlan } from '../../../rules/assessment/skill/next-step-plans.ts';
import { PLAN_ENGINE_VERSION } from '../../../rules/assessment/skill/next-step-suggestion.ts';
import { homePracticeOf } from '../../../rules/assessment/skill/plan-decisions.ts';
import type { SkillCheck } from '../../../rules/assessment/skill/skill-check.ts';
import type { HomePackId } from '../../../rules/course/cards/home-packs.ts';
import { firstNameOf } from '../../../rules/model/first-name.ts';
import { childNo } from '../demo-children.ts';
import { type DemoSetting, recordOfChild } from './demo-setting.ts';

/**
 * `pack` and `minutes` end up together in `home_pack`. A row gives `parent_tip_en` just where the
 * pack's own tip should not stand.
 */
type PlanFields = Pick<
  NextStepPlan,
  | 'created_at'
  | 'primary_focus_skill'
  | 'targeted_items'
  | 'classroom_next_step'
  | 'tier_suggestion'
  | 'decided_at'
> &
  Partial<Pick<NextStepPlan, 'parent_tip_en'>> & {
    pack: HomePackId;
    /** The pack's own when missing. */
    minutes?: number;
  };

/** Two plans that wait for review, and three approved ones. */
export function demoNextStepPlans(
  setting: DemoSetting,
  checks: readonly SkillCheck[],
): NextStepPlan[] {
  const nameOf = (child: number) => firstNameOf(childNo(setting.students, child));

  // Later spreads win: the pack's practice comes first and the row's fields after it, so the tip
  // written for child 11 replaces the pack's. A row does not state its decision, which follows
  // from `decided_at`: with a time the plan is APPROVED by the teacher in seat T1, without one it
  // is PENDING_REVIEW.
  function plan(child: number, { pack, minutes, ...fields }: PlanFields): NextStepPlan {
    const record = recordOfChild(setting, child, fields.created_at);
    const practice = homePracticeOf(pack, nameOf(child));
    // The child's first check is the source; for a child with none this would throw.
    return {
      ...record,
      source_assessment_id: checks.find(check => check.student_id === record.student_id)!.id,
      engine_version: PLAN_ENGINE_VERSION,
      ...practice,
      home_pack: { id: pack, minutes: minutes ?? practice.home_pack.minutes },
      ...fields,
      ...(fields.decided_at
        ? { decision: 'APPROVED', decided_by: setting.teachers.T1 }
        : { decision: 'PENDING_REVIEW' }),
    };
  }

  // Shared by children 6 and 10, whose rows differ in time and word chain alone.
  const blendingTh = (child: number, created_at: string, words_for_chain: string[]) =>
    plan(child, {
      created_at,
      primary_focus_skill: 'blend',
      targeted_items: { phonemes_to_flash: ['th'], words_for_chain },
      classroom_next_step:
        'Arm Tapping and the Word Chain in Station R1; add two alien words with th.',
      pack: 'HP_BLEND',
      tier_suggestion: 'Stay / consolidate F1',
      decided_at: '2026-11-14T12:05:00.000Z',
    });

  // The ids follow this order, though the last two plans are a week older by date. A plan is dated
  // four or five minutes after the time of its check, as 10:31 and 10:36 for child 13. The
  // approval for child 11 must stay before 12:12, when the home code is issued, or that code loses
  // its plan.
  return [
    plan(13, {
      created_at: '2026-11-21T10:36:00.000Z',
      primary_focus_skill: 'blend',
      targeted_items: { phonemes_to_flash: ['th', 'v'], words_for_chain: ['tin', 'thin', 'thick'] },
      classroom_next_step:
        'Keep in the F1 to F2 bridge; run Arm Tapping, Word Chain and Alien Word Sound-Buttons.',
      pack: 'HP_BLEND',
      minutes: 12,
      tier_suggestion: 'Hold in the bridge; check again in two weeks',
    }),
    plan(2, {
      created_at: '2026-11-21T10:26:00.000Z',
      primary_focus_skill: 'sounds',
      targeted_items: {
        phonemes_to_flash: ['th', 'v', 'sh'],
        words_for_chain: ['ship', 'shop', 'chop'],
      },
      classroom_next_step: 'Add th, v and sh to the flash cards; Targeted Sound Tap in Station R1.',
      pack: 'HP_SOUNDS',
      minutes: 10,
      tier_suggestion: 'Stay in F2',
    }),
    plan(11, {
      created_at: '2026-11-21T10:52:00.000Z',
      primary_focus_skill: 'understand',
      targeted_items: {
        phonemes_to_flash: [],
        words_for_chain: [],
        grammar_card: 'CAPITALISATION_PROPER_NOUNS',
      },
      classroom_next_step: `In the tiered questions, give ${nameOf(11)} the Why and How questions first.`,
      pack: 'HP_UNDERSTAND',
      parent_tip_en:
        'After the story, ask: Why did she do that? Praise any answer in English or Igbo.',
      tier_suggestion: 'Stay in Intermediate',
      decided_at: '2026-11-21T12:10:00.000Z',
    }),
    blendingTh(6, '2026-11-14T10:24:00.000Z', ['thin', 'thip', 'tip']),
    blendingTh(10, '2026-11-14T10:38:00.000Z', ['then', 'thep', 'den']),
  ];
}
