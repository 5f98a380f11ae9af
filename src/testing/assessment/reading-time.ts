import { onTestFinished, vi } from 'vitest';
import { pageAge } from '../../assessment/runs/parts/use-running-clock.ts';

/** A child reads for so long. Then time stands still, so that no timer runs out on a slow machine. */
export function letPass(seconds: number): void {
  const passed = seconds * 1000;
  vi.setSystemTime(Date.now() + passed);
  const age = vi.spyOn(pageAge, 'ms').mockReturnValue(pageAge.ms() + passed);
  onTestFinished(() => {
    vi.useRealTimers();
    age.mockRestore();
  });
}

/** For so long the page is out of sight, as during a call. */
export function lookElsewhere(seconds: number): void {
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  document.dispatchEvent(new Event('visibilitychange'));
  letPass(seconds);
  hidden.mockRestore();
  document.dispatchEvent(new Event('visibilitychange'));
}
