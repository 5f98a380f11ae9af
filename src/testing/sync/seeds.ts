import { randomInt } from 'node:crypto';

/**
 * Seeds for random clubs, the same on every machine: a test that fails must come from a change, not from chance.
 * With `NEW_SEEDS=1` in the environment they are new ones, to search for faults.
 */
export const seedsOf = (count: number, part = 1): number[] =>
  Array.from({ length: count }, (_, n) =>
    process.env['NEW_SEEDS'] ? randomInt(2 ** 32) : (part - 1) * count + n + 1,
  );
