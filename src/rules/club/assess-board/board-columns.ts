import { groupedBy } from '../../../base/grouped-by.ts';
import type { Seat } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import { sortLiveTeams, type Team } from '../../model/team.ts';
import type { AssessBoard, AssessCard } from './assess-board.ts';
import type { AssessTodo, AssessTodoKind } from './assess-todo.ts';
import { isForAnotherDay, progressWith } from './card-action.ts';

export type BoardFilter = 'ALL' | AssessTodoKind | 'HALF1' | 'HALF2';

export interface BoardColumn {
  /** The id of the class, or `none`. */
  key: string;
  team: Team | null;
  /** The active children of the class, due or not. */
  total: number;
  cards: ShownCard[];
}

export interface ShownCard {
  card: AssessCard;
  /** Those that the filter shows; at least one. */
  todos: AssessTodo[];
  /** The card's place in the whole board, from 0. */
  rank: number;
  /** Another adult has the child on their list for today. */
  isOthers: boolean;
}

const NO_CLASS = 'none';

/**
 * A column for every class, and one for the children without a class if any of them is shown: in
 * front while a new child waits in it, else last. `ownList` is the week-1 list of whoever looks at it.
 */
export function boardColumns(
  board: Pick<AssessBoard, 'cards'>,
  teams: readonly Team[],
  students: readonly Student[],
  filter: BoardFilter,
  ownList: Seat | null = null,
): BoardColumn[] {
  const live = sortLiveTeams(teams);
  const liveIds = new Set(live.map(team => team.team_id));
  const keyOf = (classId?: string | null) => (classId && liveIds.has(classId) ? classId : NO_CLASS);
  const members = groupedBy(
    students.filter(child => child.active),
    child => keyOf(child.team_id),
  );
  const shown = board.cards
    .map((card, rank) => ({
      card,
      rank,
      todos: todosForFilter(card, filter),
      isOthers: isOnOtherList(card, ownList),
    }))
    .filter(({ todos }) => todos.length > 0);
  const inTurn = [...shown].sort((a, b) => placeInColumn(a) - placeInColumn(b));
  const cards = groupedBy(inTurn, ({ card }) => keyOf(card.class_id));
  const none = cards.get(NO_CLASS);
  const hasNew = none?.some(isNewHere);
  return [...(hasNew ? [null] : []), ...live, ...(none && !hasNew ? [null] : [])].map(team => {
    const key = team?.team_id ?? NO_CLASS;
    return { key, team, total: members.get(key)?.length ?? 0, cards: cards.get(key) ?? [] };
  });
}

/** Two adults who take the first card each would test the same child at the same time. */
function isOnOtherList({ slot, half_seat }: AssessCard, ownList: Seat | null): boolean {
  return slot === 'SESSION' && half_seat !== null && ownList !== null && half_seat !== ownList;
}

/** Whoever is done makes room for the next child of the session; the other adults' children come after. */
function placeInColumn({ card, todos, isOthers }: ShownCard): number {
  if (card.slot === 'LATER') return 4;
  const next = todos[0]!;
  const isOver = progressWith(card, next).status === 'DONE' || isForAnotherDay(card, next);
  return (isOthers ? 2 : 0) + (isOver ? 1 : 0);
}

/** Also one who came after the session's queue was made, and is on its list for later. */
function isNewHere({ card, todos }: ShownCard): boolean {
  return card.expected && card.status !== 'DONE' && todos.some(todo => todo.is_first);
}

/**
 * For a window that shows one class under the other: first those with a new child, then the class of whoever is next
 * in the session's queue. With a few placements each time, the last class would otherwise never have its turn. The
 * others keep their order, so that they are found again after every child; those with nobody left to take come last.
 */
export function columnsInTurn(columns: readonly BoardColumn[]): BoardColumn[] {
  const nextOf = ({ cards }: BoardColumn) =>
    cards.find(card => placeInColumn(card) === 0)?.rank ?? Number.POSITIVE_INFINITY;
  const next = Math.min(...columns.map(nextOf));
  const placeOf = (column: BoardColumn) => {
    if (column.cards.some(card => !card.isOthers && isNewHere(card))) return 0;
    const rank = nextOf(column);
    if (rank === Number.POSITIVE_INFINITY) return 3;
    return rank === next ? 1 : 2;
  };
  return [...columns].sort((a, b) => placeOf(a) - placeOf(b));
}

export function todosForFilter(card: AssessCard, filter: BoardFilter): AssessTodo[] {
  switch (filter) {
    case 'ALL':
      return card.todos;
    case 'HALF1':
      return card.half === 1 ? card.todos : [];
    case 'HALF2':
      return card.half === 2 ? card.todos : [];
    default:
      return card.todos.filter(todo => todo.kind === filter);
  }
}
