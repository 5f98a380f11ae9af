import { withField } from '../../../base/fields.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import type { TimelineRun } from '../../course/run/session-clock.ts';
import { SEATS } from '../../model/club-constants.ts';
import { splitAtLevels } from './level-shapes.ts';

/**
 * The run as the timer shows it, never to be stored. The adults' notes quote the titles of cards, and
 * a title that is kept off its card must not reach the class by that way; nor must a note that came
 * with a plan.
 */
export function projectedRun(run: TimelineRun, mayRead: (text: string) => boolean): TimelineRun {
  const { pacing } = run;
  if (!pacing) return run;

  const ifSafe = (text: string | undefined) => (text && mayRead(text) ? text : undefined);
  // The timer draws a shape for each name of a level.
  const isSafeNote = (note: string) =>
    splitAtLevels(note).every(piece => typeof piece !== 'string' || mayRead(piece));
  const safeBlock = (block: PlanBlock): PlanBlock => {
    const { content, type_name, staff_notes } = block;
    return {
      ...withField(block, 'type_name', ifSafe(type_name)),
      ...(content && { content: withField(content, 'card_title', ifSafe(content.card_title)) }),
      ...(staff_notes && {
        staff_notes: Object.fromEntries(
          SEATS.flatMap(seat => {
            const note = staff_notes[seat];
            return note !== undefined && isSafeNote(note) ? [[seat, note]] : [];
          }),
        ),
      }),
    };
  };
  return { ...run, pacing: { ...pacing, blocks: pacing.blocks.map(safeBlock) } };
}
