import { waveBundle } from '../../content/assessment/big-forms.ts';
import { placementBundle } from '../../content/assessment/placement.ts';
import { migrateTeams } from '../../rules/club/classes/default-teams.ts';
import { teamOfStudent } from '../../rules/club/classes/team-members.ts';
import { assessmentsOfChild } from '../assessment/assessments-of-child.ts';
import { loadStudent } from '../club/students.ts';
import { loadClub } from '../load-club.ts';

/** The length of the story in every built-in form, placements and big assessments alike. */
export const storyWordCounts: ReadonlyMap<string, number> = new Map([
  ...(placementBundle.ok ? placementBundle.bundle.forms : []).map(
    form => [form.form_id, form.story_orf.total_words] as const,
  ),
  ...(waveBundle.ok ? waveBundle.bundle.forms : []).map(
    form => [form.form_id, form.orf.total_words] as const,
  ),
]);

export type FamilyCardData = NonNullable<Awaited<ReturnType<typeof loadFamilyCard>>>;

/** Null when the child is not on this device. */
export async function loadFamilyCard(studentId: string) {
  const child = await loadStudent(studentId);
  if (!child) return null;
  const [assessments, { classSessions }, { teams }] = await Promise.all([
    assessmentsOfChild(child),
    loadClub(child.cohort_id, ['classSessions']),
    // The card does without the name of the class.
    loadClub(child.cohort_id, ['teams']).catch(() => ({ teams: [] })),
  ]);
  // The card tells of a move up from the day it is approved; the child changes class on the Monday after.
  const moved = migrateTeams(child.cohort_id, teams, [child]).students[0] ?? child;
  const className = teamOfStudent(moved, teams)?.name ?? null;
  return { child, assessments, sessions: classSessions, className };
}
