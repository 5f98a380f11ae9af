import { dateOfDay, dayNumberOf } from '../../../base/dates.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import { latestApprovedPlan } from '../../course/lesson/home-weeks.ts';
import { JOLLY_GROUPS, normaliseSoundId } from '../../course/words/phonemes.ts';
import type { Student } from '../../model/student.ts';
import { isDecidedPlan, type NextStepPlan } from './next-step-plans.ts';
import { withoutLearntParts } from './open-parts.ts';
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

/**
 * Without plans from checks of other skills alone, which don't say that a child has learnt its missing sounds, and
 * without the sounds that a later check has found right, whether or not an adult has decided on that yet.
 */
export function plansAboutSounds(
  plans: readonly NextStepPlan[],
  checks: readonly SkillCheck[],
): NextStepPlan[] {
  const checksOf = groupedBy(checks, check => check.student_id);
  return plans.flatMap(plan => {
    const own = checksOf.get(plan.student_id) ?? [];
    if (asksForSounds(plan)) {
      const left = withoutLearntSounds(plan, own);
      return asksForSounds(left) ? left : [];
    }
    const source = sourceOf(plan, own);
    // The children's list brings a phone the plans without their checks.
    if (!source) return plan.primary_focus_skill === 'on_track' ? plan : [];
    return source.subtests.subtest1_letters || source.subtests.subtest2_sounds ? plan : [];
  });
}

/** The very same plan while later checks have found none of its sounds right. */
export function withoutLearntSounds(
  plan: NextStepPlan,
  checks: readonly SkillCheck[],
): NextStepPlan {
  const source = sourceOf(plan, checks);
  const left = source && withoutLearntParts(source, checks);
  if (left === source) return plan;
  const { weak_letters = [], weak_phonemes = [] } = left?.computed?.weakness_profile ?? {};
  const missing = [...weak_letters, ...weak_phonemes.map(({ phoneme }) => phoneme)];
  return withSounds(plan, sound => missing.includes(sound));
}

function withSounds(plan: NextStepPlan, isLeft: (sound: string) => boolean): NextStepPlan {
  const phonemes_to_flash = plan.targeted_items.phonemes_to_flash.filter(isLeft);
  return { ...plan, targeted_items: { ...plan.targeted_items, phonemes_to_flash } };
}

function sourceOf({ source_assessment_id: id }: NextStepPlan, checks: readonly SkillCheck[]) {
  return checks.find(check => check.id === id);
}

/** Whether an adult has decided that the child reviews sounds on that day: only then its checks have to be known. */
export function reviewsSoundsOn(date: string, plan: NextStepPlan): boolean {
  return isDecidedPlan(plan) && asksForSounds(plan) && isFreshOn(date, plan);
}

function asksForSounds({ targeted_items }: NextStepPlan): boolean {
  return targeted_items.phonemes_to_flash.some(soundIdOf);
}

/** What a plan says to flash, apart by what the child's answers since have shown to be secure. */
export function soundsByNow(
  { targeted_items }: NextStepPlan,
  secure: readonly string[],
): { secure: string[]; left: string[] } {
  const isSecure = (sound: string) => secure.includes(normaliseSoundId(soundIdOf(sound) ?? sound));
  const sounds = targeted_items.phonemes_to_flash;
  return { secure: sounds.filter(isSecure), left: sounds.filter(sound => !isSecure(sound)) };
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
