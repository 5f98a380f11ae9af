import { signal } from '@preact/signals';

/**
 * The run whose open part has begun again, until its next step. A device that wakes up may do so by itself, right
 * before it locks: the adult who unlocks it is still told.
 */
export const readAgain = signal<string | null>(null);
