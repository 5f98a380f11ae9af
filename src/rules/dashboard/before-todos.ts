import { dayNumberOf } from '../../base/dates.ts';
import { childrenText, countText, listText } from '../../base/figure-text.ts';
import { currentWave } from '../assessment/big/assessment-windows.ts';
import { countDueInRound, dueForBig } from '../assessment/big/round-status.ts';
import {
  hasNoPlacementChecks,
  isEverybodyPlacedEarly,
  neverPlaced,
  PLACED_EARLY,
  PLACEMENT_PAPERS,
  papersOfSession,
  placementTurnsText,
  sheetsText,
  skillCardsOfSession,
  type TestPapers,
  TYPE_IN_SHEETS,
  waitingListText,
  waitingRoundText,
} from '../assessment/hub/assessment-blocks.ts';
import { weeksToRound } from '../assessment/queue/placed-again.ts';
import { expectedChildren, presentChildren } from '../assessment/queue/present-children.ts';
import { pendingPlanOf } from '../assessment/skill/next-step-plans.ts';
import { placedAgainIn } from '../club/assess-board/session-turns.ts';
import {
  type CheckedClub,
  isPlacementAsked,
  isSkillCheckDue,
  urgentChecks,
  urgentChecksText,
} from '../club/assess-board/urgent-checks.ts';
import { pendingPlanChildren } from '../club/children/next-action.ts';
import { classesOnDay } from '../club/classes/default-teams.ts';
import { childrenTaughtIn } from '../club/classes/group-rounds.ts';
import { withLevelsToCome } from '../club/classes/levels-to-come.ts';
import { lessonsOfTracks } from '../club/classes/session-lessons.ts';
import { hasGroups, isShowSession } from '../club/classes/show-families.ts';
import { planClassesOf } from '../club/classes/taught-levels.ts';
import { withGroupsOfToday } from '../club/classes/team-members.ts';
import { planForTests } from '../club/run/ready-made-plan.ts';
import { earlySession } from '../club/sessions/early-sessions.ts';
import { mayBeFirstDay } from '../club/sessions/first-day.ts';
import { planStatusOf } from '../club/sessions/session-days.ts';
import { seatAdults, unsetSeats } from '../club/sessions/session-strip.ts';
import { isBaselinePlan } from '../course/plan/session-presets.ts';
import { isPresent } from '../model/attendance-weeks.ts';
import { namesById } from '../model/child-names.ts';
import type { ClassSession } from '../model/class-session.ts';
import { lessonCode } from '../model/lesson-codes.ts';
import { sessionLabel } from '../model/session-label.ts';
import type { Student } from '../model/student.ts';
import { lessonTrackOf } from '../model/tiers.ts';
import { TRACK_NAMES, TRACKS } from '../model/tracks.ts';
import { quickCardSounds } from '../print/quick-card-sounds.ts';
import { type DashboardTodo, makeTodo, mergeResultsText, type TodoAction } from './todo.ts';
import type { TodoInput } from './todo-input.ts';

const DAYS_PER_WEEK = 7;
const IN_THE_PLANNER = 'Teach › Schedule Builder';
const COPY_FOR_PLACEMENT =
  'Copy by hand the lesson cards that the Schedule Builder lists and, for an adult without a device, the placement cards twice: one for the child, one to cross out wrong words.';

/** What must be ready before the next session. */
export function beforeTodos(next: ClassSession | null, input: TodoInput): DashboardTodo[] {
  const early = input.listFrom ? null : earlyTodo(input);
  if (!next) {
    if (early) return [early];
    return [input.listFrom ? newerListTodo(input.listFrom) : createSessionTodo(input)];
  }
  return [
    early,
    planTodo(next, input),
    adultsTodo(next, input),
    reviewPlansTodo(input),
    currentWave(input.config, next.week_number)
      ? bigAssessmentTodo(next, input)
      : placementListTodo(next, input),
    printTodo(next, input),
  ].filter(todo => todo !== null);
}

/** No other session can be made for that day until this one is deleted. */
function earlyTodo({ sessions, today }: TodoInput) {
  const early = earlySession(sessions, today);
  if (!early) return null;
  return makeTodo('CREATE_SESSION', {
    title: `Put ${sessionLabel(early)} right`,
    detail: 'It was run or ended before its day. Open it: it says what to do.',
    where: 'Teach › Sessions',
    action: { label: 'Open', path: '/sessions', query: { id: early.class_session_id } },
  });
}

function createSessionTodo({ sessions, today, mayMergeResults }: TodoInput) {
  const last = lastDayOf(sessions);
  // A laptop that was away would give the classes their old lessons once more.
  const mayBeBehind = last && dayNumberOf(today) - dayNumberOf(last) > DAYS_PER_WEEK;
  const whatFirst = mayMergeResults
    ? 'Merge its results first.'
    : 'Create this one anyway: its lessons move on when a lead teacher merges the results.';
  const sinceThen = mayBeBehind
    ? ` Held one on a phone since ${sessionLabel({ session_date: last })}? ${whatFirst} Held one on paper? Create that one first, with its own date.`
    : '';
  return makeTodo('CREATE_SESSION', {
    title: 'Create the next session',
    detail: `There is no next session yet.${sinceThen}`,
    where: 'Teach › Sessions',
    action: { label: 'Create', path: '/sessions/new' },
  });
}

const lastDayOf = (sessions: readonly ClassSession[]) =>
  sessions
    .map(({ session_date }) => session_date)
    .sort()
    .at(-1);

/** Sessions are made on the laptop. */
function newerListTodo(action: TodoAction) {
  return makeTodo('CREATE_SESSION', {
    title: 'Get the next session from the laptop',
    detail: 'This phone has no next session yet.',
    where: placeOfList(action),
    action,
    also: [{ label: 'Create a session here', path: '/sessions/new' }],
  });
}

function placeOfList({ path }: TodoAction): string {
  return path === '/import' ? 'Data › Import' : 'Phone › Class notes › Sync';
}

function planTodo(next: ClassSession, input: TodoInput) {
  const { listFrom, lostBooks = [] } = input;
  const planner = { path: '/schedule', query: { session: next.class_session_id } };
  if (planStatusOf(next) !== 'NOT_PLANNED') {
    // Added books stay on the device that shows them.
    if (lostBooks.length === 0 || listFrom) return null;
    return makeTodo('PLAN', {
      title: `Choose another picture book for ${sessionLabel(next)}`,
      detail: lostBooks.join(' '),
      where: IN_THE_PLANNER,
      action: { label: 'Choose', ...planner },
    });
  }
  if (listFrom) {
    return makeTodo('PLAN', {
      title: `Get the plan for ${sessionLabel(next)} from the laptop`,
      detail: 'This phone has no plan for it yet.',
      where: placeOfList(listFrom),
      action: listFrom,
      also: [{ label: 'Plan it here', ...planner }],
    });
  }
  const lessons = lessonList(next, input);
  const detail = [
    'No plan yet.',
    lessons && `${lessons}.`,
    isEverybodyPlacedEarly(next, input) && PLACED_EARLY,
  ];
  return makeTodo('PLAN', {
    title: `Plan ${sessionLabel(next)}`,
    detail: detail.filter(Boolean).join(' '),
    where: IN_THE_PLANNER,
    action: { label: 'Plan', ...planner },
  });
}

const sessionsBefore = (next: ClassSession, { sessions }: TodoInput) =>
  sessions.filter(({ session_date }) => session_date < next.session_date);

const classesOf = (next: ClassSession, input: TodoInput) =>
  planClassesOf(withLevelsToCome(classesOnDay(input, next), next));

const lessonsOf = (next: ClassSession, input: TodoInput) =>
  lessonsOfTracks(input, classesOf(next, input), next);

function lessonList(next: ClassSession, input: TodoInput): string {
  const { students, teams } = classesOnDay(input, next);
  const expected = withGroupsOfToday(students, teams).filter(child => child.active);
  const taught = new Set(expected.map(lessonTrackOf));
  const lessons = lessonsOf(next, input);
  return TRACKS.flatMap(track => {
    const taken = taught.has(track) ? lessons[track] : null;
    return taken ? `${TRACK_NAMES[track]} ${lessonCode(taken.pack, track, taken.lesson)}` : [];
  }).join(', ');
}

function adultsTodo(next: ClassSession, input: TodoInput) {
  const { teachers, staffMode, listFrom } = input;
  // They come with the laptop's plan.
  if (listFrom) return null;
  const seats = seatAdults(next, teachers, staffMode);
  const unset = unsetSeats(seats).map(({ seat }) => seat);
  if (unset.length === 0) return null;
  const set = seats.flatMap(({ seat, name }) => (name ? `${seat} (${name})` : []));
  return makeTodo('ADULTS', {
    title: `Choose ${unset.join(' and ')} for ${sessionLabel(next)}`,
    detail:
      set.length > 0 ? `Set so far: ${set.join(', ')}.` : 'Nobody is set for this session yet.',
    where: IN_THE_PLANNER,
    action: {
      label: 'Adults',
      path: '/schedule',
      query: { session: next.class_session_id, open: 'adults' },
    },
  });
}

function reviewPlansTodo({ students, plans }: TodoInput) {
  const waiting = pendingPlanChildren(students, id => pendingPlanOf(plans, id));
  if (waiting.length === 0) return null;
  return makeTodo('REVIEW_PLANS', {
    title: `Review ${countText(waiting.length, 'skill-check plan')}`,
    detail: 'Approve each plan, or change it, before it is used in class.',
    where: 'Assessment › Skill check',
    action: { label: 'Review', path: '/assessment/skill' },
    studentIds: waiting.map(({ student }) => student.student_id),
  });
}

function placementListTodo(next: ClassSession, input: TodoInput) {
  const { students, staffMode, listFrom } = input;
  const plan = planForTests(input, next, staffMode);
  // Another device's plan is changed there.
  const needsTests = hasNoPlacementChecks(plan) && !listFrom;
  // The first day has lists of its own, but no time for them where its plan was made for a later week.
  const stored = input.assessmentList ?? (needsTests ? [] : null);
  if (!stored) return null;
  const coming = expectedChildren(next, students);
  const newComing = neverPlaced(coming);
  const longAgo = placedAgainIn(coming, input, next);
  const big = dueForBig(input.config, next.week_number, coming, input.placements);
  const club = checkedClubOf(input);
  const urgent = urgentChecks(next, club);
  // The lead teacher wants to hear them again; who else has asked doesn't mean a placement only.
  const again = coming.filter(
    ({ student_id: id }) => urgent.get(id) === 'ASKED' && !club.askedChecks.has(id),
  );
  const toAssess = [...new Set([...newComing, ...big, ...again])];
  const isListed = presentChildren(next, students).length > 0 || stored.length > 0;
  // The plan of a first day has time for tests.
  if (mayBeFirstDay(next, input, input.today)) return null;
  // The list is made at check-in, which is too late to plan tests and to print for them.
  const expected = needsTests ? [...new Set([...toAssess, ...longAgo])] : [];
  // It has room for a few, and knows neither who came after it was made nor who missed the big assessment.
  const late = toAssess.filter(({ student_id }) => !stored.includes(student_id));
  const unlisted = isListed ? late : expected;
  const listedIds = new Set([...unlisted.map(({ student_id }) => student_id), ...stored]);
  if (listedIds.size === 0) return null;
  const listed = students.filter(({ student_id }) => listedIds.has(student_id));
  const newChildren = neverPlaced(listed);
  // In the order of the page on which adults begin from both ends of the new children.
  const assessmentList = [
    ...new Set([...newChildren.map(({ student_id }) => student_id), ...listedIds]),
  ];
  const isAgain = newChildren.length < listed.length;
  const withoutBig = (children: readonly Student[]) =>
    children.filter(child => !big.includes(child)).length;
  const turns = {
    newChildren: withoutBig(newComing),
    longAgo: withoutBig(longAgo),
    dueForBig: big.length,
    toRound: weeksToRound(input.config, next.week_number),
    urgent: urgentChecksText(urgent, namesById(students)),
    hasOthers: listed.some(
      child =>
        !newChildren.includes(child) && !big.includes(child) && !urgent.has(child.student_id),
    ),
  };
  const children = childrenText(assessmentList.length);
  const advice = waitingListText(plan, turns) ?? placementTurnsText(turns);
  const earlier = sessionsBefore(next, input);
  const cameBefore = newComing.some(({ student_id }) =>
    earlier.some(day => isPresent(student_id, day)),
  );
  const onPhone = cameBefore ? ` Tested on a phone? ${mergeResultsText(input)}.` : '';
  return makeTodo('PLACEMENT_LIST', {
    detail: !isListed && newComing.length > 0 ? `${advice} ${TYPE_IN_SHEETS}${onPhone}` : advice,
    title: `Placement list for ${sessionLabel(next)}: ${children}`,
    // For the others alone the planner asks for no tests.
    ...waysToAssess(next, needsTests && toAssess.length + longAgo.length > 0),
    studentIds: assessmentList,
    notes: new Map(isAgain ? newChildren.map(child => [child.student_id, 'new']) : []),
  });
}

const checkedClubOf = (input: TodoInput): CheckedClub => ({
  ...input,
  assessments: input.placements,
  // None while they are being read, or when they can't be: a to-do of its own says so.
  askedChecks: typeof input.askedChecks === 'object' ? input.askedChecks : new Map(),
});

function waysToAssess({ class_session_id }: ClassSession, needsTests: boolean) {
  const query = { session: class_session_id };
  return {
    where: 'Assessment › To assess',
    action: { label: 'Open list', path: '/assessment', query },
    ...(needsTests && { also: [{ label: 'Add tests to the plan', path: '/schedule', query }] }),
  };
}

/** In a round it is the whole club, of whom only the number is said. */
function bigAssessmentTodo(next: ClassSession, input: TodoInput) {
  const { staffMode, listFrom } = input;
  const children = dueInRound(next, input);
  if (children === 0) return null;
  const plan = planForTests(input, next, staffMode);
  return makeTodo('PLACEMENT_LIST', {
    title: `Big assessment for ${sessionLabel(next)}: ${childrenText(children)}`,
    detail: ['The list says which form each child reads.', waitingRoundText(plan)]
      .filter(Boolean)
      .join(' '),
    ...waysToAssess(next, hasNoPlacementChecks(plan) && !listFrom),
  });
}

function dueInRound(next: ClassSession, input: TodoInput): number {
  const { config, students, placements } = input;
  const coming = expectedChildren(next, students);
  return countDueInRound(config, next.week_number, coming, placements);
}

function papersFor(next: ClassSession, input: TodoInput): readonly TestPapers[] {
  const isRound = currentWave(input.config, next.week_number) !== null;
  if (!isRound && next.mode === 'WEEK1_BASELINE') {
    return isEverybodyPlacedEarly(next, input) ? [] : [PLACEMENT_PAPERS];
  }
  const club = { ...input, assessments: input.placements };
  const isAsked = isPlacementAsked(next, checkedClubOf(input));
  return papersOfSession(next.club_plan?.blocks ?? [], club, next, isAsked);
}

function printTodo(next: ClassSession, input: TodoInput) {
  const { print, today, config, students } = input;
  // On the day itself it is too late to print.
  if (!print || next.session_date <= today) return null;
  const { missionCards, catchUpGroups } = print;
  const isBigAssessment = currentWave(config, next.week_number) !== null;
  const papers = papersFor(next, input);
  const isAllPlacement = next.mode === 'WEEK1_BASELINE' && !isBigAssessment && papers.length > 0;
  const isSkillDue = isSkillCheckDue(next, checkedClubOf(input));
  const skillCards = skillCardsOfSession(next.club_plan?.blocks ?? [], isSkillDue);
  const due = [
    ...papers.flatMap(each => [each.cards.name, sheetsText(each)]),
    ...(skillCards ? [skillCards.name] : []),
    ...(missionCards > 0 ? [`Mission cards ×${missionCards}`] : []),
    // A group keeps its card for some weeks, and only the adults know which one is new.
    ...(catchUpGroups > 0
      ? [`${countText(catchUpGroups, 'catch-up group card')} (new groups only)`]
      : []),
  ];
  const title = `Print for ${sessionLabel(next)}`;
  const certificates = isShowSession(next, input)
    ? [{ label: 'Certificates', path: '/print/certificates' } as const]
    : [];
  const forEachChild = certificates.map(({ label }) => label);
  const quickCards = hasGroups(next) ? quickCardsToCopy(next, input) : null;
  const toCopy = [
    ...(quickCards ? [quickCards] : []),
    ...(missionCards > 0 ? ['mission cards'] : []),
    ...(certificates.length > 0 ? ['certificates'] : []),
  ];
  const scriptCards = hasGroups(next)
    ? ' An adult without a phone copies their script card, too: it says what to do with a group.'
    : '';
  const byHand =
    toCopy.length > 0 && `Copy the ${listText(toCopy)} by hand from the screen.${scriptCards}`;
  const withoutPrinter = [
    papers[0] && cardsOnScreen(papers[0]),
    isAllPlacement ? COPY_FOR_PLACEMENT : byHand,
  ].filter(Boolean);
  const noPrinter = withoutPrinter.length > 0 && {
    noPrinter: ['No printer?', ...withoutPrinter].join(' '),
  };
  if (due.length === 0) {
    const hasTestsForNobody =
      next.club_plan && isBaselinePlan(next.club_plan) && isEverybodyPlacedEarly(next, input);
    const needsPapers = hasGroups(next) || hasTestsForNobody;
    if (!needsPapers || !students.some(child => child.active)) return null;
    const list = [...forEachChild, 'Script cards: what each adult does and brings.'].join(' · ');
    return makeTodo('PRINT', {
      title,
      detail: hasTestsForNobody ? `${PLACED_EARLY} ${list}` : list,
      where: IN_THE_PLANNER,
      action: {
        label: 'Open list',
        path: '/schedule',
        query: { session: next.class_session_id, open: 'papers' },
      },
      also: certificates,
      ...noPrinter,
    });
  }
  // After a session the week is not over yet, and the groups would be those of its lessons.
  const query = { week: `${next.week_number}` };
  const ways = [
    {
      isDue: missionCards > 0,
      name: 'Mission cards',
      where: 'Teach › Lessons › Mission cards',
      to: { path: '/club/cards', query },
    },
    ...[...papers.flatMap(({ cards, sheets }) => [cards, sheets]), skillCards].flatMap(kit =>
      kit ? { isDue: true, name: kit.name, where: kit.where, to: { path: kit.path } } : [],
    ),
    {
      isDue: catchUpGroups > 0,
      name: 'Catch-up group cards',
      where: 'Students › Sounds',
      to: { path: '/sounds', query },
    },
  ];
  const [first, ...others] = ways.filter(({ isDue }) => isDue);
  return makeTodo('PRINT', {
    title,
    detail: [...due, ...forEachChild].join(' · '),
    where: first!.where,
    action: { label: 'Print', ...first!.to },
    also: [...others.map(({ name, to }) => ({ label: name, ...to })), ...certificates],
    ...noPrinter,
  });
}

const cardsOnScreen = ({ sheets }: TestPapers) =>
  `Show the cards on a second device: ${sheets.where}, “Open the card screen”. With only one, press “Show to child” in each check, and mark when the child has read.`;

function quickCardsToCopy(next: ClassSession, input: TodoInput): string | null {
  const { club_plan: plan } = next;
  const classes = classesOf(next, input);
  const club = classesOnDay(input, next);
  const taught = plan
    ? childrenTaughtIn({ config: input.config, plan, classes }, plan.blocks, club)
    : club;
  const { B1, B2 } = lessonsOf(next, input);
  const sounds = quickCardSounds({ B1: B1?.lesson ?? null, B2: B2?.lesson ?? null }, taught);
  return sounds && `quick cards (${sounds})`;
}
