import type { Point } from '../../../rules/media/point.ts';
import { bump } from '../../../rules/media/timing.ts';
import { line } from '../../stage/shapes.ts';
import { el, INK, place, UI } from '../../stage/stage.ts';
import { cue } from '../../stage/timeline.ts';

/** The head is on its way down when the sound is heard. */
const LEAD_SEC = 0.08;
const MARK_SEC = 0.5;
const ARROW = 'M0 0 Q7 9 2 20 M-2 13.5 L2 20 L8.5 16';

/** The action of the sound: one nod at each cue. */
export function nodAt(t: number, cues: readonly string[]): number {
  return Math.max(...cues.map(name => bump(t, cue(name).at - LEAD_SEC, 0.36)));
}

/** An arrow that sinks under the point with each nod. It empties the group first. */
export function nodMarks(
  group: Element,
  t: number,
  [x, y]: Point,
  cues: readonly string[],
  scale: number,
): void {
  group.replaceChildren();
  for (const name of cues) {
    const share = (t - cue(name).at + LEAD_SEC) / MARK_SEC;
    if (share < 0 || share > 1) continue;
    const arrow = el(group, 'g', { opacity: 1 - share * share });
    line(arrow, ARROW, INK, 4.6);
    line(arrow, ARROW, UI.mark, 2.6);
    place(arrow, x, y + 14 * scale * share, scale);
  }
}
