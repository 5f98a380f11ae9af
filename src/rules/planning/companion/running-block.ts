import { assessmentDayText } from '../../assessment/big/assessment-windows.ts';
import { queueCapacity } from '../../assessment/big/reassessment-tiers.ts';
import { groupFullName } from '../../club/classes/band-rows.ts';
import { taskNotes } from '../../club/classes/empty-classes.ts';
import type { ClubChildren } from '../../club/classes/taught-levels.ts';
import { sessionTimeline } from '../../club/run/session-timeline.ts';
import { applyBlockTypes } from '../../course/plan/block-types/block-type-effects.ts';
import { stationCounts } from '../../course/plan/classes/class-timeline.ts';
import type { LessonModule } from '../../course/plan/fixed-pacings.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import { fillLabel } from '../../course/plan/staff-notes.ts';
import { sessionTemplates } from '../../course/plan/template-pacings.ts';
import { runPacing } from '../../course/run/pacing.ts';
import { type RunStatus, runStatus } from '../../course/run/session-clock.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { Seat } from '../../model/club-constants.ts';

/** Where a session stands, for one adult. */
export interface RunningBlock extends Pick<RunStatus, 'status' | 'remaining_sec'> {
  /** What the adult does now; null once the session is over. */
  readonly label: string | null;
  readonly scene: LessonModule | null;
  /** The plan's block, under the club's block types; null where a template alone sets the parts. */
  readonly block: PlanBlock | null;
}

const OVER = { label: null, scene: null, block: null } as const;

/** Null until the session has been started. */
export function runningBlock(
  session: ClassSession,
  config: ClubConfig,
  seat: Seat,
  now: string,
  records: ClubChildren,
): RunningBlock | null {
  // An adult may end it before its last part, or without ever having started its clock.
  if (session.ended_at) return { status: 'FINISHED', remaining_sec: 0, ...OVER };
  const run = session.timeline_run;
  const pacing = run && runPacing(sessionTemplates(), run);
  if (!run || !pacing) return null;
  const { status, remaining_sec, current } = runStatus(pacing, run, now);
  if (!current) return { status, remaining_sec, ...OVER };
  const { lesson_scene = null, club_instance } = pacing.segments[current.index] ?? {};
  const { staff_mode = '3_ADULTS', blocks: planned = [] } = run.pacing ?? {};
  const blocks = applyBlockTypes(config, planned);
  const block = blocks.find(({ instance_id }) => instance_id === club_instance) ?? null;
  const stored = sessionTimeline(session, config)?.plan;
  const plan = { ...stored, blocks, staff_mode, blockTypes: config };
  const note = block && taskNotes(plan, block, records)[seat];
  const counts = stationCounts(session, seat, queueCapacity(config), groupFullName);
  return {
    status,
    remaining_sec,
    label: assessmentDayText(note ?? fillLabel(current.label_by_seat[seat], counts), session),
    scene: lesson_scene,
    block,
  };
}
