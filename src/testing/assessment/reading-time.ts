import { onTestFinished, vi } from 'vitest';

/** A child reads for so long. Then time stands still, so that no timer runs out on a slow machine. */
export function letPass(seconds: number): void {
  vi.setSystemTime(Date.now() + seconds * 1000);
  onTestFinished(() => void vi.useRealTimers());
}

/** For so long the page is out of sight, as on a locked phone. */
export function lookElsewhere(seconds: number): void {
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  document.dispatchEvent(new Event('visibilitychange'));
  letPass(seconds);
  hidden.mockRestore();
  document.dispatchEvent(new Event('visibilitychange'));
}
