import { WAVE_NAMES } from '../assessment/big/wave-texts.ts';
import { areSkillChecksAlone, skillCardsOfSession } from '../assessment/hub/assessment-blocks.ts';
import { FORM_LABELS } from '../assessment/placement/placement-cards.ts';
import { nextPlacementForm } from '../assessment/placement/placement-result.ts';
import { type AssessCard, buildAssessBoard } from '../club/assess-board/assess-board.ts';
import type { AssessTodo } from '../club/assess-board/assess-todo.ts';
import type { BoardInput } from '../club/assess-board/board-records.ts';
import { progressWith } from '../club/assess-board/card-action.ts';
import { childrenBelowClass } from '../club/assess-board/urgent-checks.ts';
import { type PlacementFormId, WAVES } from '../model/club-constants.ts';
import type { ClubDay } from '../screen/club/club-day.ts';
import { type ListId, roundOf, type TestedChild } from './test-lines.ts';

export type TestRecords = Pick<
  BoardInput,
  'assessments' | 'diagnostics' | 'observations' | 'sessions' | 'students' | 'teams'
> & { readonly device: { readonly last_form_used?: PlacementFormId | null } };

/** A skill check takes some minutes, and where classes were made by age many children may need one: a few each time. */
const MOST_BELOW_CLASS = 5;

/**
 * Whom the adults of a session test, in the order of "To assess", where nobody can look without power. `papers` says what
 * is printed besides the papers of its plan.
 */
export function testedChildren(
  records: TestRecords,
  day: ClubDay,
  papers: { readonly isSkillDue: boolean; readonly isPlacementAsked: boolean },
): TestedChild[] {
  const { config, run, session, today } = day;
  // New children who wait beside the table hear the one before them.
  let given = records.device.last_form_used;
  const board = buildAssessBoard({
    ...records,
    config,
    today,
    week: session.week_number,
    sessionId: session.class_session_id,
    block: { blocks: run.blocks, id: null },
    teacherNames: new Map(),
    deviceLastForm: given,
    chooseForm: lastForm => {
      given = nextPlacementForm(lastForm, given);
      return given;
    },
  });
  const isForSkills = areSkillChecksAlone(run.blocks);
  const hasPlacements = !isForSkills || papers.isPlacementAsked;
  const children = new Map(records.students.map(child => [child.student_id, child]));
  const coming = board.cards.filter(card => card.expected);
  const isPlacedAnyway = (card: AssessCard) =>
    hasPlacements && card.todos.some(todo => todo.is_asked);
  const mayBeBelow = papers.isSkillDue ? coming.filter(card => !isPlacedAnyway(card)) : [];
  const belowClass = childrenBelowClass(
    mayBeBelow.flatMap(card => children.get(card.student_id) ?? []),
    { ...records, config },
    session,
  ).slice(0, MOST_BELOW_CLASS);
  const due = coming.flatMap(card => {
    const child = children.get(card.student_id);
    const open = card.todos.filter(
      todo =>
        progressWith(card, todo).status !== 'DONE' &&
        !(todo.reason === 'STUCK' && isPlacedAnyway(card)),
    );
    const tests = open.flatMap((todo): TestedChild | never[] => {
      const isPlacedAgain = !isForSkills || (papers.isPlacementAsked && todo.is_asked);
      const list = child && listOf(todo, belowClass.includes(child), day);
      if ((list === 'again' || list === 'ifTime') && !isPlacedAgain) return [];
      return list ? { child, list, form: formOf(todo, day), isAsked: todo.is_asked ?? false } : [];
    });
    // One skill check answers all that it was due for, and a placement that nobody asked for can wait for it.
    return tests.filter(({ list, isAsked }, i) => {
      const isRepeated = tests.findIndex(test => test.list === list) < i;
      const isInTurn = (list === 'again' || list === 'ifTime') && !isAsked;
      return !isRepeated && !(isInTurn && tests.length > 1);
    });
  });
  const ofList = (id: ListId) => due.filter(({ list }) => list === id);
  // Up to three adults test at the same time, and children who are absent make room for others.
  const again = ofList('again').slice(0, 3 * board.capacity);
  const first = [...due.filter(({ list }) => list !== 'again' && list !== 'ifTime'), ...again];
  const left = Math.max(0, board.capacity - first.length);
  return [...first, ...ofList('ifTime').slice(0, left)];
}

/**
 * With the round to tick on its record sheet, unless that is the one that the list names for all. In the middle round
 * it is another one for a child whose first big assessment of these weeks this is.
 */
function formOf({ form, launch }: AssessTodo, day: ClubDay): string | null {
  if (!form) return null;
  const round = WAVES.find(id => id === launch.query?.wave);
  const isNamed = !round || round === roundOf(day);
  return isNamed ? FORM_LABELS[form] : `${FORM_LABELS[form]}, ${WAVE_NAMES[round]}`;
}

function listOf(todo: AssessTodo, isBelowClass: boolean, day: ClubDay): ListId | null {
  const { run } = day;
  const { kind, reason, is_first, can_wait, for_session } = todo;
  if (kind === 'BIG') return for_session ? 'big' : null;
  if (kind === 'SKILL') {
    if (reason === 'MOVE_UP_CHECK') return 'madeUpWords';
    const isNamed = for_session || isBelowClass || skillCardsOfSession(run.blocks, false);
    return isNamed ? 'skill' : null;
  }
  if (is_first) return 'first';
  return can_wait ? 'ifTime' : 'again';
}
