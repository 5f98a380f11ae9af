/*
 * Checks that a queue keeps the order of its tasks and goes on after a failure.
 */
import { expect, test } from 'vitest';
import { serialQueue } from './serial-queue.ts';

test('saves run one after another, also after one that failed', async () => {
  const run = serialQueue();
  const order: string[] = [];
  const slow = run(async () => {
    await new Promise(resolve => setTimeout(resolve, 5));
    order.push('slow');
    throw new Error('full');
  });
  // Queued while the slow task is still pending; run at once, it would be first in the order.
  const quick = run(async () => {
    order.push('quick');
    return 2;
  });
  await expect(slow).rejects.toThrow('full');
  expect(await quick).toBe(2);
  expect(order).toEqual(['slow', 'quick']);
});
