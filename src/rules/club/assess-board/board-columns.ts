import { groupedBy } from '../../../base/grouped-by.ts';
import type { Student } from '../../model/student.ts';
import { sortLiveTeams, type Team } from '../../model/team.ts';
import type { AssessBoard, AssessCard } from './assess-board.ts';
import type { AssessTodo, AssessTodoKind } from './assess-todo.ts';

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
}

const NO_CLASS = 'none';

/** A column for every class, and one for the children without a class if any of them is shown. */
export function boardColumns(
  board: Pick<AssessBoard, 'cards'>,
  teams: readonly Team[],
  students: readonly Student[],
  filter: BoardFilter,
): BoardColumn[] {
  const live = sortLiveTeams(teams);
  const liveIds = new Set(live.map(team => team.team_id));
  const keyOf = (classId?: string | null) => (classId && liveIds.has(classId) ? classId : NO_CLASS);
  const members = groupedBy(
    students.filter(child => child.active),
    child => keyOf(child.team_id),
  );
  const shown = board.cards
    .map((card, rank) => ({ card, rank, todos: todosForFilter(card, filter) }))
    .filter(({ todos }) => todos.length > 0);
  const cards = groupedBy(shown, ({ card }) => keyOf(card.class_id));
  return (cards.has(NO_CLASS) ? [...live, null] : live).map(team => {
    const key = team?.team_id ?? NO_CLASS;
    return { key, team, total: members.get(key)?.length ?? 0, cards: cards.get(key) ?? [] };
  });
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
