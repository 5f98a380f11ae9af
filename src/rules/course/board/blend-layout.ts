import { sum } from '../../../base/sum.ts';
/** Sizes and times of the slow blend, in widths of a one-letter box. */

export const BOX_GAP = 0.08;
const BLEND_MS_PER_BOX = 800;

/** Counted by code points: a letter with a combining mark takes the room of two. */
export function boxWidth(text: string): number {
  const length = [...text].length;
  if (length <= 1) return 1;
  return length === 2 ? 1.6 : 2;
}

export function blendDurationMs(boxes: readonly string[]): number {
  return BLEND_MS_PER_BOX * boxes.length;
}

/** When the sweep of the blend reaches the middle of each box, in ms from its start. */
export function blendTimes(boxes: readonly string[]): number[] {
  const widths = boxes.map(boxWidth);
  const row = sum(widths) + BOX_GAP * Math.max(0, boxes.length - 1);
  let left = 0;
  return widths.map(width => {
    const centre = left + width / 2;
    left += width + BOX_GAP;
    return Math.round((centre / row) * blendDurationMs(boxes));
  });
}

/** How far each item moves so that all stand packed around the middle of where they stood. */
export function centreRowShifts(
  items: readonly { center: number; width: number }[],
  gap: number,
): number[] {
  if (items.length === 0) return [];
  const start = Math.min(...items.map(({ center, width }) => center - width / 2));
  const end = Math.max(...items.map(({ center, width }) => center + width / 2));
  const packed = sum(items.map(item => item.width)) + gap * (items.length - 1);
  let left = (start + end - packed) / 2;
  return items.map(({ center, width }) => {
    const shift = left + width / 2 - center;
    left += width + gap;
    return shift;
  });
}
