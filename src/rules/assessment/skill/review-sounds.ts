import { dateOfDay, dayNumberOf } from '../../../base/dates.ts';
import { latestApprovedPlan } from '../../course/lesson/home-weeks.ts';
import { JOLLY_GROUPS, normaliseSoundId } from '../../course/words/phonemes.ts';
import type { Student } from '../../model/student.ts';
import type { NextStepPlan } from './next-step-plans.ts';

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
function isFreshOn(date: string, plan: NextStepPlan): boolean {
  const day = dayNumberOf(date);
  const planned = planDateOf(plan);
  return dateOfDay(day - FRESH_DAYS) <= planned && planned < dateOfDay(day + 1);
}

/** The sound that an adult, a letter or a card writes so. */
function soundIdOf(written: string): string | undefined {
  const name = written.trim().toLowerCase();
  const known = SPELLED_ALIKE.get(name);
  return known ?? SOUND_ORDER.find(id => id === name || normaliseSoundId(id) === name);
}

/** When an adult decided about the plan; before that, when it was made. */
export function planDateOf({ decided_at, created_at }: NextStepPlan): string {
  return decided_at ?? created_at;
}
