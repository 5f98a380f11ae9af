import { blocksForAdults } from '../../course/plan/block-types/type-tasks.ts';
import { clubPacings } from '../../course/plan/club-pacings.ts';
import type { LessonPlan, PlanBlock } from '../../course/plan/lesson-plan.ts';
import { parseStoredPlan } from '../../course/plan/plan-file.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import { lastStartClock, withPacingSnapshot } from '../../course/plan/plan-timing.ts';
import type { PresetId } from '../../course/plan/session-presets.ts';
import {
  CLUB_TEMPLATE_PRESETS,
  isClubTemplate,
  templateForSession,
} from '../../course/plan/session-templates.ts';
import {
  type Pacing,
  type PacingSnapshot,
  runPacing,
  snapshotPacing,
} from '../../course/run/pacing.ts';
import { isTimeDrivenClubRun, runUnderTypes } from '../../course/run/plan-run.ts';
import { runStatus } from '../../course/run/session-clock.ts';
import {
  currentStop,
  pacingOrStandard,
  type ViewStop,
  viewStops,
} from '../../course/run/stop-navigation.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { StaffMode } from '../../model/club-constants.ts';

/** How the club screen stands to a session's timeline. */
export interface ClubRun {
  /** `PLAN_LED` waits for a run of the screen's own; `OTHER` is a timeline that it leaves alone. */
  readonly kind: 'PLAN_LED' | 'FOLLOWING' | 'OTHER';
  /** Whether a move here is a move of the class, and so is stored. */
  readonly movesClass: boolean;
  /** The pacing that the stops come from. */
  readonly pacing: Pacing;
  readonly stops: readonly ViewStop[];
  /** Where the class is, as far as the session tells. */
  readonly followed: ViewStop | null;
  readonly plan: LessonPlan | null;
  readonly snapshot: PacingSnapshot | null;
  /** The blocks behind the stops, with the club's own block types applied. */
  readonly blocks: readonly PlanBlock[];
  readonly staff_mode: StaffMode;
}

/**
 * `loadedPlan` counts only until there is a run: from then on the stored plan is the newer one. With `isOnlyShown` a
 * move here is not a move of the class.
 */
export function clubRunOf(
  session: ClassSession,
  config: ClubConfig,
  loadedPlan: LessonPlan | null,
  now: string,
  isOnlyShown = false,
): ClubRun {
  const { timeline_run } = session;
  const run =
    timeline_run && !isTimeDrivenClubRun(timeline_run) ? runUnderTypes(config, timeline_run) : null;
  const kind = !run ? 'PLAN_LED' : isClubTemplate(run.template) ? 'FOLLOWING' : 'OTHER';
  const plan = (!run && loadedPlan) || storedPlanOf(session, config);
  const snapshot = run?.pacing ?? null;
  const templates = clubPacings();
  const own = run
    ? runPacing(templates, run, config)
    : ((plan && snapshotPacing(plan, config)) ?? templates.get(templateForSession(session)));
  const pacing = pacingOrStandard(kind === 'OTHER' ? null : own);
  const isOwnPacing = kind !== 'OTHER' && pacing === own;
  const source = snapshot ?? plan;
  return {
    kind,
    movesClass: run !== null && isOwnPacing && !isOnlyShown,
    pacing,
    stops: viewStops(pacing),
    followed: run && isOwnPacing ? currentStop(pacing, runStatus(pacing, run, now)) : null,
    plan,
    snapshot,
    blocks: source && isOwnPacing ? blocksForAdults(config, source.blocks) : [],
    staff_mode: source?.staff_mode ?? '3_ADULTS',
  };
}

/** The plan's block instance behind a stop. */
export function instanceOfStop({ pacing }: ClubRun, { segment }: ViewStop): string | null {
  return pacing.segments[segment ?? -1]?.club_instance ?? null;
}

/** The plan that the block menu lists: its blocks must be the stops, or a pick would land elsewhere. */
export function pickerPlanOf(
  run: ClubRun,
  session: ClassSession,
  sessions: readonly ClassSession[],
): LessonPlan {
  const { plan, snapshot, kind, blocks } = run;
  const ofPreset = (preset: PresetId | null) =>
    planFromPreset(
      preset ?? 'club_standard_120',
      null,
      lastStartClock(sessions, session.session_date),
    );
  if (snapshot && blocks.length > 0) {
    return withPacingSnapshot(plan ?? ofPreset(snapshot.preset_id), snapshot);
  }
  if (plan && kind === 'PLAN_LED' && blocks.length > 0) return plan;
  const template =
    kind === 'PLAN_LED' ? templateForSession(session) : session.timeline_run?.template;
  const isOfTemplate = isClubTemplate(template) && (kind === 'PLAN_LED' ? !plan : run.movesClass);
  return ofPreset(isOfTemplate ? CLUB_TEMPLATE_PRESETS[template] : null);
}

export function storedPlanOf({ club_plan }: ClassSession, config: ClubConfig): LessonPlan | null {
  const parsed = club_plan && parseStoredPlan(club_plan, config);
  return parsed?.ok ? parsed.schedule : null;
}
