import { compareCodeUnits } from '../../../base/compare.ts';
import { AUTO_TEAM_STAMP, checkClasses } from '../../club/classes/default-teams.ts';
import type { Student } from '../../model/student.ts';
import type { StateOfClub } from '../bundle/build-bundles.ts';
import type { SyncBundle } from '../bundle/sync-bundle.ts';
import type { CohortState, RecordLists } from '../cohort-state.ts';
import {
  type ConflictChoices,
  chosenSide,
  type MarksConflict,
  type MergeConflict,
  partsInConflict,
} from './conflicts.ts';
import { childrenDecidedOn } from './decided-moves.ts';
import {
  refreshCatchUpFlags,
  refreshDerivedChildren,
  replaceChildren,
} from './derived-children.ts';
import type { Merged } from './merge-bundle.ts';
import { incomingLists } from './merge-lists.ts';
import { withPartOf } from './pick-student.ts';
import { recodedChildren } from './shared-codes.ts';

/** The club as it is to be stored. */
export interface SettledMerge {
  readonly state: StateOfClub;
  /** The records that count as this device's change now. */
  readonly freshIds: ReadonlySet<string>;
  /** The children whom an adult decided on, as they would be without that. */
  readonly mergedChildren?: readonly Student[];
}

/** The merged club with the adult's choices and all that follows from its records. */
export function settleMerge(
  local: CohortState,
  bundle: SyncBundle,
  merged: Merged,
  choices: ConflictChoices,
  now: string,
  isFollowing = false,
): SettledMerge {
  // A backup in an empty device meets no second version of anything: it comes back as it was saved.
  if (!local.cohort && bundle.kind === 'FULL') {
    return { state: withClassesChecked(merged.nextState, now), freshIds: new Set() };
  }
  const overruled = merged.report.conflicts.filter(
    conflict => chosenSide(conflict, choices) !== conflict.kept,
  );
  const { state, freshIds } = applyConflictChoices(merged.nextState, overruled);
  const incoming = incomingLists(bundle);
  const changed = new Set([
    ...merged.affected_student_ids,
    ...overruled.map(conflict => conflict.student_id),
  ]);
  let students = replaceChildren(
    state.students,
    refreshDerivedChildren(state, changed, isFollowing ? incoming : null),
  );
  // The laptop has the queues of all sessions, and says itself who has missed an assessment.
  if (!isFollowing) {
    students = replaceChildren(students, refreshCatchUpFlags({ ...state, students }));
  }
  const versions = [...local.class_sessions, ...incoming.class_sessions];
  students = replaceChildren(students, childrenDecidedOn({ ...state, students }, versions));
  students = replaceChildren(students, recodedChildren({ ...state, students }, now));
  const known = { ...state, students };
  const settled = withClassesChecked(isFollowing ? withListedClasses(known, incoming) : known, now);
  return {
    state: settled,
    freshIds,
    mergedChildren: withoutChoices(settled.students, merged.nextState.students, overruled),
  };
}

function applyConflictChoices(
  merged: StateOfClub,
  overruled: readonly MergeConflict[],
): SettledMerge {
  let { students, assessments } = merged;
  const freshIds = new Set<string>();
  for (const conflict of overruled) {
    if (conflict.kind === 'STUDENT_FIELDS') {
      const { student_id, local, incoming, kept } = conflict;
      const other = kept === 'LOCAL' ? incoming : local;
      students = students.map(child =>
        child.student_id === student_id
          ? partsInConflict(conflict).reduce((held, part) => withPartOf(other, part, held), child)
          : child,
      );
      freshIds.add(conflict.student_id);
    } else {
      assessments = assessments.map(record =>
        record.assessment_id === conflict.assessment_id ? otherVersion(conflict) : record,
      );
      freshIds.add(conflict.assessment_id);
    }
  }
  return { state: { ...merged, students, assessments }, freshIds };
}

/** What else the merge worked out, such as a child's class, must not count as the adult's word. */
function withoutChoices(
  settled: readonly Student[],
  merged: readonly Student[],
  overruled: readonly MergeConflict[],
): Student[] {
  const decided = overruled.filter(conflict => conflict.kind === 'STUDENT_FIELDS');
  return settled.flatMap(child => {
    const own = decided.filter(({ student_id }) => student_id === child.student_id);
    const before =
      own.length > 0 && merged.find(({ student_id }) => student_id === child.student_id);
    return before
      ? own.flatMap(partsInConflict).reduce((held, part) => withPartOf(before, part, held), child)
      : [];
  });
}

/**
 * The version that the merge did not keep, with the time of the one it kept. The store stamps it
 * later than that, so the adult's choice holds even against a clock that runs ahead.
 */
function otherVersion({ local, incoming, kept }: MarksConflict): MarksConflict['local'] {
  const [winner, other] = kept === 'LOCAL' ? [local, incoming] : [incoming, local];
  return { ...other, updated_at: winner.updated_at };
}

/** A phone that has not heard of the laptop's classes makes its own first ones, which nobody is in any more. */
function withListedClasses(state: StateOfClub, { teams: listed }: RecordLists): StateOfClub {
  const needed = new Set([
    ...listed.map(({ team_id }) => team_id),
    ...state.students.map(({ team_id }) => team_id),
  ]);
  const isOwn = ({ updated_by_device }: StateOfClub['teams'][number]) =>
    updated_by_device === AUTO_TEAM_STAMP.updated_by_device;
  return { ...state, teams: state.teams.filter(team => needed.has(team.team_id) || !isOwn(team)) };
}

function withClassesChecked(state: StateOfClub, now: string): StateOfClub {
  const { teams, students } = checkClasses(state, now);
  return {
    ...state,
    teams: [...state.teams, ...teams].sort((a, b) => compareCodeUnits(a.team_id, b.team_id)),
    students: replaceChildren(state.students, students),
  };
}
