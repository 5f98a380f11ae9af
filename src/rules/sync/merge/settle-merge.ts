import { compareCodeUnits } from '../../../base/compare.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import { withLatestWave } from '../../assessment/big/latest-wave.ts';
import { reopenTriggers } from '../../assessment/notes/triggers.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { isRemovedResult } from '../../assessment/placement/removed-results.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import { settlePlans } from '../../club/children/settled-plans.ts';
import {
  joinFirstTeams,
  migrateTeamsAt,
  type TeamChanges,
} from '../../club/classes/default-teams.ts';
import { withLastDay } from '../../club/classes/team-edits.ts';
import { childAfterCorrections, isRemovedCheck } from '../../club/move-up/removed-checks.ts';
import { newlyChecked } from '../../club/move-up/word-check.ts';
import type { Student } from '../../model/student.ts';
import type { StateOfClub } from '../bundle/build-bundles.ts';
import type { SyncBundle } from '../bundle/sync-bundle.ts';
import type { CohortState, RecordLists } from '../cohort-state.ts';
import { isCanonicallyEqual } from './canonical-json.ts';
import {
  type ChangeConflict,
  type ConflictChoices,
  chosenSide,
  isChangeConflict,
  isCodeConflict,
  type MarksConflict,
  partsInConflict,
} from './conflicts.ts';
import { childrenDecidedOn } from './decided-moves.ts';
import {
  refreshCatchUpFlags,
  refreshDerivedChildren,
  replaceChildren,
} from './derived-children.ts';
import { withListedAdvice } from './listed-advice.ts';
import { withListedClasses, withoutLostClasses, withoutRemovedGroups } from './listed-classes.ts';
import { markedChildren } from './marked-children.ts';
import type { Merged } from './merge-bundle.ts';
import { incomingLists } from './merge-lists.ts';
import { withCorrectionOf, withPartOf } from './record-rules.ts';
import { recodedChildren } from './shared-codes.ts';

/** The club as it is to be stored. */
export interface SettledMerge {
  readonly state: StateOfClub;
  /** The records that count as this device's change now. */
  readonly freshIds: ReadonlySet<string>;
  /** The children whom an adult decided on, as they would be without that. */
  readonly mergedChildren?: readonly Student[];
}

/** The merged club with the adult's choices, the children's derived fields and the default classes. */
export function settleMerge(
  local: CohortState,
  bundle: SyncBundle,
  merged: Merged,
  choices: ConflictChoices,
  now: string,
  isLaptop = false,
): SettledMerge {
  // A backup in an empty device meets no second version of anything: it comes back as it was saved.
  if (!local.cohort && bundle.kind === 'FULL') {
    return { state: ensureDefaultClasses(merged.nextState, now), freshIds: new Set() };
  }
  const { conflicts } = merged.report;
  const decided = conflicts
    .filter(isChangeConflict)
    .filter(conflict => chosenSide(conflict, choices) !== conflict.kept);
  const overruled = [...decided, ...merged.unheard_moves];
  const copies = [...local.students, ...incomingLists(bundle).students];
  // Before the adult's choices: a child who is chosen to move up on Monday would go back to the other copy's level.
  const known = withoutLostClasses(merged.nextState, copies);
  const chosen = applyConflictChoices(known, overruled);
  const settledIn = (settled: StateOfClub): SettledMerge => ({
    state: withLastDays(isLaptop ? settled : withOwnLookAhead(settled, local), now),
    freshIds: chosen.freshIds,
    mergedChildren: withoutChoices(settled.students, known.students, overruled),
  });
  const grouped = withoutRemovedGroups(chosen.state, copies);
  const { diagnostics } = grouped;
  const next_step_plans = settlePlans(grouped.next_step_plans, diagnostics);
  const live_observations = settleNotes(grouped);
  const state = { ...grouped, next_step_plans, live_observations };
  const toDerive = new Set([
    ...merged.affected_student_ids,
    ...overruled.map(conflict => conflict.student_id),
    ...markedInRemovedSessions(local, merged),
    ...differingChildren(local, bundle),
  ]);
  const derived = refreshDerivedChildren(state, toDerive, { bundle, before: local, isLaptop });
  let students = replaceChildren(state.students, derived);
  const codes = conflicts.filter(isCodeConflict);
  students = replaceChildren(students, recodedChildren(students, codes, choices, now));
  const checks = groupedBy(diagnostics, check => check.student_id);
  const results = groupedBy(state.assessments, record => record.student_id);
  const copiesOf = groupedBy(copies, child => child.student_id);
  students = students
    .map(child => childAfterCorrections(child, checks.get(child.student_id) ?? []))
    // Every child: those stored by an older version don't tell of the big assessments that they have had.
    .map(child => {
      const own = results.get(child.student_id) ?? [];
      return withLatestWave(child, own, copiesOf.get(child.student_id));
    });
  if (bundle.kind !== 'ROSTER') {
    students = replaceChildren(students, newlyChecked(students, finishedSince(local, state)));
  }
  // The laptop has the queues and results that no children's list brings, and knows better than a phone's.
  if (bundle.kind !== 'ROSTER' || isLaptop) {
    students = replaceChildren(students, refreshCatchUpFlags({ ...state, students }));
  }
  if (bundle.kind === 'RESULTS_SUMMARY') {
    const moved = childrenDecidedOn({ ...state, students }, local.class_sessions);
    students = replaceChildren(students, moved);
    const marked = markedChildren({ ...state, students }, bundle.child_marks);
    students = replaceChildren(students, marked);
  }
  if (bundle.kind === 'ROSTER') {
    const all = { ...state, students };
    // The laptop's list says itself who is in which class. A phone's may not have heard of the classes here.
    const listed = isLaptop ? all : withListedClasses(all, undecidedList(bundle, overruled));
    const advised = withListedAdvice(listed.students, bundle, local, isLaptop);
    return settledIn(ensureDefaultClasses({ ...listed, students: advised }, now));
  }
  const settled = ensureDefaultClasses({ ...state, students }, now);
  const { cohort, teams, assessments, class_sessions } = settled;
  const joined = joinFirstTeams(
    cohort.cohort_id,
    teams,
    settled.students,
    assessments,
    class_sessions,
  );
  return settledIn(withClasses(settled, joined));
}

/**
 * A phone may have noted a check as done by a result that was another child's before it heard so. The notes keep their
 * stamps: every device works this out.
 */
function settleNotes({ live_observations: notes, assessments, diagnostics }: StateOfClub) {
  const removed = [
    ...assessments.filter(isRemovedResult).map(({ assessment_id }) => assessment_id),
    ...diagnostics.filter(isRemovedCheck).map(({ id }) => id),
  ];
  const reopened = new Map(reopenTriggers(notes, removed).map(note => [note.id, note]));
  return notes.map(note => reopened.get(note.id) ?? note);
}

/** A phone hears from the laptop again and again while its adult looks ahead in the plan: the page must not begin anew. */
function withOwnLookAhead(state: StateOfClub, local: CohortState): StateOfClub {
  const ahead = local.class_sessions.filter(held => held.timeline_run?.looks_ahead);
  if (ahead.length === 0) return state;
  const class_sessions = state.class_sessions.map(session => {
    const { class_session_id: id, club_plan, timeline_run, ended_at } = session;
    const held = ahead.find(({ class_session_id }) => class_session_id === id);
    const isOpen = held && !timeline_run && !ended_at;
    return isOpen && isCanonicallyEqual(held.club_plan, club_plan)
      ? { ...session, timeline_run: held.timeline_run! }
      : session;
  });
  return { ...state, class_sessions };
}

/**
 * A phone that gave a class its new level may have lacked the check-in of the last club day. A change from a clock that
 * is ahead says nothing about the days until then.
 */
function withLastDays(state: StateOfClub, now: string): StateOfClub {
  const teams = state.teams.map(team => {
    const until = team.earlier_levels?.at(-1)?.until;
    return until && until <= now ? withLastDay(team, state.class_sessions, until) : team;
  });
  return { ...state, teams };
}

/** The checks that this device didn't have as done. */
function finishedSince(local: CohortState, { diagnostics }: StateOfClub): SkillCheck[] {
  const known = new Set(
    local.diagnostics.filter(({ status }) => status === 'COMPLETED').map(({ id }) => id),
  );
  return diagnostics.filter(({ id }) => !known.has(id));
}

function applyConflictChoices(
  merged: StateOfClub,
  overruled: readonly ChangeConflict[],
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
        record.assessment_id === conflict.assessment_id
          ? withCorrectionOf(record, otherVersion(conflict))
          : record,
      );
      freshIds.add(conflict.assessment_id);
    }
  }
  return { state: { ...merged, students, assessments }, freshIds };
}

/** The children's list without those whose level and class the adult has decided against the merge. */
function undecidedList(bundle: SyncBundle, overruled: readonly ChangeConflict[]): RecordLists {
  const decided = new Set(
    overruled
      .filter(conflict => conflict.kind === 'STUDENT_FIELDS')
      .filter(conflict => partsInConflict(conflict).includes('current_group'))
      .map(conflict => conflict.student_id),
  );
  const lists = incomingLists(bundle);
  return { ...lists, students: lists.students.filter(child => !decided.has(child.student_id)) };
}

/** What else the merge worked out, such as that a child's class is gone, must not count as the adult's word. */
function withoutChoices(
  settled: readonly Student[],
  merged: readonly Student[],
  overruled: readonly ChangeConflict[],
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
function otherVersion({ local, incoming, kept }: MarksConflict): Assessment {
  const [winner, other] = kept === 'LOCAL' ? [local, incoming] : [incoming, local];
  return { ...other, updated_at: winner.updated_at };
}

function markedInRemovedSessions(local: CohortState, merged: Merged): string[] {
  return local.class_sessions
    .filter(session => merged.removed_session_ids.includes(session.class_session_id))
    .flatMap(session => session.attendance_records.map(mark => mark.student_id));
}

/** The version that wins may come from a device that knew fewer results than this one. */
function differingChildren(local: CohortState, bundle: SyncBundle): string[] {
  const held = new Map(local.students.map(child => [child.student_id, child]));
  return incomingLists(bundle)
    .students.filter(child => !isCanonicallyEqual(held.get(child.student_id), child))
    .map(child => child.student_id);
}

function ensureDefaultClasses(state: StateOfClub, now: string): StateOfClub {
  const { cohort, teams, students } = state;
  return withClasses(state, migrateTeamsAt(now, cohort.cohort_id, teams, students));
}

function withClasses(state: StateOfClub, changes: TeamChanges): StateOfClub {
  return {
    ...state,
    teams: [...state.teams, ...changes.teams].sort((a, b) =>
      compareCodeUnits(a.team_id, b.team_id),
    ),
    students: replaceChildren(state.students, changes.students),
  };
}
