import { judgedParts, type NextStepPlan, weakPartsOf } from './next-step-plans.ts';
import { type PartStatus, subtestStatus } from './part-results.ts';
import { needsNextStepPlan, type SkillCheck } from './skill-check.ts';
import { checksNewestFirst } from './skill-check-choice.ts';
import { isSkillCheckResult } from './skill-check-result.ts';
import { SUBTESTS, type Subtest } from './skill-enums.ts';

/** A part that a child still has to practise, and the check that was the last to look at it. */
export interface OpenPart {
  id: Subtest;
  status: Exclude<PartStatus, 'MASTERED'>;
  check: SkillCheck;
}

/** What the child's skill checks have shown to be weak, the newest first. */
export function openParts(checks: readonly SkillCheck[], studentId: string): OpenPart[] {
  return [...lastLooks(checks, studentId)].flatMap(([id, check]) => {
    const status = weaknessIn(check, id);
    return status ? { id, status, check } : [];
  });
}

/**
 * The last check to look at each part. A usual check speaks for all parts. One of single parts, as a class note asks for
 * it, says nothing of the gaps that those before it have shown in others, and neither do the made-up words before a
 * move up.
 */
function lastLooks(
  checks: readonly SkillCheck[],
  studentId: string,
): ReadonlyMap<Subtest, SkillCheck> {
  const looks = new Map<Subtest, SkillCheck>();
  for (const check of checksNewestFirst(checks, studentId).filter(({ computed }) => computed)) {
    const isWhole = !isOfSingleParts(check);
    for (const id of SUBTESTS) {
      if (!looks.has(id) && (isWhole || statusIn(check, id) !== null)) looks.set(id, check);
    }
    if (isWhole) break;
  }
  return looks;
}

/** The same for lists that don't count the made-up words before a move up: those can close a gap there, not open one. */
export function openInSkillChecks(checks: readonly SkillCheck[], studentId: string): OpenPart[] {
  const counted = checks.filter(check => isSkillCheckResult(check) || !needsNextStepPlan(check));
  return openParts(counted, studentId);
}

export function isOfSingleParts(check: SkillCheck): boolean {
  return judgedParts(check).length < SUBTESTS.length;
}

/** The first part with a gap, else the first that is still developing. */
export function weakestOf(open: readonly OpenPart[]): OpenPart | null {
  const inOrder = SUBTESTS.flatMap(id => open.filter(part => part.id === id));
  return inOrder.find(({ status }) => status === 'GAP') ?? inOrder[0] ?? null;
}

/**
 * Whether a plan still says what the child needs. One that found it on track does until another check finds a gap. A plan
 * whose check isn't among the `checks`, as on a phone, counts.
 */
export function isPlanOpen(
  plan: NextStepPlan,
  open: readonly OpenPart[],
  checks: readonly SkillCheck[],
): boolean {
  const source = plan.source_assessment_id;
  if (!checks.some(({ id }) => id === source)) return true;
  const parts = weakPartsOf(plan, checks);
  return parts.length === 0
    ? open.every(({ check }) => check.id === source)
    : open.some(({ id }) => parts.includes(id));
}

/**
 * The check without the parts that a later one has found right: a plan that is made of it again is about the rest. Null
 * when no gap is left.
 */
export function withoutLearntParts(
  check: SkillCheck,
  checks: readonly SkillCheck[],
): SkillCheck | null {
  const looks = lastLooks(checks, check.student_id);
  const isLearnt = (id: Subtest) => {
    const look = looks.get(id);
    return look !== undefined && look.id !== check.id && !weaknessIn(look, id);
  };
  const tested = SUBTESTS.filter(id => check.subtests[id]);
  const left = tested.filter(id => !isLearnt(id));
  if (left.length === tested.length) return check;
  return left.some(id => weaknessIn(check, id)) ? withParts(check, left) : null;
}

/** The newest check with open parts as if the child had been asked for those alone: a plan is made from them. */
export function checkOfOpenParts(open: readonly OpenPart[]): SkillCheck | null {
  const check = open[0]?.check;
  const ids = open.filter(part => part.check === check).map(({ id }) => id);
  return check ? withParts(check, ids) : null;
}

function withParts(check: SkillCheck, ids: readonly Subtest[]): SkillCheck {
  if (!check.computed) return check;
  const ofPart = <T>(id: Subtest, list: T[]) => (ids.includes(id) ? list : []);
  const { weakness_profile: weak, memorisation_alert } = check.computed;
  const { decodable, nonwords, tricky } = weak.weak_words;
  const subtests = Object.fromEntries(ids.map(id => [id, check.subtests[id]]));
  const weakness_profile = {
    weak_letters: ofPart('subtest1_letters', weak.weak_letters),
    weak_phonemes: ofPart('subtest2_sounds', weak.weak_phonemes),
    weak_words: {
      decodable: ofPart('subtest4_read', decodable),
      nonwords: ofPart('subtest3_blend', nonwords),
      tricky: ofPart('subtest4_read', tricky),
    },
    weak_grammar: ofPart('subtest6_grammar', weak.weak_grammar),
  };
  const isAlert = memorisation_alert && ids.includes('subtest3_blend');
  const computed = { ...check.computed, weakness_profile, memorisation_alert: isAlert };
  return { ...check, subtests, computed };
}

function weaknessIn(check: SkillCheck, id: Subtest): OpenPart['status'] | null {
  const status = statusIn(check, id);
  return status === 'MASTERED' ? null : status;
}

/** Who passes the made-up words before a move up needs no practice in them. */
function statusIn(check: SkillCheck, id: Subtest): PartStatus | null {
  const isPassed = id === 'subtest3_blend' && !needsNextStepPlan(check);
  return isPassed ? 'MASTERED' : subtestStatus(check.subtests, id);
}
