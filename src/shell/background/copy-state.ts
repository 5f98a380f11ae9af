import { signal } from '@preact/signals';

/** What became of the last changes when the window was locked; null where the backup had them. */
export const copyAtLock = signal<'SAVING' | 'SAVED' | 'MISSING' | null>(null);
