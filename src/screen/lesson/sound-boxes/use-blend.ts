import { useSignal } from '@preact/signals';
import type { RefObject } from 'preact';
import { useEffect, useLayoutEffect } from 'preact/hooks';
import { BOX_GAP, blendTimes, centreRowShifts } from '../../../rules/course/board/blend-layout.ts';
import type { SoundBoxState } from '../../../rules/lessons/sound-box-state.ts';

/** Calls out each box as the slow blend reaches it. */
export function useBlendCues({ blend, boxes }: SoundBoxState, onCue?: (box: number) => void): void {
  useEffect(() => {
    if (blend !== 'SLOW' || !onCue) return;
    const timers = blendTimes(boxes).map((ms, box) => setTimeout(() => onCue(box), ms));
    return () => timers.forEach(clearTimeout);
  }, [blend, boxes.join('|')]);
}

/** How many pixels each box of the row slides for the letters to close up; none before the snap. */
export function useSnapShifts(
  { blend, boxes, revealed }: SoundBoxState,
  row: RefObject<HTMLElement | null>,
): readonly number[] {
  const shifts = useSignal<readonly number[]>([]);
  useLayoutEffect(() => {
    if (blend !== 'SNAP') return;
    const measure = () => {
      shifts.value = measureShifts(row.current!);
    };
    measure();
    window.addEventListener('resize', measure);
    return () => window.removeEventListener('resize', measure);
  }, [blend, boxes.join('|'), revealed]);
  return blend === 'SNAP' ? shifts.value : [];
}

/** By offsets, which a slide under way does not change. */
function measureShifts(row: HTMLElement): number[] {
  const widthOf = (part: string, box: Element) =>
    box.querySelector<HTMLElement>(`[data-part="${part}"]`)?.offsetWidth ?? 0;
  const items = [...row.querySelectorAll('li')].map(box => ({
    center: box.offsetLeft + box.offsetWidth / 2,
    width: Math.max(widthOf('letters', box), widthOf('slot', box)),
  }));
  return centreRowShifts(items, BOX_GAP * widthOf('slot', row));
}
