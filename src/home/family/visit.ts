import { signal } from '@preact/signals';

// What the family pages remember until the application is loaded again.

/** A plan was saved or chosen, so nobody is asked again who is practising. */
export const levelPicked = signal(false);

/** The parent gate was passed; it closes when the parent page is left. */
export const parentViewOpen = signal(false);
