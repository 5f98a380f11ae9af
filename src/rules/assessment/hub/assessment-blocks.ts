import { childrenText, countText } from '../../../base/figure-text.ts';
import {
  hasBuddyReading,
  isForSkillChecks,
  type PlanBlock,
} from '../../course/plan/lesson-plan.ts';
import { SESSION_PRESETS } from '../../course/plan/session-presets.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { StaffMode } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import { currentWave } from '../big/assessment-windows.ts';
import { countDueInRound, dueForBig, inCodeOrder } from '../big/round-status.ts';
import type { Assessment } from '../placement/assessment-record.ts';
import { lastAssessedOn } from '../placement/newest-result.ts';
import { expectedChildren } from '../queue/present-children.ts';

export const ASSESSMENT_BLOCK_HINTS = {
  GAP_CHECK:
    'Check who has not had a first assessment yet: they can still be assessed in this part.',
  MERGE: 'When this part ends, merge the results and put the children in classes.',
} as const;
export type AssessmentBlockHint = keyof typeof ASSESSMENT_BLOCK_HINTS;

// They don't speak of “the plan”: a session that goes by the ready-made one has no plan yet.
export const NO_PLACEMENT_CHECKS = 'No placement checks are planned.';
export const NO_TIME_FOR_ROUND = 'No time is planned for the big assessment.';

/** When a new child gets a level in a club whose adults are busy all through the session. */
export const PLACEMENT_WITHOUT_TESTS =
  'New children: do their placement before or after the session, or add “One-to-one tests” to the plan.';

/** When a level is checked again in such a club. */
export const AGAIN_WITHOUT_TESTS =
  'Place them again, a few each time, before or after the session, or add “One-to-one tests” to the plan.';

/** For children who have read already, though no result is here yet. */
export const TYPE_IN_SHEETS = 'Marked on paper? Type in the sheets.';

/** What the children read in tests, and what an adult without a device writes on. */
export interface TestPapers {
  readonly cards: PaperKit;
  readonly sheets: PaperKit;
}

interface PaperKit {
  readonly name: string;
  readonly where: string;
  readonly path: string;
}

export const PLACEMENT_PAPERS: TestPapers = {
  cards: { name: 'Placement cards', where: 'Print kits › Placement cards', path: '/print/cards' },
  sheets: { name: 'Record sheets', where: 'Assessment › Placement', path: '/print/sheet' },
};

export const BIG_PAPERS: TestPapers = {
  cards: {
    name: 'Big assessment cards',
    where: 'Print kits › Big assessment',
    path: '/print/wave-cards',
  },
  sheets: {
    name: 'Big assessment record sheets',
    where: 'Assessment › Big assessment',
    path: '/print/wave-sheet',
  },
};

/** No record sheets: the adult marks on a device. */
const SKILL_CHECK_CARDS: PaperKit = {
  name: 'Skill check cards',
  where: 'Print kits › Skill check',
  path: '/print/skill-cards',
};

/** When such a club does its big assessment. */
const BIG_WITHOUT_TESTS =
  'Do it before or after the session, or add “One-to-one tests” to the plan.';
export const ROUND_WITHOUT_TESTS = `Still children to assess? ${BIG_WITHOUT_TESTS}`;

export function hasAssessmentBlock(blocks: readonly PlanBlock[]): boolean {
  return enabledTests(blocks).length > 0;
}

export function areSkillChecksAlone(blocks: readonly PlanBlock[]): boolean {
  const tests = enabledTests(blocks);
  return tests.length > 0 && tests.every(isForSkillChecks);
}

interface RoundsClub {
  readonly config: ClubConfig;
  readonly students: readonly Student[];
  /** Only for what the children don't tell themselves: each knows its latest big assessment. */
  readonly assessments?: readonly Assessment[];
}

type TestedSession = Pick<
  ClassSession,
  'assessment_day' | 'attendance_records' | 'mode' | 'session_date' | 'week_number'
>;

/**
 * Whether the first day's tests have nobody to place, which is no news once they have placed somebody. A club that adds
 * its children at check-in has none before, and in a big assessment everybody reads.
 */
export function isEverybodyPlacedEarly(
  session: TestedSession,
  { config, students }: Pick<RoundsClub, 'config' | 'students'>,
): boolean {
  const { mode, session_date, week_number } = session;
  if (mode !== 'WEEK1_BASELINE' || currentWave(config, week_number)) return false;
  const coming = expectedChildren(session, students);
  return (
    coming.length > 0 &&
    coming.every(child => (lastAssessedOn(child) ?? session_date) < session_date)
  );
}

export const PLACED_EARLY = `All children are placed. To teach the lessons, pick ${SESSION_PRESETS.club_standard_120.label} under Preset.`;

/**
 * Between rounds some children may still have the big assessment to come, and the others are placed. Where the plan has no
 * tests, or skill checks alone, only those are who are new or asked for by an adult.
 */
export function papersOfSession(
  blocks: readonly PlanBlock[],
  club: RoundsClub,
  session: TestedSession,
  isPlacementAsked = false,
): readonly TestPapers[] {
  if (currentWave(club.config, session.week_number)) return papersOfRound(club, session);
  const placesOthers = hasAssessmentBlock(blocks) && !areSkillChecksAlone(blocks);
  if (placesOthers && isEverybodyPlacedEarly(session, club)) return [];
  const coming = expectedChildren(session, club.students);
  const late = dueForBig(club.config, session.week_number, coming, club.assessments ?? []);
  const isAnyPlaced = placesOthers
    ? late.length === 0 || late.length < coming.length
    : isPlacementAsked || neverPlaced(coming).some(child => !late.includes(child));
  return [...(late.length > 0 ? [BIG_PAPERS] : []), ...(isAnyPlaced ? [PLACEMENT_PAPERS] : [])];
}

/**
 * None once everybody has read. On the first day most children are added at check-in: an empty club has not finished
 * its round.
 */
function papersOfRound(
  { config, students, assessments = [] }: RoundsClub,
  session: TestedSession,
): readonly TestPapers[] {
  const coming = expectedChildren(session, students);
  const isOver =
    students.some(child => child.active) &&
    countDueInRound(config, session.week_number, coming, assessments) === 0;
  return isOver ? [] : [BIG_PAPERS];
}

/** For the skill checks that a plan has time for, and for a child who needs one whatever is planned. */
export function skillCardsOfSession(
  blocks: readonly PlanBlock[],
  isAnyDue: boolean,
): PaperKit | null {
  const isPlanned = enabledTests(blocks).some(({ values }) =>
    /skill check/i.test(`${values?.main}`),
  );
  return isAnyDue || isPlanned ? SKILL_CHECK_CARDS : null;
}

export function sheetsText({ sheets }: TestPapers): string {
  return `${sheets.name} for adults without a device`;
}

/**
 * Whether all adults of the day are busy with the class from its beginning to its end. Three are, too, unless
 * one can watch the reading buddies while the others check children.
 */
export function hasNoPlacementChecks(
  plan: { staff_mode?: StaffMode; blocks: readonly PlanBlock[] } | null | undefined,
): boolean {
  if (!plan?.staff_mode || hasAssessmentBlock(plan.blocks)) return false;
  return plan.staff_mode === '2_ADULTS' || !hasBuddyReading(plan);
}

/** The children whose level nobody knows yet, in the order in which they will be listed for assessment. */
export function neverPlaced(students: readonly Student[]): Student[] {
  return inCodeOrder(students.filter(child => child.active && !child.last_assessed_at));
}

export const longAgoText = (turns: Pick<PlacementTurns, 'longAgo' | 'toRound'>) =>
  `${turns.toRound ? 'Can’t wait for the big assessment' : 'Last placed 4 weeks ago or more'}: ${childrenText(turns.longAgo)}.`;

const afterTheNew = ({ toRound }: PlacementTurns) =>
  `Then place again those ${toRound ? 'who can’t wait for the big assessment' : 'last placed 4 weeks ago or more'}.`;

/** The children on a list: how many are new, and how many of the others were placed long ago. */
export interface PlacementTurns {
  newChildren: number;
  longAgo: number;
  /** Who of those with a level must be checked all the same. */
  urgent?: string;
  /** Whether there are more of them. */
  hasOthers: boolean;
  /** Who has a big assessment in place of a placement, though no round is open. */
  dueForBig?: number;
  /** In how many weeks a big assessment begins, if that is soon. */
  toRound?: number | null;
}

export const AROUND_THE_SESSION = 'Check them before or after the session.';

/** What becomes of the children still to be placed when the plan has no time for them, else null. */
export function waitingListText(
  plan: Parameters<typeof hasNoPlacementChecks>[0],
  turns: PlacementTurns,
): string | null {
  if (!hasNoPlacementChecks(plan)) return null;
  const { newChildren, longAgo, urgent, hasOthers, dueForBig = 0 } = turns;
  const isAnyToPlace = newChildren + longAgo > 0 || Boolean(urgent);
  return sentences(
    dueForBig > 0 && bigWithoutTestsText(dueForBig, isAnyToPlace),
    dueForBig === 0 || isAnyToPlace ? waitingPlacementsText(turns) : hasOthers && OTHERS_CAN_WAIT,
  );
}

/** Where others are to be placed, the text about them says when. */
export const bigWithoutTestsText = (children: number, isAnyToPlace: boolean) =>
  sentences(bigFirstText(children), !isAnyToPlace && BIG_WITHOUT_TESTS);

/** Only their placement: the list may ask for a skill check of them, too. */
const OTHERS_CAN_WAIT = 'The others have a level already: their placement can wait.';

function waitingPlacementsText(turns: PlacementTurns): string {
  const { newChildren, longAgo, urgent, hasOthers } = turns;
  const others = hasOthers && OTHERS_CAN_WAIT;
  if (newChildren > 0) {
    const last = longAgo > 0 ? afterTheNew(turns) : others;
    return sentences(NO_PLACEMENT_CHECKS, PLACEMENT_WITHOUT_TESTS, urgentInTurn(turns), last);
  }
  if (longAgo > 0) {
    const again = `${longAgoText(turns)} ${NO_PLACEMENT_CHECKS} ${AGAIN_WITHOUT_TESTS}`;
    return sentences(again, urgentInTurn(turns));
  }
  return urgent
    ? sentences(NO_PLACEMENT_CHECKS, urgent, AROUND_THE_SESSION, others)
    : 'These children have a level already, and no placement checks are planned: their placement can wait.';
}

const bigFirstText = (children: number) => `Big assessment first: ${childrenText(children)}.`;

const urgentInTurn = ({ newChildren, urgent, dueForBig = 0 }: PlacementTurns) =>
  urgent && `${urgent} Check them ${newChildren + dueForBig > 0 ? 'next' : 'first'}.`;

const sentences = (...parts: (string | false | undefined)[]) => parts.filter(Boolean).join(' ');

/** What becomes of an open round when the plan has no time for it, else null. */
export function waitingRoundText(plan: Parameters<typeof hasNoPlacementChecks>[0]): string | null {
  if (!hasNoPlacementChecks(plan)) return null;
  return `${NO_TIME_FOR_ROUND} ${ROUND_WITHOUT_TESTS}`;
}

/** Without it the list looks as if everybody had to be tested again, week after week. */
export function placementTurnsText(turns: PlacementTurns): string | null {
  const { newChildren, longAgo, hasOthers, dueForBig = 0, toRound } = turns;
  const big = dueForBig > 0 && bigFirstText(dueForBig);
  const place =
    newChildren > 0 &&
    `Place ${countText(newChildren, 'new child', 'new children')} ${big ? 'next' : 'first'}.`;
  const check = urgentInTurn(turns);
  if (longAgo > 0) {
    return place
      ? sentences(big, place, check, afterTheNew(turns))
      : sentences(big, longAgoText(turns), 'Place them again, a few in each session.', check);
  }
  if (!hasOthers) return check || big ? sentences(big, place, check) : null;
  const others = big || place || check ? 'The others' : 'These children';
  const again = toRound
    ? `they can wait for the big assessment in ${countText(toRound, 'week')}.`
    : 'place them again only if there is time.';
  return sentences(big, place, check, `${others} have a level already: ${again}`);
}

export function isAssessmentBlock(block: Pick<PlanBlock, 'block_type'>): boolean {
  return block.block_type === 'one_to_one_tests';
}

/** What to remind the adults of under a block; only the last assessment block has reminders. */
export function assessmentBlockHints(
  blocks: readonly PlanBlock[],
  instanceId: string,
): AssessmentBlockHint[] {
  const tests = enabledTests(blocks);
  const last = tests.at(-1);
  if (last?.instance_id !== instanceId) return [];
  const hints: AssessmentBlockHint[] = [];
  if (tests.length >= 2) hints.push('GAP_CHECK');
  if (blocks.findLast(block => block.enabled) !== last) hints.push('MERGE');
  return hints;
}

export function enabledTests(blocks: readonly PlanBlock[]): PlanBlock[] {
  return blocks.filter(block => block.enabled && isAssessmentBlock(block));
}
