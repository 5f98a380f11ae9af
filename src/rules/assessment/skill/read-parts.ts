import { isMarkedThrough } from './last-item-events.ts';
import { type PartWork, partTimeLimit } from './part-work.ts';
import type { SkillCheck } from './skill-check.ts';
import type { SkillCheckForm } from './skill-check-bank.ts';
import { SKILL_CHECK_PARTS, type SkillCheckPart } from './skill-enums.ts';
import { askableQuestions } from './skill-views.ts';

/**
 * The parts that have all their result needs: only “Done with this part” was not pressed. Whether a child who broke off
 * before the time was up has a result is for the adult to say.
 */
export function readParts(form: SkillCheckForm, check: SkillCheck): SkillCheckPart[] {
  const works = check.run?.works ?? {};
  return SKILL_CHECK_PARTS.filter(part => {
    const work = works[part];
    if (!work?.begun) return false;
    const isBrokenOff =
      work.responses.includes(null) && work.banked_sec < (partTimeLimit(part, check.purpose) ?? 0);
    return !isBrokenOff && isRead(part, work, () => askableQuestions(form, check));
  });
}

function isRead(
  part: SkillCheckPart,
  { responses, stopped }: PartWork,
  askable: () => readonly number[],
): boolean {
  switch (part) {
    case 'subtest5_understand':
      return askable().every(index => responses[index] !== null);
    case 'subtest6_grammar':
      return !responses.includes(null);
    default:
      // Nothing is marked right before the last item is named.
      return stopped && responses.includes(true) && isMarkedThrough(responses);
  }
}
