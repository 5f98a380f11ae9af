import { signal } from '@preact/signals';
import type { Track } from '../../rules/model/tracks.ts';

// What the family pages remember until the application is loaded again.

/** Of the plan that was saved or chosen here: while it is the phone's current one, nobody is asked who is practising. */
export const levelPicked = signal<Track | null>(null);

/** The parent gate was passed; it closes when the parent page is left. */
export const parentViewOpen = signal(false);
