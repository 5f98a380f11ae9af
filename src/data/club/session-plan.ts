import { lessonOfPlan } from '../../rules/club/classes/session-lessons.ts';
import type { LessonPlan } from '../../rules/course/plan/lesson-plan.ts';
import { planFromPreset } from '../../rules/course/plan/plan-edits.ts';
import { parseStoredPlan } from '../../rules/course/plan/plan-file.ts';
import { lastStartClock } from '../../rules/course/plan/plan-timing.ts';
import {
  CLUB_TEMPLATE_PRESETS,
  templateForSession,
} from '../../rules/course/plan/session-templates.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { ClubConfig } from '../../rules/model/club-config.ts';
import { defaultStaffMode } from '../../rules/model/device-defaults.ts';
import { getStore, type Store } from '../../store/store.ts';

/** `2_ADULTS` on a device set up for a small club; nothing also when that can't be read. */
export async function deviceStaffMode(store: Store = getStore()): Promise<'2_ADULTS' | undefined> {
  try {
    const staffMode = defaultStaffMode(await store.getDevice());
    return staffMode === '2_ADULTS' ? staffMode : undefined;
  } catch {
    return undefined;
  }
}

/** The session's own plan, always with the calendar's lesson, else a plan from its preset. */
export async function loadSessionPlan(
  session: ClassSession | null | undefined,
  sessions: readonly ClassSession[],
  config: ClubConfig,
  store: Store = getStore(),
): Promise<{ plan: LessonPlan; stored: boolean }> {
  const lesson = session ? lessonOfPlan(config, session) : null;
  const parsed = session?.club_plan && parseStoredPlan(session.club_plan, config);
  if (parsed?.ok) return { plan: { ...parsed.schedule, lesson }, stored: true };
  const preset = session ? CLUB_TEMPLATE_PRESETS[templateForSession(session)] : 'club_standard_120';
  const staffMode = await deviceStaffMode(store);
  const plan = planFromPreset(preset, lesson, lastStartClock(sessions), staffMode);
  return { plan, stored: false };
}
