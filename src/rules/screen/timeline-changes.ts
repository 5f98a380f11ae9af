import { bigscreenTemplateOf } from '../course/plan/session-templates.ts';
import { sessionTemplates } from '../course/plan/template-pacings.ts';
import { runPacing } from '../course/run/pacing.ts';
import { applyRunAction, startRun } from '../course/run/session-clock.ts';
import type { TimelineAction } from '../lessons/messages/lesson-command.ts';
import type { ClassSession } from '../model/class-session.ts';
import type { ClubConfig } from '../model/club-config.ts';
import type { Seat } from '../model/club-constants.ts';

/** Who acts on a session's timeline, and when. */
export interface TimelineActor {
  readonly config: ClubConfig;
  readonly seat: Seat | null;
  readonly now: string;
}

/** For the session as it is stored: another window may have started or paused it meanwhile. */
export function withTimelineAction(
  session: ClassSession,
  action: TimelineAction,
  { config, seat, now }: TimelineActor,
): ClassSession {
  const run = session.timeline_run;
  if (action === 'START') {
    return run ? session : { ...session, timeline_run: startRun(bigscreenTemplateOf(config), now) };
  }
  const pacing = run && runPacing(sessionTemplates(), run);
  if (!run || !pacing) return session;
  return { ...session, timeline_run: applyRunAction(pacing, run, action, now, seat) };
}
