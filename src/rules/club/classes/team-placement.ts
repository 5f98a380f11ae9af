import {
  type Assessment,
  overrideAssessmentGroup,
} from '../../assessment/placement/assessment-record.ts';
import { latestRealByStudent } from '../../assessment/placement/latest-results.ts';
import { assessedElsewhereOn } from '../../assessment/placement/newest-result.ts';
import { bandOf } from '../../model/levels.ts';
import type { Student } from '../../model/student.ts';
import { sortLiveTeams, type Team } from '../../model/team.ts';
import { type Track, trackOfGroupCode } from '../../model/tracks.ts';
import { childrenWithoutTeam } from './team-members.ts';

export interface PlacementSuggestion {
  student_id: string;
  level: Track;
  options: Team[];
}

export function assessmentBand(assessment: Assessment | null | undefined): Track | null {
  return assessment?.computed_result ? bandOf(assessment.computed_result) : null;
}

/** Where the children who are in no class could go; a child without a track is left out. */
export function placementSuggestions(
  children: readonly Student[],
  teams: readonly Team[],
  assessments: readonly Assessment[],
): PlacementSuggestion[] {
  const latest = latestRealByStudent(assessments);
  const live = sortLiveTeams(teams);
  return childrenWithoutTeam(children, teams).flatMap(child => {
    const level = trackToPlace(child, latest.get(child.student_id));
    if (!level) return [];
    const options = live.filter(team => team.level === level);
    return [{ student_id: child.student_id, level, options }];
  });
}

/** The older group `UGO_A` spans two tracks, so a result says more than it does. */
function trackToPlace(child: Student, assessment: Assessment | undefined): Track | null {
  const track = trackOfGroupCode(child.current_group);
  if (track && child.current_group !== 'UGO_A') return track;
  return assessment?.computed_result ? assessmentBand(assessment) : track;
}

/**
 * The result that says why a child is in another level: the latest. Null where there is none, or only another device
 * has it: a reason kept with an earlier one would change the level that the child had then.
 */
export function resultToOverride(
  child: Student,
  assessments: readonly Assessment[],
): Assessment | null {
  const own = assessments.filter(({ student_id }) => student_id === child.student_id);
  const latest = latestRealByStudent(own).get(child.student_id);
  return latest?.computed_result && !assessedElsewhereOn(child, own) ? latest : null;
}

/** The result as it says why a child is in another level now. Null when there is nothing to store. */
export function resultAfterMove(
  child: Student,
  assessments: readonly Assessment[],
  reason: string,
): Assessment | null {
  const result = resultToOverride(child, assessments);
  return child.current_group && overrideAssessmentGroup(result, child.current_group, reason);
}
