/*
 * A press can put another button under the pointer: a question opens, a row moves up, a page goes on.
 * The second half of a double click or tap would then answer what nobody has read, or do the same thing
 * twice. So everywhere a double press is one press. Keys always count, but one that is held down counts once.
 */

const PLACE = 'data-quick-presses';

/** Spread onto buttons that are meant to be pressed many times on end: digits, “one more”, “next page”. */
export const EVERY_PRESS_COUNTS = { [PLACE]: 'all' } as const;

/**
 * Spread onto a place where quick presses on neighbours must all count, such as the words that a child
 * reads. Twice on the same one is still one press.
 */
export const NEIGHBOURS_COUNT = { [PLACE]: 'neighbours' } as const;

/**
 * Spread onto buttons that bring something else to their own spot, such as the next part that a child reads. On a slow
 * phone they are pressed again when nothing seems to happen.
 */
export const LEADS_ON = { [PLACE]: 'leads on' } as const;

export const DOUBLE_PRESS_MS = 400;
/** Nobody has read what came sooner. */
const LED_ON_MS = 1000;
/** How far the two halves may lie apart, in pixels. */
const MOUSE_REACH = 4;
const FINGER_REACH = 32;

interface Press {
  event: MouseEvent;
  /** When its answer was drawn. Presses in vain don't move it: they must not keep the next one waiting. */
  shownAt: number;
  target: Element;
  place: Element | null;
  /** How often it was pressed again in vain. */
  isRepeated: boolean;
}

let last: Press | null = null;

/** The next press counts, however soon it comes. */
export function forgetLastPress(): void {
  last = null;
}

/** From the start: the first half comes before the question that it opens is drawn. */
export function takeDoublePressesAsOne(): void {
  addEventListener('click', dropSecondHalf, { capture: true });
  addEventListener('dblclick', dropWithItsClick, { capture: true });
  addEventListener('keydown', takeHeldEnterAsOne, { capture: true });
}

/** Under an elbow or a book, Enter would press thirty times a second, also whatever comes next under the focus. */
function takeHeldEnterAsOne(event: KeyboardEvent): void {
  const { target } = event;
  if (event.key !== 'Enter' || !event.repeat || !(target instanceof Element)) return;
  const isQuickPlace = placeKind(target.closest(`[${PLACE}]`)) === 'all';
  // In a number that lies among quick steps, Enter sends the form.
  const mayRepeat = isQuickPlace ? !target.matches('input') : target.matches('textarea');
  if (!mayRepeat) event.preventDefault();
}

function dropSecondHalf(event: MouseEvent): void {
  // Clicks from a key or a script have no count.
  if (event.detail === 0 || !(event.target instanceof Element)) return;
  const { target } = event;
  const place = target.closest(`[${PLACE}]`);
  if (last && isSecondHalf(event, last) && !counts(target, place, last)) {
    drop(event);
    last.event = event;
    last.isRepeated = true;
  } else {
    last = { event, shownAt: event.timeStamp, target, place, isRepeated: false };
    // Whoever types digits waits for no answer, also where a PIN is asked for again.
    if (placeKind(place) !== 'all') followDrawing(last);
  }
}

/** A slow phone takes a press late, and draws the answer later still: only from then on is it read. */
function followDrawing(press: Press): void {
  const note = () => {
    press.shownAt = Math.max(press.shownAt, new Event('now').timeStamp);
  };
  note();
  requestAnimationFrame(() => requestAnimationFrame(note));
}

/** The browser sends it although it was kept from the second of its two clicks. */
function dropWithItsClick(event: MouseEvent): void {
  if (last?.isRepeated) drop(event);
}

function drop(event: MouseEvent): void {
  event.preventDefault();
  event.stopPropagation();
}

/** As quickly as nobody reads, or by the system's own count: for fingers that covers neighbours, too. */
function isSecondHalf(event: MouseEvent, { event: first, shownAt, place }: Press): boolean {
  const { pointerType } = event as PointerEvent;
  if (event.detail > 1 && pointerType !== 'touch') return true;
  const reach = pointerType === 'mouse' ? MOUSE_REACH : FINGER_REACH;
  const distance = Math.hypot(event.clientX - first.clientX, event.clientY - first.clientY);
  const readingMs = placeKind(place) === 'leads on' ? LED_ON_MS : DOUBLE_PRESS_MS;
  const isUnread = event.timeStamp - shownAt < readingMs;
  return (isUnread || event.timeStamp - first.timeStamp < DOUBLE_PRESS_MS) && distance <= reach;
}

function counts(target: Element, place: Element | null, first: Press): boolean {
  // A label passes its click on to its field: both are one press.
  if (first.target !== target && first.target.closest('label')?.control === target) return true;
  if (!place || place !== first.place) return false;
  const kind = placeKind(place);
  return kind === 'all' || (kind === 'neighbours' && controlOf(target) !== controlOf(first.target));
}

function placeKind(place: Element | null): string | null | undefined {
  return place?.getAttribute(PLACE);
}

function controlOf(target: Element): Element | null {
  const found = target.closest('button, a, input, label, summary');
  return found instanceof HTMLLabelElement ? found.control : found;
}
