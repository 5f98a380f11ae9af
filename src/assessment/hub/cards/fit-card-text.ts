import { hasReadingFont, loadReadingFont } from '../../../ui/reading-font.ts';

const SMALLEST_PX = 10;

/**
 * Fits the text now and whenever its room or its font changes; gives the function that ends this.
 * Measured in a stand-in font, the longest line would lose its last word when the real one arrives.
 */
export function keepCardFitted(
  stage: HTMLElement,
  body: HTMLElement,
  hasLetters: boolean,
  onSize: (pixels: number) => void,
): () => void {
  const refit = () => onSize(fitCardText(stage, body, hasLetters));
  const resizes = new ResizeObserver(refit);
  const ended = new AbortController();
  const start = () => {
    if (ended.signal.aborted) return;
    refit();
    resizes.observe(stage);
    document.fonts.addEventListener('loadingdone', refit, { signal: ended.signal });
  };
  if (hasReadingFont()) start();
  else void loadReadingFont().then(start);
  return () => {
    ended.abort();
    resizes.disconnect();
  };
}

/** Gives the body the largest size, in whole pixels, at which all of it stands on the stage. */
export function fitCardText(stage: HTMLElement, body: HTMLElement, hasLetters: boolean): number {
  const { width, height } = innerSize(stage);
  const fitsAt = (pixels: number) => {
    body.style.fontSize = `${pixels}px`;
    return body.scrollWidth <= width + 1 && body.scrollHeight <= height + 1;
  };
  let low = SMALLEST_PX;
  let high = Math.max(low, Math.floor(stage.clientHeight / (hasLetters ? 3 : 4)));
  while (high - low > 1) {
    const middle = Math.floor((low + high) / 2);
    if (fitsAt(middle)) low = middle;
    else high = middle;
  }
  const size = fitsAt(high) ? high : low;
  body.style.fontSize = `${size}px`;
  return size;
}

function innerSize(stage: HTMLElement): { width: number; height: number } {
  const { paddingLeft, paddingRight, paddingTop, paddingBottom } = getComputedStyle(stage);
  const sum = (a: string, b: string) => Number.parseFloat(a) + Number.parseFloat(b);
  return {
    width: stage.clientWidth - sum(paddingLeft, paddingRight),
    height: stage.clientHeight - sum(paddingTop, paddingBottom),
  };
}
