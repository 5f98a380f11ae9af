/** A step is 2 % of the sheet's own type size; after the last one 70 % are left. */
const STEP = 0.02;
const MOST_STEPS = 15;

/** Paper rounds lines and borders a little differently than a screen. */
const MEASURED_HEIGHT = 'calc(100% - 1.5mm)';

/** Sets the type of each printed area as large as fits. Returns the areas that still overflow. */
export function fitSheets(areas: readonly HTMLElement[]): HTMLElement[] {
  let tooFull = [...areas];
  for (const area of areas) area.style.height = MEASURED_HEIGHT;
  // All are set before any is measured: one layout a step, however many sheets there are.
  for (let step = 0; step <= MOST_STEPS && tooFull.length > 0; step += 1) {
    for (const area of tooFull) area.style.setProperty('--fit', (1 - step * STEP).toFixed(2));
    tooFull = tooFull.filter(overflows);
  }
  for (const area of areas) area.style.removeProperty('height');
  return tooFull;
}

/** By the content's box: `scrollHeight` would count the empty room around the font's letters. */
function overflows(area: HTMLElement): boolean {
  return (area.firstElementChild?.clientHeight ?? 0) > area.clientHeight;
}
