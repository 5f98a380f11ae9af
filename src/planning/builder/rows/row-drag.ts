/*
 * Moves a block by dragging its grip, for any pointer, and scrolls the page when the pointer nears
 * an edge. A press only starts listening; once the pointer has gone far enough the rows are
 * measured and each move works out the place a drop would lead to. That place is a signal which
 * the list can draw from. Letting go ends the drag and reports the move, while a cancelled pointer
 * or a changed order ends it without one.
 */
import { signal } from '@preact/signals';
import type { RefObject } from 'preact';
import { useLayoutEffect, useMemo } from 'preact/hooks';
import type { LessonPlan } from '../../../rules/course/plan/lesson-plan.ts';

/**
 * The distance that makes a press a drag. Exactly 5 px is enough: 3 across and 4 down already
 * starts it.
 */
const START_PX = 5;
/** How far above or below the list a row may still be dropped. */
const REACH_PX = 24;
/**
 * Within this distance of the visible top or bottom the page scrolls by SCROLL_STEP_PX in each
 * animation frame.
 */
const EDGE_PX = 48;
const SCROLL_STEP_PX = 12;
const DRAGGING_CLASS = 'plan-dragging';

/**
 * Everything that belongs to one press. The pointer is replaced by each new event, and the rows
 * stay empty until the press becomes a drag.
 */
interface Press {
  readonly from: number;
  readonly start: PointerEvent;
  readonly listening: AbortController;
  pointer: PointerEvent;
  /** The rows as they stood when the drag began, measured from the top of the list. */
  rows: readonly { index: number; middle: number }[];
}

/** Moves a block by its grip, with a mouse or a finger. */
class RowDrag {
  /** The places in the plan; `to` is null while the pointer is beside the list. */
  readonly state = signal<{ from: number; to: number | null } | null>(null);
  /**
   * Renewed with onDrop at every drawing by useRowDrag, so a drop acts on the plan drawn last.
   */
  blockCount = 0;
  onDrop = (_from: number, _to: number) => {};

  readonly #list: RefObject<HTMLElement | null>;
  #press: Press | null = null;
  /**
   * The id of the awaited animation frame, or 0 if none is awaited.
   */
  #frame = 0;

  constructor(list: RefObject<HTMLElement | null>) {
    this.#list = list;
  }

  press(start: PointerEvent, from: number): void {
    // Takes the main button alone, and one press at a time: a second finger cannot replace the
    // press that is under way.
    if (start.button !== 0 || this.#press) return;
    start.preventDefault();
    const listening = new AbortController();
    const press: Press = { from, start, listening, pointer: start, rows: [] };
    this.#press = press;
    const on = (type: 'pointermove' | 'pointerup' | 'pointercancel', act: () => void) => {
      const listener = (event: PointerEvent) => {
        // Other pointers are heard on the window as well; they must neither steer nor end this
        // drag.
        if (event.pointerId !== start.pointerId) return;
        press.pointer = event;
        act();
      };
      // Listens on the window, so the drag goes on when the pointer leaves the grip. The
      // controller can stand as the options because it has a signal property, and one abort
      // removes all three listeners.
      window.addEventListener(type, listener, listening);
    };
    on('pointermove', () => this.#move(press));
    on('pointerup', () => this.#drop());
    on('pointercancel', this.end);
  }

  /**
   * An arrow function, as it is passed on without its object, both as a listener and as the
   * cleanup of an effect. With nothing pressed it changes nothing, so ending twice does no harm.
   */
  readonly end = (): void => {
    this.#press?.listening.abort();
    this.#press = null;
    this.state.value = null;
    cancelAnimationFrame(this.#frame);
    this.#frame = 0;
    document.documentElement.classList.remove(DRAGGING_CLASS);
  };

  #move(press: Press): void {
    const { start, pointer } = press;
    if (!this.state.value) {
      const way = Math.hypot(pointer.clientX - start.clientX, pointer.clientY - start.clientY);
      if (way < START_PX) return;
      // Measured once, before the list is marked as being dragged, so later shifts of the rows do
      // not change the places aimed at.
      press.rows = measureRows(this.#list.current!);
      document.documentElement.classList.add(DRAGGING_CLASS);
    }
    pointer.preventDefault();
    this.#aim(press);
    // At most one frame is awaited, however many moves arrive before it.
    this.#frame ||= requestAnimationFrame(() => this.#scroll(press));
  }

  #drop(): void {
    // Read before the end, which clears it. A press that never became a drag leaves null here and
    // drops nothing.
    const state = this.state.value;
    this.end();
    if (state && state.to !== null) this.onDrop(state.from, state.to);
  }

  #aim({ from, pointer: { clientX: x, clientY: y }, rows }: Press): void {
    const list = this.#list.current!;
    const box = list.getBoundingClientRect();
    const band = visibleBand(scrollerOf(list));
    const isInside =
      x >= box.left &&
      x <= box.right &&
      y >= Math.max(band.top, box.top - REACH_PX) &&
      y <= Math.min(band.bottom, box.bottom + REACH_PX);
    // The pointer is put in the list's own measure, then the first row whose middle is not above
    // it is the one to land before. Below the last middle this is blockCount, the place after the
    // end.
    const before = rows.find(({ middle }) => middle >= y - box.top)?.index ?? this.blockCount;
    // Taking the block out moves the later ones up by one. From 1, landing before 4 gives place 3;
    // landing before 1 or before 2 both give 1, which is no move.
    const to = isInside ? before - Number(before > from) : null;
    // Written only when the target changes, so small moves cause no redrawing. The first time
    // there is no state, and undefined differs from null too, so a drag also begins beside the
    // list.
    if (this.state.value?.to !== to) this.state.value = { from, to };
  }

  #scroll(press: Press): void {
    // Cleared at once, so that the next move can ask for a frame again if this one stops early.
    this.#frame = 0;
    const list = this.#list.current!;
    const scroller = scrollerOf(list);
    const { top, bottom } = visibleBand(scroller);
    const y = press.pointer.clientY;
    // Gives -1 near the top, 1 near the bottom and 0 between them; the top wins if the band is so
    // low that both apply.
    const direction = y < top + EDGE_PX ? -1 : Number(y > bottom - EDGE_PX);
    // The page goes on below the list, where a row would be dropped nowhere.
    if (direction > 0 && list.getBoundingClientRect().bottom <= y) return;
    const before = scroller.scrollTop;
    scroller.scrollTop += direction * SCROLL_STEP_PX;
    // Nothing moved, either because the pointer is away from the edges or because the end is
    // reached; the loop rests until the next move.
    if (scroller.scrollTop === before) return;
    // The list has slid under a pointer that may be still, so the target is worked out again
    // without waiting for an event.
    this.#aim(press);
    this.#frame = requestAnimationFrame(() => this.#scroll(press));
  }
}

export function useRowDrag(
  list: RefObject<HTMLElement | null>,
  { blocks }: LessonPlan,
  onDrop: RowDrag['onDrop'],
): RowDrag {
  // One object for the life of the component; a new one at each drawing would lose the press under
  // way.
  const drag = useMemo(() => new RowDrag(list), []);
  drag.blockCount = blocks.length;
  drag.onDrop = onDrop;
  // Once another window has moved the rows, a drop would move another row than the held one.
  const order = blocks.map(block => block.instance_id).join(' ');
  // The cleanup runs when the order of ids changes and when the list goes away. An edit that
  // leaves the order alone, such as new minutes, does not break off the drag.
  useLayoutEffect(() => drag.end, [order]);
  return drag;
}

function measureRows(list: HTMLElement): Press['rows'] {
  const listTop = list.getBoundingClientRect().top;
  // Middles are kept relative to the top of the list, so they still hold after the page has
  // scrolled. A row 40 px high that starts 100 px below the top has its middle at 120.
  return [...list.querySelectorAll<HTMLElement>('[data-drag-row]')].map(row => {
    const { top, height } = row.getBoundingClientRect();
    return { index: Number(row.dataset.dragRow), middle: top + height / 2 - listTop };
  });
}

function scrollerOf(list: HTMLElement): Element {
  for (let box = list.parentElement; box; box = box.parentElement) {
    // An ancestor counts only if it may scroll and has more content than room; failing that, the
    // document scrolls.
    const scrolls = /auto|scroll/.test(getComputedStyle(box).overflowY);
    if (scrolls && box.scrollHeight > box.clientHeight) return box;
  }
  return document.scrollingElement!;
}

/** What can be seen of the scrolling area, below the top bar and the class head. */
function visibleBand(scroller: Element): { top: number; bottom: number } {
  const { top, bottom } =
    scroller === document.scrollingElement
      ? { top: 0, bottom: innerHeight }
      : scroller.getBoundingClientRect();
  const root = getComputedStyle(document.documentElement);
  // parseFloat reads "56px" as 56; an unset property gives NaN, which becomes 0.
  const topBar = Number.parseFloat(root.getPropertyValue('--shell-top')) || 0;
  const cover = document.querySelector('[data-plan-cover]')?.getBoundingClientRect().bottom ?? 0;
  // The lowest of the three edges counts, since whatever reaches furthest down covers the rows
  // behind it.
  return { top: Math.max(top, topBar, cover), bottom };
}
