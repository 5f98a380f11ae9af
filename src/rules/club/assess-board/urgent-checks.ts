import { asSentence } from '../../../base/as-sentence.ts';
import { childrenText, listText } from '../../../base/figure-text.ts';
import { currentWave } from '../../assessment/big/assessment-windows.ts';
import { assessedInWeek } from '../../assessment/big/reassessment-tiers.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { expectedChildren } from '../../assessment/queue/present-children.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import { byChildName } from '../../model/child-names.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { Student } from '../../model/student.ts';
import { moveUpToCheck } from '../figures/club-figures.ts';
import { moveUpState } from '../move-up/move-up-state.ts';
import { latestPromotionDecisions } from '../move-up/promotions.ts';
import { childrenToHearAgain } from '../move-up/to-hear-again.ts';
import { placementsOnHold } from './placements-on-hold.ts';

const REASONS = {
  /** By a class note, or by the lead teacher before a move up. */
  ASKED: 'Checks asked for',
  /** Of made-up words. Not “ready to move up”: so is who has passed it and waits for the lead teacher. */
  READY: '30-second check before a move up',
} as const;
type UrgentReason = keyof typeof REASONS;

/** Why children who have a level can't wait until it is their turn to be placed again. */
export type UrgentChecks = ReadonlyMap<string, UrgentReason>;

export interface CheckedClub {
  config: ClubConfig;
  students: readonly Student[];
  sessions: readonly ClassSession[];
  assessments: readonly Assessment[];
  diagnostics: readonly SkillCheck[];
  /** By child: the check that a class note asks for. */
  askedChecks: ReadonlyMap<string, string>;
}

/** Of the children who are at the session or may still come. */
export function urgentChecks(session: ClassSession, club: CheckedClub): UrgentChecks {
  const { askedChecks } = club;
  const placed = placedChildren(session, club);
  const isToPlace = placementAskedFor(placed, session, club);
  const isAsked = (id: string) =>
    isToPlace(id) || Boolean(askedChecks.get(id)?.includes('skill check'));
  const ready = childrenToCheck(placed, club);
  const asked = placed.filter(child => isAsked(child.student_id));
  const urgent = [...new Set([...asked, ...ready])].sort(byChildName);
  return new Map(urgent.map(({ student_id: id }) => [id, isAsked(id) ? 'ASKED' : 'READY']));
}

function placementAskedFor(
  placed: readonly Student[],
  session: ClassSession,
  club: CheckedClub,
): (id: string) => boolean {
  const again = childrenToHearAgain(placed, club.sessions);
  const onHold = placementsOnHold(club, session.week_number);
  const { week_number, session_date: date } = session;
  // The list leaves them out until the week after, also where the club meets twice a week.
  const placedThisWeek = assessedInWeek(club.assessments, week_number, { students: placed, date });
  const isAsked = (id: string) => club.askedChecks.get(id)?.includes('placement') ?? false;
  return id => (isAsked(id) || (again.has(id) && !onHold.has(id))) && !placedThisWeek.has(id);
}

/** Whether the session's adults need the papers of placements for a child who has a level. */
export function isPlacementAsked(session: ClassSession, club: CheckedClub): boolean {
  const placed = placedChildren(session, club);
  const isToPlace = placementAskedFor(placed, session, club);
  return placed.some(({ student_id }) => isToPlace(student_id));
}

/** Whether the session's adults need the cards of skill checks, also where its plan has no time for any. */
export function isSkillCheckDue(session: ClassSession, club: CheckedClub): boolean {
  const { students, askedChecks } = club;
  const coming = expectedChildren(session, students);
  const isAsked = (id: string) => askedChecks.get(id)?.includes('skill check');
  if (coming.some(child => isAsked(child.student_id))) return true;
  const placed = placedChildren(session, club);
  const others = placed.filter(child => !askedChecks.has(child.student_id));
  return (
    childrenToCheck(placed, club).length > 0 || childrenBelowClass(others, club, session).length > 0
  );
}

/**
 * For whose class a skill check is asked. Its papers are needed, though it may wait until there is time. In the weeks of a
 * big assessment that one tells as much, and so does a placement that is asked for.
 */
export function childrenBelowClass(
  children: readonly Student[],
  { config, assessments, diagnostics }: Pick<CheckedClub, 'assessments' | 'config' | 'diagnostics'>,
  { week_number }: Pick<ClassSession, 'week_number'>,
): Student[] {
  if (currentWave(config, week_number)) return [];
  return children.filter(child => {
    const { advice, needsCloserLook } = moveUpState(child, assessments, diagnostics);
    return needsCloserLook && advice.reasons.includes('BELOW_TRACK');
  });
}

const placedChildren = (session: ClassSession, { students }: CheckedClub) =>
  expectedChildren(session, students).filter(child => child.active && child.last_assessed_at);

/** Who needs the made-up word check before a move up. */
const childrenToCheck = (
  placed: readonly Student[],
  { assessments, diagnostics, sessions }: CheckedClub,
) =>
  moveUpToCheck(placed, assessments, diagnostics, latestPromotionDecisions(sessions))
    .filter(({ step }) => step === 'RUN_CHECK')
    .map(({ student }) => student);

/** More names than these are quicker found on their cards. */
const MOST_NAMED = 5;

/** Who they are, or without `names` how many. Empty when every check can wait. */
export function urgentChecksText(
  urgent: UrgentChecks,
  names?: ReadonlyMap<string, string>,
): string {
  return (['ASKED', 'READY'] as const)
    .flatMap(reason => {
      const ids = [...urgent.keys()].filter(id => urgent.get(id) === reason);
      if (ids.length === 0) return [];
      const who =
        names && ids.length <= MOST_NAMED
          ? listText(ids.map(id => names.get(id) ?? ''))
          : childrenText(ids.length);
      return asSentence(`${REASONS[reason]}: ${who}`);
    })
    .join(' ');
}
