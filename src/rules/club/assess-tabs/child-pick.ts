import { groupedBy } from '../../../base/grouped-by.ts';
import type { Student } from '../../model/student.ts';
import { sortLiveTeams, type Team } from '../../model/team.ts';
import { teamOfStudent } from '../classes/team-members.ts';

/** What a tab says about the child who was picked. */
export interface PickInfo {
  text: string;
  /** The form of the next run; empty when there is none. */
  form: string;
  button: string;
}

/** The classes that have children, then the children without one. */
export function pickGroups(
  children: readonly Student[],
  teams: readonly Team[],
): { team: Team | null; children: Student[] }[] {
  const byClass = groupedBy(children, child => teamOfStudent(child, teams));
  return [...sortLiveTeams(teams), null].flatMap(team => {
    const members = byClass.get(team);
    return members ? [{ team, children: members }] : [];
  });
}

/** Null when nothing is searched for. Case is ignored, accents are not. */
export function searchChildren(children: readonly Student[], typed: string): Student[] | null {
  const text = typed.normalize('NFC').trim().toLowerCase();
  if (text === '') return null;
  return children.filter(({ display_name, learner_code }) =>
    [display_name, learner_code].some(words => words.toLowerCase().includes(text)),
  );
}
