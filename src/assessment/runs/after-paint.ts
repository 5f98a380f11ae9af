/** A page that is hidden or closing draws no more frames. */
const NO_FRAME_MS = 50;

/** Settles once what was changed now can be seen. */
export function afterPaint(): Promise<void> {
  return new Promise(resolve => {
    if (document.visibilityState === 'hidden') resolve();
    requestAnimationFrame(() => setTimeout(resolve));
    setTimeout(resolve, NO_FRAME_MS);
  });
}
