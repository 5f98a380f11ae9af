const KEYS = { row: ['ArrowLeft', 'ArrowRight'], list: ['ArrowUp', 'ArrowDown'] } as const;

/** Moves the focus among the buttons and links of a row or a list; round at its ends. */
export function moveFocusByKey(
  event: KeyboardEvent & { currentTarget: HTMLElement },
  shape: 'row' | 'list' = 'row',
): void {
  if (event.altKey || event.ctrlKey || event.metaKey) return;
  const stops = [...event.currentTarget.querySelectorAll<HTMLElement>('button:enabled, a[href]')];
  const here = stops.indexOf(document.activeElement as HTMLElement);
  if (here < 0) return;
  const [before, after] = KEYS[shape];
  const next = new Map([
    [before, here - 1],
    [after, here + 1],
    ['Home', 0],
    ['End', -1],
  ]).get(event.key);
  if (next === undefined) return;
  event.preventDefault();
  stops.at(next % stops.length)?.focus();
}
