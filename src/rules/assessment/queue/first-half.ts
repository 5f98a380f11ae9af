/*
 * Finds the first-half assessment block among the blocks of a session's run and compares its
 * segment with the one that is current at `now`. Without a run, a pacing or such a block the
 * answer is false.
 */
import { sessionTemplates } from '../../course/plan/template-pacings.ts';
import { segmentOfInstance } from '../../course/run/event-driven-status.ts';
import { runPacing } from '../../course/run/pacing.ts';
import { runStatus } from '../../course/run/session-clock.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { resolveAssessmentBlock } from '../hub/assessment-block-ref.ts';

/** Whether a running session has left its first assessment block behind: nobody goes by those lists any more. */
export function isFirstHalfOver({ timeline_run: run }: ClassSession, now: string): boolean {
  const blocks = run?.pacing?.blocks ?? [];
  const first = blocks.find(
    ({ instance_id }) => resolveAssessmentBlock(blocks, instance_id)?.half === 1,
  );
  const pacing = run && runPacing(sessionTemplates(), run);
  if (!first || !pacing) return false;
  const { current } = runStatus(pacing, run, now);
  // With no current segment the half counts as over; the block's own segment still belongs to it.
  return !current || current.index > segmentOfInstance(pacing, first.instance_id);
}
