import { dateOfDay, dayNumberOf } from '../../../base/dates.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import { latestApprovedPlan } from '../../course/lesson/home-weeks.ts';
import { JOLLY_GROUPS, normaliseSoundId } from '../../course/words/phonemes.ts';
import type { Student } from '../../model/student.ts';
import { isDecidedPlan, type NextStepPlan } from './next-step-plans.ts';
import type { SkillCheck } from './skill-check.ts';

const FRESH_DAYS = 28;
/** From the first minute of the oldest day to the last of the session's. */
const FRESH_MS = (FRESH_DAYS + 1) * 86_400_000;

const SOUND_ORDER = JOLLY_GROUPS.flat();

/** Letters that adults write for a sound whose name differs. */
const SPELLED_ALIKE: ReadonlyMap<string, string> = new Map([
  ['c', 'c_k'],
  ['k', 'c_k'],
  ['q', 'qu'],
]);

/** The sounds that approved plans of the last four weeks ask for, most wanted first. */
export function reviewSoundsFromSkillChecks(
  plans: readonly NextStepPlan[],
  students: readonly Pick<Student, 'student_id' | 'active'>[],
  sessionDate: string,
): string[] {
  const recent = plans.filter(plan => isFreshOn(sessionDate, plan));

  const wanted = students
    .filter(({ active }) => active)
    .flatMap(({ student_id }) => {
      const plan = latestApprovedPlan(recent, student_id);
      return [...new Set(plan?.targeted_items.phonemes_to_flash.map(soundIdOf))];
    });
  const countOf = (sound: string) => wanted.filter(other => other === sound).length;
  return SOUND_ORDER.filter(sound => wanted.includes(sound)).sort(
    (a, b) => countOf(b) - countOf(a),
  );
}

/** Whether the warm-up of that day still reviews what the plan asks for. */
export function isFreshOn(date: string, plan: NextStepPlan): boolean {
  const day = dayNumberOf(date);
  const planned = planDateOf(plan);
  return dateOfDay(day - FRESH_DAYS) <= planned && planned < dateOfDay(day + 1);
}

/** Without those from checks of other skills alone: they don't say that a child has learnt its missing sounds. */
export function plansAboutSounds(
  plans: readonly NextStepPlan[],
  checks: readonly Pick<SkillCheck, 'id' | 'subtests'>[],
): NextStepPlan[] {
  const partsOf = new Map(checks.map(({ id, subtests }) => [id, subtests]));
  return plans.filter(plan => {
    if (asksForSounds(plan)) return true;
    const parts = partsOf.get(plan.source_assessment_id);
    // The children's list brings a phone the plans without their checks.
    if (!parts) return plan.primary_focus_skill === 'on_track';
    return Boolean(parts.subtest1_letters || parts.subtest2_sounds);
  });
}

/**
 * The ids of the checks that `plansAboutSounds` has to know. A plan without sounds can only end the review of those that
 * another plan of the child asks for, and only while both are fresh.
 */
export function checksToKnow(plans: readonly NextStepPlan[]): string[] {
  const decided = plans.filter(isDecidedPlan);
  const asking = groupedBy(decided.filter(asksForSounds), plan => plan.student_id);
  const timeOf = (plan: NextStepPlan) => Date.parse(planDateOf(plan));
  const mayEndReview = (plan: NextStepPlan) => {
    const others = asking.get(plan.student_id) ?? [];
    return others.some(other => Math.abs(timeOf(plan) - timeOf(other)) < FRESH_MS);
  };
  return decided
    .filter(plan => !asksForSounds(plan) && mayEndReview(plan))
    .map(plan => plan.source_assessment_id);
}

function asksForSounds({ targeted_items }: NextStepPlan): boolean {
  return targeted_items.phonemes_to_flash.some(soundIdOf);
}

/** The sound that an adult, a letter or a card writes so. */
export function soundIdOf(written: string): string | undefined {
  const name = written.trim().toLowerCase();
  const known = SPELLED_ALIKE.get(name);
  return known ?? SOUND_ORDER.find(id => id === name || normaliseSoundId(id) === name);
}

/** When an adult decided about the plan; before that, when it was made. */
export function planDateOf({ decided_at, created_at }: NextStepPlan): string {
  return decided_at ?? created_at;
}
