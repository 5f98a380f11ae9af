/*
 * Saves, deletes and fills classes and moves children between them. The operations take their turn
 * in the store, read the club with `readClubClasses`, let the rules work out new records, write
 * these and give a `ClassOutcome` with a notice and the children whose group has changed. A
 * refusal is an outcome with `ok: false` rather than an error, and is returned before anything is
 * written.
 */
import { childrenText, countText } from '../../base/figure-text.ts';
import { newId } from '../../base/ids.ts';
import {
  type ClassEdit,
  type ClubClasses,
  classChange,
} from '../../rules/club/classes/class-change.ts';
import { defaultTeam, furtherTeamId } from '../../rules/club/classes/default-teams.ts';
import { deleteTeam } from '../../rules/club/classes/team-edits.ts';
import { assignToTeam, crossesLevel, placeInTeam } from '../../rules/club/classes/team-members.ts';
import { placementSuggestions, resultAfterMove } from '../../rules/club/classes/team-placement.ts';
import { settledInNewLevel } from '../../rules/club/move-up/promotions.ts';
import { namesAmong } from '../../rules/model/child-names.ts';
import { normalizeName } from '../../rules/model/club-config.ts';
import { withoutAlumni } from '../../rules/model/enrollment.ts';
import { isLiveTeam, type Team } from '../../rules/model/team.ts';
import { getStore, type Store } from '../../store/store.ts';
import {
  type ClassOutcome,
  putAssessment,
  putStudent,
  putTeam,
  readClubClasses,
  regroupedChildren,
} from './club-classes.ts';

/*
 * Every change is worked out on the records as they are stored now, while no other window changes
 * them: a child that was deleted or moved there since this page was drawn doesn't come back.
 */

const CLASS_GONE = { ok: false, message: 'This class was deleted meanwhile.' } as const;
const CHILD_GONE = { ok: false, message: 'This child is no longer on this device.' } as const;

/**
 * A deleted class keeps its record, so the id alone isn't enough. Undefined stands for an unknown
 * class as well as a deleted one.
 */
const liveTeam = ({ teams }: ClubClasses, id: string): Team | undefined =>
  teams.find(team => team.team_id === id && isLiveTeam(team));

/** `teamId` is null for a new class. */
export async function saveClass(
  clubId: string,
  teamId: string | null,
  edit: ClassEdit,
  store: Store = getStore(),
): Promise<ClassOutcome> {
  return store.inTurn<ClassOutcome>(async () => {
    const club = await readClubClasses(clubId, store);
    // Null and undefined mean different things here: null is a new class and goes on, undefined is
    // one that has gone and ends the save. A plain check for a missing value would refuse every
    // new class.
    const stored = teamId === null ? null : liveTeam(club, teamId);
    if (stored === undefined) return CLASS_GONE;
    const now = store.nowIso();
    const change = classChange(stored, edit, club, {
      team_id: newId(),
      cohort_id: clubId,
      now,
      device_id: await store.deviceId(),
    });
    if (!change.ok) return change;
    const { assessments } = change;
    // Ticks alone must not outrun the name that another device has given the class.
    const isChanged = Object.keys(edit.fields).length > 0;
    // When the fields are empty, `team` remains the very object that was read, and the comparison
    // with `stored` below then keeps it out of the write. A new class has no stored record and so
    // is written even without fields.
    const team = stored && !isChanged ? stored : change.team;
    const before = new Map(club.students.map(child => [child.student_id, child]));
    // Whether a child has changed level shows only beside its record from before the edit, so both
    // are passed. This is where a child in a new level loses its wait for a move up or its mark as
    // a mentor.
    const students = change.students.map(child =>
      settledInNewLevel(child, before.get(child.student_id)!),
    );
    await store.write([
      ...(team === stored ? [] : [putTeam(team)]),
      ...students.map(putStudent),
      ...assessments.map(putAssessment),
    ]);
    // Counts the children written, so those who were unticked are in it too. With none, the notice
    // ends after `is saved.`
    const moved = students.length;
    const movedText = moved > 0 ? ` ${childrenText(moved)} moved.` : '';
    return {
      ok: true,
      notice: `${team.name} is saved.${movedText}`,
      regrouped: regroupedChildren(club.students, students),
      team,
      moved,
    };
  });
}

/**
 * Moves one child to a live class. Between levels it needs a reason, which goes into the child's
 * assessment if there is one; within a level the reason may stay empty and isn't kept.
 */
export function moveChild(
  clubId: string,
  move: { student_id: string; team_id: string; reason: string },
  store: Store = getStore(),
): Promise<ClassOutcome> {
  return store.inTurn(async () => {
    const club = await readClubClasses(clubId, store);
    const child = club.students.find(({ student_id }) => student_id === move.student_id);
    const team = liveTeam(club, move.team_id);
    if (!child) return CHILD_GONE;
    if (!team) return CLASS_GONE;
    // Worked out on the child as stored, before `placeInTeam` gives it the new class. Afterwards
    // there would be no crossing left to see.
    const isCrossing = crossesLevel(child, team, club.teams);
    if (isCrossing && !normalizeName(move.reason)) {
      const message = 'This moves the child to another level. Write one sentence on why.';
      return { ok: false, message };
    }
    const now = store.nowIso();
    const placed = settledInNewLevel(placeInTeam(child, team, club.teams, now), child);
    // Falsy when the move stays within a level, and also when the child has no result to override.
    // In both cases the child alone is written.
    const overridden = isCrossing && resultAfterMove(placed, club.assessments, move.reason);
    await store.write([putStudent(placed), ...(overridden ? [putAssessment(overridden)] : [])]);
    return {
      ok: true,
      notice: `${namesAmong(club.students)(child)} moved to ${team.name}.`,
      regrouped: regroupedChildren([child], [placed]),
      moved: 1,
    };
  });
}

export function deleteClass(
  clubId: string,
  teamId: string,
  store: Store = getStore(),
): Promise<ClassOutcome> {
  return store.inTurn(async () => {
    const club = await readClubClasses(clubId, store);
    const team = liveTeam(club, teamId);
    if (!team) return CLASS_GONE;
    const context = { now: store.nowIso(), device_id: await store.deviceId() };
    // Alumni are taken out first, so their old class id doesn't keep a class alive. Anyone else
    // still in it, even a child who is away, makes `deleteTeam` give nothing.
    const deleted = deleteTeam(team, withoutAlumni(club.students), context);
    if (!deleted) return { ok: false, message: 'Only an empty class can be deleted.' };
    await store.write([putTeam(deleted)]);
    return {
      ok: true,
      notice: `${team.name} is deleted.`,
      regrouped: [],
      team: deleted,
      moved: 0,
    };
  });
}

/** Puts assessed children into classes of their level; `chosen` holds a class for each, or null. */
export function placeChildren(
  clubId: string,
  chosen: ReadonlyMap<string, string | null>,
  store: Store = getStore(),
): Promise<ClassOutcome> {
  return store.inTurn(async () => {
    const club = await readClubClasses(clubId, store);
    const childById = new Map(club.students.map(child => [child.student_id, child]));
    const now = store.nowIso();
    const made: Team[] = [];
    // The suggestions are worked out anew and `chosen` only narrows them. A child who has got a
    // class since the page was drawn is no longer suggested and drops out, even if `chosen` still
    // holds it.
    const placed = placementSuggestions(club.students, club.teams, club.assessments)
      .filter(({ student_id }) => chosen.has(student_id))
      .map(({ student_id, level, options }) => {
        // The chosen class counts only while it's among the options; otherwise the first option is
        // taken, and then a class made earlier in this run. If Ada and Obi both need a level
        // without a class, Ada has one made and Obi finds it in `made`.
        let team =
          options.find(({ team_id }) => team_id === chosen.get(student_id)) ??
          options[0] ??
          made.find(other => other.level === level);
        if (!team) {
          // The classes made in this run count as well, so that a second new one gets neither the
          // name nor the id of the first.
          const others = [...club.teams, ...made];
          team = defaultTeam(clubId, level, others, furtherTeamId(clubId, level, others));
          made.push(team);
        }
        return assignToTeam(childById.get(student_id)!, team, now);
      });
    // Other devices make the same first classes, so these keep their fixed stamps. A further one travels
    // with its children.
    if (made.length > 0) await store.write(made.map(putTeam), { keepStamp: true, derived: true });
    // The children come after their classes and without `keepStamp`, so unlike the classes they
    // are stamped as newly changed.
    await store.write(placed.map(putStudent));
    return {
      ok: true,
      notice: `${countText(placed.length, 'child was', 'children were')} placed in classes.`,
      regrouped: regroupedChildren(club.students, placed),
      moved: placed.length,
    };
  });
}
