/** How much is on the device: not even a profile, no club, a club without children, and so on. */
export const AMOUNTS = ['new', 'no-club', 'empty', 'little', 'year'];
export const CLUB = ['empty', 'little', 'year'];
export const ALL = ['no-club', ...CLUB];
export const FILLED = ['little', 'year'];
export const LITTLE = ['little'];

/** An address, and the pictures taken there: each a name and the steps from the picture before it. */
export const visit = (amounts, path, ...shots) => ({ amounts, path, shots });
