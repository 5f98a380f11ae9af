import { fitToTypes } from '../../course/plan/block-types/block-type-effects.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import { lastStartClock } from '../../course/plan/plan-timing.ts';
import { CLUB_TEMPLATE_PRESETS, templateForSession } from '../../course/plan/session-templates.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { StaffMode } from '../../model/club-constants.ts';
import { type LessonFacts, lessonOfPlan } from '../classes/session-lessons.ts';

/**
 * What a session goes by until a plan is stored for it. The schedule builder, the big screen and all that
 * the adults read ask here; without a session it is what a new template begins with.
 */
export function readyMadePlan(
  { config, sessions }: LessonFacts,
  session: ClassSession | null,
  staffMode?: StaffMode,
): LessonPlan {
  const preset = session ? CLUB_TEMPLATE_PRESETS[templateForSession(session)] : 'club_standard_120';
  const lesson = session && lessonOfPlan(config, session);
  const startClock = lastStartClock(sessions, session?.session_date);
  return fitToTypes(config, planFromPreset(preset, lesson, startClock, staffMode));
}
