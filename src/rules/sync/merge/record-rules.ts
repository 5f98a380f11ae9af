import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { Student } from '../../model/student.ts';
import { isLiveTeam, type Team } from '../../model/team.ts';
import { stripMarks } from '../bundle/build-bundles.ts';
import { isCanonicallyEqual } from './canonical-json.ts';
import { compareTimes, pickNewer } from './pick-newer.ts';

/**
 * A level or a first class that a device worked out leaves the stamps as they were, and still has to
 * win over the copies from before.
 */
export function pickStudent(local: Student, incoming: Student): Student {
  return pickNewer(
    local,
    incoming,
    (a, b) => compareTimes(a.last_assessed_at, b.last_assessed_at) || classStep(a) - classStep(b),
  );
}

/** Never in a class, taken out of one, in one. */
function classStep({ team_id }: Student): number {
  if (team_id === undefined) return 0;
  return team_id === null ? 1 : 2;
}

/** A summary copy never wipes the marks of the full record that it was made from. */
export function pickAssessment(local: Assessment, incoming: Assessment): Assessment {
  const winner = pickNewer(local, incoming, (a, b) => Number(a.has_marks) - Number(b.has_marks));
  const other = winner === local ? incoming : local;
  const isSummaryOfOther =
    !winner.has_marks &&
    other.has_marks &&
    isCanonicallyEqual(winner.subtasks, stripMarks(other.subtasks));
  return isSummaryOfOther ? { ...winner, has_marks: true, subtasks: other.subtasks } : winner;
}

/** A class deleted on one device stays deleted, however old the deletion. */
export function mergeTeam(local: Team, incoming: Team): Team {
  if (isLiveTeam(local) === isLiveTeam(incoming)) return pickNewer(local, incoming);
  return isLiveTeam(local) ? incoming : local;
}
