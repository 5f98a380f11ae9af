/*
 * Gathers what several active children find hard into candidates, each with a skill, a label and
 * the children's ids. One path starts from the last approved plan of each child, the other from
 * the suspected gaps noted in the given sessions. Both end in the same shape, so that a caller can
 * rank them together. A group that is too small yields nothing, and nothing passed in is changed.
 */
import { compareCodeUnits } from '../../../base/compare.ts';
import { isOneOf } from '../../../base/fields.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import { tagLabel } from '../../assessment/notes/observation-tags.ts';
import type { LiveObservation } from '../../assessment/notes/observations.ts';
import type { NextStepPlan } from '../../assessment/skill/next-step-plans.ts';
import { latestApprovedPlan } from '../../course/lesson/home-weeks.ts';
import type { Student } from '../../model/student.ts';

/* What several children have lately found hard, from their skill checks and from class notes. */

const ADAPT_SKILLS = ['sounds', 'blend', 'read', 'understand', 'grammar'] as const;
export type AdaptSkill = (typeof ADAPT_SKILLS)[number];

export interface AdaptCandidate {
  /** `plans:<skill>` or `notes:<tag>`: the plan keeps its decisions under this id. */
  readonly id: string;
  readonly source: 'PLANS' | 'NOTES';
  readonly skill: AdaptSkill;
  readonly focus_label: string;
  readonly student_ids: readonly string[];
}

export type AdaptChild = Pick<Student, 'student_id' | 'active' | 'current_group'>;

const SKILL_LABELS: Readonly<Record<AdaptSkill, string>> = {
  sounds: 'sounds',
  blend: 'blend',
  read: 'word reading',
  understand: 'understanding',
  grammar: 'grammar',
};

/**
 * Serves twice: as the fewest children for a skill, and as the fewest plans that must share a
 * phoneme before the label names it.
 */
const FEWEST_PLANS = 2;
const FEWEST_NOTED_CHILDREN = 3;

/** Each active child counts once, with the plan that an adult decided last. */
export function candidatesFromPlans(
  children: readonly AdaptChild[],
  plans: readonly NextStepPlan[],
  since?: string,
): AdaptCandidate[] {
  const plansOfChild = groupedBy(plans, plan => plan.student_id);
  // The latest plan is picked before the skill is looked at, so an older "blend" plan no longer
  // counts once a newer one says "on_track". The dates are compared as text, which needs ISO
  // strings in UTC on both sides.
  const recent = children
    .filter(child => child.active)
    .flatMap(({ student_id: id }) => latestApprovedPlan(plansOfChild.get(id) ?? [], id) ?? [])
    .filter(plan => !since || (plan.decided_at ?? plan.created_at) >= since);

  return ADAPT_SKILLS.flatMap((skill): AdaptCandidate[] => {
    const ofSkill = recent.filter(plan => plan.primary_focus_skill === skill);
    if (ofSkill.length < FEWEST_PLANS) return [];
    const focus_label = [SKILL_LABELS[skill], commonestPhoneme(ofSkill)]
      .filter(Boolean)
      .join(' & ');
    const student_ids = childrenOf(ofSkill);
    return [{ id: `plans:${skill}`, source: 'PLANS', skill, focus_label, student_ids }];
  });
}

export function candidatesFromNotes(
  children: readonly AdaptChild[],
  observations: readonly LiveObservation[],
  sessionIds: ReadonlySet<string>,
): AdaptCandidate[] {
  const active = new Set(children.filter(child => child.active).map(child => child.student_id));
  const gaps = observations.filter(
    ({ session_id, signal_type, student_id }) =>
      sessionIds.has(session_id) && signal_type === 'SUSPECTED_GAP' && active.has(student_id),
  );
  // A note with two tags counts for both, so one child can stand in several candidates.
  return [...new Set(gaps.flatMap(note => note.tags))].flatMap((tag): AdaptCandidate[] => {
    const notes = gaps.filter(note => note.tags.includes(tag));
    const student_ids = childrenOf(notes);
    const skill = commonestSkill(notes);
    // Children are counted, not notes: gaps noted for a, b and b again make two children, one
    // short of three.
    if (student_ids.length < FEWEST_NOTED_CHILDREN || !skill) return [];
    return [
      { id: `notes:${tag}`, source: 'NOTES', skill, focus_label: tagLabel(tag), student_ids },
    ];
  });
}

function childrenOf(records: readonly { student_id: string }[]): string[] {
  // A fixed order, whatever the order of the records.
  return [...new Set(records.map(record => record.student_id))].sort(compareCodeUnits);
}

/** None unless two plans agree on one. */
function commonestPhoneme(plans: readonly NextStepPlan[]): string | undefined {
  // The inner set lets a plan that lists "th" twice count once. With "th" in three plans and "ai"
  // in two, "th" wins; on equal counts the lower code units decide.
  const flashed = plans.flatMap(plan => [...new Set(plan.targeted_items.phonemes_to_flash)]);
  return [...groupedBy(flashed, phoneme => phoneme)]
    .filter(([, times]) => times.length >= FEWEST_PLANS)
    .sort(([a, aTimes], [b, bTimes]) => bTimes.length - aTimes.length || compareCodeUnits(a, b))
    .at(0)?.[0];
}

function commonestSkill(notes: readonly LiveObservation[]): AdaptSkill | undefined {
  const named = notes
    .flatMap(note => [...new Set(note.skill_domains)])
    .map(domain => (domain === 'letters' ? 'sounds' : domain))
    .filter(domain => isOneOf(ADAPT_SKILLS, domain));
  const count = (skill: AdaptSkill) => named.filter(other => other === skill).length;
  // Skills that no note names drop out, so notes on engagement alone give undefined. The sort is
  // stable: on a tie the skill that comes earlier in ADAPT_SKILLS wins.
  return ADAPT_SKILLS.filter(count).sort((a, b) => count(b) - count(a))[0];
}
