import { type Signal, signal } from '@preact/signals';
import { createContext } from 'preact';

/** What the child practises with before a part is read: until then the child's view shows only that. */
export const PractisedItem = createContext<Signal<string | null>>(signal(null));
