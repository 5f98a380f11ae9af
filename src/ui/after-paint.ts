/** A page that is hidden or closing draws no more frames. */
const NO_FRAME_MS = 50;

let painted: Promise<void> | null = null;

/** Settles once what was changed now can be seen: for work that must not hold up a tap. */
export function afterPaint(): Promise<void> {
  painted ??= nextPaint().finally(() => {
    painted = null;
  });
  return painted;
}

function nextPaint(): Promise<void> {
  return new Promise(resolve => {
    if (document.visibilityState === 'hidden') resolve();
    requestAnimationFrame(() => setTimeout(resolve));
    setTimeout(resolve, NO_FRAME_MS);
  });
}
