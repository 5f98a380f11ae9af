import { dayNumberOf, localDateOf } from '../../base/dates.ts';
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import {
  joinFirstTeams,
  migrateTeamsAt,
  type TeamChanges,
} from '../../rules/club/classes/default-teams.ts';
import { clubDays } from '../../rules/club/sessions/club-days.ts';
import { isResultOf } from '../../rules/club/sessions/results-of-session.ts';
import { checkedInOrAll } from '../../rules/model/attendance-weeks.ts';
import { RECENT_DAYS } from '../../rules/model/club-weeks.ts';
import type { Student } from '../../rules/model/student.ts';
import { getStore, type Store } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';
import { tryClassesCheck } from './try-classes-check.ts';

/**
 * Makes a club's first classes and moves children whose group has changed into a class of their level.
 * Every device works this out alike, so the records keep their stamps and needn't be exported.
 * Gives whether anything was written.
 */
export function ensureTeams(clubId: string, store: Store = getStore()): Promise<boolean> {
  // In turn: a child that another window deletes or changes meanwhile must not be written back.
  return store.inTurn(async () => {
    const { teams, students } = await loadClub(clubId, ['teams', 'students'], store);
    return storeClasses(migrateTeamsAt(store.nowIso(), clubId, teams, students), store);
  });
}

async function storeClasses({ teams, students }: TeamChanges, store: Store): Promise<boolean> {
  if (teams.length + students.length === 0) return false;
  await store.write(
    [
      ...teams.map(put => ({ table: 'teams' as const, put })),
      ...students.map(put => ({ table: 'students' as const, put })),
    ],
    { keepStamp: true, derived: true },
  );
  return true;
}

/**
 * After a child's first placement. The club's first classes are there once everybody who came has a level:
 * until then the board keeps the children to take next side by side. Whoever is placed later on that day
 * joins them.
 */
export function classesAfterPlacement(
  record: Pick<
    Assessment,
    'cohort_id' | 'class_session_id' | 'source' | 'assessed_on' | 'week_number'
  >,
  store: Store = getStore(),
): Promise<boolean> {
  const { cohort_id } = record;
  return tryClassesCheck(async () => {
    const { teams, students } = await loadClub(cohort_id, ['teams', 'students'], store);
    if (teams.length > 0) {
      // Spares a later week the reading of all results. Some children may have been placed long before the first one.
      const mayJoin =
        record.source === 'PAPER' || isInFirstWeeks(students) || record.week_number <= 1;
      return mayJoin && joinClassesOfFirstDay(cohort_id, store);
    }
    const { classSessions } = await loadClub(cohort_id, ['classSessions'], store);
    const days = clubDays(classSessions);
    const session = days.find(day => isResultOf(day, record, classSessions));
    const isEverybodyPlaced = checkedInOrAll(students, session).every(child => child.current_group);
    return isEverybodyPlaced && ensureTeams(cohort_id, store);
  });
}

function isInFirstWeeks(students: readonly Student[]): boolean {
  const days = students.flatMap(child => localDateOf(child.group_assigned_at ?? '') ?? []).sort();
  return days.length > 0 && dayNumberOf(days.at(-1)!) - dayNumberOf(days[0]!) <= RECENT_DAYS;
}

function joinClassesOfFirstDay(clubId: string, store: Store): Promise<boolean> {
  return store.inTurn(async () => {
    const tables = ['teams', 'students', 'assessments', 'classSessions'] as const;
    const club = await loadClub(clubId, tables, store);
    const { teams, students, assessments, classSessions } = club;
    const joined = joinFirstTeams(clubId, teams, students, assessments, classSessions);
    return storeClasses(joined, store);
  });
}

/**
 * After an adult has set a child's level: the lists go by classes, and would show the old one until the
 * next check. The first classes wait for it: until then not all children are placed.
 */
export function followNewLevel(clubId: string, store: Store = getStore()): Promise<boolean> {
  return tryClassesCheck(async () => {
    const { teams } = await loadClub(clubId, ['teams'], store);
    return teams.length > 0 && ensureTeams(clubId, store);
  });
}
