/** The item that an event on a marking grid belongs to. */
export function itemIndexOf(target: EventTarget | null): number | null {
  return numberOf(target, '[data-index]', 'index');
}

/** The line, from 1, whose skip button was pressed. */
export function skipLineOf(target: EventTarget | null): number | null {
  if (itemIndexOf(target) !== null) return null;
  const isButton = target instanceof Element && target.closest('button') !== null;
  return isButton ? numberOf(target, '[data-line]', 'line') : null;
}

function numberOf(target: EventTarget | null, selector: string, name: string): number | null {
  const element = target instanceof Element ? target.closest<HTMLElement>(selector) : null;
  return element ? Number(element.dataset[name]) : null;
}
