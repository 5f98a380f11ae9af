/*
 * Browsers send no click for a finger that shares the screen with another one: when two thumbs mark in a
 * hurry, or a hand rests on the edge while the other one taps. Here such a tap counts like any other.
 */

/** Whoever stays longer holds the phone. */
const TAP_MS = 500;
/** As far as browsers let a finger slip before it scrolls. */
const SLIP_PX = 15;

interface Finger {
  press: PointerEvent;
  hasCompany: boolean;
}

const fingers = new Map<number, Finger>();

export function countOverlappingTaps(): void {
  addEventListener('pointerdown', putDown, { capture: true });
  // After the page's own handlers, as a click would come.
  addEventListener('pointerup', lift);
  // The browser scrolls or zooms with it.
  addEventListener('pointercancel', event => fingers.delete(event.pointerId), { capture: true });
}

function putDown(press: PointerEvent): void {
  if (press.pointerType !== 'touch') return;
  // The first finger of a new touch: one whose end was never told is gone, too.
  if (press.isPrimary) fingers.clear();
  for (const finger of fingers.values()) finger.hasCompany = true;
  fingers.set(press.pointerId, { press, hasCompany: fingers.size > 0 });
}

function lift(event: PointerEvent): void {
  const finger = fingers.get(event.pointerId);
  fingers.delete(event.pointerId);
  if (!finger?.hasCompany) return;
  const { clientX, clientY, target, timeStamp } = finger.press;
  const slip = Math.hypot(event.clientX - clientX, event.clientY - clientY);
  if (event.timeStamp - timeStamp > TAP_MS || slip > SLIP_PX) return;
  // The other finger may have opened a question over it.
  if (document.elementFromPoint(clientX, clientY) !== target) return;
  const { pointerId, pointerType } = event;
  const at = { clientX, clientY, pointerId, pointerType, detail: 1 };
  target?.dispatchEvent(
    new PointerEvent('click', { ...at, bubbles: true, cancelable: true, composed: true }),
  );
}
