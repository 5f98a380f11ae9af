/** Runs in the page: all that can be pressed now, without the frame that is the same on every page. */
export function pressable() {
  const top = [...document.querySelectorAll('dialog[open], [aria-modal=true]')].at(-1);
  const counts = new Map();
  return [...document.querySelectorAll('button, a[href], summary, input')].flatMap(element => {
    const { width, height } = element.getBoundingClientRect();
    // What a closed "More" hides has a size, too.
    const isShown = width > 0 && height > 0 && element.checkVisibility();
    const isThere = isShown && !element.closest('[inert]');
    const isField = element.matches('input:not([type=checkbox], [type=radio])');
    // Digits, "one more": there every press is meant to count.
    const isRepeated = element.closest('[data-quick-presses]')?.dataset.quickPresses === 'all';
    if (!isThere || isField || isRepeated || element.matches(':disabled')) return [];
    if (top ? !top.contains(element) : element.closest('header:has(+ *), #app-nav')) return [];
    const words = element.ariaLabel ?? element.labels?.[0]?.textContent ?? element.textContent;
    const name = words.replace(/\s+/g, ' ').trim();
    const kind = element.dataset.testid ?? `${element.className} ${name}`;
    const key = `${kind} ${name}`;
    const nth = counts.get(key) ?? 0;
    counts.set(key, nth + 1);
    return [{ element, name, kind, key: `${key} ${nth}` }];
  });
}

/** Runs in the page: where to press the control, or null while it is not there. */
export function placeOf(key) {
  const element = globalThis.pressable().find(control => control.key === key)?.element;
  const hit = () => {
    // A link may run over two lines.
    const { left, top, width, height } = element.getClientRects()[0];
    const place = [left + Math.min(width / 2, 60), top + height / 2];
    const found = document.elementFromPoint(...place);
    return element.contains(found) || element.labels?.[0]?.contains(found) ? place : null;
  };
  // No further than it must; in the middle only where a bar lies over it.
  element?.scrollIntoView({ block: 'nearest' });
  if (!element || hit()) return element ? hit() : null;
  element.scrollIntoView({ block: 'center' });
  return hit();
}
