/*
 * Makes skill checks and next-step plans for tests. A check is either played event by event
 * through the real reducer or assembled as finished from short notes on how its parts went. The
 * second way scores the parts one after another, gathers their results and computes the outcome
 * from them with the real rules. A plan is then derived from such a check.
 */
import { skillCheckBank } from '../../content/assessment/skill-check-bank.ts';
import {
  type NextStepPlan,
  newNextStepPlan,
} from '../../rules/assessment/skill/next-step-plans.ts';
import { suggestNextStep } from '../../rules/assessment/skill/next-step-suggestion.ts';
import { partItems } from '../../rules/assessment/skill/part-items.ts';
import {
  partResult,
  type SkillCheckSubtests,
  withPartResult,
} from '../../rules/assessment/skill/part-results.ts';
import {
  type NewSkillCheck,
  newSkillCheck,
  type SkillCheck,
} from '../../rules/assessment/skill/skill-check.ts';
import { skillCheckFormOf } from '../../rules/assessment/skill/skill-check-bank.ts';
import type { SkillCheckEvent } from '../../rules/assessment/skill/skill-check-events.ts';
import { computeSkillCheck } from '../../rules/assessment/skill/skill-check-outcome.ts';
import { skillCheckReducer } from '../../rules/assessment/skill/skill-check-run.ts';
import {
  SKILL_CHECK_PARTS,
  type SkillCheckPart,
  subtestOfPart,
} from '../../rules/assessment/skill/skill-enums.ts';
import { scorePart } from '../../rules/assessment/skill/skill-scoring.ts';

const START = '2026-01-17T09:00:00.000Z';

/** A check of an F1 child on form A that has just been opened. */
export function aNewSkillCheck(fields: Partial<NewSkillCheck> = {}): SkillCheck {
  return newSkillCheck({
    id: 'check-1',
    cohort_id: 'club-1',
    student_id: 'child-1',
    week_number: 2,
    assessed_on: '2026-01-17',
    assessor_teacher_id: 'teacher-1',
    device_id: 'device-1',
    form_id: 'A',
    purpose: 'ON_DEMAND',
    planned_subtests: [],
    track: 'B1',
    at: START,
    ...fields,
  });
}

/** The check after the events; a refusal fails the test. */
export function runSkillCheck(check: SkillCheck, events: readonly SkillCheckEvent[]): SkillCheck {
  // Each event acts on the check that the previous one returned, so their order counts.
  return events.reduce((current, event) => {
    const next = skillCheckReducer(skillCheckBank, current, event);
    if (typeof next === 'string') throw new Error(`${event.type}: ${next}`);
    return next;
  }, check);
}

/** How a part went: everything right in a minute, but for what is given. */
export interface PartMarks {
  /**
   * Positions counted from 0. One at or beyond `attempted` has no effect, as that item counts as
   * not reached.
   */
  wrong?: readonly number[];
  /** How many items the child reached. */
  attempted?: number;
  seconds?: number;
  early_stop?: boolean;
}

/** A completed check with these parts. */
export function aSkillCheck({
  parts = {},
  reads_familiar_text = false,
  ...fields
}: Partial<SkillCheck> & {
  parts?: Partial<Record<SkillCheckPart, PartMarks>>;
  reads_familiar_text?: boolean;
} = {}): SkillCheck {
  const { run: _, ...check } = { ...aNewSkillCheck(), ...fields };
  const form = skillCheckFormOf(skillCheckBank, check.form_id);
  // Follows the order of `SKILL_CHECK_PARTS`, whatever the order of the keys in `parts`.
  const done = SKILL_CHECK_PARTS.filter(part => parts[part]);
  // `finished` holds the results so far, because scoring is given the `4B` result as its passage,
  // if that part has been scored by then.
  const subtests = done.reduce<SkillCheckSubtests>((finished, part) => {
    const { wrong = [], attempted, seconds = 60, early_stop = false } = parts[part]!;
    const items = partItems(form, part, check.purpose);
    // With five items, `wrong` [1] and `attempted` 3, the responses are true, false, true, null,
    // null.
    const result = scorePart({
      part,
      purpose: check.purpose,
      responses: items.map((_, i) =>
        i >= (attempted ?? items.length) ? null : !wrong.includes(i),
      ),
      elapsed_sec: seconds,
      early_stop,
      passage: partResult(finished, '4B'),
    });
    return withPartResult(finished, part, result);
  }, {});
  // The `Set` keeps a subtest from being planned twice when several of its parts are given.
  const marked = {
    ...check,
    planned_subtests: [...new Set(done.map(subtestOfPart))],
    status: 'COMPLETED' as const,
    subtests,
  };
  // `fields` are spread a second time, so that a given status or outcome wins over the derived
  // one.
  return {
    ...marked,
    computed: computeSkillCheck(form, marked, { reads_familiar_text }),
    ...fields,
  };
}

/** The plan that a completed check suggests for an F1 child, waiting for review. */
export function aPlanOf(check: SkillCheck, fields: Partial<NextStepPlan> = {}): NextStepPlan {
  const suggestion = suggestNextStep(check, { first_name: 'Ada', track: 'B1' });
  // Taken from the day of the check, so a check with another date moves its plan along.
  const created_at = `${check.assessed_on}T11:00:00.000Z`;
  return { ...newNextStepPlan(check, suggestion, { id: 'plan-1', created_at }), ...fields };
}
