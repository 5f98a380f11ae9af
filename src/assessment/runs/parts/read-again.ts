import { signal } from '@preact/signals';

/**
 * The run whose open part has begun again by itself, until its next step. A device that wakes up may do so right
 * before it locks: the adult who unlocks it is still told.
 */
export const readAgain = signal<string | null>(null);
