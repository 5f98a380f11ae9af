import { localDate } from '../../base/dates.ts';
import { withoutRemovedNotes } from '../../rules/assessment/notes/observations.ts';
import type { NextStepPlan } from '../../rules/assessment/skill/next-step-plans.ts';
import { plansAboutSounds, reviewsSoundsOn } from '../../rules/assessment/skill/review-sounds.ts';
import type { SkillCheck } from '../../rules/assessment/skill/skill-check.ts';
import type { Store } from '../../store/store.ts';

/** Everything between placements that is on record of one child, read side by side. */
export async function loadChildSkillRecords(store: Store, clubId: string, studentId: string) {
  const ofChild = { cohort_id: clubId, student_id: studentId };
  const [diagnostics, next_step_plans, notes, home_links, home_sync_reports] = await Promise.all([
    store.diagnostics.query(ofChild),
    store.nextStepPlans.query(ofChild),
    store.liveObservations.query(ofChild),
    store.homeLinks.query(ofChild),
    store.homeSyncReports.query(ofChild),
  ]);
  const live_observations = withoutRemovedNotes(notes);
  return { diagnostics, next_step_plans, live_observations, home_links, home_sync_reports };
}

/** The plans that the warm-up's review sounds come from. A class can run without them. */
export async function loadPlansAboutSounds(
  clubId: string,
  store: Store,
  today = localDate(),
): Promise<NextStepPlan[]> {
  const plans = await store.queryRecords('nextStepPlans', { cohort_id: clubId }).catch(() => []);
  return plansAboutSounds(plans, await loadChecksOfSounds(plans, clubId, store, today));
}

/** The checks that tell which sounds of the plans the warm-up still reviews. */
async function loadChecksOfSounds(
  plans: readonly NextStepPlan[],
  clubId: string,
  store: Store,
  today: string,
): Promise<SkillCheck[]> {
  const sources = await Promise.all(
    plans
      .filter(plan => reviewsSoundsOn(today, plan))
      .map(plan => store.getRecord('diagnostics', plan.source_assessment_id).catch(() => null)),
  );
  // A large club has thousands of checks after a year, and only later ones can end a review.
  const weeks = sources.flatMap(check => check?.week_number ?? []);
  if (weeks.length === 0) return [];
  return store.queryFromWeek('diagnostics', clubId, Math.min(...weeks)).catch(() => []);
}

/** The class notes of a club week. */
export async function loadWeekObservations(store: Store, clubId: string, week_number: number) {
  return withoutRemovedNotes(
    await store.liveObservations.query({ week_number, cohort_id: clubId }),
  );
}
