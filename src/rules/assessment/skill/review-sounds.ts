import { dateOfDay, dayNumberOf } from '../../../base/dates.ts';
import { latestApprovedPlan } from '../../course/lesson/home-weeks.ts';
import { JOLLY_GROUPS, normaliseSoundId } from '../../course/words/phonemes.ts';
import type { Student } from '../../model/student.ts';
import type { NextStepPlan } from './next-step-plans.ts';
import type { SkillCheck } from './skill-check.ts';

const FRESH_DAYS = 28;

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
  const day = dayNumberOf(sessionDate);
  const tomorrow = dateOfDay(day + 1);
  const oldest = dateOfDay(day - FRESH_DAYS);
  const recent = plans.filter(plan => {
    const date = planDateOf(plan);
    return oldest <= date && date < tomorrow;
  });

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

/** Without those from checks of other skills alone: they don't say that a child has learnt its missing sounds. */
export function plansAboutSounds(
  plans: readonly NextStepPlan[],
  checks: readonly Pick<SkillCheck, 'id' | 'subtests'>[],
): NextStepPlan[] {
  const partsOf = new Map(checks.map(({ id, subtests }) => [id, subtests]));
  return plans.filter(({ source_assessment_id, primary_focus_skill, targeted_items }) => {
    if (targeted_items.phonemes_to_flash.some(soundIdOf)) return true;
    const parts = partsOf.get(source_assessment_id);
    // The children's list brings a phone the plans without their checks.
    if (!parts) return primary_focus_skill === 'on_track';
    return Boolean(parts.subtest1_letters || parts.subtest2_sounds);
  });
}

/** The sound that an adult, a letter or a card writes so. */
export function soundIdOf(written: string): string | undefined {
  const name = written.trim().toLowerCase();
  const known = SPELLED_ALIKE.get(name);
  return known ?? SOUND_ORDER.find(id => id === name || normaliseSoundId(id) === name);
}

/** When an adult decided about the plan; before that, when it was made. */
function planDateOf({ decided_at, created_at }: NextStepPlan): string {
  return decided_at ?? created_at;
}
