/*
 * Turns what was typed in the class editor into a class record, or into a list of errors. Creating
 * and updating go through the same check, which the editor can also ask for by itself. Nothing is
 * stored here: the functions return new objects, and whoever calls them has to save the class and,
 * after a change of level, the returned members as well.
 */
import { normalizeName } from '../../model/club-config.ts';
import { isBand } from '../../model/levels.ts';
import type { Student } from '../../model/student.ts';
import {
  isTeamNameTaken,
  TEAM_LOGO_COLORS,
  TEAM_LOGO_ICONS,
  type Team,
  type TeamLogo,
} from '../../model/team.ts';
import type { Track } from '../../model/tracks.ts';
import { isEmptyTeam, setTrackGroup, teamMembers } from './team-members.ts';

/**
 * The text of NAME_TOO_LONG repeats this number, so change both together.
 */
const NAME_MAX = 20;

export const TEAM_ERRORS = {
  NO_NAME: 'Give the class a name.',
  NAME_TOO_LONG: 'Keep the name to 20 letters or fewer.',
  NAME_TAKEN: 'Another class already has this name.',
  BAD_LEVEL: 'Choose a level.',
  BAD_LOGO: 'Choose a logo.',
} as const;
export type TeamError = keyof typeof TEAM_ERRORS;

/** The values of the class editor; level and logo are null until chosen. */
export interface TeamFields {
  name: string;
  level: Track | null;
  logo: TeamLogo | null;
}

/**
 * In a good result level and logo can no longer be null, so a class can be built from it directly.
 */
type CheckedFields =
  { ok: true; fields: Pick<Team, 'name' | 'level' | 'logo'> } | { ok: false; errors: TeamError[] };

/** What is wrong with the values; `editedId` is null for a new class. */
export function validateTeamFields(
  fields: TeamFields,
  teams: readonly Team[],
  editedId: string | null,
): TeamError[] {
  const checked = checkFields(fields, teams, editedId);
  return checked.ok ? [] : checked.errors;
}

function checkFields(
  { name: typed, level, logo }: TeamFields,
  teams: readonly Team[],
  editedId: string | null,
): CheckedFields {
  const name = normalizeName(typed);
  // A class may keep its own name, so it isn't compared with itself. For a new class the id is
  // null, which leaves every class in the comparison.
  const others = teams.filter(team => team.team_id !== editedId);
  const nameError = nameProblem(name, others);
  if (!nameError && isBand(level) && isTeamLogo(logo)) {
    // Only icon and color are copied, so anything else on the typed logo stays out of the record.
    return { ok: true, fields: { name, level, logo: { icon: logo.icon, color: logo.color } } };
  }
  // The name gives one error at most, while level and logo are checked regardless, so that
  // everything wrong shows at once: three empty fields give NO_NAME, BAD_LEVEL and BAD_LOGO.
  const errors: TeamError[] = nameError ? [nameError] : [];
  if (!isBand(level)) errors.push('BAD_LEVEL');
  if (!isTeamLogo(logo)) errors.push('BAD_LOGO');
  return { ok: false, errors };
}

function nameProblem(name: string, others: readonly Team[]): TeamError | null {
  if (!name) return 'NO_NAME';
  // Spreading counts code points: 20 emoji of two code units each have a length of 40 but count as
  // 20 here.
  if ([...name].length > NAME_MAX) return 'NAME_TOO_LONG';
  return isTeamNameTaken(name, others) ? 'NAME_TAKEN' : null;
}

function isTeamLogo(logo: TeamLogo | null): logo is TeamLogo {
  return (
    logo !== null && TEAM_LOGO_ICONS.includes(logo.icon) && TEAM_LOGO_COLORS.includes(logo.color)
  );
}

export function newTeam(
  fields: TeamFields,
  teams: readonly Team[],
  context: { team_id: string; cohort_id: string; now: string; device_id: string },
): { ok: true; team: Team } | { ok: false; errors: TeamError[] } {
  const checked = checkFields(fields, teams, null);
  if (!checked.ok) return checked;
  return {
    ok: true,
    team: {
      team_id: context.team_id,
      cohort_id: context.cohort_id,
      ...checked.fields,
      created_at: context.now,
      updated_at: context.now,
      updated_by_device: context.device_id,
    },
  };
}

export type TeamUpdate =
  | { ok: true; team: Team; members: Student[]; levelChanged: boolean }
  | { ok: false; errors: TeamError[] };

/** A new level takes the groups of all its members along, also of those who are away. */
export function updateTeam(
  stored: Team,
  fields: TeamFields,
  teams: readonly Team[],
  children: readonly Student[],
  context: { now: string; device_id: string },
): TeamUpdate {
  const checked = checkFields(fields, teams, stored.team_id);
  if (!checked.ok) return checked;
  const levelChanged = checked.fields.level !== stored.level;
  // The checked fields come after the stored ones and replace them, while the id, the club and the
  // date of making are kept.
  const team = {
    ...stored,
    ...checked.fields,
    updated_at: context.now,
    updated_by_device: context.device_id,
  };
  // The false asks for paused members too; by default only active ones are found.
  const members = levelChanged
    ? teamMembers(stored, children, false).flatMap(child => {
        const moved = setTrackGroup(child, team.level, context.now);
        // An unchanged child comes back as the same object and is left out. On a move to B2 a
        // child in UGO_A1 is returned with UGO_A2, but one already in UGO_A2 isn't.
        return moved === child ? [] : [moved];
      })
    : [];
  return { ok: true, team, members, levelChanged };
}

/** Null while any of the children, also a paused one, is still in the class. */
export function deleteTeam(
  team: Team,
  children: readonly Student[],
  context: { now: string; device_id: string },
): Team | null {
  if (!isEmptyTeam(team, children)) return null;
  // The record stays and is only marked as deleted.
  return {
    ...team,
    deleted_at: context.now,
    updated_at: context.now,
    updated_by_device: context.device_id,
  };
}
