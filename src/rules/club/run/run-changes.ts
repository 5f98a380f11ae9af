import { sameJson } from '../../../base/same-json.ts';
import { type LessonPlan, withPlanVersion } from '../../course/plan/lesson-plan.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import { PRESET_IDS, type PresetId } from '../../course/plan/session-presets.ts';
import { CLUB_TEMPLATE_PRESETS, type ClubTemplate } from '../../course/plan/session-templates.ts';
import { sessionTemplates } from '../../course/plan/template-pacings.ts';
import { undoMarksOfGoneBlocks } from '../../course/run/finished-blocks.ts';
import { runPacing } from '../../course/run/pacing.ts';
import {
  applyRunAction,
  type GotoTarget,
  gotoSegment,
  runStatus,
} from '../../course/run/session-clock.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Seat, StaffMode } from '../../model/club-constants.ts';
import type { LessonId } from '../../model/lesson-ids.ts';

/* Each change is for the session as it is stored: another window may have moved it meanwhile. */

/** What a new plan takes from the day and the device. */
export interface PlanBasis {
  readonly lesson: LessonId | null;
  readonly startClock: string;
  readonly staffMode: StaffMode | undefined;
  /** Adds the lessons that the session teaches. */
  readonly withLessons: (plan: LessonPlan) => LessonPlan;
}

export function withRunMoved(
  session: ClassSession,
  target: GotoTarget,
  now: string,
  seat: Seat | null,
): ClassSession {
  const run = session.timeline_run;
  const pacing = run && runPacing(sessionTemplates(), run);
  if (!run || !pacing) return session;
  return { ...session, timeline_run: applyRunAction(pacing, run, 'GOTO', now, seat, target) };
}

export function withoutRun({ timeline_run: _, ...session }: ClassSession): ClassSession {
  return session;
}

/** A run of this device's own, in place of another one's. It begins at the part that the session shows. */
export function withRunTakenOver(
  session: ClassSession,
  now: string,
  seat: Seat | null,
): ClassSession {
  const { timeline_run: run } = session;
  if (!run) return session;
  const { from_laptop: _, led_by: __, ...own } = run;
  const pacing = runPacing(sessionTemplates(), run);
  const part = (pacing && runStatus(pacing, run, now).current?.index) ?? 0;
  const anew = { ...own, started_at: now, events: [] };
  return { ...session, timeline_run: gotoSegment(pacing, anew, part, now, seat) };
}

/** A session that runs keeps its plan. */
export function withTemplatePlan(
  session: ClassSession,
  template: ClubTemplate,
  basis: PlanBasis,
  now: string,
): ClassSession {
  if (session.timeline_run) return session;
  const plan = freshPlan(CLUB_TEMPLATE_PRESETS[template], basis, session.club_plan);
  return { ...undoMarksOfGoneBlocks(session, plan, now), club_plan: plan };
}

/** Whether replacing the plan loses something that picking a template again would not bring back. */
export function isEditedPlan(plan: LessonPlan | null | undefined, basis: PlanBasis): boolean {
  if (!plan) return false;
  const preset = PRESET_IDS.find(id => id === plan.preset_id);
  if (!preset) return true;
  // The new plan keeps the day's adults, so they are not lost.
  const withoutAdults = (each: LessonPlan) => ({ ...each, adults: undefined });
  const fresh = freshPlan(preset, basis, plan);
  return !sameJson(withoutAdults(basis.withLessons(plan)), withoutAdults(fresh));
}

/** Whoever was chosen or marked away for the day in `before` stays so. */
function freshPlan(
  preset: PresetId,
  { lesson, startClock, staffMode, withLessons }: PlanBasis,
  before: LessonPlan | null | undefined,
): LessonPlan {
  if (!before?.adults) return withLessons(planFromPreset(preset, lesson, startClock, staffMode));
  const { adults, staff_mode } = before;
  const plan = planFromPreset(preset, lesson, startClock, staff_mode);
  return withLessons(withPlanVersion({ ...plan, adults }));
}
