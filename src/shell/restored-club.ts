import { preference } from './preference.ts';

/**
 * The club that a backup brought whole onto this laptop. Its sessions were all made on the lost one, so
 * nothing in the records says that this laptop makes them from now on.
 */
export const restoredClub = preference('qv-restored-club', text => text);
