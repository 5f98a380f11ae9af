/*
 * A press can put another button under the pointer: a question opens, a row moves up, a dialog closes.
 * The second half of a double click or tap would then answer what nobody has read, so it is dropped.
 * One control pressed twice works as ever, and so does everything outside the guarded places: quick
 * marks while a child reads must all count.
 */

/** Spread onto an element whose buttons appear, move or change their meaning when one is pressed. */
export const DOUBLE_PRESS_GUARD = { 'data-double-press-guard': '' } as const;

/** For buttons that stay as they are, but whose second step would not be wanted either. */
export const SINGLE_PRESS_GUARD = { 'data-double-press-guard': 'single' } as const;

export const DOUBLE_PRESS_MS = 400;
/** How far the two halves may lie apart, in pixels. */
const MOUSE_REACH = 4;
const FINGER_REACH = 32;

interface Press {
  event: MouseEvent;
  control: Element | null;
  /** A button that is drawn again with other words is another button. */
  words: string | null | undefined;
  isGuarded: boolean;
}

let last: Press | null = null;

/** The next press counts, however soon it comes. */
export function forgetLastPress(): void {
  last = null;
}

function pressOf(event: MouseEvent, target: Element): Press {
  const found = target.closest('button, a, input, label, summary');
  // A label passes its click on to its field: both are one press.
  const control = found instanceof HTMLLabelElement ? found.control : found;
  const isGuarded = target.closest('[data-double-press-guard]') !== null;
  return { event, control, words: control?.textContent, isGuarded };
}

/** Not every touch screen counts taps in `detail`. */
function isSecondHalf(event: MouseEvent, first: MouseEvent): boolean {
  if (event.detail > 1) return true;
  const reach = (event as PointerEvent).pointerType === 'mouse' ? MOUSE_REACH : FINGER_REACH;
  const distance = Math.hypot(event.clientX - first.clientX, event.clientY - first.clientY);
  return event.timeStamp - first.timeStamp < DOUBLE_PRESS_MS && distance <= reach;
}

function dropStrayPress(event: MouseEvent): void {
  // Clicks from a key or a script have no count.
  if (event.detail === 0 || !(event.target instanceof Element)) return;
  const press = pressOf(event, event.target);
  const isSingle = event.target.closest('[data-double-press-guard="single"]') !== null;
  if (
    last &&
    (press.isGuarded || last.isGuarded) &&
    (isSingle || press.control !== last.control || press.words !== last.words) &&
    isSecondHalf(event, last.event)
  ) {
    event.preventDefault();
    event.stopPropagation();
    last = { ...last, event };
  } else {
    last = press;
  }
}

// From the start: the first half comes before the question that it opens is drawn.
globalThis.addEventListener?.('click', dropStrayPress, { capture: true });
