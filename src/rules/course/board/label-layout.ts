import { clamp } from '../../../base/clamp.ts';

export interface Label {
  readonly center: number;
  readonly width: number;
}

const ROUNDING = 0.5;

/**
 * Places labels along one line, each as near to its centre as its neighbours allow. `left` has the
 * left edges in the given order; `fits` is false when the line is too short for all of them.
 */
export function layoutLabels(
  items: readonly Label[],
  min: number,
  max: number,
  gap: number,
): { left: number[]; fits: boolean } {
  const placed = items
    .map(({ center, width }, index) => {
      const left = clamp(center - width / 2, min, max - width);
      return { index, center, width, left };
    })
    .sort((a, b) => a.center - b.center);

  for (const [i, label] of placed.entries()) {
    const before = placed[i - 1];
    if (before) label.left = Math.max(label.left, before.left + before.width + gap);
  }
  for (const [i, label] of [...placed.entries()].reverse()) {
    const after = placed[i + 1];
    const end = after ? after.left - gap : max;
    label.left = Math.max(Math.min(label.left, end - label.width), min);
  }

  const left: number[] = [];
  for (const label of placed) left[label.index] = label.left;
  const fits = placed.every((label, i) => {
    const before = placed[i - 1];
    return (
      label.left + label.width <= max + ROUNDING &&
      (!before || label.left >= before.left + before.width + gap - ROUNDING)
    );
  });
  return { left, fits };
}
