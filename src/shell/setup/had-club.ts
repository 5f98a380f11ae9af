import { preference } from '../preference.ts';

/** Browsers that delete the records of a club on a full disk leave this. Erasing the device takes it away. */
export const hadClub = preference('qv-had-club', text => text === '1');
