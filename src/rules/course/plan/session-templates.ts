import { isOneOf } from '../../../base/fields.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { PresetId } from './session-presets.ts';

/** The templates that a club session runs by; each is built from a preset. */
export const CLUB_TEMPLATES = [
  'CLUB_120',
  'CLUB_90',
  'CLUB_150',
  'CLUB_180',
  'CLUB_BASELINE',
] as const;
export type ClubTemplate = (typeof CLUB_TEMPLATES)[number];

export const CLUB_TEMPLATE_PRESETS = {
  CLUB_90: 'compact_90',
  CLUB_120: 'club_standard_120',
  CLUB_150: 'extended_150',
  CLUB_180: 'camp_180',
  CLUB_BASELINE: 'week1_baseline',
} as const satisfies Record<ClubTemplate, PresetId>;

export const BIGSCREEN_TEMPLATES = ['BIGSCREEN_90', 'BIGSCREEN_60'] as const;
export type BigscreenTemplate = (typeof BIGSCREEN_TEMPLATES)[number];

export function isClubTemplate(value: unknown): value is ClubTemplate {
  return isOneOf(CLUB_TEMPLATES, value);
}

export function isBigscreenTemplate(value: unknown): value is BigscreenTemplate {
  return isOneOf(BIGSCREEN_TEMPLATES, value);
}

type RunOfDay = Pick<ClassSession, 'timeline_run' | 'session_date'>;

/** Whether a session gives the weekly lesson, which teaches all levels the week's sounds. A run from before the day was a try. */
export function isOnLessonScreen({ timeline_run: run, session_date }: RunOfDay): boolean {
  if (!run || run.of_week === false) return false;
  return isBigscreenTemplate(run.template) && run.started_at >= session_date;
}

/** The club's own choice; the 90-minute lesson without one. */
export function bigscreenTemplateOf(
  config: Pick<ClubConfig, 'bigscreen_template'> | null | undefined,
): BigscreenTemplate {
  const chosen = config?.bigscreen_template;
  return isBigscreenTemplate(chosen) ? chosen : 'BIGSCREEN_90';
}

/** The first week tests the children, on whatever day it falls. */
export function templateForSession(
  session: Pick<ClassSession, 'week_number' | 'day_kind'>,
): ClubTemplate {
  if (session.week_number === 1) return 'CLUB_BASELINE';
  return session.day_kind === 'FRI' ? 'CLUB_90' : 'CLUB_120';
}
