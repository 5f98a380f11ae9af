import { onTestFinished } from 'vitest';
import { page } from 'vitest/browser';

/** Gives the window this size until the test is over. */
export async function resizeWindow(width: number, height: number): Promise<void> {
  const { innerWidth, innerHeight } = window;
  onTestFinished(() => page.viewport(innerWidth, innerHeight));
  await page.viewport(width, height);
}
