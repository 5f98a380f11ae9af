/*
 * Follows one pointer from its press on a counter to its release and turns that into a single
 * board action, or none. The press records where the counter came from, the moves decide whether
 * it is a click or a drag, and the release finds the place beneath and picks the action. The drag
 * lives in one signal, which is null whenever nothing is held.
 */
import { useSignal } from '@preact/signals';
import type { SoundBoxAction } from '../../../rules/lessons/sound-boxes.ts';

/** A box by its index, or the tray. Elements name theirs in `data-place`. */
export type CounterPlace = number | 'tray';

/**
 * A drag in viewport pixels: `start` is where the press came down, `x` and `y` where the pointer
 * is now.
 */
export interface CounterDrag {
  readonly from: CounterPlace;
  readonly pointerId: number;
  readonly start: { readonly x: number; readonly y: number };
  readonly x: number;
  readonly y: number;
  readonly moved: boolean;
}

/** A finger never comes down quite still. */
const CLICK_PX = 6;

/** Counters (`data-counter`) under a finger or the mouse; `handlers` go onto the board. */
export function useCounterDrag(onAction: (action: SoundBoxAction) => void) {
  const drag = useSignal<CounterDrag | null>(null);
  // Events of a second finger match no drag and are ignored.
  const dragOf = ({ pointerId }: PointerEvent) =>
    drag.value?.pointerId === pointerId ? drag.value : null;

  function onPointerDown(event: PointerEvent) {
    const from = placeOf((event.target as Element).closest('[data-counter]'));
    // A press beside the counters, with another mouse button, or while a counter is already held
    // starts nothing.
    if (from === null || event.button !== 0 || drag.value) return;
    const { pointerId, clientX: x, clientY: y } = event;
    // Else the box would take the keyboard, and Space with it.
    event.preventDefault();
    // With the capture the board goes on receiving moves and the release even when the pointer
    // leaves it.
    (event.currentTarget as Element).setPointerCapture(pointerId);
    drag.value = { from, pointerId, start: { x, y }, x, y, moved: false };
  }

  function onPointerMove(event: PointerEvent) {
    const held = dragOf(event);
    if (!held) return;
    const { clientX: x, clientY: y } = event;
    // Once moved, a drag stays one, so a counter carried away and back is not taken for a click. A
    // move of 6 px across is still a click; 5 across and 5 down is about 7.1, a drag.
    const moved = held.moved || Math.hypot(x - held.start.x, y - held.start.y) > CLICK_PX;
    drag.value = { ...held, x, y, moved };
  }

  function onPointerUp(event: PointerEvent) {
    const held = dragOf(event);
    if (!held) return;
    drag.value = null;
    // The capture makes the board the target of the release, so the element beneath is looked up
    // by its position. One outside the board counts as no place, even if it has a `data-place`.
    const under = document.elementFromPoint(event.clientX, event.clientY);
    const to = (event.currentTarget as Element).contains(under) ? placeOf(under) : null;
    const action = held.moved ? dropAction(held.from, to) : clickAction(held.from);
    if (action) onAction(action);
  }

  function onPointerCancel(event: PointerEvent) {
    if (dragOf(event)) drag.value = null;
  }

  return {
    moving: drag.value?.moved ? drag.value : null,
    handlers: { onPointerDown, onPointerMove, onPointerUp, onPointerCancel },
  };
}

function placeOf(element: Element | null): CounterPlace | null {
  const place = element?.closest('[data-place]')?.getAttribute('data-place');
  // Box 0 passes, because the attribute is the text '0' and not the number.
  if (!place) return null;
  return place === 'tray' ? place : Number(place);
}

/**
 * From the tray no box is named, which leaves the choice to the rules; a click on a counter in a
 * box selects that box.
 */
function clickAction(from: CounterPlace): SoundBoxAction {
  return from === 'tray' ? { type: 'place' } : { type: 'select', box: from };
}

/**
 * Null means that nothing changes: a drop outside every place, or back where it began. From the
 * tray to box 2 gives `place` with box 2, from box 2 to the tray gives `take`, and from box 0 to
 * box 1 gives `move`.
 */
function dropAction(from: CounterPlace, to: CounterPlace | null): SoundBoxAction | null {
  if (to === null) return null;
  if (from === 'tray') return to === 'tray' ? null : { type: 'place', box: to };
  if (to === 'tray') return { type: 'take', box: from };
  return to === from ? null : { type: 'move', from, to };
}
