const OPEN_DIALOG = 'dialog[open], [aria-modal="true"]';
const TYPING_PLACE = 'input, select, textarea';
const TICKED = '[type="checkbox"], [type="radio"]';

/** True for keys that mean something else than marking. */
export function shouldIgnoreGridKey(event: KeyboardEvent, grid: HTMLElement): boolean {
  if (event.ctrlKey || event.metaKey || event.altKey || event.isComposing) return true;
  const target = event.target as HTMLElement | null;
  if (target?.isContentEditable || target?.closest(TYPING_PLACE)) return true;
  return isHidden(grid) || grid.ownerDocument.querySelector(OPEN_DIALOG) !== null;
}

/** Whether what was pressed beside a grid needs the keys itself. */
export function needsKeys(pressed: Element): boolean {
  const isTypedIn = pressed.matches(TYPING_PLACE) && !pressed.matches(TICKED);
  const { activeElement: focused, body } = document;
  // As "Stop…" does, whose question takes the focus.
  const hasPassedFocusOn = focused !== body && !focused?.contains(pressed);
  return isTypedIn || hasPassedFocusOn || document.querySelector(OPEN_DIALOG) !== null;
}

/** Focuses the item, or the grid when the item can't take it. Scrolls only after a key press. */
export function focusGridItem(grid: HTMLElement | null, index: number, scroll: boolean): void {
  if (!grid || isHidden(grid)) return;
  const item = grid.querySelector<HTMLElement>(`[data-index="${index}"]:not(:disabled)`);
  const place = item ?? grid;
  place.focus({ preventScroll: true });
  if (scroll) place.scrollIntoView({ block: 'nearest', inline: 'nearest' });
}

/** Focuses the item that the keys mark. False when no item takes it. */
export function focusCurrentItem(): boolean {
  const item = document.querySelector<HTMLElement>('[data-index][aria-current]:not(:disabled)');
  item?.focus({ preventScroll: true });
  return item !== null;
}

function isHidden(grid: HTMLElement): boolean {
  return grid.getClientRects().length === 0;
}
