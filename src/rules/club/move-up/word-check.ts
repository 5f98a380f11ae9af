import { resultTime } from '../../assessment/notes/result-day.ts';
import { withSkillCheck } from '../../assessment/notes/skill-checked.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import { passesNonwordCheck } from '../../assessment/skill/skill-scoring.ts';
import type { Student, WordCheck } from '../../model/student.ts';

/** Percent of made-up words read right, unmarked ones counting as wrong; null without that part. */
export function nonwordPercent(check: SkillCheck): number | null {
  const blend = check.subtests.subtest3_blend;
  if (!blend) return null;
  if (blend.nonword_pct !== undefined) return blend.nonword_pct;
  const right = blend.responses.filter(response => response === true).length;
  return right === 0 ? 0 : Math.round((100 * right) / blend.responses.length);
}

/**
 * Whether a check says if a child may move up. A phone doesn't know who is ready, and starts a whole skill
 * check. That has the same made-up words: who passes them there need not read them again. It holds back only
 * a child who seems to read from memory.
 */
export function isWordCheck({ purpose, subtests, computed }: SkillCheck): boolean {
  const blend = subtests.subtest3_blend;
  if (purpose === 'MOVE_UP_CHECK' || computed?.memorisation_alert) return true;
  return blend !== undefined && passesNonwordCheck(blend);
}

export function wordCheckOf(check: SkillCheck): WordCheck {
  const checked_at = resultTime(check.assessed_on, check.updated_at);
  return { checked_at, pct: nonwordPercent(check) ?? 0, form_id: check.form_id };
}

/** The very same child when the check is known or older. */
export function withWordCheck(child: Student, word_check: WordCheck | undefined): Student {
  if (!word_check || !(word_check.checked_at > (child.word_check?.checked_at ?? ''))) return child;
  return { ...child, word_check };
}

/** The child with what other devices are to know of a check; the very same one without news. */
export function withFinishedCheck(child: Student, check: SkillCheck): Student {
  const checked = withSkillCheck(child, check);
  const counts = check.status === 'COMPLETED' && isWordCheck(check);
  return counts ? withWordCheck(checked, wordCheckOf(check)) : checked;
}
