import { useEffect, useMemo } from 'preact/hooks';

const HOLD_MS = 400;
const STEADY_PX = 10;

/**
 * The handlers that tell a long press on one of an element's parts. `find` names the part under the
 * finger, or null where nothing is to be held; `onHold` gets it.
 */
export function useLongPress(
  find: (target: EventTarget | null) => number | null,
  onHold: (part: number) => void,
): LongPress {
  const press = useMemo(() => new LongPress(), []);
  press.find = find;
  press.onHold = onHold;
  useEffect(() => press.cancel, [press]);
  return press;
}

class LongPress {
  find: (target: EventTarget | null) => number | null = () => null;
  onHold: (part: number) => void = () => undefined;
  #timer: ReturnType<typeof setTimeout> | undefined;
  #start = { x: 0, y: 0 };
  #clickIsDue = false;

  readonly down = (event: PointerEvent): void => {
    this.cancel();
    // Touch screens often send no click after a long press: the next press then counts in full.
    this.#clickIsDue = false;
    const part = this.find(event.target);
    if (part === null || !event.isPrimary || event.button !== 0) return;
    this.#start = { x: event.clientX, y: event.clientY };
    this.#timer = setTimeout(() => {
      this.#clickIsDue = true;
      this.onHold(part);
    }, HOLD_MS);
  };

  readonly move = (event: PointerEvent): void => {
    const { x, y } = this.#start;
    if (Math.hypot(event.clientX - x, event.clientY - y) > STEADY_PX) this.cancel();
  };

  readonly cancel = (): void => clearTimeout(this.#timer);

  /** True for the one click that ends a long press. A click by keyboard (`detail` 0) never does. */
  swallowClick(click: MouseEvent): boolean {
    this.cancel();
    const isEnd = this.#clickIsDue && click.detail > 0;
    this.#clickIsDue = false;
    return isEnd;
  }
}
